/*
 * Shows a lost battle: who fell, what was missing, what struck last and which rewards were lost,
 * with a revive offered under a countdown. _OnEnable loads FightMapData first, as the later steps
 * read it, and stops before the rewards and the offer in a mode with one try. NeedCountDown is
 * shared by OnFrame and the buttons: clearing it freezes the count, setting it again resumes it. A
 * paid deal and a revive by video both end in Relive, while the other ways out go through
 * EnterLevel or ExitLevel.
 */
#include "battle/stage/ui/NormalFailPanel.h"

#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/actors/RoleInfo.h"
#include "battle/enemies/Enemy.h"
#include "battle/enemies/rows/EnemyData.h"
#include "battle/stage/BattleOffers.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "engine/anim/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/platform/Device.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ShownHero.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/ZectersData.h"
#include "heroes/ui/HeroViews.h"
#include "items/Deals.h"
#include "items/ui/ItemGrid.h"
#include "modes/PSTDataManager.h"
#include "recharge/Offers.h"
#include "recharge/VideoPlayManager.h"
#include "recharge/ui/AdsReliveManager.h"
#include "recharge/ui/ChargingPanel.h"
#include "recharge/ui/MonthCardGift.h"
#include "save/PlayerDataManager.h"
#include "sdk/LChannelID.h"
#include "sdk/ZRVSDK.h"
#include "shell/AudioManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"
#include "shell/ui/IdleLook.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/MapDataManager.h"
#include "stages/ModeRules.h"
#include "stages/StageEntry.h"

FIELDS(NormalFailPanel, BasePanel<NormalFailPanel>) {
    FIELD(CountDownTime);
    FIELD(Failed);
    FIELD(CountDown);
    FIELD(PlotPrice);
    FIELD(PrisonPrize);
    FIELD(TowerPrize);
    FIELD(ziRelPriceParent);
    FIELD(PrizeUIList);
    FIELD(PrisonPriceUIList);
    FIELD(TowerSpecialPriceUIList);
    FIELD(TowerCompletePriceUIList);
    FIELD(ziRelPriceUIList);
    FIELD(ContinueBtn);
    FIELD(ReturnBtn);
    FIELD(TryAgainBtn);
    FIELD(BtnPlay);
    FIELD(BtnTechBureau);
    FIELD(Fallen);
    FIELD(Missing);
    FIELD(Struck);
    OPERATION(BtnContinue);
    OPERATION(BtnPlayVideoRelive);
    OPERATION(BtnAgain);
    OPERATION(BtnExit);
    OPERATION(PromoteFightPower);
}

namespace {

// The count ends once it falls below 1, so the offer lasts about ten seconds.
constexpr float kOfferSeconds = 11;
constexpr int kDiamondPack = 96;
constexpr int kGoldIcon = 1, kHonourIcon = 2;
constexpr VideoPosEnum kReviveVideo = VideoPosEnum::Revive;

SpritePtr CurrencyIcon(int index) { return UIGameManager::Instance()->ConsumablesIcon[index]; }

/// Without a count only the picture.
void Fill(const PrizeUI& cell, SpritePtr icon, std::optional<int> count) {
    cell.PrizeGo->SetOn(true);
    // The null test has to come before the move on the next line, which may leave icon empty.
    cell.PrizeIcom->Owner().SetOn(icon != nullptr);
    cell.PrizeIcom->SetSprite(std::move(icon));
    cell.PrizeCount->Owner().SetOn(count.has_value());
    cell.PrizeCount->SetText(NumberText(count.value_or(0)));
}

void ShowRarity(const PrizeUI& cell, int itemId) {
    // The goods are made up just to look up the frame for this ID. The cell needs a child named
    // "Image" to carry it.
    cell.PrizeGo->Find("Image")->Get<Image>()->SetSprite(ItemGrid::FrameOf(GoodsInfo(itemId, 1, 1)));
}

void FillWithGoods(const PrizeUI& cell, int itemId, std::optional<int> count) {
    Fill(cell, UIGameManager::GetSprite(itemId, false), count);
    ShowRarity(cell, itemId);
}

// Hides the cells from index first on, so that none keeps an earlier picture. A first at or past
// the end hides nothing.
void HideFrom(const List<PrizeUI>& cells, int first) {
    for (int i = first; i < cells.Count(); i++) cells[i].PrizeGo->SetOn(false);
}

bool HasVideosLeft() { return VideoPlayManager::GetPanelRemainVideoTimes(kReviveVideo) > 0; }

const ModeRules& Rules() { return ModeRules::Of(BattleOrder::Top.kind); }

void SendPlayLog() { StageEntry::SendPlayLog(false); }

}  // namespace

// Runs the report in every mode. With oneTryOnly the retry button, the countdown, the rewards and
// the video query are left out.
void NormalFailPanel::_OnEnable() {
    FightMapData = MapDataManager::getMapData(UIGameManager::CurrentLevel);
    if (Ref<AudioSource> music = AudioManager::Instance()->BGMusicPalyer) music->Pause();
    ShowFallen();
    ShowWhatWasMissing();
    ShowWhatStruck();
    const bool oneTryOnly = Rules().oneTryOnly;
    TryAgainBtn->SetOn(!oneTryOnly);
    ShowOffer(!oneTryOnly);
    if (oneTryOnly) return;
    // Must be set before UpdateCountDown, which would end the offer at once on a value below 1.
    // That direct call fills the label without waiting for a frame.
    CountDownValue = kOfferSeconds;
    SetGoods();
    UpdateCountDown();
    AskForVideo();
}

void NormalFailPanel::Draw() {
    IdleLook::Set(BtnTechBureau, IsBureauLocked());
    // The video button needs three things: a video reported ready, plays left for reviving, and no
    // IsPlayRelive flag. AskForVideo calls Draw again when its answer comes.
    BtnPlay->SetOn(hasVideo_ && HasVideosLeft() && !AdsReliveManager::IsPlayRelive);
}

void NormalFailPanel::_OnDisable() {
    Ref<AudioManager> audio = World::FindFirst<AudioManager>();
    // Music resumes only if a manager and a player for it are found and MusicControl is set.
    if (audio && audio->BGMusicPalyer && AudioManager::MusicControl) audio->BGMusicPalyer->Play();
}

// Without a current player, or with a role that isn't found, the model is hidden.
void NormalFailPanel::ShowFallen() {
    const Ref<Player> last = PlayerManager::curPlayer;
    const Shared<HeroData> hero =
        last ? RoleDataManager::Instance()->FindRole(last->roleInfo->RoleID) : nullptr;
    Fallen->SetOn(hero != nullptr);
    if (!hero) return;
    HeroViews::ShowModel(Fallen, *hero);
    Fallen->GetBelow<Animator>(true)->Play("Kneel");
}

/// Whether another try may do, or only a stronger team.
void NormalFailPanel::ShowWhatWasMissing() {
    const List<int>& fallen = LevelManger::Instance->fallenBosses;
    const auto unmet =
        std::ranges::find_if(FightMapData->BossID, [&](int id) { return !fallen.Contains(id); });
    const bool hasFallen = unmet == FightMapData->BossID.end();
    // 0 stands for no boss, when the map requires none and none has fallen.
    int boss = !hasFallen ? *unmet : fallen.empty() ? 0 : fallen.back();
    float health = 0;
    for (const Ref<Enemy>& enemy : LevelManger::Instance->LevelEnemys) {
        const Ref<RoleInfo> info = enemy ? enemy->Owner().Get<RoleInfo>() : nullptr;
        // Since health starts at 0, this skips dead bosses and keeps the healthiest: 0.3 followed
        // by 0.5 leaves 0.5, and a tie keeps the earlier one.
        if (!info || info->roleType != EnumRoleType::Boss || info->HealthFraction() <= health) continue;
        boss = info->RoleID;
        health = info->HealthFraction();
    }
    const Shared<HeroData> who = RoleDataManager::Instance()->FindRole(boss);
    Missing->Owner().SetOn(who != nullptr);
    if (!who) return;
    // A living boss shows at least 1%: a fraction of 0.004 rounds to 0 and is raised to 1.
    Missing->SetText(health > 0 ? who->RoleName + " had " +
                                      NumberText(std::max(1, RoundToInt(100 * health))) + "% health left"
                     : hasFallen ? who->RoleName + " fell, but others were left"
                                 : "You did not reach " + who->RoleName);
}

// Looks the ID up as a monster first and as a role second. If neither matches, a dead hero is put
// down to a trap or whirl; with no hero, or one not dead, the sentence about the last strike is
// dropped.
void NormalFailPanel::ShowWhatStruck() {
    const Ref<Player> hero = PlayerManager::curPlayer;
    const int by = hero ? hero->felledBy : 0;
    const Ref<RoleDataManager> roles = RoleDataManager::Instance();
    const Shared<EnemyData> monster = roles->getEnemyData(by);
    const Shared<HeroData> boss = monster ? nullptr : roles->FindRole(by);
    const std::string name = monster                ? monster->RoleName
                             : boss                 ? boss->RoleName
                             : hero && hero->isDead ? "A trap or a whirl"
                                                    : "";
    const int marked = BattleOrder::Top.markedBlows;
    // One marked blow reads "once.", three read "3 times."; at 0 this text goes unused.
    const std::string times = marked == 1 ? "once." : NumberText(marked) + " times.";
    Struck->SetText((name.empty() ? "" : name + " struck last. ") +
                    (marked > 0 ? "Red marks hit your team " + times : "No red mark hit your team."));
}

// ---- The rewards that were lost

void NormalFailPanel::SetGoods() {
    const GoodsLook look = Rules().look;
    Ref<Object> group = look == GoodsLook::Cards    ? PrisonPrize
                        : look == GoodsLook::Tower  ? TowerPrize
                        : look == GoodsLook::Fusion ? ziRelPriceParent
                                                    : PlotPrice;
    for (Ref<Object> any : {PlotPrice, PrisonPrize, TowerPrize, ziRelPriceParent}) any->SetOn(any == group);
    if (group == PrisonPrize) {
        ShowPrisonPrice();
    } else if (group == TowerPrize) {
        ShowTowerPrice();
    } else if (group == ziRelPriceParent) {
        ShowZirelLevelDrop();
    } else {
        MDebug::Log("展示失败界面道具");
        ShowPlotPrice();
    }
}

// Drops come first, then gold, then hidden cells: with three drops, cells 0 to 2 get their frames,
// cell 3 shows the gold and hiding starts at 4. PrizeUIList therefore needs at least one cell more
// than there are drops.
void NormalFailPanel::ShowPlotPrice() {
    int count = 0;
    bool IsGetNewEqu = false;
    UIGameManager::UpdateDropThing(PrizeUIList, FightMapData, count, NewDropList, false, IsGetNewEqu);
    for (int i = 0; i < NewDropList.Count(); i++) ShowRarity(PrizeUIList[i], NewDropList[i].ID);
    Fill(PrizeUIList[NewDropList.Count()], CurrencyIcon(kGoldIcon), FightMapData->Money);
    ShowRarity(PrizeUIList[NewDropList.Count()], IdOf(AllItems::Gold));
    HideFrom(PrizeUIList, NewDropList.Count() + 1);
}

void NormalFailPanel::ShowPrisonPrice() {
    // Counts the cells taken so far and so is also the next free index. Four cards and some
    // fragments fill cells 0 to 4, and hiding starts at 5.
    int used = 0;
    for (MapDropThings& drop : MapDataManager::getDropItem(FightMapData)) {
        // Nobody gets these cards, so no achievement counts them.
        Shared<CardData> card = CardDataManager::Instance()->CreateCard(drop.ID, drop.Quality, false);
        const PrizeUI& cell = PrisonPriceUIList[used++];
        Fill(cell, UIGameManager::GetSprite(drop.ID, false), {});
        // Relies on the cell's layout: its second child must carry the Image for the card's
        // quality.
        UIGameManager::SetCardQuailty(cell.PrizeGo->Child(1)->Get<Image>(), card->Quality);
    }
    int fragments = MapDataManager::getDebrisNum(FightMapData);
    MDebug::Log(used, "掉落碎片的数量", fragments);
    if (fragments > 0) FillWithGoods(PrisonPriceUIList[used++], FightMapData->DropDebrisID, {});
    HideFrom(PrisonPriceUIList, used);
}

void NormalFailPanel::ShowTowerPrice() {
    // The tower's first stage becomes 0, which serves as the index into TowerList and as the
    // number for the drops.
    const int number = FightMapData->MapID - PSTDataManager::kFirstStage;
    List<Shared<ZectersData>> zecters = PSTDataManager::Instance()->getDropZecter(number);
    MDebug::Log("掉落物品的数量", zecters.Count());
    // Drops beyond the cells at hand are not shown, which keeps the index inside both lists.
    const int shown = std::min(zecters.Count(), TowerSpecialPriceUIList.Count());
    for (int i = 0; i < shown; i++) FillWithGoods(TowerSpecialPriceUIList[i], zecters[i]->ID, 1);
    HideFrom(TowerSpecialPriceUIList, shown);
    const PSTData& tower = PSTDataManager::Instance()->TowerList[number];
    // The completion rewards have fixed places: box, honour coins, gold. The list must hold at
    // least three cells.
    FillWithGoods(TowerCompletePriceUIList[0], tower.AwardBox, 1);
    Fill(TowerCompletePriceUIList[1], CurrencyIcon(kHonourIcon), tower.AwardHonorCoin);
    Fill(TowerCompletePriceUIList[2], CurrencyIcon(kGoldIcon), tower.AwardGold);
    ShowRarity(TowerCompletePriceUIList[1], IdOf(AllItems::HonorCurrency));
    ShowRarity(TowerCompletePriceUIList[2], IdOf(AllItems::Gold));
}

void NormalFailPanel::ShowZirelLevelDrop() {
    List<MapDropThings> drops = MapDataManager::getDropItem(FightMapData);
    int fragments = MapDataManager::getDebrisNum(FightMapData);
    // Fragments get no cell of their own here: they are added to the drop with the same ID, so 5
    // dropped and 3 fragments show as 8.
    auto same = std::ranges::find(drops, FightMapData->DropDebrisID, &MapDropThings::ID);
    if (same != drops.end()) same->Num += fragments;
    for (int i = 0; i < std::min(drops.Count(), ziRelPriceUIList.Count()); i++)
        FillWithGoods(ziRelPriceUIList[i], drops[i].ID, drops[i].Num);
    // With more drops than cells, the start lies past the end and nothing is hidden.
    HideFrom(ziRelPriceUIList, drops.Count());
}

// ---- The revive

void NormalFailPanel::ShowOffer(bool offered) {
    NeedCountDown = offered;
    CountDownTime->SetOn(offered);
    Failed->SetOn(!offered);
}

void NormalFailPanel::OnFrame() {
    if (NeedCountDown) UpdateCountDown();
}

void NormalFailPanel::UpdateCountDown() {
    // Tested before the subtraction, so the end comes on the call after the value drops below 1.
    if (CountDownValue < 1) return EndOffer();
    CountDownValue -= Time::Delta();
    CountDown->SetText(NumberText(ToInt(CountDownValue)));
}

// Closes the offer first, which stops OnFrame from calling this again. It then either plays an
// owed video or may show the month card gift, never both.
void NormalFailPanel::EndOffer() {
    ShowOffer(false);
    // Reads and clears the flag in one step, so the same debt isn't paid again by a later button.
    if (std::exchange(AdsReliveManager::IsPlayRelive, false)) {
        ZRVSDK::checkIsVideoReady([](bool ready) {
            // This video brings no revive: its callback only logs. The plays left are checked when
            // the answer arrives, not when it is asked for.
            if (ready && HasVideosLeft())
                VideoPlayManager::PlayVideo(kReviveVideo, [] { MDebug::Log("倒计时结束播放视频成功"); });
        });
    } else if (MonthCardGift::CanShowGift() && !UIGameManager::IsiOS() &&
               !UIGameManager::isSpecialChannel()) {
        ShowPanel(PanelName::MonthCardGift_Window, true);
    }
}

void NormalFailPanel::AskForVideo() {
    // The button's condition fails until the new answer is in, so an answer from an earlier
    // showing doesn't count.
    hasVideo_ = false;
    ZRVSDK::checkIsVideoReady(Weak(this, [this](bool ready) {
        hasVideo_ = ready;
        Draw();
    }));
}

// Freezes the count while the deal is open, so the offer can't run out during payment. Success
// leads to Relive, while a deal left unpaid leads to AskForDiamonds.
void NormalFailPanel::BtnContinue() {
    NeedCountDown = false;
    Deal revive = BattleOffers::Revive();
    revive.unpaid = Weak(this, [this] { AskForDiamonds(); });
    Deals::Buy(revive, Weak(this, [this] {
                   MDebug::Log("30钻石复活");
                   Relive();
               }));
}

void NormalFailPanel::AskForDiamonds() {
    OfferWay("Diamond insufficient. Cost 6 yuan to buy 96 diamonds and revive?", "pack",
             Weak(this, [this] { BuyDiamonds(); }), Weak(this, [this] { NeedCountDown = true; }));
}

void NormalFailPanel::BuyDiamonds() {
    // Goes back through BtnContinue, so bought diamonds still have to pay for the revive there. It
    // does nothing if the panel has been switched off meanwhile.
    Callback<> tryAgain = Weak(this, [this] {
        if (Owner().IsOn()) BtnContinue();
    });
    // On these two channels the charging panel takes the place of the direct purchase and gets the
    // same callback.
    if (LChannelID::IsCU() || LChannelID::IsCT()) {
        return ChargingPanel::OnShow(tryAgain);
    }
    Deal pack = Offers::Heap(AllItems::Diamond, kDiamondPack);
    pack.unpaid = Weak(this, [this] {
        NeedCountDown = true;
        UIGameManager::CreatTips("Purchase cancel!");
    });
    // Holds its own copy of tryAgain, as the local is gone once this method returns.
    Deals::Buy(pack, [tryAgain] {
        UIGameManager::CreatTips("Purchase success!");
        tryAgain();
    });
}

void NormalFailPanel::BtnPlayVideoRelive() {
    MDebug::Log("点击视频复活");
    AdsReliveManager::OnShow(Weak(this, [this] { Relive(); }));
}

// The common end of both revives. The count is stopped first, so that EndOffer can't follow a
// revive; ReviveNum goes up by one for each.
void NormalFailPanel::Relive() {
    NeedCountDown = false;
    ShowPanel(PanelName::FightPanel, true);
    PlayerManager::Instance->Relive();
    FightingPanelManager::ReviveNum++;
    UIGameManager::CreatTips("Resurrection is success!");
}

// ---- Ways out

void NormalFailPanel::EnterAgain() {
    HidePanelSelf();
    UIGameManager::Instance()->EnterLevel(std::nullopt, GameType::Normal, false);
}

void NormalFailPanel::BtnAgain() {
    MDebug::Log(AdsReliveManager::IsPlayRelive ? "播放视频后再来一次" : "普通再来一次");
    auto watched = [this] {
        MDebug::Log("点击再来一次播放视频成功");
        EnterAgain();
    };
    // If a video is owed and starts, the level is entered from watched, after it; otherwise it is
    // entered at once. The play log is sent in both cases.
    if (!AdsReliveManager::PlayOwedVideo(Weak(this, watched))) EnterAgain();
    SendPlayLog();
}

void NormalFailPanel::BtnExit() {
    SendPlayLog();
    HidePanelSelf();
    UIGameManager::Instance()->ExitLevel(
        true, [] { AdsReliveManager::PlayOwedVideo("退出时播放视频"); }, PanelName::Null);
}

/// A press then tells what opens it, and the battle stays.
bool NormalFailPanel::IsBureauLocked() {
    constexpr PanelName kBureau = PanelName::ScienceTechnologyPanel;
    // CheckGates returning the same panel means that it is open; any other result counts as
    // locked.
    return CheckGates(kBureau, PlayerDataManager::Instance()->Player.Scene) != kBureau;
}

// Takes 1 to 4, in the order of the enum; 0 or 5 does nothing. Each accepted way leaves the
// battle, except for a locked bureau.
void NormalFailPanel::PromoteFightPower(int WhichWay) {
    enum { kHeroLevel = 1, kHeroGear, kTechBureau, kShop };
    if (WhichWay < kHeroLevel || WhichWay > kShop) return;
    // Returns before the count is stopped, so the revive offer goes on running while the player
    // stays here.
    if (WhichWay == kTechBureau && IsBureauLocked()) return InterfaceJump(PanelName::ScienceTechnologyPanel);
    NeedCountDown = false;
    Ref<UIGameManager> game = UIGameManager::Instance();
    if (WhichWay == kShop) return game->ExitLevel(false, {}, PanelName::WShopPanel);
    if (WhichWay == kTechBureau) {
        // The bureau is opened by a callback, with Null as the panel, whereas the shop and the
        // heroes are named to ExitLevel directly.
        auto toBureau = [] { OpenFromTown(PanelName::ScienceTechnologyPanel); };
        return game->ExitLevel(false, toBureau, PanelName::Null);
    }
    // Without one, after a lent hero's defeat, the panel shows the player's own first one.
    ShownHero::onPanel = BattleOrder::Top.OwnOf(0);
    // Ways 1 and 2 both end here. The hero to show is set before leaving, so the panel can find it
    // when it opens.
    game->ExitLevel(false, {}, PanelName::HerosPanel);
}
