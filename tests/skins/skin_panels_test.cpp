// The mall, the upgrade windows, the gem panel and the offer after a trial.
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/gems/ui/_PowerGemInfo.h"
#include "heroes/SkinDataManager.h"
#include "shell/ui/TipsWindow.h"
#include "skins/ui/SkinMailManager.h"
#include "skins/ui/StrengthenSkinManager.h"
#include "skins/ui/TestSkinEndManager.h"
#include "skins/ui/UpgradeSkinPanelManager.h"
#include "support/HeroPanelTest.h"

namespace {

// Walks through the skin windows by tapping named objects, then checks what is left behind: stats,
// held items, levels and text. The helpers prepare a state straight in the managers. A panel opens
// without being told what to show, so the openers first hand over the hero, skin or callback
// through the managers' statics. Handlers are called directly where a test wants a press that no
// button would offer. Refusals are probed from one unit below the price.
class SkinPanels : public HeroPanelTest {
protected:
    static constexpr int kSkin = 5105;  ///< the leader's second skin: rare, 500 diamonds

    // False both when nothing is found at the path and when the object there is off, so a negative
    // check cannot tell the two apart.
    static bool Seen(const std::string& path) {
        Ref<Object> object = ScreenDriver::Find(path);
        return object && object->IsOn();
    }
    static int Level() { return SkinDataManager::Instance()->getSkinLevel(kSkin); }
    static bool Owned(int skin) { return Roster()->FindSkin(skin)->isOwn; }

    void OpenMall(int hero, int place) {
        SkinMailManager::ShowSkinRole = Roster()->PreviewSkin(Hero(hero), place);
        SkinMailManager::CurSkin = place;
        SkinMailManager::IsFromHeroShowPanel = true;
        Open(PanelName::SkinMallPanel);
    }
    /// On the hero's page of skins, with the skin worn.
    void WearTheSkin(int level) {
        // Buying and levelling go straight to the roster, so the mall and the upgrade window play
        // no part; only putting the skin on goes through the page.
        Roster()->BuySkin(kSkin);
        Roster()->UpgradeSkin(kSkin, level);
        OpenHero();
        Tap({"TabSkins", "Skin2", "equipSkinButton"});
        AwaitPowerShow();
    }
    static Shared<SkinPowerGemData> GiveGem(int id) {
        auto gem = PowerGemDataManager::Instance()->CreateNewPowerGem(id);
        PowerGemDataManager::Instance()->AddPowerGemToPackage(gem);
        return gem;
    }
    static int LooseGems() { return SaveDatas::Instance()->ReadSkinPowerGemList().Count(); }
    void OpenGems() {
        StrengthenSkinManager::CurrentSkinID = kSkin;
        Open(PanelName::StrengthenSkinPanel_Window);
    }
    void Offer(int skin) {
        // The callback counts closings and reaches the fixture through `this`, so it must not
        // outlive the test.
        TestSkinEndManager::OnShow(Roster()->FindRole(skin), [this] { closed++; });
        Open(PanelName::TestSkinEnd_Window);
    }
    int closed = 0;
};

TEST_F(SkinPanels, ASkinIsBoughtAndWornInTheMallAndKept) {
    const FightAttribute before = Stats();
    OpenMall(kLeader, 0);
    EXPECT_TRUE(Seen("HaveEqupmentSkin"));
    EXPECT_FALSE(Seen("SkinMallPanel/Left"));
    Shot("skin-mall-own");
    Tap({"SkinMallPanel/Right", "SkinMallPanel/Right"});
    EXPECT_FALSE(Seen("SkinMallPanel/Right"));
    EXPECT_TRUE(TextAt("Health/Value").ends_with("<color=red>+(8%)</color>"));
    SkinMailManager::Instance()->OnPointDowm(0);
    Shot("skin-mall");
    SkinMailManager::Instance()->OnPonitUp();

    Hold(AllItems::Diamond, 499);
    Tap({"SkinMallPanel/BtnBuySkin"});
    EXPECT_FALSE(Owned(kSkin));
    EXPECT_EQ(Held(AllItems::Diamond), 499);
    ASSERT_NE(Question(), "");
    TipsWindow::Instance()->BtnSure(false);

    Hold(AllItems::Diamond, 1000);
    Tap({"SkinMallPanel/BtnBuySkin"});
    Tap({"purchase"});
    // Called past the button once the skin is owned: 1000 diamonds would pay twice, and the 500
    // left show that only one purchase was charged.
    SkinMailManager::Instance()->ClickBuySkin();
    EXPECT_EQ(Held(AllItems::Diamond), 500);
    Tap({"BtnEqumentSkin"});
    EXPECT_EQ(UIGameManager::Instance()->ToPlayRole[0]->RoleID, kSkin);
    EXPECT_NEAR(Stats().HP / before.HP, 1.08f, 0.005f);
    AwaitPowerShow();
    ExpectKept();
}

TEST_F(SkinPanels, TheMallShowsWhatItsButtonsActOn) {
    OpenMall(kLeader, 2);
    Tap({"SkinRole_0"});
    EXPECT_EQ(SkinMailManager::ShowSkinRole->RoleID, kLeader);
    EXPECT_EQ(TextAt("SkinMallPanel/SkinName"), Hero()->BackIcon);
    Tap({"SkinRole_1"});
    EXPECT_EQ(SkinMailManager::ShowSkinRole->RoleID, 5001);
    EXPECT_TRUE(Seen("HaveNotSkin"));

    for (int hero : {5010, 5040}) {
        OpenMall(hero, 1);
        // Cells are numbered by place in the skin-ordered roster, so the name has to be worked
        // out. Asking what lies at the cell's own screen point fails when the list is not scrolled
        // to the hero or something covers the cell.
        const int place = Roster()->ScreenRole(AttributeEnum::RoleSkin).IndexOf(Hero(hero));
        Ref<Object> cell = ScreenDriver::Find("SkinRole_" + std::to_string(place));
        EXPECT_EQ(ScreenObjectAt(ScreenPointOf(*cell)), cell) << hero << " is out of sight";
    }
    OpenMall(5029, 1);
    EXPECT_TRUE(Seen("SkinMallPanel/tipForNyrzel"));
    EXPECT_FALSE(Seen("SkinMallPanel/BtnBuySkin"));

    Tap({"TrySkills"});
    AwaitScene();
    EXPECT_EQ(Roster()->FightRoleList[0]->RoleID, 5134);
    UIGameManager::Instance()->ExitLevel(false, {}, PanelName::Null);
    AwaitScene();
    EXPECT_TRUE(IsShown(PanelName::SkinMallPanel));
    EXPECT_EQ(TextAt("SkinMallPanel/SkinName"), SkinMailManager::ShowSkinRole->BackIcon);
}

TEST_F(SkinPanels, ASkinBringsNoHeroForNothing) {
    constexpr int kKestor = 5008, kKestorSkin = 5132;
    // The price is 300 fragments, so one is left. The skin is then owned but its hero is not, and
    // the direct call to wear it must not hand the hero over.
    Hold(AllItems::KestorSkinFragment, 301);
    OpenMall(kKestor, 2);
    Tap({"btnBuySkinForKestor"});
    EXPECT_TRUE(Owned(kKestorSkin));
    EXPECT_EQ(Held(AllItems::KestorSkinFragment), 1);
    SkinMailManager::Instance()->ClickEqupmentSkin();
    EXPECT_FALSE(Hero(kKestor)->isOwn);
}

TEST_F(SkinPanels, ALevelTakesItsWholePriceOrNothing) {
    WearTheSkin(7);
    const int fragment = Hero()->SkinDebris;
    const FightAttribute before = Stats();
    // Going from 7 to 8 takes 8 fragments, 16 cores, 3 crystals and 24000 gold. Only one fragment
    // is missing here, so untouched gold shows that nothing is taken in part.
    Hold(fragment, 7);
    Hold(AllItems::EnergyCore, 20);
    Hold(AllItems::SparkCrystal, 3);
    Hold(AllItems::Gold, 24000);
    Tap({"Skin2/UpgradeBtn"});
    Shot("skin-upgrade");
    EXPECT_EQ(TextAt("Need0/Count"), "<color=#FF4500>7</color>/8");
    Tap({"UpgradeSkinPanel_Window/UpgradeBtn"});
    EXPECT_NE(Question(), "") << "what is short, and where to get it";
    TipsWindow::Instance()->BtnSure(false);
    EXPECT_EQ(Held(AllItems::Gold), 24000);

    // Now the last gold piece is missing instead. The 8 fragments must survive the refusal,
    // whichever part of the price is looked at first.
    Hold(fragment, 8);
    Hold(AllItems::Gold, 23999);
    Tap({"UpgradeSkinPanel_Window/UpgradeBtn"});
    TipsWindow::Instance()->BtnSure(false);
    EXPECT_EQ(Level(), 7);
    EXPECT_EQ(Held(fragment), 8);

    Hold(AllItems::Gold, 24000);
    Tap({"UpgradeSkinPanel_Window/UpgradeBtn"});
    EXPECT_EQ(Level(), 8);
    EXPECT_EQ((List<int>{Held(fragment), Held(AllItems::EnergyCore), Held(AllItems::SparkCrystal),
                         Held(AllItems::Gold)}),
              (List<int>{0, 4, 0, 0}));
    EXPECT_GT(Stats().Attack, before.Attack);
    EXPECT_EQ(TextAt("Skin2/strengthenLevel"), "Reinforcement level:8");
    AwaitPowerShow();
    ExpectKept();
    EXPECT_EQ(Level(), 8);
}

TEST_F(SkinPanels, VouchersLeadStraightUpAndNeverDown) {
    WearTheSkin(3);
    Tap({"Skin2/UpgradeBtn", "promoteAStar", "Promote"});
    EXPECT_NE(Question(), "");
    TipsWindow::Instance()->BtnSure(false);
    // The voucher window is closed and opened again after the vouchers are given. One of three
    // stars then lifts the skin from 3 straight to 15.
    Hold(AllItems::ThreeStarTicket, 2);
    Hold(AllItems::FiveStarTicket, 1);
    Tap({"ParticularUpgradeSkin_Window/Close", "promoteAStar"});
    Shot("skin-voucher");
    Tap({"Promote"});
    EXPECT_EQ(Level(), 15);
    AwaitPowerShow();
    EXPECT_EQ(TextAt("UpgradeSkinPanel_Window/Level/Before"), "15");

    // At 15 a three-star voucher leads no higher, so its ticket is hidden and the next goal is 20.
    // One of the two paid for the first rise; this Promote must not take the other.
    Tap({"promoteAStar"});
    EXPECT_FALSE(Seen("Ticket0"));
    EXPECT_EQ(TextAt("ParticularUpgradeSkin_Window/Level/After"), "20");
    ParticularUpgradeSkinManager::Instance()->OnClickMaterialDown(1);
    Tap({"Promote"});
    EXPECT_EQ(Held(AllItems::ThreeStarTicket), 1);

    // The five-star voucher reaches 25, the top. The upgrade window is closed by that, and when
    // opened again shows lvmax in place of a next level.
    Tap({"Ticket2", "Promote"});
    EXPECT_EQ(Level(), 25);
    EXPECT_FALSE(IsShown(PanelName::UpgradeSkinPanel_Window));
    AwaitPowerShow();
    Open(PanelName::UpgradeSkinPanel_Window);
    EXPECT_EQ(TextAt("UpgradeSkinPanel_Window/Level/After"), "lvmax");
    Shot("skin-top");
    Open(PanelName::UpgradeSkinFailPanel_Window);
    Shot("skin-fail");
    ExpectKept();
}

TEST_F(SkinPanels, AGemIsEitherLooseOrInItsSlot) {
    WearTheSkin(5);
    // Taken with the skin on and no gem fitted; after the last unloading the power must return to
    // exactly this.
    const int power = Hero()->CurrentPower();
    auto emerald = GiveGem(15050);
    GiveGem(15002);
    OpenGems();
    EXPECT_EQ(TextAt("powergemInfo"), "") << "none fits the first slot";
    // A gem picked by hand for a slot it does not fit is refused with a toast. Nothing goes into
    // Slot4 either, so both gems stay loose. Choosing Slot1 then selects the emerald by itself.
    Tap({"Cell0", "Fit"});
    EXPECT_EQ(Toast(), "防护水晶只能安装在方形插槽之中！");
    Tap({"Slots/Slot4", "Fit"});
    EXPECT_EQ(LooseGems(), 2);
    Tap({"Slots/Slot1"});
    EXPECT_EQ(TextAt("powergemInfo"), _PowerGemInfo::Title(emerald));
    Tap({"Fit"});
    EXPECT_EQ(TextAt("LifeTxt"), "Life: +" + FixedText(emerald->Attribute[0].Value, 1) + "%");
    EXPECT_GT(Hero()->CurrentPower(), power);
    EXPECT_EQ(TextAt("powergemInfo"), "") << "the slot is taken";
    Wait(2);
    Tap({"Cell0"});
    Shot("skin-gems");
    Tap({"Fit"});
    EXPECT_EQ(Toast(), "Please remove the equipped gem first");
    EXPECT_EQ(LooseGems(), 1);

    ExpectKept();
    // The second Unload meets an empty slot; two loose gems, not three, show that it makes no
    // copy.
    Tap({"Unload", "Unload"});
    EXPECT_EQ(LooseGems(), 2);
    EXPECT_TRUE(Hero()->SkinEquipmentDic.empty());
    EXPECT_EQ(Hero()->CurrentPower(), power);
}

TEST_F(SkinPanels, TheGemsAreSortedAsChosenAndLeadToTheFusion) {
    WearTheSkin(0);
    auto ruby = GiveGem(15025), emerald = GiveGem(15050);
    OpenGems();
    EXPECT_EQ(TextAt("powergemInfo"), _PowerGemInfo::Title(ruby)) << "the first one that fits is chosen";
    // The same two gems are sorted both ways, so Cell0 must change with the choice: the emerald
    // leads for Health, the ruby for Attack.
    for (auto [kind, first] : {std::pair("Health", emerald), std::pair("Attack", ruby)}) {
        Tap({"AttributeSort", std::string("AttributeSort list/") + kind, "Cell0"});
        EXPECT_EQ(TextAt("powergemInfo"), _PowerGemInfo::Title(first)) << kind;
    }
    Tap({"Fuse"});
    EXPECT_TRUE(IsShown(PanelName::FusionPowerGemPanel_Window));
}

TEST_F(SkinPanels, TickedGemsAreSoldOnceUnlessFittedMeanwhile) {
    WearTheSkin(0);
    for (int id : {15001, 15013, 15025}) GiveGem(id);  // rubies of 100, 200 and 300 gold
    Hold(AllItems::Gold, 0);
    OpenGems();
    // Three ticks make 100 + 200 + 300 = 600. The ticks outlast a cancelled sale, but fitting the
    // 200-gold ruby takes it out of the sum and leaves 400.
    Tap({"NormalBtn/Sell", "Cell0", "Cell2", "Cell1"});
    EXPECT_EQ(TextAt("ConfirmSale/Num"), "600");
    Tap({"CancelSale", "Fit", "NormalBtn/Sell"});
    EXPECT_EQ(TextAt("ConfirmSale/Num"), "400");
    Shot("skin-gem-sale");
    // The second round of Sell and ConfirmSale has nothing more to sell, so the gold stays at 400.
    Tap({"ConfirmSale", "NormalBtn/Sell", "ConfirmSale", "StrengthenSkinPanel_Window/Close"});
    EXPECT_EQ(Held(AllItems::Gold), 400);
    EXPECT_EQ(LooseGems(), 0);
}

TEST_F(SkinPanels, OnlyTheFirstTriedSkinCostsHalf) {
    constexpr int kEpic = 5102, kNotForSale = 5127;
    // Half of 750 is 375, so 675 leaves the 300 that the later steps count on.
    Hold(AllItems::Diamond, 675);
    Offer(kEpic);
    auto price = [] { return TestSkinEndManager::Instance()->price->Shown()->name; };
    EXPECT_EQ(price(), "skin-price-750-half");
    Shot("skin-trial");
    Tap({"TestSkinEnd_Window/Buy"});
    EXPECT_TRUE(Owned(kEpic));
    EXPECT_EQ(closed, 1);

    for (int skin : {kEpic, kNotForSale}) {
        Offer(skin);
        Tap({"TestSkinEnd_Window/Buy", "TestSkinEnd_Window/Close"});
    }
    EXPECT_FALSE(Owned(kNotForSale));
    EXPECT_EQ(Held(AllItems::Diamond), 300);

    Offer(kSkin);
    EXPECT_FALSE(Seen("discountTip"));
    EXPECT_EQ(price(), "skin-price-500-short");
    Tap({"TestSkinEnd_Window/Buy"});
    EXPECT_EQ(Question(), "Is the diamond insufficient? Cost 25 to buy 416 diamonds?");
    // Agreeing buys the diamonds only: 300 + 416 = 716. The skin waits for a second Buy, whose 500
    // leave 216.
    TipsWindow::Instance()->BtnSure(true);
    Wait(3);
    EXPECT_FALSE(Owned(kSkin));
    EXPECT_EQ(price(), "skin-price-500");
    Tap({"TestSkinEnd_Window/Buy", "purchase"});
    EXPECT_EQ(Held(AllItems::Diamond), 216);
}

}  // namespace
