/*
 * Shows the hero in `role` as it is and as it would be with one more star, and sells that star for
 * fragments and gold. Draw fills the parts one by one, and those that need a next star or its
 * price ask HasAllStars first. A purchase that succeeds closes the window and goes on to the
 * advance show, while the ticket and fragment buttons hand `role` to another panel before opening
 * it. Opening the window can also start a tutorial, if its lesson is due.
 */
#include "heropanels/ui/growth/HerosAdvanceManager.h"

#include "heroes/RoleDataManager.h"
#include "heroes/rows/SkillData.h"
#include "heropanels/HeroGrowth.h"
#include "heropanels/ui/HeroWays.h"
#include "heropanels/ui/fragments/HerosDebrisPanelManager.h"
#include "heropanels/ui/growth/UseAdvancedManager.h"
#include "items/ItemDataManager.h"
#include "items/ItemsManager.h"
#include "items/Shortage.h"
#include "items/ui/Cost.h"
#include "items/ui/ItemGrid.h"
#include "items/ui/PriceMark.h"
#include "recharge/VideoPlayManager.h"
#include "save/TutorialRecord.h"
#include "sdk/ZRVSDK.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Say.h"

FIELDS(HerosAdvanceManager, BasePanel<HerosAdvanceManager>) {
    FIELD(NowInfo);
    FIELD(AdvancedInfo);
    FIELD(LifeValues0);
    FIELD(AttackValue0);
    FIELD(PhysicalDefense0);
    FIELD(EnergyDefense0);
    FIELD(Dodge0);
    FIELD(CriticalChance0);
    FIELD(LifeValues1);
    FIELD(AttackValue1);
    FIELD(PhysicalDefense1);
    FIELD(EnergyDefense1);
    FIELD(Dodge1);
    FIELD(CriticalChance1);
    FIELD(star);
    FIELD(roleParent);
    FIELD(SkillBox);
    FIELD(ShowNewSkillParent);
    FIELD(DebrisIcon);
    FIELD(SkillIcon);
    FIELD(DebrisName);
    FIELD(DebrisNeedNum);
    FIELD(SkillName);
    FIELD(NewSkinInfo);
    FIELD(AdvancedCount);
    FIELD(BtnSure);
    OPERATION(BtnOfSure);
    OPERATION(BtnUseAdvancedVolume);
    OPERATION(BtnAddDebris);
    OPERATION(PointDownShowSkill);
    OPERATION(PointUpCloseSkill);
    OPERATION(UpdateHeroPanelInfo);
    OPERATION(BtnOfTest);
    OPERATION(CreatAdvanceValum);
}

// Values and labels are matched by position alone. Both calls list life, attack, physical defence,
// energy defence, dodge and critical chance in this order; a swap would put a number under the
// wrong name without any error.
static void ShowStats(const FightAttribute& stats, const Array<Ref<Label>, 6>& labels) {
    Array values{stats.HP,           stats.Attack, stats.PhysicsDefense,
                 stats.MagicDefense, stats.Dodge,  stats.CritChance};
    for (int i = 0; i < labels.Count(); i++) labels[i]->text = HeroViews::RoundedText(values[i]);
}

static constexpr const char* kLesson = "Teach15";
// The record written when the tutorial starts. IsLessonDue accepts only 1 and 2, so 3 keeps the
// lesson from coming again.
static constexpr int kLearnt = 3;

/// The win of stage 4 has opened it, and the town may have led here since.
static bool IsLessonDue(const Shared<HeroData>& hero) {
    // With a record of 2, quality 1 and 10 fragments held against a price of 10, the lesson is
    // due. A record of 0 or 3, or a higher quality, ends the test before the price is looked up.
    const int lesson = TutorialRecord::GetTutorial(kLesson);
    return lesson > 0 && lesson < kLearnt && hero->Quality == 1 &&
           ItemsManager::GetItems(hero->DebrisID) >= HeroGrowth::PriceOfStar(hero)[0].Num;
}

void HerosAdvanceManager::_OnEnable() {
    constexpr int kAdvanceTutorial = 16;
    if (!IsLessonDue(role)) return;
    // Written before the tutorial starts, so opening the window again during it doesn't start a
    // second one.
    TutorialRecord::SetTutorial(kLesson, kLearnt);
    UIGameManager::ToPlayTutorial(kAdvanceTutorial);
}

void HerosAdvanceManager::_OnDisable() {
    // The window can be hidden while the skill is still pressed, so the popup is switched off here
    // without waiting for the release.
    PointUpCloseSkill();
    // The model stands as the first child of roleParent; the test covers a window that has none.
    if (Ref<Object> model = roleParent->Child(0)) model->DestroyNow();
}

void HerosAdvanceManager::Draw() {
    HeroViews::ShowModel(roleParent, *role);
    SetBaseInfo();
    SetMaterialBox();
    SetSkillBox();
    SetBtnSure();
}

void HerosAdvanceManager::SetBtnSure() { BtnSure->interactable = !HasAllStars(); }

void HerosAdvanceManager::SetBaseInfo() {
    Ref<RoleDataManager> roles = RoleDataManager::Instance();
    NowInfo->Show(role);
    ShowStats(roles->OwnStats(*role),
              {LifeValues0, AttackValue0, PhysicalDefense0, EnergyDefense0, Dodge0, CriticalChance0});
    if (HasAllStars()) {
        MDebug::Log("阶级达到最高");
        return;
    }
    // In the price of a star entry 0 is the fragments and entry 1 the gold; SetMaterialBox and
    // IsLessonDue read entry 0.
    int next = role->Quality + 1, gold = HeroGrowth::PriceOfStar(role)[1].Num;
    AdvancedInfo->Show(role);
    // Comes after Show, which is given the hero at its present quality; in the reverse order the
    // old stars could end up on the card.
    AdvancedInfo->ShowStars(next);
    SetShowStar(star, next);
    ShowStats(roles->OwnStats(*role, next),
              {LifeValues1, AttackValue1, PhysicalDefense1, EnergyDefense1, Dodge1, CriticalChance1});
    // Compares the texts, not the stats, so both ShowStats calls must come first. A rise too small
    // to change the rounded text hides its row as well.
    for (const auto& [before, after] : {std::pair{Dodge0, Dodge1}, {CriticalChance0, CriticalChance1}})
        after->Owner().Parent()->SetOn(after->text != before->text);
    AdvancedCount->text = std::to_string(gold);
    MDebug::Log("升级所需的金币数是" + AdvancedCount->text);
    PriceMark::Set(AdvancedCount, AllItems::Gold, gold);
}

void HerosAdvanceManager::SetMaterialBox() {
    if (HasAllStars()) {
        DebrisNeedNum->text = "0<color=#00FF00>/0</color>";
        return;
    }
    auto fragments = RoleDataManager::Instance()->getDebrisOfRole(role);
    ItemGrid::ShowFramed(DebrisIcon, role->DebrisID);
    DebrisName->text = fragments->ItemName;
    Cost::HaveNeed(DebrisNeedNum, fragments->Amount, HeroGrowth::PriceOfStar(role)[0].Num);
}

void HerosAdvanceManager::SetSkillBox() {
    // The step from quality 1 to 2 shows no skill. From quality 2 up to the one below the top, the
    // box is shown.
    bool opensSkill = role->Quality > 1 && !HasAllStars();
    SkillBox->SetOn(opensSkill);
    if (!opensSkill) return;
    // The present quality serves as the index of the skill to come: going from quality 2 to 3
    // shows entry 2, the third in the list.
    auto skill = RoleDataManager::Instance()->getRoleSkills(role)[role->Quality];
    SkillIcon->sprite = UIGameManager::GetSprite(skill->Icon);
    SkillName->text = skill->Name;
    NewSkinInfo->text = skill->Describe;
}

void HerosAdvanceManager::BtnOfSure() {
    if (HasAllStars()) {
        MDebug::Log("阶级最高，不能进阶");
        return;
    }
    // If the purchase fails, the window stays open and nothing is shown here.
    if (HeroGrowth::BuyStar(role)) ShowStar();
}

void HerosAdvanceManager::ShowStar() {
    HidePanelSelf();
    HeroWays::ToAdvanceShow(role);
}

void HerosAdvanceManager::BtnUseAdvancedVolume() {
    if (UIGameManager::CANNT_USE_DEBRIS_ROLE.Contains(role->BaseID())) {
        UIGameManager::CreatTips("Current role cannot use advanced ticket");
        return;
    }
    Ref<ItemDataManager> items = ItemDataManager::Instance();
    UseAdvancedManager::UseAdvancedRole = role;
    // Two cases are told apart: with no advance scroll at all the player is offered a way to get
    // one, while scrolls that don't fit this quality bring only a tip.
    if (items->ScreenItemList(ItemKind::AdvanceScroll).empty()) {
        MDebug::Log("没有进阶卷数据");
        // The item is worked out now and kept by value, so a later change of `role` doesn't alter
        // it. Quality 1 gives the id of TwoStarScroll itself and quality 3 the id two above it,
        // which relies on scroll ids that run on without gaps in order of stars.
        return OfferWay("Currently does not have an advanced ticket, whether to go to buy", "more",
                        [next = IdOf(AllItems::TwoStarScroll) + role->Quality - 1] { ShowWaysTo(next); });
    }
    if (items->ScreenPropByQuality(role->Quality).empty())
        UIGameManager::CreatTips("There is no advanced ticket available for the current character");
    else
        ShowPanel(PanelName::UseAdvanced_Window);
}

void HerosAdvanceManager::BtnAddDebris() {
    HerosDebrisPanelManager::role = role;
    ShowPanel(PanelName::HerosDebris_Window);
}

void HerosAdvanceManager::BtnOfTest() {
    // Raises the quality without going through BuyStar, then leaves by the same way as a purchase.
    if (!UIGameManager::AllowTestButton || HasAllStars()) return;
    RoleDataManager::Instance()->QualityUp(role);
    ShowStar();
}

void HerosAdvanceManager::CreatAdvanceValum() {
    HeroWays::GiveAtRandom(AllItems::TwoStarScroll, AllItems::SixStarScroll, Random::Range(50, 100));
}
