/*
 * Shows the pages where keys are spent on prizes, and the panel that previews those prizes. The
 * base page does the drawing, the buying and the tips, and asks its subclass for the key, the
 * names to log and the stored ten-draw count. A press on an open button goes through a key check
 * and then a purchase, and only a purchase that succeeds is logged. The preview gets its ids
 * through a static list, which has to be filled before the panel draws.
 */
#include "events/festival/ui/KeyDraws.h"

#include "engine/storage/Preferences.h"
#include "engine/ui/Label.h"
#include "events/festival/FestivalRecord.h"
#include "events/ui/PrizeCell.h"
#include "items/Deals.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/ui/Cost.h"
#include "shell/SendPageJumpManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/Say.h"

FIELDS(KeyDrawPage, Component) {
    FIELD(prizes);
    FIELD(prizesTen);
    FIELD(awardParent);
    FIELD(nameTip);
    FIELD(CutNumTxt);
    OPERATION(ButtonOfLottery);
    OPERATION(BuyButton);
    OPERATION(ShowRewardsWindowButton);
    OPERATION(OnPointerDown);
    OPERATION(OnPointerUp);
    OPERATION(TestButton);
}
FIELDS(FestivalActivity_OpenBox, KeyDrawPage) {}
FIELDS(FuPackageActivity, KeyDrawPage) { FIELD(CurStatus); }

FIELDS(FuDaiPreviewWindow, BasePanel<FuDaiPreviewWindow>) {
    FIELD(cell);
    FIELD(gridParent);
}

/// The prizes that the pages show.
static constexpr Array awardsID{AllItems::KestorSkinFragment, AllItems::HeroSelector,
                                AllItems::EquipmentPack3,     AllItems::ZecterPack3,
                                AllItems::CardPack3,          AllItems::SixStarDirectRise};

void KeyDrawPage::OnCreated() {
    // awardsID has six entries, so awardParent may hold at most six cells. OnPointerDown uses the
    // same index for the cell and its prize.
    for (int i = 0; i < awardParent.Count(); i++) awardParent[i]->Show(awardsID[i], 1);
}

void KeyDrawPage::_OnEnable() { SendPageJumpManager::Instance()->SendPageJump(PageName()); }

void KeyDrawPage::Draw() {
    CutNumTxt->SetText(NumberText(cutNum()));
    Cost::Lead({Owner().Find("OpenOne"), Owner().Find("OpenTen")});
}

void KeyDrawPage::ButtonOfLottery(int openNum) {
    // With a cutNum() of 7 and an openNum of 10 the shortage window opens and no purchase is
    // tried.
    if (cutNum() < openNum) {
        return NoEnoughXJDWindow::OnShow(Key(), openNum, {});
    }
    if (Deals::Buy(Opening(openNum)))
        SendPageJumpManager::Instance()->SendButtonLog(PageName(), ButtonName(openNum));
}

void KeyDrawPage::BuyButton() { BuyXiaoJianDaoWindow::OnShow(Key(), 1, {}); }

void KeyDrawPage::ShowRewardsWindowButton() {
    List<int> ids;
    for (auto& prize : prizes) ids.push_back(prize.PrizeID);
    // OnShow only stores the ids, and Draw reads them from there, so this comes before the panel
    // is opened.
    FuDaiPreviewWindow::OnShow(ids);
    Open(PanelName::FuDaiPreview_Window);
}

void KeyDrawPage::OnPointerDown(int id) {
    ShowNameTip(nameTip, &awardParent[id]->Owner(), IdOf(awardsID[id]));
}
void KeyDrawPage::OnPointerUp(int) { HideNameTip(nameTip); }

void KeyDrawPage::TestButton() {
    // The virtual setter makes each page reset its own store: FestivalRecord for the box,
    // Preferences for the bag.
    SaveTenTimes(0);
    Log::Info("清除十次完成");
}

// ---- The box

std::string FestivalActivity_OpenBox::ButtonName(int openNum) const {
    return "打开" + PageName() + "次数" + NumberText(openNum);
}

int FestivalActivity_OpenBox::TenTimes() const { return FestivalRecord::GetTenTimes(); }
void FestivalActivity_OpenBox::SaveTenTimes(int times) { FestivalRecord::SetTenTimes(times); }

// ---- The bag

int FuPackageActivity::TenTimes() const { return std::max(0, Preferences::GetInt(TENTIMES)); }
void FuPackageActivity::SaveTenTimes(int times) { Preferences::SetInt(TENTIMES, times); }

// ---- The preview

void FuDaiPreviewWindow::Draw() {
    // Cells are added but not removed. After a preview of 8 prizes, one of 5 makes no new cell,
    // and the loop below switches the last 3 off.
    while (gridList.Count() < iconId.Count())
        gridList.push_back(cell->Owner().Copy(gridParent.Get())->Get<PrizeCell>());
    for (int i = 0; i < gridList.Count(); i++) {
        gridList[i]->Owner().SetOn(iconId.HasIndex(i));
        if (iconId.HasIndex(i)) gridList[i]->Show(iconId[i], 1);
    }
}
