/*
 * Copies guild and member data that is already loaded into the labels of small panels. The two
 * info windows read static shared pointers, which UnionPanelManager sets, and their Draw leaves
 * labels as they are while the pointer is null. The help window joins its static lines, and the
 * chat panel opens the guild chat.
 */
#include "union/ui/UnionInfoWindows.h"

#include "chat/ui/WChatPanel.h"
#include "items/ItemDataManager.h"
#include "union/UnionHall.h"

FIELDS(UnionPersonalInfoWindow, UnionWindow) {
    FIELD(Moneytxt);
    FIELD(MonthyContributeTxt);
    FIELD(totalContributionTxt);
    FIELD(UnionPost);
    FIELD(Leveltxt);
}

void UnionPersonalInfoWindow::Draw() {
    // The pointer is just a sign that a guild is loaded; the amount itself comes from the player's
    // items.
    if (UnionInfos)
        Moneytxt->SetText(NumberText(ItemDataManager::Instance()->getItemAmount(AllItems::GuildCoin)));
    if (!memberInfos) return;
    MonthyContributeTxt->SetText(NumberText(memberInfos->week_contribution));
    totalContributionTxt->SetText(NumberText(memberInfos->contribution));
    UnionPost->SetText(UnionHall::getUnionPositionByID(memberInfos->post));
    Leveltxt->SetText(UnionHall::TitleOf(*memberInfos));
}

FIELDS(GameUnionInfoWindow, UnionWindow) {
    FIELD(UnionNameTxt);
    FIELD(UnionIdTxt);
    FIELD(UnionLevelTxt);
    FIELD(UnionNumTxt);
    FIELD(UnionRoleNameTxt);
    FIELD(UnionTotalContributionTxt);
    FIELD(UnionMoneyTxt);
    FIELD(icon);
}

void GameUnionInfoWindow::Draw() {
    if (!unionInfo) return;
    UnionNameTxt->SetText(unionInfo->name);
    UnionIdTxt->SetText(NumberText(unionInfo->id));
    UnionLevelTxt->SetText(NumberText(unionInfo->level));
    UnionNumTxt->SetText(NumberText(unionInfo->current_count) + "/" + NumberText(unionInfo->total_count));
    UnionRoleNameTxt->SetText(unionInfo->role_name);
    UnionTotalContributionTxt->SetText(NumberText(unionInfo->contribution));
    UnionMoneyTxt->SetText(NumberText(unionInfo->money));
    UnionViews::ShowEmblem(icon, unionInfo->icon);
}

FIELDS(UnionIntroduction_Window, UnionWindow) { FIELD(Lines); }

void UnionIntroduction_Window::_OnEnable() {
    // Without this, each opening would add the lines once more below the old ones.
    Lines->text.clear();
    for (const std::string& line : Introbution) Lines->text += line + "\n";
}

FIELDS(UnionChatPanel, PanelBase) { OPERATION(BtnOfChat); }

void UnionChatPanel::BtnOfChat() {
    // Called before the window is shown, so that the choice is made by the time it opens.
    WCP::WChatPanel::StartWithGuild();
    ShowPanel(PanelName::Chat_Window);
}
