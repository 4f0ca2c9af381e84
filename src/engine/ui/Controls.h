// What a finger can press, switch, slide or type into. Setting a value from code raises its change event at
// once, only if the value changed, also while hidden and inside its own handler.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace engine {

struct OnePress;

/// A touch on the screen as screen objects see it.
struct Touch {
    Vec2 position;  ///< screen pixels, y up
    Vec2 start;
    Vec2 delta;  ///< since the last frame
    int finger = 0;
    Ref<Object> pressed;  ///< what took the press
    Ref<Object> over;     ///< what is under the finger now
    bool dragging = false;
};

/// Receives touches. The nearest object upwards from the touched graphic that carries one gets them.
class TouchTarget : public Component {
public:
    virtual void OnPress(const Touch&) {}
    virtual void OnRelease(const Touch&) {}
    virtual void OnClick(const Touch&) {
    }  ///< released over the object that was pressed, without a drag between
    virtual void OnDragStart(const Touch&) {}
    virtual void OnDrag(const Touch&) {}
    virtual void OnDragEnd(const Touch&) {}
    virtual void OnDrop(const Touch&) {}  ///< something else was dragged here
    virtual void OnEnter(const Touch&) {}
    virtual void OnLeave(const Touch&) {}
    // Keys have moved the visible focus here, or on.
    virtual void OnFocus(const Touch&) {}
    virtual void OnFocusLost(const Touch&) {}
    // The control that was pressed last is the selected one, until another thing is pressed.
    virtual void OnSelect(const Touch&) {}
    virtual void OnSelectedFrame(const Touch&) {}  ///< in every frame while it is
    /// Scroll views take drags away from what lies in them when this is false.
    virtual bool TakesDrag() const { return false; }
};

/// Base of controls with a pressable flag.
class Control : public TouchTarget {
public:
    bool interactable = true;
    Ref<Graphic> target;  ///< tinted while pressed or not pressable; default: the graphic on the same object
    Color pressedTint{0.78f, 0.78f, 0.78f, 1}, blockedTint{0.6f, 0.6f, 0.6f, 1};
    void SetInteractable(bool on) { interactable = on; }
    /// It is on and pressable, and no fade group above forbids it.
    bool CanPress() const;
    void OnPress(const Touch&) override { pressed_ = true; }
    void OnRelease(const Touch&) override { pressed_ = false; }
    /// Tints the target. The walk over the screens does it; `allowed` false: a fade group forbids presses.
    void ShowState(bool allowed);

private:
    bool pressed_ = false;
};

class Button : public Control {
public:
    Event<> onClick;
    bool leadsBack = false;  ///< to the page before: who presses twice quickly goes back twice
    /// Runs the click listeners if it is pressable.
    void Click();
    void OnClick(const Touch&) override;
    /// Seconds for which players have seen it.
    double SeenFor() const;

private:
    void OnShown() override;
    double shownAt_ = 0;  ///< in seconds seen
};

class ToggleGroup;
class Toggle : public Control {
public:
    bool isOn = false;  ///< as stored; change it with SetOn
    Ref<Graphic> mark;  ///< shown while on
    Ref<ToggleGroup> group;
    Event<bool> onChange;
    bool IsChecked() const { return isOn; }
    /// Switching on inside a group first runs the old one's change event, then this one's. Should that first
    /// event switch this toggle off again, its own event still runs last, with the value as it is by then.
    void SetOn(bool on);
    void OnClick(const Touch&) override;

private:
    void OnCreated() override;
    void OnShown() override;
    void ShowMark();
};

/// Among its toggles one is on; switching one on switches the old one off first.
class ToggleGroup : public Component {
public:
    bool allowNone = false;  ///< a finger may switch the last one off; code always may
    Ref<Toggle> Current() const;
    void AllOff();

private:
    friend class Toggle;
    void Join(Toggle& toggle);
    std::vector<Ref<Toggle>> toggles_;
};

class Slider : public Control {
public:
    float value = 0, minimum = 0, maximum = 1;
    bool whole = false;  ///< whole numbers only
    bool vertical = false;
    Ref<Image> fill;
    Ref<Object> handle;
    Event<float> onChange;
    float Value() const { return value; }
    void SetValue(float v);  ///< clamped
    void SetRange(float low, float high);
    float Step() const { return whole ? 1 : (maximum - minimum) / 20; }  ///< of one press of an arrow key
    void OnPress(const Touch&) override;
    void OnDrag(const Touch&) override;
    bool TakesDrag() const override { return true; }

private:
    void OnShown() override;
    void Follow(const Touch& touch);
    void ShowValue();
};

/// Only shows a share 0..1.
class ProgressBar : public Component {
public:
    float value = 0;
    Ref<Image> fill;
    float Value() const { return value; }
    void SetValue(float v);

private:
    void OnShown() override;
};

class Dropdown : public Control {
public:
    std::vector<std::string> options;
    int value = 0;
    Ref<Label> caption;
    Event<int> onChange;
    int Value() const { return value; }
    void SetValue(int v);
    void SetOptions(std::vector<std::string> list);
    void OnClick(const Touch&) override;  ///< opens or closes the list
    bool IsOpen() const { return list_ != nullptr; }

private:
    void OnShown() override;
    void OnHidden() override;
    void Open();
    void Close();
    void ShowValue();
    Ref<Object> list_;
};

class InputField : public Control {
public:
    std::string text;
    int limit = 0;  ///< UTF-16 units; 0: none
    bool digitsOnly = false;
    bool secret = false;
    bool multiline = false;
    std::string hint;  ///< shown while empty
    Ref<Label> label;
    Event<std::string> onChange;
    Event<std::string> onEnd;  ///< typing ended
    const std::string& Text() const { return text; }
    void SetText(std::string t);
    void Focus();
    void Leave();
    bool HasFocus() const { return focused_; }
    void OnClick(const Touch&) override;
    void Type(std::string_view typed);  ///< at the caret, as the keyboard does
    void Erase();                       ///< the character before the caret
    /// The field that is being typed into.
    static Ref<InputField> Typing();
    /// While it is typed into, keys are its own, but for Escape. A finger elsewhere ends that.
    static bool Takes(const OnePress& press);

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void ShowText();
    void ShowCaret();
    void TakeKey(const OnePress& press);
    void Edit(const std::string& key);
    void Step(int way);
    bool focused_ = false;
    size_t caret_ = 0;  ///< byte in `text`
    size_t first_ = 0;  ///< first byte that is shown
    std::string held_;  ///< the key that edits again and again
    float heldFor_ = 0, blink_ = 0;
    Color color_;  ///< of the text; the hint is paler
    bool knowsColor_ = false;
    Ref<Object> caretMark_;
};

class ScrollView : public TouchTarget {
public:
    Ref<Object> content;
    bool horizontal = false, vertical = true;
    bool elastic = true;
    Event<Vec2> onScroll;  ///< place 0..1 in both directions; (0, 1) is the upper left end
    Vec2 Place() const;
    void SetPlace(Vec2 place);
    void ScrollToTop() { SetPlace({0, 1}); }
    /// Moves the content, as far as it goes.
    void Move(Vec2 way);
    void Stop() { speed_ = {}; }
    /// What the content is seen through: its parent, mostly this object itself.
    Object& Window() const;
    void OnDragStart(const Touch&) override;
    void OnDrag(const Touch&) override;
    void OnDragEnd(const Touch&) override;
    bool TakesDrag() const override { return true; }

private:
    void OnShown() override;
    void OnLateFrame() override;
    Vec2 Beyond() const;  ///< how far the content's edges have left the view's; 0 while it is filled
    void Shift(Vec2 way);
    Vec2 speed_, last_{-1, -1};
    Vec2 grabbed_;  ///< the content's place when the drag began
    bool held_ = false;
};

/// A column of cells that keeps only as many as are seen. `bind` fills a cell with entry number `index`. A
/// cell's height is its box's after its layouts have run, so entries may differ in height.
class RecyclingList : public Component {
public:
    Ref<ScrollView> view;
    Ref<Object> cell;  ///< template, used when `choose` gives none
    float spacing = 0;
    std::function<Ref<Object>(int index)> choose;
    std::function<void(Object& cell, int index)> bind;
    void SetCount(int count);  ///< what is seen stays where it is
    int Count() const { return count_; }
    void Clear();
    void RefillFromStart();
    void RefillFromEnd();
    void Refresh();  ///< binds the seen cells again
    /// The cell that shows the entry now; none when it is out of sight.
    Ref<Object> CellOf(int index) const;

private:
    void OnLateFrame() override;
    struct Cell {
        int index;
        Ref<Object> object, source;
    };
    Ref<Object> Take(int index);
    void Fill();
    bool Bind(Cell& c);
    std::vector<Cell> cells_, spare_;
    std::vector<float> heights_;  ///< guesses until an entry was seen
    int count_ = 0;
};

enum class TouchEvent { Press, Release, Click, DragStart, Drag, DragEnd, Drop, Enter, Leave };
/// Hands touches to listeners: trigger->On(TouchEvent::Press).Add(...)
class EventTrigger : public TouchTarget {
public:
    Event<const Touch&> onPress, onRelease, onClick, onDragStart, onDrag, onDragEnd, onDrop, onEnter, onLeave;
    /// What a press shows until the release, a mouse or the focus of the keys shows by resting here.
    bool hint = false;
    Event<const Touch&>& On(TouchEvent e);
    void OnPress(const Touch& t) override {
        CancelCall(kRest);
        rests_ = focused_;
        if (IsOn()) onPress(t);
    }
    void OnRelease(const Touch& t) override {
        if (IsOn() && !focused_) onRelease(t);
    }
    void OnClick(const Touch& t) override {
        if (IsOn()) onClick(t);
    }
    void OnDragStart(const Touch& t) override {
        if (IsOn()) onDragStart(t);
    }
    void OnDrag(const Touch& t) override {
        if (IsOn()) onDrag(t);
    }
    void OnDragEnd(const Touch& t) override {
        if (IsOn()) onDragEnd(t);
    }
    void OnDrop(const Touch& t) override {
        if (IsOn()) onDrop(t);
    }
    void OnEnter(const Touch& t) override;
    void OnLeave(const Touch& t) override;
    void OnFocus(const Touch& t) override;
    void OnFocusLost(const Touch& t) override;
    bool TakesDrag() const override { return !onDrag.Empty() || !onDragStart.Empty(); }

private:
    static constexpr const char* kRest = "Rest";
    void OnHidden() override;
    void ShowHintSoon(const Touch& t);
    void EndHint(const Touch& t);
    bool rests_ = false;    ///< a mouse or the focus shows the hint
    bool focused_ = false;  ///< a press by keys leaves the hint in sight
};

}  // namespace engine
