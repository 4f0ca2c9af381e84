// Lists in which one entry is highlighted at a time.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine
class UnitParent;

/// On each entry. The highlight is flipped at each change, so layouts start with all of them off.
class ChildUnit : public Component {
public:
    int childId = 0;
    Ref<Image> icon, selectedBg;
    SpritePtr defaultSprite;
    Ref<Label> numText, subText;

    Ref<Button> SelfBtn();
    bool IsOn() const { return isOn_; }
    /// Preselects: the group takes it on the entry's next frame.
    void SetOn(bool value);
    void SetListener();
    void ChangeChild();
    bool Selected();
    void Changed(bool value) { changed_ = value; }
    void SetIsOn(bool value) { isOn_ = value; }

private:
    void OnCreated() override;
    void OnFrame() override;
    void OnHidden() override;
    void FindGroup();
    Ref<Button> selfBtn_;
    Ref<UnitParent> parent_;
    bool isOn_ = false, changed_ = false;
};

/// On the list.
class UnitParent : public Component {
public:
    void AddChild(Ref<ChildUnit> cu);
    void OnChangeChild(Ref<ChildUnit> child);

private:
    List<Ref<ChildUnit>> childs_;
    Ref<ChildUnit> selectedChild_;
};
