/*
 * Shows won goods in a fixed set of cells and holds the window open until their entrance has
 * played. OnShow passes the goods and a callback to the panel, _OnEnable fills one cell per prize
 * with growing delays, and OnUIComplete allows closing once the last cell is done. _OnDisable
 * clears the cells and runs the callback.
 */
#include "items/ui/GetGoodsWindowManager.h"

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScreenBox.h"
#include "items/GearHint.h"
#include "items/ui/ItemGrid.h"
#include "shell/AudioManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/DoSth.h"

FIELDS(GetGoodsWindowManager, PanelBase) {
    FIELD(cells);
    FIELD(ScaleDelayTime);
    OPERATION(BtnOfClosePanel);
    OPERATION(OnUIComplete);
}

namespace {

constexpr Vec2 kIconSize{100, 100}, kCardSize{65, 93}, kSkinFragmentSize{62.4f, 130.4f};

// An index out of range gives no sprite instead of failing; Fill then hides the quality frame.
SpritePtr At(const List<SpritePtr>& sprites, int index) {
    return sprites.HasIndex(index) ? sprites[index] : nullptr;
}

SpritePtr QualityFrame(const GoodsInfo& goods) {
    Ref<UIGameManager> hub = UIGameManager::Instance();
    if (ItemRange::Runes.Has(goods.Type) || ItemRange::Equipment.Has(goods.Type))
        return At(hub->SpriteOfQuality, goods.Quality);
    // Card qualities count from 1, so quality 1 takes sprite 0, while runes and equipment use
    // their quality as the index directly.
    return ItemRange::Cards.Has(goods.Type) ? At(hub->_CardQualityIcon, goods.Quality - 1) : nullptr;
}

void Fill(const GoodsUI& cell, const GoodsInfo& goods) {
    cell.GoodsImage->sprite = Assets::GetSprite(goods.IconName());
    Object& icon = cell.GoodsImage->Owner();
    icon.SetOn(cell.GoodsImage->sprite != nullptr);
    icon.GetBox()->SetSize(ItemRange::Cards.Has(goods.Type)           ? kCardSize
                           : ItemRange::SkinFragments.Has(goods.Type) ? kSkinFragmentSize
                                                                      : kIconSize);

    cell.Plate->sprite = ItemGrid::FrameOf(goods);
    cell.GoodsQualityBG->sprite = QualityFrame(goods);
    cell.GoodsQualityBG->Owner().SetOn(cell.GoodsQualityBG->sprite != nullptr);
    const bool stars = ItemRange::Heroes.Has(goods.Type) || ItemRange::Zecters.Has(goods.Type);
    cell.Star->SetOn(stars);
    if (stars) PanelBase::SetShowStar(cell.Star, goods.Quality);
    cell.GoodsName->SetText(goods.TypeName());
    cell.GoodsNum->SetText(NumberText(goods.Num));
    cell.Self->Find("Beam")->SetOn(ItemGrid::IsRare(goods));
    cell.Self->SetOn(true);
}

/// A single prize is what the screen is about.
float SizeOfGoods(int count) { return count <= 2 ? 1.7f : count <= 5 ? 1.25f : 1; }

void Flash(Ref<Object> effect) {
    effect->SetOn(true);
    AudioManager::Instance()->PlayButton("寻宝物品");
}

}  // namespace

void GetGoodsWindowManager::OnShow(List<GoodsInfo> goodsList, Callback<> onClose) {
    Ref<GetGoodsWindowManager> window = Instance();
    if (!window || !window->IsOn()) {
        OpenAbout(PanelName::ReceiveReward_Window, {{std::move(onClose)}, std::move(goodsList)});
    } else if (onClose) {
        // The window is already up: the new callback is chained behind the waiting one, so closing
        // runs both in the order they came.
        window->onClose = [first = window->onClose, then = std::move(onClose)] {
            first();
            then();
        };
    }
}

void GetGoodsWindowManager::_Awake() {
    // The parts are given by position, so their order here has to match the fields of GoodsUI.
    for (Ref<Object> cell : cells)
        GoodsUIList.push_back({cell, cell->Find("Plate")->Get<Image>(), cell->Find("Frame")->Get<Image>(),
                               cell->Find("Icon")->Get<Image>(), cell->Find("Name")->Get<Label>(),
                               cell->Find("Num")->Get<Label>(), cell->Find("Star")});
}

void GetGoodsWindowManager::_OnEnable() {
    // Goods beyond the number of cells are not drawn.
    filled_ = std::min(GoodsList.Count(), GoodsUIList.Count());
    // Without a prize no animation would ever end and unlock the window, so it can be closed at
    // once.
    isCanClick = filled_ == 0;
    const float size = SizeOfGoods(filled_);
    Owner().Find("Goods")->SetLocalScale({size, size, 1});
    for (int i = 0; i < filled_; i++) {
        // Cells start a tenth of a second apart, the third one after 0.2. The delay is set before
        // Fill switches the cell on.
        GoodsUIList[i].Self->Get<DoSth>()->ScaleDelay = static_cast<float>(i) / 10;
        Fill(GoodsUIList[i], GoodsList[i]);
    }
}

void GetGoodsWindowManager::_OnDisable() {
    // Goes over all cells, not just the filled ones, since _OnEnable only switches cells on: after
    // 8 prizes, a next window with 3 would otherwise still show five old ones.
    for (const GoodsUI& cell : GoodsUIList) {
        cell.Self->SetOn(false);
        cell.Self->Find("FlashEffect")->SetOn(false);
    }
    GearHint::Instance()->OpenEquWindow(false, nullptr);
    RunOnClose();  // it may hand over the next goods
}

void GetGoodsWindowManager::BtnOfClosePanel() {
    if (isCanClick) HidePanelSelf();
}

void GetGoodsWindowManager::OnUIComplete(Ref<Object> FlashEffect) {
    Flash(FlashEffect);
    // Relies on the cells being named by their number from 1: with 4 prizes the last one sits in
    // cell "4", and only its end unlocks closing. Thanks to the rising delays it starts after the
    // others.
    if (FlashEffect->Parent()->Name() == NumberText(filled_)) isCanClick = true;
}

void GetGoodsWindowManager::SetGetItemAnimation() {
    MDebug::Log("间隔时间", ScaleDelayTime);
    for (int i = 0; i < GoodsUIList.Count(); i++) {
        Ref<Object> cell = GoodsUIList[i].Self;
        Ref<DoSth> motion = cell->Get<DoSth>();
        motion->ScaleDelay = static_cast<float>(i) * ScaleDelayTime;
        // Each call adds one more handler per cell, so a second call would play every flash and
        // its sound twice. The cell is captured by value, as the handler runs long after this
        // loop.
        motion->ScaleCompleteFuntion.Add(this, [cell] { Flash(cell->Find("FlashEffect")); });
    }
}
