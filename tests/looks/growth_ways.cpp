// The ways to the panels of what a player owns: heroes, gear, cards, skins and goods.
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "equipment/ui/EquipmentLevelBox.h"
#include "equipment/ui/EquipmentWindows.h"
#include "events/AchievementDataManager.h"
#include "gear/cards/CardDataManager.h"
#include "gear/cards/ui/CardBreak.h"
#include "gear/cards/ui/CardInfoManager.h"
#include "gear/cards/ui/CardLevelUpmanager.h"
#include "gear/cards/ui/CardListPanel.h"
#include "gear/cards/ui/CardMainPanel.h"
#include "gear/cards/ui/ScienceTechnologyManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/gems/ui/FusionPowerGemManager.h"
#include "gear/runes/RuneDataManager.h"
#include "gear/runes/ui/RuneUpgradeWindow.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/CardData.h"
#include "heroes/rows/EquipmentData.h"
#include "heroes/rows/HeroData.h"
#include "heroes/ui/CompleteAdvanceManager.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "heropanels/ui/GetHeroWindowManager.h"
#include "heropanels/ui/HerosPanelManager.h"
#include "heropanels/ui/backpack/BackpackManager.h"
#include "heropanels/ui/fragments/GetHeroFragmentManager.h"
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"
#include "heropanels/ui/growth/CapsuleUpgrade.h"
#include "heropanels/ui/growth/ChoiceleveLUpChipManager.h"
#include "heropanels/ui/growth/HeroBreakManager.h"
#include "heropanels/ui/growth/HerosAdvanceManager.h"
#include "heropanels/ui/growth/LevelUpSkillManager.h"
#include "heropanels/ui/growth/TiesUpgrade_Window.h"
#include "heropanels/ui/growth/UseAdvancedManager.h"
#include "items/GoodsInfo.h"
#include "items/ItemDataManager.h"
#include "items/rows/ItemData.h"
#include "items/shop/ui/NoEnoughStoneWindow.h"
#include "items/shop/ui/SummonShow.h"
#include "items/shop/ui/WShopManager.h"
#include "items/ui/GetGoodsWindowManager.h"
#include "items/ui/UseEnergyPowerManager.h"
#include "looks/PanelLooks.h"
#include "shell/ui/RateShowWindow.h"
#include "skins/ui/SkinMailManager.h"
#include "skins/ui/StrengthenSkinManager.h"
#include "skins/ui/TestSkinEndManager.h"
#include "skins/ui/UpgradeSkinPanelManager.h"

namespace {

// Ids of heroes, of a skin and of swords. kSkin goes with kSkinsHero, who is made the player's
// before the skin is bought. EquipmentBreak_Window also uses the id just after kLegendSword.
constexpr int kVeteran = 5005, kDravik = 5040, kStranger = 5003, kSkinsHero = 5004, kSkin = 5105;
constexpr int kGoodSword = 6004, kLegendSword = 6013, kMythicSword = 6016;

Ref<RoleDataManager> Roster() { return RoleDataManager::Instance(); }

// Only creates the piece. It reaches the bag through AddToPackage, so a way that merely shows a
// piece leaves the player's bag as it was.
Shared<EquipmentData> Piece(int id, int level) {
    return EquipmentDataManager::Instance()->CreateEquipment(id, level, false, 0);
}
void GivePieces(int id, int count) {
    while (count-- > 0) EquipmentDataManager::Instance()->AddToPackage(Piece(id, 1), true);
}
void GiveRunes() {
    Ref<RuneDataManager> runes = RuneDataManager::Instance();
    // Gives eight different runes: the ids go up by four for each kind, and kind % 3 shifts them
    // within the four. Kind 0 is 1004, kind 1 is 1009, kind 2 is 1014, kind 3 is 1016 and kind 7
    // is 1033.
    for (int kind = 0; kind < 8; kind++)
        runes->AddToPackage(runes->CreateRune(1004 + 4 * kind + kind % 3, 1));
}
void GiveGems(int id, int count) {
    Ref<PowerGemDataManager> gems = PowerGemDataManager::Instance();
    while (count-- > 0) gems->AddPowerGemToPackage(gems->CreateNewPowerGem(id));
}
// Creates a card and puts it into the player's list. A flash card is made in two steps: the stars
// are held to kTopStars at creation, and CreatFlashCrad then turns the card. As the card is pushed
// straight into CardList, the list has to be sorted here.
Shared<CardData> GiveCard(int id, int quality) {
    Ref<CardDataManager> store = CardDataManager::Instance();
    Shared<CardData> card = store->CreateCard(id, std::min(quality, CardDataManager::kTopStars), false);
    if (quality == CardDataManager::kFlash) store->CreatFlashCrad(card);
    store->CardList.push_back(card);
    store->SortCardList();
    return card;
}

}  // namespace

void PanelLooks::HeroWays() {
    Way("CompleteAdvance", [&] { CompleteAdvanceManager::OnShow(Own(kVeteran, 12, 2), P::MainPanel); });
    Way("LevelUpSkill_Window", [&] {
        Open(P::HerosPanel);
        LevelUpSkillManager::LevelUpSkillRole = Leader();
    });
    Way("ImprovePower_Window", [&] {
        Open(P::HerosPanel);
        ImprovePowerManager::OnShow(Leader());
        // Set to 1 after OnShow and before the panel opens, so that the panel has a large rise in
        // power to show.
        ImprovePowerManager::lastPower = ImprovePowerManager::lastTotalPower = 1;
        Open(P::ImprovePower_Window);
        // The panel moves by itself, so time is stopped for the picture. The hold is kept in a
        // member because a local one would end with this lambda, before the picture is taken.
        still_ = Time::Stop();
    });
}

void PanelLooks::HeroPanelWays() {
    // The hero is set before the panel is opened, since the panel takes its hero from this static
    // field. The ways capture this helper by value: ways_ keeps their steps, and a reference to a
    // local would dangle by the time they run.
    const auto overHero = [this](Shared<HeroData> hero) {
        HerosPanelManager::role = hero;
        Open(P::HerosPanel);
    };
    // Looked up in the list and not fetched through Own, which would give this hero to the player
    // for all the later ways.
    Way("CallHero_Window", [&] { CallHeroPanelManager::role = Roster()->FindRoleInRolelist(kStranger); });
    Way("GetHero", [&] { GetHeroWindowManager::role = Leader(); });
    Way("HerosDebris_Window",
        [&] { HerosDebrisPanelManager::role = Roster()->FindRoleInRolelist(kStranger); });
    Way("HeroShowPanel", [&] {
        Open(P::HerosMapPanel);
        Tap({"Cell0"});
    });
    Way("HerosJourney_Window",
        [&] { AchievementDataManager::Instance()->SaveSelectHeroId(Own(kSkinsHero)->BaseID()); });
    Way("ChoiceleveLUpChip_Window", [=, this] {
        Hold(AllItems::JuniorChip, 9);
        overHero(Leader());
    });
    // The rich player's leader has no stars to gain, hence the veteran. This must stay before
    // HeroBreakPanel and the ways after it, which raise the same veteran to six stars.
    Way("HerosAdvance_Window", [=, this] {
        HerosAdvanceManager::role = IsRich() ? Own(kVeteran) : Leader();  // one who lacks stars
        overHero(HerosAdvanceManager::role);
    });
    // Has to come before the next way, whose scrolls stay in the bag. The rich player is left out
    // because for them there is no state without scrolls.
    if (!IsRich()) Way("UseAdvanced_Window-none", [] { UseAdvancedManager::UseAdvancedRole = Leader(); });
    Way("UseAdvanced_Window", [&] {
        Hold(AllItems::TwoStarScroll, 2);
        UseAdvancedManager::UseAdvancedRole = Leader();
    });
    Way("MakeSureUseAdvanced_Window", [&] {
        MakeSureUseAdvancedManager::MakeSureUseAdvancedRole = Roster()->CreateRole(kStranger, 1, 1);
        MakeSureUseAdvancedManager::UsedAdvanced =
            ItemDataManager::Instance()->CreateItem(IdOf(AllItems::FiveStarDirectRise));
    });
    Way("UniversalDebris_Window", [=, this] {
        Hold(AllItems::UniversalFragment, 12);
        overHero(Leader());
    });
    Way("GetHeroFragment_Window",
        [&] { GetHeroFragmentManager::OnShow(GetHeroFragmentManager::kHeroSelector); });
    // OnShow sets what the fragments are chosen for, the panel is then opened by hand, and its
    // button leads on to the window that asks for confirmation.
    Way("MakeSureGetFragment_Window", [&] {
        GetHeroFragmentManager::OnShow(GetHeroFragmentManager::kMonthCard);
        Open(P::GetHeroFragment_Window);
        Tap({"BtnSure"});
    });
    Way("SwapDebris_Window", [&] {
        Hold(AllItems::HeroSelector, 5);
        SwapDebrisWindow::OnShow(Leader(), IdOf(AllItems::HeroSelector));
    });
    Way("HerosPanel-skill-tip", [=, this] {
        overHero(Leader());
        Tap({"TabSkills"});
        KeepTouching("Skill0/SkillIcon");
    });
    Way("HerosPanel-rate-tip", [=, this] {
        overHero(Leader());
        KeepTouching("Info/Physical");  // the longest
    });
    WayThrough("HerosPanel-other-skin", {"TabSkins", "Skin1"}, "BtnShowSkill");
    WayThrough("SelectDefaultRole-all", {"KestorsGiftButton"}, "BuyAllPanel");
    Way("SelectDefaultRole-skill-tip", [&] {
        Open(P::SelectDefaultRole);
        KeepTouching("SelectDefaultRole/Skill_1");
    });
    Way("HeroBreakPanel", [&] { HeroBreakManager::OnShow(Own(kVeteran, 60, 6)); });
    WayThrough("HerosPanel-ties", {"TabTies"}, "Partners", [=] { overHero(Own(kVeteran, 60, 6)); });
    // The tie stays opened on the player's own hero, so this comes after HerosPanel-ties. The
    // level is set before OnShow, which is given that same hero.
    Way("TiesUpgrade_Window", [&] {
        auto hero = Own(kVeteran, 60, 6);
        hero->tiesLevel[0] = 1;  // only an opened tie can be deepened
        TiesUpgrade_Window::OnShow(hero, 0);
    });
    Way("HerosPanel-special", [=, this] { overHero(Own(kDravik)); });
    Way("CapsuleLevel_Window", [&] { CapsuleUpgrade::OnShow(Own(kDravik)); });
    // Own gives at least a level and never takes one away, so the exact level is written
    // afterwards. The hero is first brought to kBreakLevel with kTopQuality, then set to 66 for
    // one picture and to kTopLevel for the other.
    for (auto [name, level] :
         {std::pair{"HerosPanel-breakthrough", 66}, {"HerosPanel-top", HeroData::kTopLevel}})
        Way(name, [=, this] {
            Shared<HeroData> hero = Own(kVeteran, HeroData::kBreakLevel, HeroData::kTopQuality);
            hero->Level = level;
            overHero(hero);
        });
}

void PanelLooks::EquipmentWays() {
    Way("EquipmentPanel-first-piece", [&] {
        GivePieces(kGoodSword, 4);
        Open(P::EquipmentPanel);
        Tap({"Grid/Cell0"});
    });
    WayThrough("EquipmentPanel-selling", {"BtnSelectToSell", "Grid/Cell1"}, "SellButtons");
    // Five equal pieces are given first, so that the one-key button finds enough to fill the box.
    WayThrough("EquipmentPanel-compound-filled", {"TabCompound", "BtnOneKey"}, "CompoundBox",
               [] { GivePieces(kGoodSword, 5); });
    // Makes the steps that put a piece of that level on the leader's place 0, in place of what an
    // earlier way has put there. The player's level is raised to that of the piece beforehand. The
    // piece starts at 1 and is levelled up step by step, so that it gets what each step brings and
    // not just a higher number. The loop relies on every call raising the level; otherwise it
    // would not end.
    const auto wearing = [](int id, int level) {
        return [=] {
            Reach(1, level);
            Ref<EquipmentDataManager> store = EquipmentDataManager::Instance();
            Shared<EquipmentData> piece = Piece(id, 1);
            while (piece->Level < level) store->EquipmentLevleUp(piece, true);
            store->AddToPackage(piece, true);
            store->PutOnEquipment(Leader(), piece, 0);
        };
    };
    WayThrough("EquipmentPanel-mythic", {}, "attributeBreak", wearing(kMythicSword, 12));
    WayThrough("EquipmentPanel-top", {}, "BtnBreak", wearing(kLegendSword, EquipmentLevelBox::kBreakLevel));
    // The flag decides between the two results: true here, false in the failed one. Neither piece
    // goes into the bag.
    Way("EquipUpgradeResult_Window", [&] { EquipUpgradeResult::OnShow(Piece(kGoodSword, 12), true); });
    Way("EquipUpgradeResult_Window-failed",
        [&] { EquipUpgradeResult::OnShow(Piece(kGoodSword, 20), false); });
    // The five pieces serve as material to choose from. They are still in the bag for
    // EquipmentBreak_Window-chosen, which gives none itself and taps the first of them, so the two
    // must keep this order.
    Way("EquipmentBreak_Window", [&] {
        GivePieces(kLegendSword + 1, 5);
        EquipBreakManager::OnShow(Piece(kLegendSword, 30), {}, nullptr);
    });
    WayThrough("EquipmentBreak_Window-chosen", {"materialEquipParent/Cell0"},
               "materialEquipParent/Cell0/beSelect",
               [] { EquipBreakManager::OnShow(Piece(kLegendSword, 30), {}, nullptr); });
    // The same sword as in EquipmentPanel-mythic, but at level 20 instead of 12, where the panel
    // has to show materialParent.
    WayThrough("EquipmentPanel-dear", {}, "materialParent", wearing(kMythicSword, 20));
    // The piece is created at level 4 and levelled up in the loop to 30 before it is shown; it is
    // not added to the bag.
    Way("EquipmentRemould_Window", [&] {
        Shared<EquipmentData> piece = Piece(kMythicSword, 4);
        while (piece->Level < 30) EquipmentDataManager::Instance()->EquipmentLevleUp(piece, true);
        EquipmentRemouldManager::OnShow(piece);
    });
    // The list begins with the best, which can't be improved.
    WayThrough("SpecialEquipmentPanel-improve", {"BtnImproveWorn", "BtnAutoSelect"}, "ImproveFace", [] {
        Ref<ZecterDataManager> zecters = ZecterDataManager::Instance();
        Shared<ZectersData> zecter;
        // Adds 6501 to 6505 to the bag. The variable is left with the last, 6505, and that one is
        // put on; the other four are there for BtnAutoSelect to take.
        for (int i = 0; i < 5; i++)
            zecters->Add(zecter = zecters->CreateZecterSpecified(6501 + i, 2, false), true);
        zecters->PutOn(Leader(), zecter);
    });
    // Gives nothing itself: the zecters of the way before it make sure that there is a Cell1 to
    // choose.
    WayThrough("SpecialEquipmentPanel-selling", {"BtnSelecteSell/BtnSell", "Backpack/Cell1"},
               "SelectSellFace");
}

void PanelLooks::GearWays() {
    // Fills the bag with runes to be used up and then adds the one to be upgraded, which has to be
    // selected before the window is shown. Its id, 1006, is none of those that GiveRunes makes.
    // Both ways that use this run it in full, so the runes add up.
    const auto chooseRune = [] {
        GiveRunes();
        Ref<RuneDataManager> runes = RuneDataManager::Instance();
        Shared<RuneData> rune = runes->CreateRune(1006, 1);
        runes->AddToPackage(rune);
        runes->SelectUpgradeRune(rune, true);
        RuneUpgradeWindow::OnShow(Leader());
    };
    Way("BlessUpgradePanel", chooseRune);
    WayThrough("BlessUpgradePanel-filled", {"oneKeySelectButton"}, "cancelButton", chooseRune);
    WayThrough("BlessPanel-setting", {"PackageButtons/Equip"}, "PackageButtons/Cancel");
    WayThrough("BlessPanel-merge", {"BtnCompoundAll"}, "ComPoundSure");
    // Three equal gems are needed: the one-key button fills the places in turn, and the way
    // expects a gem in Stone2, the third of them.
    WayThrough("FusionPowerGemPanel_Window-filled", {"BtnOneKey"}, "Stone2/Gem", [] { GiveGems(15001, 3); });
    Way("GetPowerGemReward_Window", [&] {
        GetPowerGemRewardManager::Skindata = PowerGemDataManager::Instance()->CreateNewPowerGem(15050);
    });
}

void PanelLooks::CardWays() {
    // Fills the first places that are still empty. Place 0 gets card 3011 with 2 stars, place 1
    // card 3013 with 3, place 2 card 3015 with 4. A filled place is left alone, so calling this
    // again gives no second card for it.
    const auto wear = [](int cards) {
        Ref<CardDataManager> store = CardDataManager::Instance();
        for (int slot = 0; slot < cards; slot++)
            if (!store->CardEquipList[slot]) store->InlayCard(GiveCard(3011 + 2 * slot, 2 + slot), slot);
    };
    // The player who isn't rich wears nothing here, so the empty places are pictured. That is why
    // these two come before CardInfoPanel_Window, which puts a card on.
    for (const char* panel : {"ScienceTechnologyPanel", "CardEffect_Window"})
        Way(panel, [=] { wear(IsRich() ? CardDataManager::kSlots : 0); });
    Way("CardInfoPanel", [&] { CardInfoPanel::card = GiveCard(3005, 3); });
    Way("CardInfoPanel_Window", [=, this] {
        // Place 0 must hold a card, because OnShow(0) below asks for the one in it.
        wear(IsRich() ? CardDataManager::kSlots : 1);
        Open(P::ScienceTechnologyPanel);
        CardInfoManager::OnShow(0);
    });
    Way("CardSell_Window", [&] { CardSellWindowManager::OnShow(GiveCard(3002, 2)); });
    // The same card twice, with 2 stars and with 4, so that the window has a difference to show.
    Way("ReplaceCard_Window",
        [&] { ReplaceCardWindowManager::OnShow(GiveCard(3003, 2), GiveCard(3003, 4), {}); });
    Way("CardLevelUpPanel", [&] { CardLevelUpmanager::OnShow(GiveCard(3004, 2)); });
    WayThrough("CardListPanel-selling", {"quicklySellButton", "cardListParent/Cell1"}, "sureSellButton");
    WayThrough("ScienceTechnologyPanel-equipping", {}, "hint", [&] {
        Open(P::CardListPanel);
        Tap({"Equip"});
    });
    Way("LevelUpResult_Window", [&] { LevelUpResultWindowManager::OnShow(GiveCard(3006, 3)); });
    Way("CardBreak_Window", [&] {
        // A second card of the same id and stars lies in the list as material for the one that is
        // broken through.
        GiveCard(3007, CardDataManager::kTopStars);
        CardBreak::OnShow(GiveCard(3007, CardDataManager::kTopStars), {});
    });
    Way("CardBreakOverPanel_Window",
        [&] { CardBreakOverPanel_Window::OnShow(GiveCard(3008, CardDataManager::kFlash)); });
    Way("CardRemould_Window", [&] { CardRemould_Window::OnShow(GiveCard(3009, CardDataManager::kFlash)); });
}

void PanelLooks::SkinWays() {
    // The hero comes first, then the skin. It is bought only when it isn't owned yet, since three
    // ways call this and the first purchase stays.
    const auto ownTheSkin = [] {
        Own(kSkinsHero);
        if (!Roster()->FindSkin(kSkin)->isOwn) Roster()->BuySkin(kSkin);
    };
    Way("SkinMallPanel", [&] {
        // The previewed skin and CurSkin must name the same place in the leader's list, here 1.
        SkinMailManager::ShowSkinRole = Roster()->PreviewSkin(Leader(), 1);
        SkinMailManager::CurSkin = 1;
        SkinMailManager::IsFromHeroShowPanel = true;
    });
    WayThrough("SkinShopPanel-mine", {"TabSkins", "My heroes"}, "My heroes");
    // The draw stays made, so the next way finds "Redraw" without tapping anything but the tab. In
    // the other order that button would not be there yet.
    WayThrough("SkinShopPanel-drawn", {"TabFragments", "Draw"}, "See the offer");
    WayThrough("SkinShopPanel-legend", {"TabFragments"}, "Redraw");
    Way("TestSkinEnd_Window", [&] { TestSkinEndManager::OnShow(Roster()->FindRole(5102), {}); });
    Way("UpgradeSkinPanel_Window", [=] {
        ownTheSkin();
        UpgradeSkinPanelManager::OnShow(kSkin);
    });
    Way("ParticularUpgradeSkin_Window", [=] {
        ownTheSkin();
        Hold(AllItems::ThreeStarTicket, 2);
        ParticularUpgradeSkinManager::OnShow(kSkin);
    });
    Way("StrengthenSkinPanel_Window", [=] {
        ownTheSkin();
        // Three gems of different ids give the panel some variety, and they are still in the bag
        // for the next way.
        for (int gem : {15001, 15013, 15050}) GiveGems(gem, 1);
        StrengthenSkinManager::CurrentSkinID = kSkin;
    });
    // Sets no skin and gives no gem: both are left from the way before it, so it can't stand
    // alone.
    WayThrough("StrengthenSkinPanel_Window-selling", {"NormalBtn/Sell"}, "SellBtn");
}

void PanelLooks::ItemWays() {
    constexpr int kEnergyCore = 18, kRestorer = 10, kChancePages = 7;
    // The tab is chosen before the panel opens. The controls may be passed on to Tap but not kept,
    // as the array behind an initializer_list lives only until the end of the caller's statement.
    const auto inShop = [this](int tab, std::initializer_list<std::string> controls) {
        WShopManager::OnShow(tab);
        Open(P::WShopPanel);
        Tap(controls);
    };
    if (!IsRich())  // whose bag holds so little that the scroll is the first of its items
        WayThrough("BackpackPanel-scroll", {"ButtonLabel/Props", "ManagerButton"}, "HeroChosen",
                   [] { Hold(AllItems::TwoStarScroll, 1); });
    // The story is brought to stage 6 before the shop is shown. That stays, so the other ways into
    // the shop below build on it.
    Way("WShopPanel", [&] {
        Reach(6);
        WShopManager::OnShow(WShopManager::SummonTab);
    });
    Way("Preview_Window", [=] { inShop(WShopManager::SummonTab, {"Galaxy/Preview"}); });
    Way("RateShow_Window", [=] { inShop(WShopManager::SummonTab, {"Galaxy/Preview", "rateButton"}); });
    // Pictures pages 1 to 6 by opening them directly; page 0 is not among them.
    for (int page = 1; page < kChancePages; page++)
        Way("RateShow_Window-" + NumberText(page), [=] { RateShowWindow::OnShow(page); });
    Way("MackSureBuyGod_Window", [=] { inShop(WShopManager::LimitedTab, {"LimitedGood_0"}); });
    // The currency is held before the shop opens, so that the tap leads to the question and not to
    // a lack of means.
    Way("MakeSureBuyHorner_Window", [=] {
        Hold(AllItems::HonorCurrency, 1000);
        inShop(WShopManager::HonourTab, {"GloryMall_0"});
    });
    Way("PurchaseConfirm_Window", [&] {
        Hold(AllItems::Diamond, 500);
        Open(P::SkinShopPanel);
        Tap({"TabFragments", "Offer0"});
    });
    Way("Ways_Window", [] { ItemsManager::JudgePanel(AllItems::EnergyCore); });
    Way("NoEnoughStone_Window", [] { NoEnoughStoneWindow::OnShow(AllItems::LightStone, 10); });
    Way("BuyLigthStone_Window", [] { BuyLightStoneWindow::OnShow(IdOf(AllItems::LightStone), 10); });
    Way("NoEnoughXJD_Window", [] { NoEnoughXJDWindow::OnShow(31, 10, {}); });
    Way("BuyXiaoJianDao_Window", [] { BuyXiaoJianDaoWindow::OnShow(31, 10, {}); });
    Way("ReceiveReward_Window", [] {
        List<GoodsInfo> goods{{1, 500, 0},   {2, 1234567, 0}, {5008, 1, 3}, {1006, 1, 4},
                              {3001, 1, 2},  {6017, 1, 6},    {6502, 1, 5}, {2304, 2, 0},
                              {2006, 10, 0}, {4004, 2, 0},    {17, 1, 0},   {60, 3, 0}};
        // The rich player is shown all twelve goods, the other only the first, so a full window
        // and one with a single item are both pictured.
        if (!IsRich()) goods.resize(1);
        GetGoodsWindowManager::OnShow(goods);
    });
    // Starts the show with three rewards and lets it run for that long. The three ways differ only
    // in the moment: at its start, after 2 seconds and after 4.7.
    const auto summon = [this](float seconds) {
        SummonShow::Of("chest-super")({{2005, 10, 1}, {2008, 10, 1}, {2006, 10, 1}});
        Wait(seconds);
    };
    Way("SummonShow_Window", [=] { summon(0); });
    Way("SummonShow_Window-hero", [=] { summon(2); });
    Way("SummonShow_Window-best", [=] { summon(4.7f); });
    Way("UseEnergyPower_Window", [] {
        // Held first, because the window is given the item from the bag and it has to be there to
        // be found.
        Hold(kRestorer, 3);
        UseEnergyPowerManager::EnergyPowerData = ItemDataManager::Instance()->getItemFormPackage(kRestorer);
    });
    WayThrough("BackpackPanel-selling", {"SelectSellButton"}, "SellLabel/SellButton",
               [] { GivePieces(kGoodSword, 3); });
    Way("BackpackSelectSell_Window", [] {
        auto item = ItemDataManager::Instance()->CreateItem(kEnergyCore);
        // The amount is set before the window is shown, so that there is a range of 12 to choose
        // from. The item is not added to the bag.
        item->Amount = 12;
        BackpackSelectSell::OnShow(item);
    });
}
