/*
 * Founds a guild and lets the player pick its emblem. BtnOfCreateUnion checks the name and asks
 * for consent to the price, FoundNow starts the founding, and after success the new guild's id is
 * fetched and stored before the guild panel opens. The emblem window works on the founding window
 * through its Self: it reads RandomIconIndex when it opens and hands the choice back through
 * ChooseIcon.
 */
#include "union/ui/CreateAnUnionWindow.h"

#include "items/Consent.h"
#include "net/UnionManager.h"
#include "save/MyGuild.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "union/UnionHall.h"
#include "union/ui/SearchGameUnionPanel.h"

using namespace UnionViews;

FIELDS(CreateAnUnionWindow, UnionWindow) {
    FIELD(UnionIcon);
    FIELD(UnionName);
    FIELD(ConsumDiamond);
    FIELD(teach_gonghui2);
    OPERATION(BtnOfCreateUnion);
    OPERATION(BtnOfModifyIcon);
}

void CreateAnUnionWindow::_OnEnable() {
    ChooseIcon(Random::Range(0, UnionHall::iconName.Count()));
    MDebug::Log("IconString" + IconString);
    ConsumDiamond->SetText(NumberText(BuildUnionPrice));
}

void CreateAnUnionWindow::ChooseIcon(int index) {
    RandomIconIndex = index;
    IconString = UnionHall::iconName[index];
    RefreshIcon(IconString);
}

void CreateAnUnionWindow::BtnOfCreateUnion() {
    const std::string name = UnionName->Text(), problem = ProblemOf(name);
    if (!problem.empty()) return UIGameManager::CreatTips(problem);
    // Tested but not set here: the player may still decline the price, and the button has to work
    // again after that.
    if (isClick) return;
    Consent::ToPay({{AllItems::Diamond, BuildUnionPrice, 0}}, "the guild " + name,
                   Weak(this, [this, name] { FoundNow(name); }));
}

void CreateAnUnionWindow::FoundNow(const std::string& name) {
    // Sets the flag and tests its old value in one step, so a second consent during a running
    // founding does nothing.
    if (std::exchange(isClick, true)) return;
    Found(name, IconString, Weak(this, [this](bool founded) {
              // Released on failure too, so that the player can try again.
              isClick = false;
              if (founded) CallLater("ShowUnionUI", 0.5f, 0, [this] { ShowUnionUI(); });
          }));
}

void CreateAnUnionWindow::ShowUnionUI() { UnionManager::GetUnionID(GetUnionInfo); }

// Static, so the id is stored even when the window is gone. The guild panel opens only if the
// player is still at the founding window or the search panel.
void CreateAnUnionWindow::GetUnionInfo(const std::string& txt) {
    const UnionIDinfo reply = UnionIDinfo::Parse(txt);
    if (reply.status != 1) return;
    MyGuild::Set(reply.id);
    Ref<SearchGameUnionPanel> search = SearchGameUnionPanel::Self;
    if (Self && (Self->IsOn() || (search && search->IsOn()))) showUnionPanel(Self->teach_gonghui2);
}

// ---- The emblem

FIELDS(ModifyUnionIcon_Window, UnionWindow) {
    FIELD(unionIcon);
    FIELD(iconParent);
    OPERATION(BtnOfSelectIcon);
}

void ModifyUnionIcon_Window::_Awake() {
    constexpr int kColumns = 5;
    UIGameManager::CreatBackpackCell(
        unionIcon, iconParent, 0, UnionHall::iconName.Count(), kColumns,
        [this](Ref<Object> cell) { SetIconData(cell); }, "hz_");
}

void ModifyUnionIcon_Window::SetIconData(Ref<Object> cell) {
    // Cells arrive without a number, so the count of cells made so far serves as one. This relies
    // on their being made in the order of iconName.
    const int index = unionIconList.Count();
    unionIconList.push_back({cell, ImageAt(*cell, "hightlight"), ImageAt(*cell, "icon")});
    ShowEmblem(unionIconList.back().icon, UnionHall::iconName[index]);
    OnPress(cell, this, [this, index] { ClickChoiceUnionIcon(index); });
}

void ModifyUnionIcon_Window::_OnEnable() {
    Ref<CreateAnUnionWindow> founding = CreateAnUnionWindow::Self;
    // Starts from the emblem now chosen, or from the first when there is no founding window.
    ClickChoiceUnionIcon(founding ? founding->RandomIconIndex : 0);
}

void ModifyUnionIcon_Window::ClickChoiceUnionIcon(int iconIndex) {
    CurrentSelectIndex = iconIndex;
    for (int i = 0; i < unionIconList.Count(); i++)
        unionIconList[i].unioniconhightlight->Owner().SetOn(i == iconIndex);
}

void ModifyUnionIcon_Window::BtnOfSelectIcon() {
    // The choice is handed over only here; leaving the window in another way keeps the former
    // emblem.
    if (auto founding = CreateAnUnionWindow::Self) founding->ChooseIcon(CurrentSelectIndex);
    HidePanelSelf();
}
