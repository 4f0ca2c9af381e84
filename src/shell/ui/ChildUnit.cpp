/*
 * Keeps one entry of a list highlighted. A click or a preselection on an entry ends in the group's
 * OnChangeChild(), which flips the highlight of the old entry off and of the new one on. The
 * entry's two flags let a preselection wait for the next frame and are reset once the group has
 * taken it.
 */
#include "shell/ui/ChildUnit.h"

#include "engine/ui/Controls.h"

FIELDS(ChildUnit, Component) {
    FIELD(childId);
    FIELD_OPTIONAL(icon);
    FIELD(defaultSprite);
    FIELD(selectedBg);
    FIELD_OPTIONAL(numText);
    FIELD_OPTIONAL(subText);
}
FIELDS(UnitParent, Component) {}

void ChildUnit::FindGroup() {
    parent_ = Owner().GetAbove<UnitParent>();
    if (parent_) parent_->AddChild(this);
}
void ChildUnit::OnCreated() {
    selfBtn_ = Owner().Get<Button>();
    FindGroup();
}
void ChildUnit::OnFrame() {
    if (isOn_ && changed_ && parent_) parent_->OnChangeChild(this);
}
// Drops every listener of the button, so SetListener() is needed again after each hiding.
void ChildUnit::OnHidden() {
    if (selfBtn_) selfBtn_->onClick.RemoveAll();
}

Ref<Button> ChildUnit::SelfBtn() {
    if (!selfBtn_) selfBtn_ = Owner().Get<Button>();
    return selfBtn_;
}
void ChildUnit::SetOn(bool value) { isOn_ = changed_ = value; }
void ChildUnit::SetListener() {
    SelfBtn()->onClick.Add(this, [this] { ChangeChild(); });
}
void ChildUnit::ChangeChild() {
    if (!parent_) FindGroup();
    if (parent_) parent_->OnChangeChild(this);
}
// Not a query: each call flips the highlight and returns its new state.
bool ChildUnit::Selected() {
    Object& highlight = selectedBg->Owner();
    highlight.SetOn(!highlight.IsOnSelf());
    return highlight.IsOnSelf();
}

void UnitParent::AddChild(Ref<ChildUnit> cu) {
    if (std::find(childs_.begin(), childs_.end(), cu) == childs_.end()) childs_.push_back(cu);
}
void UnitParent::OnChangeChild(Ref<ChildUnit> child) {
    if (selectedChild_) {
        // A second click must stop here, or the flips below would turn the highlight off and on
        // again.
        if (selectedChild_ == child) return;
        selectedChild_->SetIsOn(selectedChild_->Selected());
        selectedChild_->Changed(true);
    }
    selectedChild_ = child;
    child->SetIsOn(child->Selected());
    child->Changed(false);
}
