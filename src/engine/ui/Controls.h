// What a finger can press, switch, slide or type into. Setting a value from code raises its change event at once,
// only if the value changed, also while hidden and inside its own handler.
#pragma once
#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace engine {

/// A touch on the screen as screen objects see it.
struct Touch {
    Vec2 position;  ///< screen pixels, y up
    Vec2 start;
    Vec2 delta;     ///< since the last frame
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
    virtual void OnClick(const Touch&) {}  ///< released over the object that was pressed, without a drag between
    virtual void OnDragStart(const Touch&) {}
    virtual void OnDrag(const Touch&) {}
    virtual void OnDragEnd(const Touch&) {}
    virtual void OnDrop(const Touch&) {}   ///< something else was dragged here
    virtual void OnEnter(const Touch&) {}
    virtual void OnLeave(const Touch&) {}
    /// Scroll views take drags away from what lies in them when this is false.
    virtual bool TakesDrag() const { return false; }
};

/// Base of controls with a pressable flag.
class Control : public TouchTarget {
public:
    bool interactable = true;
    Ref<Graphic> target;  ///< tinted while pressed or not pressable; default: the graphic on the same object
    void SetInteractable(bool on);
    /// Itself, and no fade group above forbids it.
    bool CanPress() const;
    void OnPress(const Touch&) override;
    void OnRelease(const Touch&) override;

private:
    void OnLateFrame() override;
};

class Button : public Control {
public:
    Event<> onClick;
    /// Runs the click listeners if it is pressable.
    void Click();
    void OnClick(const Touch&) override;
};

class ToggleGroup;
class Toggle : public Control {
public:
    bool isOn = false;        ///< as stored; change it with SetOn
    Ref<Graphic> mark;        ///< shown while on
    Ref<ToggleGroup> group;
    Event<bool> onChange;
    bool IsOn() const { return isOn; }
    void SetOn(bool on);
    void OnClick(const Touch&) override;

private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;
};

/// Among its toggles one is on; switching one on switches the old one off first.
class ToggleGroup : public Component {
public:
    bool allowNone = false;
    Ref<Toggle> Current() const;
    void AllOff();

private:
    friend class Toggle;
    std::vector<Ref<Toggle>> toggles_;
};

class Slider : public Control {
public:
    float value = 0, minimum = 0, maximum = 1;
    bool whole = false;      ///< whole numbers only
    bool vertical = false;
    Ref<Image> fill;
    Ref<Object> handle;
    Event<float> onChange;
    float Value() const { return value; }
    void SetValue(float v);  ///< clamped
    void SetRange(float low, float high);
    void OnPress(const Touch&) override;
    void OnDrag(const Touch&) override;
    bool TakesDrag() const override { return true; }

private:
    void OnShown() override;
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

private:
    void OnShown() override;
    void OnHidden() override;
    Ref<Object> list_;
};

class InputField : public Control {
public:
    std::string text;
    int limit = 0;           ///< UTF-16 units; 0: none
    bool digitsOnly = false;
    bool secret = false;
    bool multiline = false;
    std::string hint;        ///< shown while empty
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

private:
    void OnFrame() override;
    void OnHidden() override;
    void ShowText();
    bool focused_ = false;
    size_t caret_ = 0;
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
    void OnDragStart(const Touch&) override;
    void OnDrag(const Touch&) override;
    void OnDragEnd(const Touch&) override;
    bool TakesDrag() const override { return true; }

private:
    void OnLateFrame() override;
    Vec2 speed_, last_;
    bool held_ = false;
};

/// A list that keeps only as many cells as are seen. `bind` fills a cell with entry number `index`.
class RecyclingList : public Component {
public:
    Ref<ScrollView> view;
    Ref<Object> cell;          ///< template, used when `choose` gives none
    float spacing = 0;
    std::function<Ref<Object>(int index)> choose;
    std::function<void(Object& cell, int index)> bind;
    void SetCount(int count);
    int Count() const { return count_; }
    void Clear();
    void RefillFromStart();
    void RefillFromEnd();
    void Refresh();  ///< binds the seen cells again

private:
    void OnLateFrame() override;
    struct Cell { int index; Ref<Object> object; float top, height; int kind; };
    std::vector<Cell> cells_, spare_;
    std::vector<float> heights_;
    int count_ = 0;
};

enum class TouchEvent { Press, Release, Click, DragStart, Drag, DragEnd, Drop, Enter, Leave };
/// Hands touches to listeners: trigger->On(TouchEvent::Press).Add(...)
class EventTrigger : public TouchTarget {
public:
    Event<const Touch&> onPress, onRelease, onClick, onDragStart, onDrag, onDragEnd, onDrop, onEnter, onLeave;
    Event<const Touch&>& On(TouchEvent e);
    void OnPress(const Touch& t) override { if (IsOn()) onPress(t); }
    void OnRelease(const Touch& t) override { if (IsOn()) onRelease(t); }
    void OnClick(const Touch& t) override { if (IsOn()) onClick(t); }
    void OnDragStart(const Touch& t) override { if (IsOn()) onDragStart(t); }
    void OnDrag(const Touch& t) override { if (IsOn()) onDrag(t); }
    void OnDragEnd(const Touch& t) override { if (IsOn()) onDragEnd(t); }
    void OnDrop(const Touch& t) override { if (IsOn()) onDrop(t); }
    void OnEnter(const Touch& t) override { if (IsOn()) onEnter(t); }
    void OnLeave(const Touch& t) override { if (IsOn()) onLeave(t); }
    bool TakesDrag() const override { return !onDrag.Empty() || !onDragStart.Empty(); }
};

}  // namespace engine
