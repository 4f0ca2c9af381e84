// Each way in which a hero grows: paid through its panel, felt in the fight attributes, and kept.
#include "engine/platform/Input.h"
#include "engine/ui/Focus.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScreenDriver.h"
#include "heroes/SkinDataManager.h"
#include "heroes/TiesDataManager.h"
#include "heroes/rows/HeroBreakClass.h"
#include "heroes/rows/SkillData.h"
#include "heroes/ui/ImprovePowerManager.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/fragments/GetHeroFragmentManager.h"
#include "heropanels/ui/growth/CapsuleUpgrade.h"
#include "heropanels/ui/growth/LevelUpSkillManager.h"
#include "heropanels/ui/tabs/HeroPanelInfoBox.h"
#include "items/ItemDataManager.h"
#include "items/ui/WaysWindow.h"
#include "support/HeroPanelTest.h"

namespace {

using Growth = HeroPanelTest;

TEST_F(Growth, ChipsBringThePreviewedLevel) {
    // The loop relies on the kinds of chip, from Junior to Ultimate, having consecutive ids.
    for (int chip = IdOf(AllItems::JuniorChip); chip <= IdOf(AllItems::UltimateChip); chip++) Hold(chip, 9);
    OpenHero();
    Shot("hero-info");
    float attack = Stats().Attack;
    Tap({"BtnAdd"});
    EXPECT_EQ(TextAt("Chip0/ChipCurCount"), "X1") << "the first one is chosen";
    Tap({"Chip0/ChipReduceBtn", "Foot/Sure"});
    EXPECT_EQ(Question(), "You have not selected a chip, please choose first");
    // Three added to an empty choice and one taken away leave two. A junior chip brings 100
    // experience, so 200 come in; the step from level 1 to 2 is paid from them and the rest stays
    // as RoleExp.
    Tap({"confirm", "Chip0/ChipAddBtn", "Chip0/ChipAddBtn", "Chip0/ChipAddBtn", "Chip0/ChipReduceBtn"});
    EXPECT_EQ(TextAt("Foot/Level"), "2/20");
    EXPECT_EQ(TextAt("Chip0/ChipCurCount"), "X2");
    Shot("hero-chips");
    Tap({"Foot/Sure"});
    Wait(0.2f);
    Shot("hero-power");
    EXPECT_EQ(Hero()->Level, 2);
    EXPECT_EQ(Hero()->RoleExp, 200 - RoleDataManager::ExpBetween(1, 2));
    EXPECT_EQ(Held(AllItems::JuniorChip), 7);
    EXPECT_GT(Stats().Attack, attack);
    EXPECT_EQ(TextAt("HerosPanel/Power/Text"), std::to_string(Hero()->CurrentPower()));
    AwaitPowerShow();
    EXPECT_FALSE(IsShown(PanelName::ImprovePower_Window));
    ExpectKept();
}

TEST_F(Growth, WithoutChipsTheFreeWaysToSomeComeFirst) {
    OpenHero();
    // With no chip held, the button leads to the window of ways instead of an empty choice.
    Tap({"BtnAdd"});
    ASSERT_TRUE(IsShown(Ways_Window));
    EXPECT_EQ(TextAt("Ways/Way0/Place"), "Stage 1-1");
}

TEST_F(Growth, TheSignOfMorePowerCountsFromWhatTheHerosPageShowed) {
    Hold(AllItems::JuniorChip, 9);
    Roster()->LevelUpTo(Hero(), 3);  // a battle's experience brings no sign
    OpenHero();
    const int shown = std::stoi(TextAt("HerosPanel/Power/Text"));
    Tap({"BtnAdd", "Chip0/ChipMaxBtn", "Foot/Sure"});
    const int shownNow = std::stoi(TextAt("HerosPanel/Power/Text"));
    EXPECT_GT(shownNow, shown);
    ASSERT_TRUE(IsShown(PanelName::ImprovePower_Window));
    AwaitPowerShow();
    const auto gain = [] { return ImprovePowerManager::Instance()->addPower->text; };
    // The gain is the difference between the two numbers seen on the page. The rise to level 3
    // came before the page was opened, so it must not be counted in.
    EXPECT_EQ(gain(), "+" + std::to_string(shownNow - shown));

    Hold(AllItems::JuniorChip, 1);
    Roster()->LevelUpTo(Hero(), 15);
    OpenHero();
    Tap({"BtnAdd", "Foot/Sure"});
    AwaitPowerShow();
    EXPECT_EQ(gain(), "+100") << "the experience, where it brings no level";
}

TEST_F(Growth, EnterFeedsTheChosenChipAndBeginsWithTheFirstWhereNoneIs) {
    Hold(AllItems::JuniorChip, 2);
    OpenHero();
    Tap({"BtnAdd"});
    Wait(0.5f);
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Held(AllItems::JuniorChip), 1);
    AwaitPowerShow();
    // With the choice back at zero, Return works in three steps: it first puts the key focus on
    // the add button, then adds the one chip held, then feeds it, because no more can be added.
    Tap({"BtnAdd", "Chip0/ChipMinBtn"});
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Question(), "");
    // The name is read through the focus next, so a missing focus has to stop the test here.
    ASSERT_TRUE(KeyFocus());
    EXPECT_EQ(KeyFocus()->Name(), "ChipAddBtn");
    EXPECT_FALSE(TextAt("Chip0/ChipCurCount") == "X1") << "the first press only finds it";
    ScreenDriver::PressKey("Return");
    Wait(0.3f);
    EXPECT_EQ(TextAt("Chip0/ChipCurCount"), "X1");
    ScreenDriver::PressKey("Return");
    EXPECT_EQ(Held(AllItems::JuniorChip), 0) << "there is nothing left to add, and the chip is fed";
}

TEST_F(Growth, ASkillsWindowSaysWithItsUnitWhatALevelRaises) {
    struct Case {
        int hero, slot;
        const char* says;
    };
    for (const auto& [hero, slot, says] : {Case{5007, 0, "Spirit damage +190"},
                                           {5007, 1, "Effect lasts +0 s"},
                                           {5007, 2, "Healing 60% of attack"},
                                           {5007, 4, "Damage 80% of attack"},
                                           {5005, 4, "Helpers’ power 40%"},
                                           {5001, 5, "Form lasts 10 s"}}) {
        // The window takes its hero and slot from these statics, so they are set before it opens.
        // Hiding it at the end of the round lets the next case open it afresh.
        LevelUpSkillManager::LevelUpSkillRole = Own(hero, 1, HeroData::kTopQuality);
        LevelUpSkillManager::CurLevelSkillIndex = slot;
        Open(PanelName::LevelUpSkill_Window);
        EXPECT_EQ(ScreenDriver::Find("Now/skillEffet")->Get<Label>()->Drawn(), says);
        Shot("skill-level-" + std::to_string(hero) + "-" + std::to_string(slot));
        UIManagerBase::Instances->HidePanel(PanelName::LevelUpSkill_Window);
    }
}

TEST_F(Growth, MaxTakesJustEnoughChipsAndAClosedWindowForgetsItsChoice) {
    Hold(AllItems::JuniorChip, 999);
    OpenHero();
    Tap({"BtnAdd", "Chip0/ChipMaxBtn"});
    ScreenDriver::PressKey("Escape");
    Wait(0.3f);
    Tap({"BtnAdd"});
    EXPECT_EQ(TextAt("Chip0/ChipCurCount"), "X1");
    EXPECT_EQ(TextAt("Foot/Level"), "2/20") << "what one chip brings";
    Tap({"Chip0/ChipMaxBtn"});
    Wait(2);
    EXPECT_EQ(TextAt("Foot/Level"), "20/20");
    Shot("hero-chips-top");
    Tap({"Foot/Sure"});
    // The division rounds down and the one added covers the remainder: 1950 experience, say, would
    // take 1950 / 100 + 1 = 20 chips. What they bring beyond level 20 is lost, so RoleExp ends at
    // 0.
    EXPECT_EQ(Held(AllItems::JuniorChip), 999 - (RoleDataManager::ExpBetween(1, 20) / 100 + 1));
    EXPECT_EQ(Hero()->Level, 20);
    EXPECT_EQ(Hero()->RoleExp, 0);
    AwaitPowerShow();
    Tap({"BtnAdd"});
    EXPECT_EQ(Toast(), "The character has reached the maximum level");
}

TEST_F(Growth, AChoiceOfChipsFollowsWhatIsHeld) {
    Hold(AllItems::JuniorChip, 2);
    OpenHero();
    Tap({"BtnAdd", "Chip0/ChipAddBtn"});
    // Two are chosen when the stock falls to one. The window has to feed the one that is left, not
    // refuse and not count two.
    Hold(AllItems::JuniorChip, 1);
    Tap({"Foot/Sure"});
    EXPECT_EQ(Hero()->Level, 2);
    EXPECT_EQ(Held(AllItems::JuniorChip), 0);
}

TEST_F(Growth, CapsulesFeedTheWornFormOfDravik) {
    constexpr int kDravik = 5040;
    Own(kDravik);
    auto capsules = ItemDataManager::Instance()->GetCapsuleList();
    // Looks the capsule up by its kind, so the test doesn't depend on its id.
    int capsule = (*std::ranges::find(capsules, ItemKind::GrowthCapsule, [](auto& item) {
                      return item->ItemType;
                  }))->ItemID;
    Hold(capsule, 3);
    OpenHero(kDravik);
    Shot("hero-special");
    Tap({"BtnAdd", "Capsule0/ChipReduceBtn", "Foot/Sure"});
    EXPECT_EQ(Toast(), "Did not choose any experience capsules!");
    ScreenDriver::PressKey("Escape");
    Wait(0.3f);
    Tap({"BtnAdd"});
    Shot("hero-capsules");
    Tap({"Foot/Sure"});
    EXPECT_EQ(Held(capsule), 2);
    EXPECT_GT(Hero(kDravik)->Level, 1);
    // Each form keeps a level of its own: the entry of the worn one follows the hero, while 5136
    // stays at 1.
    EXPECT_EQ(Roster()->FindSkinInfo(kDravik)->Level, Hero(kDravik)->Level);
    EXPECT_EQ(Roster()->FindSkinInfo(5136)->Level, 1);
    ExpectKept(kDravik);

    // At the highest level one more may be chosen, and is lost.
    Roster()->LevelUpTo(Hero(kDravik), Hero(kDravik)->MaxLevel());
    // OnShow hands the hero to the window, so it has to come before Open.
    CapsuleUpgrade::OnShow(Hero(kDravik));
    Open(PanelName::CapsuleLevel_Window);
    Tap({"Capsule0/ChipAddBtn", "Capsule0/ChipAddBtn"});
    EXPECT_EQ(Toast(), "Maximum experience value has been reached");
    Shot("hero-capsules-top");
    Tap({"Foot/Sure"});
    EXPECT_EQ(Held(capsule), 1);
    EXPECT_EQ(Hero(kDravik)->RoleExp, 0);
}

TEST_F(Growth, TheHeaderAndTheSkillsFollowDraviksForm) {
    constexpr int kDravik = 5040, kForm = 5136;
    Own(kDravik, 1, 3);
    // BuySkin takes a place in the hero's list of skins, not a skin id, hence the IndexOf. The
    // form is now bought but not worn, so the header still shows the hero's three stars.
    Roster()->BuySkin(Hero(kDravik), Hero(kDravik)->skins.IndexOf(kForm));
    OpenHero(kDravik);
    auto stars = [] {
        auto lit = ScreenDriver::Find("HerosPanel/Stars/Lit");
        int count = 0;
        for (int i = 0; i < lit->ChildCount(); i++) count += lit->Child(i)->IsOn();
        return count;
    };
    EXPECT_EQ(stars(), 3);
    auto passive = [&] { return Roster()->getOpenSkill(Hero(kDravik), HeroData::kPassiveSlot); };
    EXPECT_TRUE(passive()) << "the panel promises it from three stars on";
    Tap({"TabSkins", "Skin1", "equipSkinButton"});
    // The hero is still looked up by 5040 although its RoleID has become 5136. The form has one
    // star of its own, so the passive skill, open from three stars on, closes again.
    ASSERT_EQ(Hero(kDravik)->RoleID, kForm);
    EXPECT_EQ(stars(), 1);
    EXPECT_FALSE(passive());
    EXPECT_FALSE(Roster()->getPassivitySkill(Hero(kDravik)));
    AwaitPowerShow();
}

TEST_F(Growth, TenLevelsAreBoughtUpToTheCap) {
    Roster()->LevelUpTo(Hero(), 15);
    OpenHero();
    // Ten levels from 15 would lead to 25, but the hero stops at 20, its highest level at this
    // quality.
    Tap({"BtnAddLevel"});
    Wait(3);
    EXPECT_EQ(Hero()->Level, 20);
    ExpectKept();
}

TEST_F(Growth, AnAdvanceTakesFragmentsAndGoldOrNothing) {
    constexpr int kHero = 5005;
    int fragment = Own(kHero, 12, 2)->DebrisID;
    Hold(fragment, 40);
    // One gold short of the price. The payment is all or nothing, so the 40 fragments must still
    // be there after the refused attempt.
    Hold(AllItems::Gold, 39999);
    OpenHero(kHero);
    float health = Stats(kHero).HP;
    // Finds the button anew at each call, since its kind changes with what is held.
    auto kindOfAdvance = [] { return ScreenDriver::Find("advancedButton")->Get<MainAction>()->kind; };
    EXPECT_EQ(kindOfAdvance(), "plain") << "it promises nothing that can't be paid for";
    Tap({"advancedButton"});
    Shot("hero-advance");
    auto colour = [](std::string label) {
        return ScreenDriver::Find("HerosAdvance_Window/" + label)->Get<Label>()->color;
    };
    EXPECT_NE(colour("Health/After"), colour("Health/Before"));
    EXPECT_EQ(colour("Dodge/After"), colour("Dodge/Before")) << "a star adds no dodge";
    // Kept for the window that follows the advance: the preview and the real rise must show the
    // same number.
    std::string promised = TextAt("HerosAdvance_Window/Health/After");
    Tap({"BtnSure"});
    EXPECT_NE(Question(), "");
    EXPECT_EQ(Held(fragment), 40);
    EXPECT_EQ(Hero(kHero)->Quality, 2);

    Hold(AllItems::Gold, 40000);
    Tap({"cancel"});
    EXPECT_EQ(kindOfAdvance(), "good");
    Tap({"BtnSure"});
    AwaitPowerShow();
    Shot("hero-advanced");
    EXPECT_EQ(TextAt("CompleteAdvance/HP/After"), promised);
    // Forty fragments and 40000 gold are the exact price, so one sum shows that both are used up.
    EXPECT_EQ(Held(fragment) + Held(AllItems::Gold), 0);
    EXPECT_GT(Stats(kHero).HP, health);
    EXPECT_EQ(Roster()->getOpenSkillNum(Hero(kHero)), 3);
    Tap({"BtnExit"});
    EXPECT_EQ(TextAt("Info/Level"), "Level:12/40");
    ExpectKept(kHero);

    Hero(kHero)->Quality = HeroData::kTopQuality;
    OpenHero(kHero);
    EXPECT_EQ(kindOfAdvance(), "plain") << "there is no seventh star";
}

TEST_F(Growth, AScrollRaisesSeveralStarsForOnePayment) {
    Hold(AllItems::FiveStarDirectRise, 1);
    Hold(AllItems::TwoStarScroll, 2);
    OpenHero();
    // Read before the rise. The window at the end has to compare with this first state, not with
    // the star just below the last, although the scroll passes several stars at once.
    std::string before = std::to_string(ToInt(Roster()->OwnStats(*Hero()).HP));
    Tap({"advancedButton", "BtnScroll"});
    Wait(0.5f);
    EXPECT_TRUE(ScreenDriver::Find("Advanced_0/HightImg")->IsOn()) << "the first one is chosen";
    // Moves the choice from the first entry to the second, which is the direct rise to five stars.
    Tap({"Advanced_1"});
    Shot("hero-scrolls");
    Tap({"ChioceAdvanced"});
    Shot("hero-scroll-sure");
    Tap({"MakeSureUseAdvanced_Window/BtnSure"});
    AwaitPowerShow();
    EXPECT_EQ(Hero()->Quality, 5);
    EXPECT_EQ(Held(AllItems::FiveStarDirectRise), 0);
    EXPECT_EQ(TextAt("CompleteAdvance/HP/Before"), before);
    Tap({"BtnExit"});
    // No window of the chain, from the choice of scrolls to the result, may be left open behind
    // the last one.
    EXPECT_EQ(UIManagerBase::Instances->GetPopOpenPanel(), PanelName::Null);
    ExpectKept();
}

TEST_F(Growth, ABreakthroughIsPaidAndDrawnOnceASecond) {
    constexpr int kHero = 5005;
    auto hero = Own(kHero, 60, 6);
    auto step = Roster()->GetBreakData(60);
    // Enough for exactly two tries, so the zero at the end also shows that the doubled press cost
    // nothing.
    Hold(AllItems::Gold, 2 * step->Coin);
    Hold(AllItems::Plasma, 2 * step->Plasma);
    Hold(hero->DebrisID, 2 * step->Debris);
    OpenHero(kHero);
    float attack = Stats(kHero).Attack;
    Tap({"heroBreakButton"});
    // Fixes the next two draws before the button is pressed. The 60 brings AddExp[1] of this step,
    // and the 99 completes the breakthrough to level 61.
    Draws({60, 99});
    // Two presses within a second count as one try, so breakExp holds a single gain and the second
    // draw is still unused. After the wait the next press is accepted.
    Tap({"BtnBreak", "BtnBreak"});
    Shot("hero-break");
    EXPECT_EQ(hero->breakExp, step->AddExp[1]);
    Wait(1);
    Tap({"BtnBreak"});
    EXPECT_EQ(hero->Level, 61);
    EXPECT_EQ(hero->breakExp, 0);
    EXPECT_EQ(Held(AllItems::Gold) + Held(AllItems::Plasma) + Held(hero->DebrisID), 0);
    EXPECT_GT(Stats(kHero).Attack, attack);
    Tap({"HeroBreakPanel/Back"});
    EXPECT_EQ(TextAt("Info/Level"), "Level:61/80");
    Shot("hero-broken-through");
    ExpectKept(kHero);
}

TEST_F(Growth, ASkillRisesForGoldAndKeepsItsLevelInABoughtSkin) {
    Hold(AllItems::Gold, 3000);
    Hold(AllItems::Diamond, 1000);
    OpenHero();
    Tap({"TabSkills", "Skill1/BtnAddSkillLv"});
    Shot("hero-skill-level");
    Tap({"LevelUpSkill_Window/Sure"});
    EXPECT_EQ(TextAt("Skill1/Level"), "Level:2");
    EXPECT_EQ(Held(AllItems::Gold), 0);
    ASSERT_TRUE(IsShown(PanelName::ImprovePower_Window));
    EXPECT_EQ(TextAt("riseName"), Hero()->OwnSkills[1]->Name + " deals");
    Wait(1);
    EXPECT_EQ(TextAt("addPower")[0], '+') << "what the skill does has grown";
    Shot("hero-skill-raised");
    AwaitPowerShow();
    Shot("hero-skills");
    // The description shows while the finger rests on the icon, so the pointer is held down for
    // the check and released after it; a tap would be over too soon.
    Vec2 icon = ScreenPointOf(*ScreenDriver::Find("Skill2/SkillIcon"));
    Input::SetPointer(0, icon, true);
    Frames(2);
    EXPECT_TRUE(TextAt("SkillInfos").starts_with(Roster()->getRoleSkills(Hero())[2]->Name));
    Shot("hero-skill-held");
    Input::SetPointer(0, icon, false);
    Wait(0.3f);

    float health = Stats().HP;
    // Place 2 in the hero's list is the skin behind the button Skin2. Its id and price are read
    // now, for the question and for the checks after the purchase.
    int skin = Hero()->skins[2], price = UIGameManager::GetSkinMoney(Roster()->FindSkin(skin));
    Tap({"TabSkins", "Skin2"});
    Shot("hero-skins");
    Tap({"buySkinButton"});
    EXPECT_EQ(Question(),
              "Spend " + NumberText(price) + " diamonds on " + Roster()->FindRole(skin)->BackIcon + "?");
    Tap({"cancel"});
    EXPECT_EQ(Held(AllItems::Diamond), 1000);
    Tap({"buySkinButton", "purchase", "equipSkinButton"});
    AwaitPowerShow();
    // Looking at other skins must not change the one that is worn: RoleID is still the bought skin
    // afterwards.
    Tap({"Skin2", "Skin0", "TabRunes"});
    Shot("hero-runes");
    EXPECT_EQ(Held(AllItems::Diamond), 1000 - price);
    EXPECT_EQ(Hero()->RoleID, skin);
    EXPECT_EQ(Hero()->OwnSkills[1]->Level, 2);
    EXPECT_EQ(UIGameManager::Instance()->ToPlayRole[0], Hero());
    EXPECT_GT(Stats().HP, health);
    ExpectKept();
}

TEST_F(Growth, ThePageShowsWhatCountsInAFight) {
    // Opens the page anew and holds four of its numbers against the fight attributes. The ASSERT
    // inside leaves just this lambda, so after a label it can't read the test goes on with its
    // next step.
    auto expectTrue = [&](const char* after) {
        OpenHero();
        const FightAttribute fight = Stats();
        const HeroPanelInfoBox& page = *World::FindFirst<HeroPanelInfoBox>();
        for (auto [label, number] : {std::pair{page.LifeValues, fight.HP},
                                     {page.AttackValue, fight.Attack},
                                     {page.PhysicalDefense, fight.PhysicsDefense},
                                     {page.EnergyDefense, fight.MagicDefense}}) {
            int own = 0, bonus = 0;
            // A label reads like 120<color=red>(+30, the hero's own part and then the bonus, and
            // sscanf has to find both. They are whole numbers, so their sum, here 150, may lie up
            // to one away from the exact value.
            ASSERT_EQ(std::sscanf(label->text.c_str(), "%d<color=red>(+%d", &own, &bonus), 2) << label->text;
            EXPECT_NEAR(static_cast<float>(own + bonus), number, 1) << "after " << after;
        }
    };
    Own(kLeader, 20, 3);
    Roster()->BuySkin(Hero(), 2);
    Roster()->ChangeSkin(Hero(), 2);
    // A skin without a bonus would make the first comparison prove nothing, so its bonus is made
    // sure of first.
    ASSERT_GT(SkinDataManager::Instance()->getSkinFulllAttributeBonus(Hero()->RoleID), 0);
    expectTrue("a skin");
    Roster()->AddExp(Hero(), Roster()->getRoleLevelUpExp(Hero()), true);
    Roster()->LevelUp(Hero(), true);
    expectTrue("a level");
    Roster()->QualityUp(Hero());
    AwaitPowerShow();
    expectTrue("a star");
    ExpectKept();  // reads the roster anew
    expectTrue("a restart");
}

TEST_F(Growth, ATieOpensAtLevelThirtyWithAPartnerOfEnoughStars) {
    constexpr int kHero = 5005;
    Own(kHero, 29, 2);
    Hold(AllItems::Plasma, 30);
    Hold(AllItems::TieCore, 3);
    OpenHero(kHero);
    Tap({"TabTies"});
    EXPECT_EQ(Toast(), "The character reaches level 30 and opens the fetter system!");
    Roster()->LevelUpTo(Hero(kHero), 30);
    Tap({"TabTies"});
    // Press returns an empty text when the button could be pressed. Level 30 is reached, so what
    // still holds the tie back is the partner.
    EXPECT_NE(ScreenDriver::Press("Tie0/Open"), "");

    // The partner that the first tie asks for is among these, whichever it is, and two stars are
    // enough.
    for (int partner = 5007; partner <= 5024; partner++) Own(partner, 1, 2);
    for (int partner : {5001, 5002, 5003}) Own(partner, 1, 2);
    float health = Stats(kHero).HP;
    // Goes to another tab and back, so that the ties are shown again with the partners that have
    // come since.
    Tap({"TabInfo", "TabTies", "Tie0/Open"});
    AwaitPowerShow();
    float opened = Stats(kHero).HP;
    EXPECT_GT(opened, health);
    Shot("hero-ties");
    Tap({"Tie0/btnOpenTies"});
    Shot("hero-tie-level");
    Tap({"BtnSure"});
    AwaitPowerShow();
    // The 30 plasma and 3 cores are spent by now, so another level brings a question and the tie
    // stays at 2.
    Tap({"BtnSure"});
    EXPECT_NE(Question(), "");
    EXPECT_EQ(Hero(kHero)->tiesLevel[0], 2);
    EXPECT_GT(Stats(kHero).HP, opened);
    EXPECT_EQ(Held(AllItems::Plasma) + Held(AllItems::TieCore), 0);
    ExpectKept(kHero);
}

TEST_F(Growth, WhatBringsNothingTakesNothing) {
    for (AllItems item : {AllItems::Gold, AllItems::Plasma, AllItems::TieCore, AllItems::TwoStarScroll,
                          AllItems::FiveStarDirectRise})
        Hold(item, 9999);
    Role hero = Own(5005, 60, 6), partner = Own(5004);
    // With this the hero stands at the end of the paths tried on it, with six stars and a skill at
    // its top level. The partner serves for what comes too early.
    hero->OwnSkills[1]->Level = SkillData::kTopLevel;
    auto scroll = [](AllItems item) { return *ItemDataManager::Instance()->getItemInfo(item); };
    // True when the attempt reports failure and the five stocks of 9999 still add up to 49995. The
    // argument is evaluated before the body runs, so the stocks are counted after the attempt.
    auto takesNothing = [&](bool done) {
        return !done && Held(AllItems::Gold) + Held(AllItems::Plasma) + Held(AllItems::TieCore) +
                                Held(AllItems::TwoStarScroll) + Held(AllItems::FiveStarDirectRise) ==
                            5 * 9999;
    };
    EXPECT_TRUE(takesNothing(HeroGrowth::BuyStar(hero)));
    EXPECT_TRUE(takesNothing(HeroGrowth::UseScroll(hero, scroll(AllItems::FiveStarDirectRise))));
    // The two rises take the partner past the quality that the two-star scroll fits, and UseScroll
    // has to notice it by the hero's present state.
    Roster()->QualityUp(partner);
    Roster()->QualityUp(partner);
    EXPECT_TRUE(takesNothing(HeroGrowth::UseScroll(partner, scroll(AllItems::TwoStarScroll))))
        << "it has risen since it was chosen";
    EXPECT_TRUE(takesNothing(HeroGrowth::BuyBreak(partner).has_value())) << "before level 60";
    EXPECT_TRUE(takesNothing(HeroGrowth::BuySkillLevel(hero, 1)));
    EXPECT_TRUE(takesNothing(HeroGrowth::BuyTie(hero, 2))) << "the first one comes first";
    // Set directly to the top, so that the refusal comes from the limit and not from a missing
    // payment.
    hero->tiesLevel[0] = TiesDataManager::kTopLevel;
    EXPECT_TRUE(takesNothing(HeroGrowth::BuyTie(hero, 0)));
    AwaitPowerShow();
}

TEST_F(Growth, UniversalFragmentsAreTradedOneForOne) {
    Hold(AllItems::UniversalFragment, 12);
    OpenHero();
    Tap({"BtnTrade"});
    EXPECT_EQ(TextAt("Count/Count"), "1") << "a count begins at one";
    // Max takes all 12 and one reduction leaves 11, so one universal fragment stays and the hero
    // has 11 of the 20 asked for.
    Tap({"Count/Max", "Count/Reduce"});
    Shot("hero-universal");
    Tap({"UniversalDebris_Window/BtnSure"});
    EXPECT_EQ(Held(AllItems::UniversalFragment), 1);
    EXPECT_EQ(TextAt("HerosDebrisNum"), "11/20");
}

TEST_F(Growth, SelectorsBecomeFragmentsOfTheChosenHeroOnlyWhileTheyAreHeld) {
    Hold(AllItems::HeroSelector, 5);
    // OnShow sets what the window trades in, so it comes before Open.
    GetHeroFragmentManager::OnShow(GetHeroFragmentManager::kHeroSelector);
    Open(PanelName::GetHeroFragment_Window);
    Tap({"HeroFragmet_1"});
    Shot("hero-fragment-choice");
    // The button HeroFragmet_1 stands for place 1 in RoleList, which tells whose fragments have to
    // arrive.
    int fragment = Roster()->RoleList[1]->DebrisID;
    Tap({"BtnSure", "TenMore"});
    Shot("hero-fragment-trade");
    // The stock falls from five to four between the choice and the payment. What counts is the
    // stock at the payment, so four fragments come and no selector is left.
    Hold(AllItems::HeroSelector, 4);
    Tap({"SwapDebris_Window/BtnSure"});
    EXPECT_EQ(Held(fragment), 4);
    EXPECT_EQ(Held(AllItems::HeroSelector), 0);
    EXPECT_FALSE(IsShown(PanelName::GetHeroFragment_Window));
    EXPECT_TRUE(IsShown(PanelName::ReceiveReward_Window));
}

TEST_F(Growth, TheMonthCardsWindowsLetTimeRunAgain) {
    GetHeroFragmentManager::OnShow(GetHeroFragmentManager::kMonthCard);
    Open(PanelName::GetHeroFragment_Window);
    Tap({"BtnSure"});
    Shot("hero-fragment-card");
    // This closes the second window while the first is still open, so time must stay stopped. The
    // scale goes back to 1 when the first one is closed too.
    Tap({"BtnCancel"});
    EXPECT_EQ(Time::Scale(), 0);
    Tap({"GetHeroFragment_Window/Close"});
    EXPECT_EQ(Time::Scale(), 1);
}

}  // namespace
