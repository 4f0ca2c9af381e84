/*
 * Lets officers change the guild's entry rules, notice, titles and level. A change is sent with
 * the guild's id, and Outcome turns the answer into a message, a refresh of the hall and an
 * optional follow-up, mostly closing the window. The windows draw from static fields, so whoever
 * opens one sets these first. The check box and the renaming of a title don't wait for the answer:
 * their windows close as soon as the request is out.
 */
#include "union/ui/UnionSettingWindows.h"

#include "chat/FilterSensitiveWords.h"
#include "data/DataManager.h"
#include "items/ui/Cost.h"
#include "net/UnionManager.h"
#include "save/MyGuild.h"
#include "shell/UIGameManager.h"
#include "shell/ui/IdleLook.h"
#include "union/rows/GroupPrefixsData.h"
#include "union/ui/UnionPanelManager.h"

using namespace UnionViews;

namespace {

/// Tells how it went; after a success the hall asks for its guild, and `then` runs.
UnionManager::Answer Outcome(Callback<> then = {}, const char* success = "Successfully modified!") {
    // The success text is kept as a bare pointer until the answer comes, so pass a literal or a
    // string that lives as long.
    return [then, success](const std::string& txt) {
        // After a failure neither the refresh nor the follow-up runs, so a window that closes
        // through it stays open for another try.
        if (!TellOutcome(txt, success)) return;
        UnionPanelManager::RefreshUnionUI();
        then();
    };
}

}  // namespace

FIELDS(UnionManagerWindow, UnionWindow) {
    OPERATION(BtnOfMemberManager);
    OPERATION(BtnOfLevelManger);
    OPERATION(BtnOfRequestSetting);
    OPERATION(BtnOfModifyNotice);
}

// ---- Who may join

FIELDS(UnionApplySettingWindow, UnionWindow) {
    FIELD(AutomaticApproval);
    FIELD(CurrentFightPowerTxt);
    OPERATION(BtnOfModifySetting);
}

void UnionApplySettingWindow::RefreshUI() {
    // Without guild data the tag and the number shown stay as they were.
    if (unioninfo) {
        NeedApproveTag = unioninfo->need_approve;
        CurrentFightPowerTxt->SetText(NumberText(unioninfo->fighting_limit));
    }
    AutomaticApproval->SetOn(NeedApproveTag == 0);
}

void UnionApplySettingWindow::ModifyAutomaticApproval() {
    const int needApprove = AutomaticApproval->IsChecked() ? 0 : 1;
    // The tag takes the new value at once, so a second call sends nothing. With tag 1 and the box
    // now checked, needApprove is 0: the change is sent, the tag becomes 0, and calling again
    // returns here.
    if (std::exchange(NeedApproveTag, needApprove) == needApprove) return;
    UnionManager::ModifyUnionInfo(MyGuild::MyUnionID(), UnionModifyType::need_approve,
                                  NumberText(needApprove), Outcome());
}

void UnionApplySettingWindow::OnClose() {
    ModifyAutomaticApproval();
    HidePanelSelf();
}

FIELDS(ModifyUnionFightLimitWindow, UnionWindow) {
    FIELD(NewFightPowerTxt);
    OPERATION(BtnOfModifyFightPower);
}

void ModifyUnionFightLimitWindow::BtnOfModifyFightPower() {
    if (NewFightPowerTxt->Text().empty()) return;
    auto done = WhileShown([this] {
        HidePanelSelf();
        // Closing the settings this way also sends a check box that was changed but not yet sent.
        if (auto settings = UnionApplySettingWindow::Self) settings->OnClose();
    });
    UnionManager::ModifyUnionInfo(MyGuild::MyUnionID(), UnionModifyType::fighting, NewFightPowerTxt->Text(),
                                  Outcome(done));
}

// ---- The notice

FIELDS(ModifyUnionNoticeWindow, UnionWindow) {
    FIELD(NoticeTxt);
    OPERATION(BtnOfConfirm);
}

void ModifyUnionNoticeWindow::BtnOfConfirm() {
    const std::string notice = NoticeTxt->Text();
    if (notice.empty()) return;
    // Checked before anything is sent; the window stays open with the text still in it.
    if (FilterSensitiveWords::isSensitiveWords(notice))
        return UIGameManager::CreatTips("Contain sensitive words, please re-enter!");
    auto done = WhileShown([this] { HidePanelSelf(); });
    UnionManager::ModifyUnionInfo(MyGuild::MyUnionID(), UnionModifyType::notice, notice, Outcome(done));
}

// ---- Titles

FIELDS(UnionLevelManagerWindow, UnionWindow) {
    FIELD(unionLevelName);
    FIELD(unionLevelDescription);
    OPERATION(BtnOfModifyPrefix);
}

void UnionLevelManagerWindow::Draw() {
    const auto& ranks = DataManager::Instance()->GropPrefixs;
    // Levels count from 1 and rows from 0: row 1 with a contribution of 500 reads
    // "Level2(500贡献度)". The table of ranks needs a row for each label.
    for (int i = 0; i < unionLevelName.Count(); i++) {
        unionLevelName[i]->SetText(UnionHall::GetPrefixByLevel(i + 1, UnionHall::PrefixList));
        unionLevelDescription[i]->SetText("Level" + NumberText(i + 1) + "(" +
                                          NumberText(ranks[i]->contribution) + "贡献度)");
    }
}

void UnionLevelManagerWindow::BtnOfModifyPrefix(int i) {
    // Set before the window is shown, and counted from 0.
    ModifyUnionLevelWindow::SelectedID = i;
    ShowPanel(PanelName::ModifyUnionLevel_Window);
}

FIELDS(ModifyUnionLevelWindow, UnionWindow) {
    FIELD(NewLevelName);
    OPERATION(BtnOfModifyLevelName);
    OPERATION(RefreshUI);
}

// Each opening starts from the list now in use, so an earlier copy can't bring back old titles.
void ModifyUnionLevelWindow::_OnEnable() { localPrefixList = UnionHall::PrefixList; }

void ModifyUnionLevelWindow::BtnOfModifyLevelName() {
    const std::string name = NewLevelName->Text();
    if (name.empty()) return;
    // The service counts levels from 1: with SelectedID 2 it is told level 3, while entry 2 of the
    // local list changes.
    UnionManager::ModifyUnionInfo(MyGuild::MyUnionID(), UnionModifyType::prefix, SelectedID + 1, name,
                                  Outcome());
    // When the list is shorter than the chosen row, only the service learns the name.
    if (localPrefixList.HasIndex(SelectedID)) localPrefixList[SelectedID] = name;
    UnionHall::PrefixList = localPrefixList;
    // The method is called by its name as text, so renaming it means changing this string and its
    // OPERATION entry as well.
    if (UnionLevelManagerWindow::Self) CallLater("RefreshUI", 0.5f);
    HidePanelSelf();
}

/// The answer draws what is shown.
void ModifyUnionLevelWindow::RefreshUI() { UnionPanelManager::RefreshUnionUI(); }

// ---- The guild's level

FIELDS(UpgradeUnionWindow, UnionWindow) {
    FIELD(consumContributionTxt);
    FIELD(consumMoneyTxt);
    FIELD(totalContributionTxt);
    FIELD(totalMoneyTxt);
    FIELD(levelTxt);
    FIELD(icon);
    FIELD(Upgrade);
    OPERATION(BtnOfConfirmUpgrade);
}

void UpgradeUnionWindow::Draw() {
    if (!unionInfos) return;
    const UnionInof& guild = *unionInfos;
    consumContributionTxt->SetText(NumberText(guild.update_contribution));
    consumMoneyTxt->SetText(NumberText(guild.update_money));
    totalContributionTxt->SetText(NumberText(guild.contribution));
    totalMoneyTxt->SetText(NumberText(guild.money));
    // Having exactly the cost is enough: 500 of 500 passes.
    Cost::Tint(totalContributionTxt, guild.contribution >= guild.update_contribution);
    Cost::Tint(totalMoneyTxt, guild.money >= guild.update_money);
    // Changes only the look when either amount falls short; BtnOfConfirmUpgrade doesn't compare
    // the costs and sends the request regardless.
    IdleLook::Set(Upgrade,
                  guild.contribution < guild.update_contribution || guild.money < guild.update_money);
    levelTxt->SetText("Level " + NumberText(guild.level) + " → <color=#7BE07F>" +
                      NumberText(int64_t{guild.level} + 1) + "</color>");
    ShowEmblem(icon, guild.icon);
}

void UpgradeUnionWindow::BtnOfConfirmUpgrade() {
    if (!unionInfos) return;
    // Sends the present level, not the one wanted: a guild shown as "Level 3 → 4" sends 3.
    UnionManager::UpLevelUnion(MyGuild::MyUnionID(), unionInfos->level,
                               Outcome(WhileShown([this] { HidePanelSelf(); }), "update success!"));
}
