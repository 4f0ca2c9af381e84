// The game's button, and what else takes presses.
#pragma once
#include "engine/audio/Audio.h"
#include "engine/ui/Controls.h"
#include "shell/base/AudioName.h"
#include "shell/base/Prelude.h"

/// Drops a click within 0.2 s of the last one of any such button.
class MButton : public Button {
public:
    bool needSound = false;
    ClipPtr AudioClip;          ///< played when `audioName` is None
    std::string AudioClipName;  ///< played when there is no clip either
    AudioName audioName = AudioName::None;
    bool needChangeScale = false;
    Vec2 StartVec{1, 1}, EndVec;
    bool needOpenObject = false;
    List<int> OpenOfSomeObject;  ///< whether the object of the same place is shown by a click
    List<Ref<Object>> SomeObject;
    inline static Ref<Button> self;  ///< whose click was taken last
    static constexpr float MIN_TIME = 0.2f;
    inline static double lastTime = -1;  ///< real time of that click

    void OnPress(const Touch& touch) override;
    void OnRelease(const Touch& touch) override;
    void OnClick(const Touch& touch) override;
};

/// Switches a button's look and use between two states.
class ButtonCandy : public Component {
public:
    SpritePtr disable, abled;
    Ref<MButton> targetButton;
    Ref<Image> target;
    void SetEnable(bool state);

private:
    void OnCreated() override;
    void OnShown() override;
    bool PreCheck();
    SpritePtr normal_;
};

/// Fires at once and again and again while it is held.
class ButtonLongClikc : public TouchTarget {
public:
    bool IsDown = false;
    float DelayTime = 0.3f;
    Event<> LongClickEvent;
    void OnPress(const Touch&) override;
    void OnRelease(const Touch&) override { IsDown = false; }
    void OnLeave(const Touch&) override { IsDown = false; }

private:
    void OnFrame() override;
    void OnHidden() override { IsDown = false; }  // no release comes any more
    void Fire();
    float LastClickTime_ = 0;
};

/// Hands touches on to callbacks set by code.
class EventTrgListen : public TouchTarget {
public:
    using VoidDelegate = Callback<Ref<Object>>;
    using VectorDelegate = Callback<Ref<Object>, Vec2>;
    VoidDelegate onClick, onDown, onEnter, onExit, onUp, onSelect, onUpdateSelect, onDragOut;
    VectorDelegate onDrag;
    /// Added when it is missing.
    static Ref<EventTrgListen> Get(Ref<Object> go);

    void OnClick(const Touch&) override { Call(onClick); }
    void OnPress(const Touch&) override { Call(onDown); }
    void OnRelease(const Touch&) override { Call(onUp); }
    void OnEnter(const Touch&) override { Call(onEnter); }
    void OnLeave(const Touch&) override { Call(onExit); }
    void OnDrag(const Touch& t) override {
        if (onDrag) onDrag(&Owner(), t.delta);
    }
    void OnDragEnd(const Touch&) override { Call(onDragOut); }
    void OnSelect(const Touch&) override { Call(onSelect); }
    void OnSelectedFrame(const Touch&) override { Call(onUpdateSelect); }
    bool TakesDrag() const override { return onDrag || onDragOut; }

private:
    void Call(const VoidDelegate& call) {
        if (call) call(&Owner());
    }
};
