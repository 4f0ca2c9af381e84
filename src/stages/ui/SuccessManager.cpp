/*
 * Runs the win panel, from the victory voice to the buttons that leave the stage. A first showing
 * is a chain in which each step starts the next when its animation or delay ends: stars,
 * experience bars, chest, goods. Modes that pay no experience go from the stars straight to the
 * goods, and a second showing begins there. The Settlement in settlement_ supplies the rewards and
 * the player and heroes as they were before the battle, which the bars compare with the live data.
 * The ways out share BeginLeaving, which stops the running routines and turns away a second press.
 */
#include "stages/ui/SuccessManager.h"

#include "data/DataManager.h"
#include "engine/core/Ceremony.h"
#include "engine/ui/Controls.h"
#include "equipment/EquipmentDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/RoleQuality.h"
#include "heroes/rows/ZectersData.h"
#include "heroes/ui/HeroViews.h"
#include "items/ItemsManager.h"
#include "items/ui/Cost.h"
#include "recharge/VideoRewards.h"
#include "recharge/ui/MonthCardGift.h"
#include "save/NewInTown.h"
#include "save/PlayerDataManager.h"
#include "save/TutorialRecord.h"
#include "shell/AudioManager.h"
#include "shell/BattleOrder.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/ModeRules.h"
#include "stages/Settlement.h"
#include "stages/StageEntry.h"
#include "stages/rows/MapData.h"
#include "stages/ui/PrizeCells.h"
#include "stages/ui/SuccessGoodsInfo.h"

// Serves both as a fighter's row and as the fragment box in ShowGetHeroFragemt. The box does not
// touch the two optional fields.
FIELDS(SuccessHeroUI, Component) {
    FIELD(successHeroGo);
    FIELD(successHeroIcon);
    FIELD(successHeroExpSlider);
    FIELD(successHeroLevel);
    FIELD(successHeroExpText);
    FIELD_OPTIONAL(HeroLevelUp);
    FIELD_OPTIONAL(DeadMask);
    FIELD(MaxLevel);
}

FIELDS(SuccessManager, BasePanel<SuccessManager>) {
    FIELD(WinVoice);
    FIELD(First);
    FIELD(Second);
    FIELD(Box);
    FIELD(SuccessStars);
    FIELD(MoneyNum);
    FIELD(timePrice);
    FIELD(playerLevelText);
    FIELD(playerLevelSldier);
    FIELD(successHeroUIList);
    FIELD(PlotPrice);
    FIELD(PrisonPrize);
    FIELD(TowerPrize);
    FIELD(ziRelPriceParent);
    FIELD(challengeTowerParent);
    FIELD(grimvorPriceParent);
    FIELD(Summary);
    FIELD(FristSuccessPirce);
    FIELD(GetFragmetHero);
    FIELD(FragmentCountSlier);
    FIELD(FragmentCountText);
    FIELD(LeaveFragmentCount);
    FIELD(BtnCallHero);
    FIELD(BtnContinue_UI);
    FIELD(BtnExit_UI);
    FIELD(videoButton);
    FIELD(ItmeInfoParent);
    OPERATION(BtnExit);
    OPERATION(BtnContinue);
    OPERATION(CallHero);
    OPERATION(BtnOfPlayVideo);
    OPERATION(OpneBox);
    OPERATION(LevelUp);
    OPERATION(OnPointDownShowItem);
    OPERATION(OnPointUpCloseItem);
}

namespace {

// Seconds.
constexpr float kAfterStars = 0.7f, kBeforeChest = 2, kLevelFill = 0.55f, kLastFill = 1, kPopStep = 0.1f;

constexpr int kMonthCardStage = 3;
constexpr int kVideoChance = 30;  ///< percent
constexpr int kTowerPrizes = 3;   ///< cells before those of the zecters
constexpr int kCardFrame = 2;     ///< child of a prison cell
constexpr int kHonourIcon = 2;    ///< of the hub's currency icons

// Stages whose win starts a lesson, and the lessons.
constexpr int kSummonStage = 1, kAdvanceStage = 4;
constexpr int kSummonLesson = 11, kOwnedHeroLesson = 14, kAdvanceLesson = 15, kToHubLesson = 18;

// A need of zero or less gives 0 instead of a division by zero. The result is not capped: 60 of 50
// gives 1.2.
float Share(int have, int need) { return need > 0 ? static_cast<float>(have) / static_cast<float>(need) : 0; }

/// Of the way to the next level, or to the next breakthrough; 1 where a hero can't rise by fighting.
float HeroShare(const HeroData& hero, int level, int exp) {
    // Below the hero's own cap, ordinary experience counts towards the next level.
    if (level < hero.MaxLevel()) return Share(exp, DataManager::Instance()->RoleLevelUpExp.Get(level));
    // From here on the hero stands at its cap. Up to kBreakLevel, and again from kTopLevel on, the
    // bar is simply full.
    if (level <= HeroData::kBreakLevel || level >= HeroData::kTopLevel) return 1;
    // In between, the bar follows breakExp. That is the hero's present value, even when the caller
    // passes a level from before the battle.
    return Share(hero.breakExp, RoleDataManager::Instance()->GetBreakNeedExp(level));
}
float PlayerShare(const PlayerData& player) {
    return player.Level >= player.MaxLevel ? 1 : Share(player.Exp, PlayerDataManager::GetLevelUpExp(player));
}

std::string ShareText(float share) { return share < 1 ? HeroViews::LevelShareText(share) : "Top level"; }

/// The summon was skipped: its lesson must not play for whichever hero comes next.
void DropNewHeroLesson() { ShownHero::lessonAtArrival = false; }

void AfterExit() { RevivalOnCredit::PlayOwedVideo("退出时播放视频"); }

}  // namespace

// An alias for the kind in BattleOrder::Top: a write through either name is seen through the
// other.
FROMTYPE& SuccessManager::levelType = BattleOrder::Top.kind;

void SuccessManager::_OnEnable() {
    // The panel is made anew for each battle, so a second showing is one of the same win.
    const bool isShown = settlement_ != nullptr;
    // isShown has to be read before this line, which fills settlement_ at every showing.
    settlement_ = Settlement::OfThisWin();
    isShown ? ShowPirce() : ShowWin();
}

void SuccessManager::Draw() {
    // A redraw may come before the goods exist or in a mode without a plot; then there is nothing
    // here to refresh.
    if (!goods_ || !settlement_->IsPlot()) return;
    ShowFragmentsLeft();
    ShowGetHeroFragemt();
    // The shared parent is on when the first-win prize or the fragment box is. ShowGetHeroFragemt
    // must therefore have run, as it decides about the box.
    GetFragmetHero->Owner().Parent()->SetOn(FristSuccessPirce->Parent()->IsOnSelf() ||
                                            GetFragmetHero->Owner().IsOnSelf());
}

void SuccessManager::ShowWin() {
    const Settlement& won = *settlement_;
    AudioManager::Instance()->PlaySpeak(WinVoice);
    MoneyNum->Owner().Parent()->SetOn(won.rules.paysExpAndGold);
    MoneyNum->SetText(std::to_string(won.gold));
    timePrice->SetText(TimeDataManager::CountDown(won.seconds));
    AudioManager::Instance()->StopBGM();
    // Both steps are wrapped with Weak because a talk may end at a time that this panel does not
    // control.
    Callback<> offer = Weak(this, [this] {
        if (!UIGameManager::isSpecialChannel() && settlement_->stage == kMonthCardStage &&
            MonthCardGift::CanShowGift())
            ShowPanel(PanelName::MonthCardGift_Window);
    });
    Callback<> stars = Weak(this, [this] {
        First->SetOn(true);
        ShowCheckpointStar(settlement_->stars);
    });
    // Compared with the player from before the win, not with the live one, whose Scene the win may
    // already have changed.
    if (won.ShowPlayerUI.Scene == won.stage) {
        First->SetOn(false);  // no empty stars behind the talk
        auto goOn = [offer, stars] {
            offer();
            stars();
        };
        // The offer and the stars wait for the end of the talk; without a talk they follow at once
        // in the same order.
        UIGameManager::PlayDialougue(1, goOn, won.stage);
    } else {
        offer();
        stars();
    }
}

// Brings the panel back to the state before the sequence: bars at rest, no goods, and the parts of
// the later steps hidden.
void SuccessManager::ResetUI() {
    Tween::KillAll(playerLevelSldier.Get());
    for (const auto& row : successHeroUIList) Tween::KillAll(row->successHeroExpSlider.Get());
    // goods_ is null before the object goes, so a Draw from now on returns early.
    if (goods_) std::exchange(goods_, nullptr)->Destroy();
    PrizeUIList.clear();
    First->SetOn(true);
    for (const auto& star : SuccessStars) {
        star->SetOn(false);
        // ShowStar adds a handler at each run. One left over would start the following star, or
        // AfterStars, a second time.
        star->Get<DoSth>()->ScaleCompleteFuntion.RemoveAll();
    }
    for (const auto& shown :
         {Second, Box, Summary, PlotPrice, PrisonPrize, TowerPrize, ziRelPriceParent, challengeTowerParent,
          grimvorPriceParent, BtnContinue_UI, BtnExit_UI, videoButton})
        shown->SetOn(false);
}

// ---- stars ------------------------------------------------------------------------------------

void SuccessManager::ShowCheckpointStar(int count) {
    // Opens the ceremony that ShowPirce ends; AfterStars and ShowBox move it on to its next parts.
    Ceremony::Begin(Owner());
    // A hero may fall together with the last enemy: the sequence still has to begin.
    stars_ = std::clamp(count, 1, SuccessStars.Count());
    // The summary gets the real count while the animation plays at least one star: a count of 0
    // shows none here but still sets stars_ to 1, and so reaches AfterStars.
    SetShowStar(Summary->Child(0), std::max(count, 0));
    ShowStar(0);
}

// The stars form a chain: the end of one star's scaling shows the next. With stars_ at 2, place 0
// leads to place 1, and that one to AfterStars 0.7 seconds later.
void SuccessManager::ShowStar(int place) {
    SuccessStars[place]->Get<DoSth>()->ScaleCompleteFuntion.Add(this, [this, place] {
        SuccessStars[place]->Find("XingXing/lizi01")->SetOn(true);
        AudioManager::Instance()->PlayButton("星星跳出");
        if (place + 1 < stars_)
            ShowStar(place + 1);
        else
            DelayAction(kAfterStars, [this] { AfterStars(); });
    });
    // Shown after the handler is added, since showing the star is what sets off its scaling.
    SuccessStars[place]->SetOn(true);
}

// ---- experience -------------------------------------------------------------------------------

void SuccessManager::AfterStars() {
    Ceremony::NextPart(Owner());
    // Without experience and gold both the bars and the chest are left out.
    if (!settlement_->rules.paysExpAndGold) return ShowPirce();
    Second->Get<DoSth>()->MoveCompleteFuntion.Add(this, [this] {
        ShowPlayerInfo();
        UpdateResoultHeroUI();
        // The chest waits a fixed time, not for the bars. A rise of one level takes 0.55 + 1 =
        // 1.55 seconds and fits; three levels take 2.65 and run on behind the chest.
        DelayAction(kBeforeChest, [this] { ShowBox(); });
    });
    Second->SetOn(true);
    // The second part slides in with the values from before the battle, so that the bars have
    // something to rise from.
    JustShowHero();
    playerLevelSldier->SetValue(PlayerShare(settlement_->ShowPlayerUI));
    playerLevelText->SetText(std::to_string(settlement_->ShowPlayerUI.Level));
    First->SetOn(false);
}

// Fills the rows with the state before the battle. Rows and fighters share the slot number, so
// ShowUIRoleList needs an entry for each row, including those that do not grow.
void SuccessManager::JustShowHero() {
    for (int slot = 0; slot < successHeroUIList.Count(); slot++) {
        const Settlement::Fighter& before = settlement_->ShowUIRoleList[slot];
        SuccessHeroUI& row = *successHeroUIList[slot];
        row.successHeroGo->SetOn(before.Grows());
        if (!before.Grows()) continue;
        row.successHeroIcon->SetSprite(UIGameManager::RoleIcon[before.hero->RoleIcon]);
        row.successHeroLevel->SetText(std::to_string(before.level));
        bool breaking = before.level > HeroData::kBreakLevel;
        // Past kBreakLevel the row names the top level as the goal instead of the hero's present
        // cap.
        row.MaxLevel->SetText("/" + std::to_string(breaking ? HeroData::kTopLevel : before.hero->MaxLevel()));
        row.DeadMask->SetOn(before.isDead);
        row.HeroLevelUp->SetOn(false);
        const float share = HeroShare(*before.hero, before.level, before.exp);
        row.successHeroExpSlider->SetValue(share);
        row.successHeroExpText->SetText(ShareText(share));
    }
}

void SuccessManager::UpdateResoultHeroUI() {
    // Old fills are stopped before the rows are reset, because they write to the same bars and
    // labels. The exchange leaves the list empty for the new handles.
    for (const RoutineHandle& fill : std::exchange(fills_, {})) StopRoutine(fill);
    JustShowHero();
    for (int slot = 0; slot < successHeroUIList.Count(); slot++) {
        const Settlement::Fighter& before = settlement_->ShowUIRoleList[slot];
        if (!before.Grows()) continue;
        const HeroData& hero = *before.hero;
        SuccessHeroUI& row = *successHeroUIList[slot];
        // A hero already at its cap before the battle keeps the bar that JustShowHero drew.
        if (before.level >= hero.MaxLevel()) continue;
        // The start is read back from the bar, which JustShowHero has just reset. The end comes
        // from the live hero.
        Growth growth{before.level, hero.Level - before.level, row.successHeroExpSlider->Value(),
                      HeroShare(hero, hero.Level, hero.RoleExp), row.successHeroExpText};
        fills_.push_back(
            StartRoutine(Fill(row.successHeroExpSlider, row.successHeroLevel, row.HeroLevelUp, growth)));
    }
}

void SuccessManager::ShowPlayerInfo() {
    const PlayerData &before = settlement_->ShowPlayerUI, &now = PlayerDataManager::Instance()->Player;
    // A player at the top level before the win keeps the full bar.
    if (before.Level >= before.MaxLevel) return;
    // The player's bar has no level-up mark and no text for its share, so Fill gets neither.
    StartRoutine(Fill(playerLevelSldier, playerLevelText, nullptr,
                      {before.Level, now.Level - before.Level, PlayerShare(before), PlayerShare(now)}));
}

// Raises a bar through the levels gained and then to its final share. The parameters are taken by
// value because the routine lives on after the call returns.
Routine SuccessManager::Fill(Ref<ProgressBar> bar, Ref<Label> level, Ref<Object> mark, Growth growth) {
    auto slide = [bar, text = growth.text](float from, float to, float seconds) {
        // A bar has one tween at a time; an older one would go on writing its own values.
        Tween::KillAll(bar.Get());
        Tween::Number(bar.Get(), from, to, seconds, [bar, text](float share) {
            bar->SetValue(share);
            if (text) text->SetText(HeroViews::LevelShareText(share));
        });
    };
    for (int gained = 1; gained <= growth.gained; gained++) {
        // The first slide starts at the old share and later ones at 0. From 0.4 with two levels
        // gained and 0.3 at the end, the bar runs 0.4 to 1, 0 to 1, then 0 to 0.3, in 0.55 + 0.55
        // + 1 = 2.1 seconds.
        slide(std::exchange(growth.from, 0), 1, kLevelFill);
        co_await Seconds(kLevelFill);
        level->SetText(std::to_string(growth.level + gained));
        if (mark) mark->SetOn(true);
    }
    // Without a level gained the loop is skipped, growth.from is still the old share, and this is
    // the whole movement.
    slide(growth.from, growth.to, kLastFill);
    co_await Seconds(kLastFill);
    // The slide writes its text with LevelShareText; this last step lets a full share read "Top
    // level".
    if (growth.text) growth.text->SetText(ShareText(growth.to));
    if (mark) mark->SetOn(false);
}

// ---- the chest --------------------------------------------------------------------------------

void SuccessManager::ShowBox() {
    Ceremony::NextPart(Owner());
    Second->SetOn(false);
    // The chest opens by itself, a tenth of a second after it has scaled up.
    Box->Get<DoSth>()->ScaleCompleteFuntion.Add(this, [this] { StartRoutine(OpenChest(0.1f)); });
    Box->SetOn(true);
}

// A press on the chest starts the opening with a longer first wait and shortens the ceremony.
void SuccessManager::OpneBox() {
    StartRoutine(OpenChest(1));
    Ceremony::Shorten(Owner());
}

Routine SuccessManager::OpenChest(float firstWait) {
    Box->Find("Image")->SetOn(false);
    co_await Seconds(firstWait);
    Box->Find("ImageParent")->SetOn(false);
    Box->Find("baoxiang")->SetOn(true);
    Box->Find("baoxiang/Effrct")->SetOn(true);
    co_await Seconds(1);
    // ShowPirce may have hidden the box during the wait; then no sound is played.
    if (Box->IsOn()) AudioManager::Instance()->PlayButton("BOXOPEN");
    co_await Seconds(1.2f);
    ShowPirce();
}

// ---- the goods --------------------------------------------------------------------------------

void SuccessManager::ShowPirce() {
    // AfterStars, OpenChest and a second showing all lead here, so this check stands before
    // anything is changed.
    if (IsDelayTwo()) return;
    Ceremony::End(Owner());
    First->SetOn(false);
    Box->SetOn(false);
    Summary->SetOn(true);
    // The doubling is offered in story stages whose goods have not been doubled yet, while the
    // advert has showings left. The chance is rolled after the cheaper conditions, and anew at
    // each showing.
    bool video =
        !UIGameManager::isSpecialChannel() && settlement_->IsStory() && !settlement_->isDoubled &&
        Random::Range(0, 100) < kVideoChance &&
        VideoPlayManager::GetPanelRemainVideoTimes(VideoPosEnum::None, VideoPosEnumAndroid::DoubleReward) > 0;
    OfferVideo(video);
    BtnContinue_UI->Find("Text")->Get<Label>()->SetText(LeadsToNews() ? "See what’s new" : "Continue");
    BtnExit_UI->SetOn(true);
    ShowPriceUI();
}

/// Each look has its place on the panel, its template and what fills that.
SuccessManager::GoodsPlace SuccessManager::PlaceOfGoods() const {
    // Chooses by the look of the mode. Story leaves the switch for the return below it; Fusion and
    // WorldBoss differ in place and template but share ShowRows.
    switch (settlement_->rules.look) {
        case GoodsLook::Cards:
            return {PrisonPrize, "UIPrefabs/Goods_Prison", &SuccessManager::ShowPrisonPeice};
        case GoodsLook::Tower:
            return {TowerPrize, "UIPrefabs/Goods_Tower", &SuccessManager::ShowPriceTower};
        case GoodsLook::Fusion:
            return {ziRelPriceParent, "UIPrefabs/Goods_Zirel", &SuccessManager::ShowRows};
        case GoodsLook::ChaseOrder:
            return {challengeTowerParent, "UIPrefabs/Goods_ChallengeTower",
                    &SuccessManager::ShowChallengeTower};
        case GoodsLook::WorldBoss:
            return {grimvorPriceParent, "UIPrefabs/Goods_Grimvor", &SuccessManager::ShowRows};
        case GoodsLook::Story:
            break;
    }
    return {PlotPrice, "UIPrefabs/Goods_Plot", &SuccessManager::ShowPlotPrice};
}

// Builds the goods in a fixed order: copy the template, take its cells, attach the hints, fill,
// then animate what the fill left visible.
void SuccessManager::ShowPriceUI() {
    auto [parent, source, fill] = PlaceOfGoods();
    parent->SetOn(true);
    goods_ = Assets::Template(source)->Copy(parent.Get());
    goods_->SetSiblingIndex(0);
    goods_->SetOn(true);
    // Read after the copy has been placed and switched on, because its SuccessGoodsInfo is what
    // builds the cells.
    PrizeUIList = goods_->Get<SuccessGoodsInfo>()->list;
    // One name more than there are cells: the last belongs to the first-win prize, which lies
    // outside the list.
    names_.assign(PrizeUIList.size() + 1, "");
    // The bound is inclusive for that extra prize. With 5 cells the positions run from 0 to 5, and
    // Cell(5) gives the first-win prize.
    for (int position = 0; position <= PrizeUIList.Count(); position++)
        PrizeCells::OnHold(Cell(position), Weak(this, [this, position] { OnPointDownShowItem(position); }),
                           Weak(this, [this] { OnPointUpCloseItem(); }));
    (this->*fill)();
    // Has to follow the fill, since cells that are still hidden get no place in the order of
    // popping.
    SetGetPriceEffect(PrizeUIList);
    Draw();
    if (settlement_->IsPlot()) PlayStoryTutorials();
}

void SuccessManager::SetGetPriceEffect(const List<PrizeUI>& cells) {
    // Counts visible cells, not positions, so hidden ones leave no gap: if cells 0, 1 and 3 are
    // on, they wait 0, 0.1 and 0.2 seconds.
    int shown = 0;
    for (const PrizeUI& cell : cells) {
        if (!cell.PrizeGo->IsOnSelf()) continue;
        // The tween reads its delay when the cell is shown.
        cell.PrizeGo->SetOn(false);
        Ref<DoSth> pop = cell.PrizeGo->Get<DoSth>();
        pop->ScaleDelay = kPopStep * static_cast<float>(shown++);
        pop->ScaleCompleteFuntion.Add([] { AudioManager::Instance()->PlayButton("寻宝物品"); });
        cell.PrizeGo->SetOn(true);
    }
}

PrizeUI SuccessManager::Cell(int position) const {
    return PrizeUIList.HasIndex(position) ? PrizeUIList[position] : PrizeCells::Of(FristSuccessPirce);
}

void SuccessManager::OnPointDownShowItem(int position) {
    // A cell that no fill has named has an empty name, and ShowHint hides the hint for an empty
    // text.
    PrizeCells::ShowHint(ItmeInfoParent, Cell(position).PrizeGo,
                         names_.HasIndex(position) ? names_[position] : "");
}

void SuccessManager::ShowCell(int position, int itemId, int count) {
    // Rewards beyond the last cell are dropped silently, so callers may pass a position past the
    // end.
    if (!PrizeUIList.HasIndex(position)) return;
    PrizeCells::Show(PrizeUIList[position], itemId, count);
    names_[position] = UIGameManager::GetItmeName(itemId);
}

// The row number serves both lists: from 2 on, the third drop goes to the third cell, and the
// cells before it are left alone.
void SuccessManager::ShowRowsFrom(int first) {
    const List<MapDropThings>& rows = settlement_->NewDropList;
    for (int row = first; row < rows.Count(); row++) ShowCell(row, rows[row].ID, rows[row].Num);
}

void SuccessManager::ShowPlotPrice() {
    const Settlement& won = *settlement_;
    // Everything is hidden first; ShowCell switches on what is used.
    for (const PrizeUI& cell : PrizeUIList) cell.PrizeGo->SetOn(false);
    // The last cell is kept for the fragments.
    const int CurUICount = std::min(won.NewDropList.Count(), PrizeUIList.Count() - 1);
    // With 8 cells, ten drops fill 7 and the fragments take cell 7. With three drops the fragments
    // follow directly in cell 3.
    for (int row = 0; row < CurUICount; row++) {
        ShowCell(row, won.NewDropList[row].ID, won.NewDropList[row].Num);
        ShowGear(row);
    }
    if (won.IsNormalGetFragment) {
        ShowCell(CurUICount, won.FightMapData->DropDebrisID, won.HeroFragmentCount);
        PrizeUIList[CurUICount].PrizeGo->Find("LiuGunagEffect")->SetOn(true);
    }

    auto [prize, count] = won.FristSuccessItem.entries;
    // An id of 0 stands for no first-win prize.
    FristSuccessPirce->Parent()->SetOn(prize != 0);
    if (prize != 0) {
        PrizeCells::Show(PrizeCells::Of(FristSuccessPirce), prize, count);
        // The last name is the extra one made in ShowPriceUI for this prize.
        names_.back() = UIGameManager::GetItmeName(prize);
    }
    goods_->Find("Nothing")->SetOn(CurUICount == 0 && !won.IsNormalGetFragment && prize == 0);
}

/// A piece of gear shines.
void SuccessManager::ShowGear(int position) {
    auto piece = EquipmentDataManager::Instance()->getEquipmentData(settlement_->NewDropList[position].ID);
    // Drops that are not equipment have no data here and keep their plain cell.
    if (!piece) return;
    Ref<Object> cell = PrizeUIList[position].PrizeGo, frame = cell->Find("EquQualityBg");
    frame->Get<Image>()->sprite = UIGameManager::Instance()->SpriteOfQuality[piece->Quality];
    frame->SetOn(true);
    cell->Find("LiuGunagEffect")->SetOn(true);
}

void SuccessManager::ShowFragmentsLeft() {
    const Settlement& won = *settlement_;
    // The daily count is shown just for fragments won in a story stage.
    bool limited = won.IsNormalGetFragment && won.IsStory();
    for (Component* widget :
         std::initializer_list<Component*>{&*FragmentCountSlier, &*FragmentCountText, &*LeaveFragmentCount})
        widget->Owner().SetOn(limited);
    if (!limited) return;
    int left = StageEntry::WinsLeft(won.FightMapData);
    // This bar takes the number of wins itself, not a share from 0 to 1 as the other bars here do.
    FragmentCountSlier->SetValue(static_cast<float>(left));
    FragmentCountText->SetText(std::to_string(left));
    LeaveFragmentCount->SetText("The number of hero fragments available per day is left." +
                                std::to_string(left) + "次");
}

// Borrows a hero row for the fragments: successHeroExpText holds the number owned,
// successHeroLevel the number needed, and MaxLevel the fragment's name.
void SuccessManager::ShowGetHeroFragemt() {
    const Settlement& won = *settlement_;
    const Shared<HeroData>& hero = won.CallRole;
    SuccessHeroUI& box = *GetFragmetHero;
    // Box and button are hidden first, so that the early returns below leave neither behind.
    box.successHeroGo->SetOn(false);
    BtnCallHero->SetOn(false);
    if (hero && hero->Quality >= HeroData::kTopQuality)
        return MDebug::Log("掉落碎片角色已经达到最高星级，不显示碎片掉落");
    if (!hero || !(won.IsFirstDropRole || won.IsNormalGetFragment))
        return MDebug::Log("没有获取到碎片不显示", won.IsFirstDropRole, won.IsNormalGetFragment);

    int held = ItemsManager::GetItems(hero->DebrisID);
    // An owned hero is measured against the row of the next quality, a new one against its own: at
    // quality 3 that is row 4 or row 3. The check for top quality above keeps the + 1 from going
    // past the top.
    int need = RoleDataManager::Instance()->getRoleQualityData(hero->Quality + (hero->isOwn ? 1 : 0))->Need;
    box.successHeroGo->SetOn(true);
    box.successHeroIcon->SetSprite(UIGameManager::GetSprite(hero->RoleIcon));
    box.MaxLevel->SetText(UIGameManager::GetItmeName(hero->DebrisID));
    box.successHeroExpText->SetText(std::to_string(held));
    box.successHeroLevel->SetText("/" + std::to_string(need));
    box.successHeroExpSlider->SetValue(Share(held, need));
    // Appears when the fragments suffice: 50 of 50 shows it, 49 does not.
    BtnCallHero->SetOn(held >= need);
    BtnCallHero->Child(0)->Get<Label>()->SetText(hero->isOwn ? "Advance" : "Summon");
    // A star takes gold, too.
    const int gold = hero->isOwn ? RoleDataManager::Instance()->getQualityUpGold(hero) : 0;
    Cost::Promise(BtnCallHero, {{AllItems::Gold, gold, 1}});
}

void SuccessManager::PlayStoryTutorials() {
    const Settlement& won = *settlement_;
    int stage = won.FightMapData->MapID;
    // Both hero lessons need a hero dropped for the first time; otherwise the pointer is null and
    // neither branch is taken.
    Shared<HeroData> hero = won.IsFirstDropRole ? won.CallRole : nullptr;
    if (hero && stage == kAdvanceStage && TutorialRecord::GetTutorial("Teach15") == 1) {
        UIGameManager::ToPlayTutorial(kAdvanceLesson);
    } else if (hero && stage == kSummonStage) {
        UIGameManager::ToPlayTutorial(hero->isOwn ? kOwnedHeroLesson : kSummonLesson);
        // Remembered for the arrival that CallHero leads to. Leaving by the other buttons clears
        // it through DropNewHeroLesson.
        if (!hero->isOwn) ShownHero::lessonAtArrival = true;
    }
    // The exchange clears the flag, so showing the goods of this win again does not start the
    // lesson twice.
    if (std::exchange(settlement_->leadsToHub, false)) UIGameManager::ToPlayTutorial(kToHubLesson);
}

void SuccessManager::ShowPrisonPeice() {
    const Settlement& won = *settlement_;
    // The rows go first: the loop below replaces their icons with those of the cards and adds the
    // card frames.
    ShowRows();
    for (int row = 0; row < std::min(won.ShowCardList.Count(), PrizeUIList.Count()); row++) {
        Ref<Object> frame = PrizeUIList[row].PrizeGo->Child(kCardFrame);
        frame->SetOn(true);
        UIGameManager::SetCardQuailty(frame->Get<Image>(), won.ShowCardList[row]->Quality);
        PrizeUIList[row].PrizeIcom->SetSprite(UIGameManager::CardIcon[won.ShowCardList[row]->icon]);
    }
    // The fragments take the cell after the last drop; if the drops fill the list, ShowCell skips
    // them.
    if (won.HeroFragmentCount > 0)
        ShowCell(won.NewDropList.Count(), won.FightMapData->DropDebrisID, won.HeroFragmentCount);
}

void SuccessManager::ShowPriceTower() {
    const Settlement& won = *settlement_;
    MDebug::Log("掉落物品的数量", won.ZecterPriceList.Count());
    goods_->Find("HuoDeSuiPian")->SetOn(!won.ZecterPriceList.empty());
    // Cell 0 is for the award box and cell 1 for the honour coins, so the zecters begin at cell 3.
    for (int i = 0; i < won.ZecterPriceList.Count(); i++)
        ShowCell(kTowerPrizes + i, won.ZecterPriceList[i]->ID, 1);
    ShowCell(0, won.AwardBox, 1);
    // The coin's icon comes from the hub's own list, not from the item id. Icon, frame and name
    // are therefore set one by one instead of through ShowCell.
    PrizeCells::Show(PrizeUIList[1], UIGameManager::Instance()->ConsumablesIcon[kHonourIcon],
                     won.AwardHonorCoin);
    PrizeCells::ShowRarity(PrizeUIList[1], IdOf(AllItems::HonorCurrency));
    names_[1] = "Honor coin";
}

void SuccessManager::OfferVideo(bool offered) {
    // The way out lies where both ways out lie otherwise: who leaves by habit begins no advert.
    BtnExit_UI->GetBox()->SetSize({offered ? 550.0f : 250.0f, 72});
    // If the button is placed by its middle, its left edge stays put: 0 - 275 and -150 - 125 are
    // both -275. The wide form grows to the right, over the place of Continue.
    BtnExit_UI->SetLocalPosition({offered ? 0.0f : -150.0f, -300, 0});
    videoButton->SetOn(offered);
    // The advert and Continue exclude each other.
    BtnContinue_UI->SetOn(!offered);
    IdleLook::Lead(BtnExit_UI, offered);
}

void SuccessManager::BtnOfPlayVideo() {
    // What was watched for is granted even when this panel has gone meanwhile.
    auto watched = [won = settlement_, panel = Ref(this)] {
        List<int> ids, counts;
        // GrantAgain comes before the test of the panel, so the grant does not depend on it. The
        // settlement is captured by itself for the same reason.
        for (const MapDropThings& row : won->GrantAgain()) {
            ids.push_back(row.ID);
            counts.push_back(row.Num);
        }
        // An empty result opens no window.
        if (!ids.empty()) UIGameManager::SetGetWindowUI(ids, counts, {});
        if (!panel) return;
        panel->OfferVideo(false);
    };
    VideoPlayManager::PlayVideo(VideoPosEnum::None, watched, VideoPosEnumAndroid::DoubleReward);
}

// ---- leaving ----------------------------------------------------------------------------------

bool SuccessManager::BeginLeaving() {
    // Sets the flag and tests its old value in one step: the first press gets true, a later one
    // false.
    if (std::exchange(leaving_, true)) return false;
    StopAllRoutines();  // or the goods might still come, and start a lesson under the loading screen
    return true;
}

void SuccessManager::BtnExit() {
    if (!BeginLeaving()) return;
    DropNewHeroLesson();
    UIGameManager::Instance()->ExitLevel(true, AfterExit, PanelName::Null);
}

void SuccessManager::BtnContinue() {
    if (!BeginLeaving()) return;
    DropNewHeroLesson();
    GiftCloseContinue();
}

/// A feature that has just opened is announced on the main panel.
bool SuccessManager::LeadsToNews() { return NewInTown::Next().has_value(); }

void SuccessManager::GiftCloseContinue() {
    // Asked once and kept, so that both arguments below rest on the same answer. When there is
    // news, AfterExit is not passed on.
    const bool announce = LeadsToNews();
    UIGameManager::Instance()->ExitLevel(announce, announce ? Callback<>() : AfterExit, PanelName::Null);
}

// Leaves to summon a new hero or to advance an owned one. The lesson flag is not dropped here,
// because this is the arrival it was set for.
void SuccessManager::CallHero() {
    if (!BeginLeaving()) return;
    Shared<HeroData> hero = settlement_->CallRole;
    ShownHero::arriving = ShownHero::advancing = ShownHero::onPanel = hero;
    // Must be read before RoleCompound, which can change isOwn.
    bool wasOwned = hero->isOwn;
    if (!wasOwned) RoleDataManager::Instance()->RoleCompound(hero);
    auto arrived = [wasOwned] {
        RevivalOnCredit::PlayOwedVideo("召唤时播放视频");
        // An owned hero arrives on the heroes panel, and the advance window opens on top of it.
        if (wasOwned) UIManagerBase::Instances->OpenPanel(PanelName::HerosAdvance_Window, true, true);
    };
    // True if the hero was not owned and is now. If the summon did not succeed, the way leads to
    // the heroes panel instead of the arrival screen.
    bool summoned = !wasOwned && hero->isOwn;
    UIGameManager::Instance()->ExitLevel(false, arrived,
                                         summoned ? PanelName::GetHero : PanelName::HerosPanel);
}
