// What the battle pushes into the HUD: portraits, skills, bosses, buffs and pickups.
#include "battle/actors/Player.h"
#include "battle/actors/PlayerManager.h"
#include "battle/skills/rows/BuffData.h"
#include "battle/stage/LevelManger.h"
#include "battle/stage/ui/FightingPanelManager.h"
#include "battle/stage/ui/MyJoystickManager.h"
#include "data/DataManager.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/ScreenBox.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/EnumOfItems.h"
#include "shell/AudioManager.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/ClockText.h"
#include "shell/ui/DoSth.h"
#include "shell/ui/NumberToImage.h"

namespace {

// The mask's time for the hero who has just left the field.
constexpr float kSwitchSeconds = 16;
// The fill runs down to a tenth and not to nothing; the rest goes when CloseHeroCDMask hides the
// mask.
constexpr float kLastMaskFill = 0.1f;
constexpr int kFormSkill = 4;  ///< position of the fifth skill
constexpr float kComboPop = 2, kComboPopSeconds = 0.3f;
constexpr float kGuestCardSeconds = 2;
constexpr float kBlinkSeconds = 3;  ///< before a buff ends
constexpr Vec2 kGoodsFrame{100, 100}, kCardFrame{65, 93};

// The sprite's name is the icon's without "_1": "abc_1" gives "abc".
SpritePtr Portrait(const std::string& icon) { return UIGameManager::GetSprite(Replace(icon, "_1", "")); }

// An empty whole gives 0, so a total that isn't set yet can't cause a division by zero. The result
// isn't capped at 1.
float Share(float part, float whole) { return whole > 0 ? part / whole : 0; }

// The label's text is the source of the digit images and has to be set first. An unchanged text
// returns early, so callers may push the same number in every frame.
void DrawNumber(Ref<Label> label, std::string digits) {
    if (label->Text() == digits) return;
    label->SetText(std::move(digits));
    label->Owner().Get<NumberToImage>()->SetNum2Image();
}

// The button and its event trigger react to presses independently, so both are switched. The
// trigger is optional.
void ShowButton(Ref<Object> whole, Ref<Object> button, bool pressable) {
    whole->SetOn(true);
    button->Get<Button>()->SetInteractable(pressable);
    if (Ref<EventTrigger> trigger = button->Get<EventTrigger>()) trigger->SetEnabled(pressable);
}

/// Takes entry `index` out of a list of icons and the list of their keys.
template <class Key>
void RemoveIcon(List<Key>& keys, List<_BuffInfo>& icons, int index) {
    icons[index].Self->SetOn(false);
    icons[index].Self->Destroy();
    // Both lists have to lose the same index, or every later key would point to its neighbour's
    // icon.
    keys.RemoveAt(index);
    icons.RemoveAt(index);
}

}  // namespace

// ---- The team

void _HeroInfo::Show(const HeroData& hero) const {
    Icon->SetSprite(Portrait(hero.RoleIcon));
    Level->SetText("Level:" + NumberText(hero.Level));
    // More than decoration: OpenHeroCDMask reads this bar to tell whether the hero is alive.
    Blood->SetValue(1);
    PanelBase::SetShowStar(Star, hero.Quality);
}

// Only asks. The boxes and the skill bar change when RefreshRoleInfo reports that the hero has
// taken over.
void FightingPanelManager::SwitchRole(int id) {
    if (PlayerManager::Instance) PlayerManager::Instance->AskFor(id);
}

// The two boxes trade place and size, while each keeps its slot number. If slot 2 relieves slot 0,
// box 2 moves to where box 0 stood. `id` has to differ from currentID, or the hero in control
// would get the mask.
void FightingPanelManager::RefreshRoleInfo(int id) {
    Ref<Object> leaving = HeroInfoBox[currentID], coming = HeroInfoBox[id];
    Vec3 place = coming->LocalPosition(), size = coming->LocalScale();
    coming->SetLocalPosition(leaving->LocalPosition());
    coming->SetLocalScale(leaving->LocalScale());
    leaving->SetLocalPosition(place);
    leaving->SetLocalScale(size);
    SwitchSkillIcon(id);
    CloseHeroCDMask(id);
    // Still needs the old currentID, so it comes before the assignment.
    OpenHeroCDMask(currentID, kSwitchSeconds);
    currentID = id;
    if (UIGameManager::gameType == GameType::PVP) AddBuffShow(kPvpBuff, kPermanent, 1);
    SwapTip->SetOn(false);
}

void FightingPanelManager::OpenHeroCDMask(int id, float CD) {
    Ref<Image> mask = SwapHeroCDMask[id];
    Ref<Label> seconds = SwapHeroCD[id];
    // Health is taken from the bar, so UpdateRolesBlood has to report a death before the mask is
    // opened.
    bool alive = HeroInfo[id].Blood->Value() > 0;
    // A tween left over from an earlier mask would go on writing the same fill and close the new
    // mask too soon.
    Tween::KillAll(mask.Get());
    mask->Owner().SetOn(true);
    seconds->Owner().SetOn(alive);
    // A fallen hero gets a full mask without seconds and without a tween, so it stays until
    // something closes it.
    if (!alive) {
        mask->fillAmount = 1;
        return;
    }
    const auto showLeft = [seconds](float left) {
        seconds->Owner().SetOn(left >= 1);  // never a 0 in place of the face
        if (left >= 1) DrawNumber(seconds, NumberText(ToInt(left)));
    };
    // Draws the first number at once, before the tween's first step.
    showLeft(CD);
    // The fill starts from its present value, which CloseHeroCDMask leaves at 1. Halfway through
    // 16 seconds the fill is 0.55 and the label says 8.
    Tween::Run(mask.Get(), CD,
               [mask, showLeft, CD, from = mask->fillAmount](float done) {
                   mask->fillAmount = Lerp(from, kLastMaskFill, done);
                   showLeft(CD * (1 - done));
               })
        .SetEase(Ease::Linear)
        .OnDone(Weak(this, [this, id] { CloseHeroCDMask(id); }));
}

void FightingPanelManager::CloseHeroCDMask(int id) {
    Tween::KillAll(SwapHeroCDMask[id].Get());
    // Refilled while hidden, so that the next cool-down starts from a whole mask.
    SwapHeroCDMask[id]->fillAmount = 1;
    SwapHeroCDMask[id]->Owner().SetOn(false);
    SwapHeroCD[id]->Owner().SetOn(false);
}

void FightingPanelManager::closeMask() {
    for (int slot = 0; slot < SwapHeroCDMask.Count(); slot++) CloseHeroCDMask(slot);
}

// A value of 0 also marks the hero as dead for OpenHeroCDMask.
void FightingPanelManager::UpdateRolesBlood(int id, float CurrBoold, float TotalBlood) {
    HeroInfo[id].Blood->SetValue(Share(CurrBoold, TotalBlood));
}

// Goes by the hero's RoleID, unlike UpdateRolesBlood, which takes the slot. An id outside the team
// changes nothing.
void FightingPanelManager::SetRoleHead(int roldId, const std::string& head) {
    for (int slot = 0; slot < FightRole.Count(); slot++)
        if (FightRole[slot]->RoleID == roldId) HeroInfo[slot].Icon->SetSprite(Portrait(head));
}

// Runs after a delay, so the team's size is tested again.
void FightingPanelManager::OpenSwapTip() { SwapTip->SetOn(FightRole.Count() > 1); }

// ---- The skill bar

void FightingPanelManager::ShowSkills(const List<Shared<SkillData>>& skills) {
    // In this mode an icon change leaves the cool-down masks as they are.
    bool keepMasks = LevelManger::Instance && LevelManger::Instance->levelType == LevelType::MultiPvP;
    for (int position = 0; position < SkillInfo.Count(); position++) {
        _SkillInfo& button = SkillInfo[position];
        button.Self->SetOn(skills.HasIndex(position));
        if (!skills.HasIndex(position)) continue;
        // The mask belonged to the skill that was here before. Only OpenCDMask brings it back,
        // since UpdateCDMask ignores a mask that is off.
        if (!keepMasks) button.CDMask->SetOn(false);
        button.Icon->SetSprite(UIGameManager::GetSprite(skills[position]->Icon));
    }
}

void FightingPanelManager::SwitchSkillIcon(int id) {
    if (!FightRole.HasIndex(id)) return;
    ShowSkills(RoleDataManager::Instance()->getInitiativeSkill(FightRole[id]));
    // Belongs to the icons: BarPosition looks skill ids up in this hero, so icons and hero have to
    // change together.
    MyJoystickManager::role = FightRole[id];
}

void FightingPanelManager::changeModel() {
    Ref<RoleDataManager> heroes = RoleDataManager::Instance();
    Shared<HeroData> hero = FightRole[PlayerManager::RoleID];
    int form = UIGameManager::GetRoleSkinList(hero)[PlayerManager::curPlayer->roleInfo->curModel];
    // A hero row of the form is made with the same quality and level, only to read its skills.
    // MyJoystickManager::role stays as it was, so cool-downs are still looked up in that hero.
    ShowSkills(heroes->getInitiativeSkill(heroes->CreateRole(form, hero->Quality, hero->Level)));
}

// An unknown skill leaves the old icon. The index isn't checked and has to be a position on the
// bar.
void FightingPanelManager::ChangeSkillIcon(int index, int skillId) {
    if (Shared<SkillData> skill = SkillDataManager::Instance()->GetSkillBaseInfo(skillId))
        SkillInfo[index].Icon->SetSprite(UIGameManager::GetSprite(skill->Icon));
}

// Gives -1 for a skill that has no button; each caller has to test for it before it uses the
// position.
int FightingPanelManager::BarPosition(int SkillId) const {
    int position = RoleDataManager::Instance()->getSkillPosition(MyJoystickManager::role, SkillId);
    return SkillInfo.HasIndex(position) ? position : -1;
}

void FightingPanelManager::OpenCDMask(int SkillId, float CDTime) {
    int position = BarPosition(SkillId);
    if (position < 0) return;
    // The mask has to be on and its whole length stored before UpdateCDMask is called: it skips
    // hidden masks and divides by that length.
    SkillInfo[position].CDMask->SetOn(true);
    CurrentRoleCD[position] = CDTime;
    UpdateCDMask(SkillId, CDTime);
}

void FightingPanelManager::UpdateCDMask(int SkillId, float CDTime) {
    int position = BarPosition(SkillId);
    if (position < 0 || !SkillInfo[position].CDMask->IsOnSelf()) return;
    // One is added so that the last fraction of a second reads 1 and not 0.
    SkillInfo[position].CDTime->SetText(NumberText(ToInt(CDTime) + 1));
    // With 2 of 8 seconds left the fill is 0.25.
    SkillInfo[position].ColdDownImage->fillAmount = Share(CDTime, CurrentRoleCD[position]);
}

// The scan of the bar comes before BarPosition, which spares the look-up of the skill while no
// mask is up.
void FightingPanelManager::CloseCDMask(int SkillId) {
    // Asked in every frame for every skill that is ready.
    if (std::ranges::none_of(SkillInfo, [](auto& button) { return button.CDMask->IsOnSelf(); })) return;
    int position = BarPosition(SkillId);
    if (position < 0 || !SkillInfo[position].CDMask->IsOnSelf()) return;
    SkillInfo[position].CDMask->SetOn(false);
    SkillInfo[position].CDTime->SetText("0");
}

// The three methods for this image take a position on the bar, not a skill id, and don't check it.
void FightingPanelManager::OpenCDBlue(int position) {
    SkillInfo[position].ColdBlueImage->Owner().SetOn(true);
}
void FightingPanelManager::UpdateCDBlue(int position, float rate) {
    SkillInfo[position].ColdBlueImage->fillAmount = rate;
}
void FightingPanelManager::CloseCDBlue(int position) {
    SkillInfo[position].ColdBlueImage->Owner().SetOn(false);
}

void FightingPanelManager::CloseAllBlue() {
    for (int position = 0; position < SkillInfo.Count(); position++) CloseCDBlue(position);
}

// Covers the whole bar; silence isn't kept for single skills.
void FightingPanelManager::OpenSilenceMask(bool isOpen) {
    for (auto& mask : SilenceMask) mask->SetOn(isOpen);
}

void FightingPanelManager::CloseSkill5() { SkillInfo[kFormSkill].Self->SetOn(false); }
void FightingPanelManager::OpenSkill5() { SkillInfo[kFormSkill].Self->SetOn(true); }
bool FightingPanelManager::SkillTipActive() const { return swapSkillTip->IsOnSelf(); }
void FightingPanelManager::CloseSKillTip() { swapSkillTip->SetOn(false); }

// With id 3, positions 0 to 2 and the attack are shown. An id equal to the number of buttons shows
// them all, then makes the first four and the attack unpressable. Smaller ids don't undo that;
// ResetSkillUI does.
void FightingPanelManager::CtrlSkillUI(int id) {
    if (id < 0 || id > SkillInfo.Count()) return;
    for (int position = 0; position < SkillInfo.Count(); position++)
        SkillInfo[position].Self->SetOn(position < id);
    AttackButton->SetOn(id > 0);
    if (id < SkillInfo.Count()) return;
    for (int position = 0; position < kFormSkill; position++)
        ShowButton(SkillInfo[position].Self, &SkillInfo[position].Icon->Owner(), false);
    ShowButton(AttackButton, AttackButton, false);
}

// Shows every button, the fifth included, and makes it pressable, whatever CtrlSkillUI left
// behind.
void FightingPanelManager::ResetSkillUI() {
    for (auto& button : SkillInfo) ShowButton(button.Self, &button.Icon->Owner(), true);
    ShowButton(AttackButton, AttackButton, true);
}

// ---- Bosses and opponents

/// None for a boss that has no bar: it never appeared, or came after the last bar was taken.
Ref<Slider> FightingPanelManager::BossBar(int bossId) const {
    // The place in bossSlider is the number of the bar: with ids 7 and 9 in it, boss 9 has bar 1.
    // An unknown id gives an index that HasIndex refuses.
    int index = bossSlider.IndexOf(bossId);
    return BossBlood.HasIndex(index) ? BossBlood[index] : nullptr;
}

void FightingPanelManager::OpenBossBlood(int bossId) {
    // A boss that appears again gets its old bar back. With two bars, a third boss is entered in
    // the list but has none.
    if (!bossSlider.Contains(bossId)) bossSlider.push_back(bossId);
    Ref<Slider> bar = BossBar(bossId);
    if (!bar) return;
    bar->Owner().SetOn(true);
    bar->SetValue(1);
    SceneName->Owner().Parent()->SetOn(false);  // the bars move up to its place
}

void FightingPanelManager::UpdateBossBoold(int CurrentBoold, int TotalBoold, int bossId) {
    Ref<Slider> bar = BossBar(bossId);
    // A late report about a boss whose bar is closed is dropped. The casts keep the division from
    // being one of whole numbers: 50 of 200 gives 0.25.
    if (bar && bar->Owner().IsOnSelf())
        bar->SetValue(Share(static_cast<float>(CurrentBoold), static_cast<float>(TotalBoold)));
}

// Only hides the bar. The id stays in bossSlider, so the bar isn't given to another boss.
void FightingPanelManager::CloseBossBlood(int bossId) {
    if (Ref<Slider> bar = BossBar(bossId)) bar->Owner().SetOn(false);
}

void FightingPanelManager::OpenBossShow(const std::string& name) {
    bool& backKeyWorks = UIGameManager::Instance()->isCanReturn;
    // Remembered only when no banner is up. A second one would find the key already blocked and
    // would store that as the state to go back to.
    if (!BossShow->IsOnSelf()) canReturn = backKeyWorks;
    backKeyWorks = false;
    ShowControls(false);
    BossShowName->SetText(name);
    BossShow->SetOn(true);
    AudioManager::Instance()->PlayBGM(AudioName::BossEntrance);
}

void FightingPanelManager::CloseBossShow() {
    BossShow->SetOn(false);
    ShowControls(true);
    // Puts back what OpenBossShow stored, so the two calls have to come as a pair.
    UIGameManager::Instance()->isCanReturn = canReturn;
    bool worldBoss = UIGameManager::gameType == GameType::WorldBoss;
    AudioManager::Instance()->PlayBGM(worldBoss ? AudioName::WorldBossMusic : AudioName::BossMusic);
}

void FightingPanelManager::OpenPVPCountDown() {
    PVPUI->SetOn(true);
    oldCoutdonw->SetOn(true);
}

// The duel starts here: the state changes to GameRun, and only then is auto-fight offered.
void FightingPanelManager::EndPVPCountDown() {
    oldCoutdonw->SetOn(false);
    GameManager::Instance->gamestate = GameState::GameRun;
    OpenAutoFight();
}

void FightingPanelManager::OpenAutoFight() {
    // The button has to be on before the flag is acted upon, because InitAutoAttack reads a hidden
    // button as auto-fight being off.
    BtnAutoFight->SetOn(true);
    canAutoAttack = true;
}

void FightingPanelManager::OpenMultiPVPCountDown() {
    vs->SetOn(false);
    MultiPvpTime->SetOn(true);
}

void FightingPanelManager::UpdateEnemysBlood(int id, float CurrBoold, float TotalBlood) {
    PVPEnemyInfo[id].Blood->SetValue(Share(CurrBoold, TotalBlood));
    // PVPEnemyInfo and EnemyDeadMask share their index. The mask goes again if the health rises
    // above 0.
    EnemyDeadMask[id]->SetOn(CurrBoold <= 0);
}

// ---- Shows

void FightingPanelManager::OpenCombo() { ComboFace->SetOn(true); }
void FightingPanelManager::CloseCombo() { ComboFace->SetOn(false); }

void FightingPanelManager::UpdateCombo(int num) {
    Ref<Object> counter = &ComboNum->Owner();
    // Hits can come faster than the pop lasts; the old tween has to end, or two would pull at the
    // same scale.
    Tween::KillAll(counter.Get());
    OpenCombo();
    DrawNumber(counter->Get<Label>(), NumberText(num));
    // Each hit starts at double size and shrinks back to 1 within 0.3 seconds.
    counter->SetLocalScale({kComboPop, kComboPop, kComboPop});
    Tween::Scale(counter, {1, 1, 1}, kComboPopSeconds);
}

void FightingPanelManager::SetQTEPosition(Vec3 vec) {
    QTEUI->SetPosition(vec);
    QTEUI->SetOn(true);
}

void FightingPanelManager::CloseQTE() { QTEUI->SetOn(false); }

void FightingPanelManager::OpenDisorderlyShow() {
    if (!DisorderlyRole) return;
    DisorderlyRoleHead->SetSprite(Portrait(DisorderlyRole->RoleIcon));
    DisorderlyRoleName->SetText(DisorderlyRole->RoleName);
    DisorderlyUI->SetOn(true);
    GameManager::Instance->gamestate = GameState::Pause;  // the card counts its seconds in game time
    CallLater("guest", kGuestCardSeconds, 0, [this] {
        DisorderlyUI->SetOn(false);
        // The battle may have been left while the card was up; then no guest is created.
        if (GameManager::Instance->gamestate != GameState::Loading)
            PlayerManager::Instance->CreatRandomRole();
    });
}

void FightingPanelManager::OpenTransModelEffect(int id) { modelEffects[id]->SetOn(true); }

void FightingPanelManager::UpdateGuardTimeCD(float t) {
    // Time below zero is shown as 0. 125 seconds become "0205", two digits for the minutes and two
    // for the seconds, without a colon.
    int seconds = std::max(0, ToInt(t));
    DrawNumber(GuardTimeCD, TwoDigits(seconds / 60) + TwoDigits(seconds % 60));
}

void FightingPanelManager::UpdateGuardGold(int num) { GuardGoldValue->SetText(NumberText(num)); }
void FightingPanelManager::UpdateGold(int gold) { Gold->SetText(NumberText(gold)); }

// ---- Buffs and passive skills

_BuffInfo FightingPanelManager::MakeBuffIcon(const std::string& icon, Callback<> pressed) {
    _BuffInfo made;
    // The icon's name picks the cell: one that begins with "buff" gets the buff cell, any other
    // the skill cell. Both need the children Icon, CD and IconCD.
    made.Self = (icon.starts_with("buff") ? BuffCell_buff : BuffCell_skill)->Copy(BuffParent.Get());
    made.Self->SetLocalScale({1, 1, 1});
    made.BuffImage = made.Self->Find("Icon")->Get<Image>();
    made.CD = made.Self->Find("CD")->Get<Label>();
    made.buffMask = made.Self->Find("IconCD")->Get<Image>();
    // The sprite's own name lacks the prefix: "buffABC" asks for "ABC".
    made.BuffImage->SetSprite(UIGameManager::GetSprite(Replace(icon, "buff", "")));
    Ref<EventTrigger> trigger = made.Self->Get<EventTrigger>();
    trigger->onPress.Add(this, [pressed](const Touch&) { pressed(); });
    trigger->onRelease.Add(this, [this](const Touch&) { OnPointUp(); });
    made.Self->SetOn(true);
    return made;
}

static void SetBlinking(const _BuffInfo& icon, bool on) {
    Ref<DoSth> blinking = icon.Self->Get<DoSth>();
    // UpdateBuffCD comes here again and again; without this test every call would set the opacity
    // back to 1 and spoil the blinking.
    if (blinking->IsEnabled() == on) return;
    blinking->SetEnabled(on);
    // Blinking may stop at a moment when the icon is half faded, so the opacity is restored.
    if (Ref<FadeGroup> fade = icon.Self->Get<FadeGroup>()) fade->alpha = 1;
}

void FightingPanelManager::AddBuffShow(int ID, float CD, float num) {
    Shared<BuffData> row = DataManager::Instance()->Buffs.Get(ID);
    // An id without a row gets no icon, and later updates and removals of it do nothing.
    if (!row) return;
    _BuffInfo icon;
    if (const int shown = haveBuffID.IndexOf(ID); shown >= 0) {
        // One that is renewed with each blow keeps its icon, or nobody could point at it.
        icon = BuffInfo[shown];
        // The entry is taken out of both lists here and added again at their end below.
        haveBuffID.RemoveAt(shown);
        BuffInfo.RemoveAt(shown);
        // While a text is open the icons keep their places, so that none slips away from under the
        // finger.
        if (!Tip->IsOn()) icon.Self->SetSiblingIndex(BuffParent->ChildCount() - 1);
    } else {
        // The index is looked up at the moment of the press, because icons that were removed
        // meanwhile shift the others.
        icon = MakeBuffIcon(row->Icon, [this, ID] { OnPointDowm(haveBuffID.IndexOf(ID), BuffInfo); });
    }
    icon.buffMask->SetSprite(icon.BuffImage->sprite);
    icon.buffMask->fillAmount = 0;
    // A permanent buff has no time to show, so it gets no mask.
    icon.buffMask->Owner().SetOn(CD != kPermanent);
    // A renewed buff may still be blinking from the end of its last run.
    SetBlinking(icon, false);
    icon.Self->Get<DoSth>()->doAlpha = CD != kPermanent;
    icon.CD->SetText(NumberText(num));
    icon.BuffName = row->Name;
    icon.BuffTip = row->Describe;
    haveBuffID.push_back(ID);
    BuffInfo.push_back(icon);
}

void FightingPanelManager::UpdateBuffCD(int ID, float totalCD, float CD, int num) {
    int index = haveBuffID.IndexOf(ID);
    if (index < 0) return;
    _BuffInfo& icon = BuffInfo[index];
    SetBlinking(icon, CD < kBlinkSeconds);
    // The mask grows as the time runs: with 4 of 10 seconds left it covers 0.6. The icon blinks
    // below 3 seconds.
    icon.buffMask->fillAmount = 1 - Share(CD, totalCD);
    icon.CD->SetText(NumberText(num));
}

void FightingPanelManager::RemoveBuffShow(int ID) {
    int index = haveBuffID.IndexOf(ID);
    if (index < 0) return;
    // Compared before RemoveIcon, which takes the entry away.
    const bool isRead = BuffInfo[index].Self == pointedAt_;
    RemoveIcon(haveBuffID, BuffInfo, index);
    // The icon that was held is gone, so its release can't be relied on to close the text.
    if (isRead) OnPointUp();
}

// The icon's name serves as its key. If a name is added twice there are two icons, but a press on
// either and a removal both find the first.
void FightingPanelManager::AddPassSkillShow(const std::string& buffName, int skillID) {
    if (buffName.empty()) {
        MDebug::LogError("buffName为空！");
        MDebug::LogError("skillID为" + NumberText(skillID));
        return;
    }
    _BuffInfo icon =
        MakeBuffIcon(buffName, [this, buffName] { OnPointDowm(haveBuffName.IndexOf(buffName), BuffInfo2); });
    icon.CD->Owner().SetOn(false);
    icon.buffMask->Owner().SetOn(false);
    // An unknown skill still gets its icon, with an empty name and text.
    if (Shared<SkillData> skill = SkillDataManager::Instance()->GetSkillBaseInfo(skillID)) {
        icon.BuffName = skill->Name;
        icon.BuffTip = skill->Describe;
    }
    haveBuffName.push_back(buffName);
    BuffInfo2.push_back(icon);
}

void FightingPanelManager::RemovePassSkillShow(const std::string& BuffName) {
    int index = haveBuffName.IndexOf(BuffName);
    if (index < 0) return;
    const bool isRead = BuffInfo2[index].Self == pointedAt_;
    RemoveIcon(haveBuffName, BuffInfo2, index);
    if (isRead) OnPointUp();
}

// Takes the first entry out until the list is empty, so keys and icons shrink together. The text
// is closed in any case, since no icon is left for it to belong to.
void FightingPanelManager::ClearBuff() {
    while (!BuffInfo.empty()) RemoveIcon(haveBuffID, BuffInfo, 0);
    while (!BuffInfo2.empty()) RemoveIcon(haveBuffName, BuffInfo2, 0);
    OnPointUp();
}

// `id` has to be a valid index of `list`; callers get it from IndexOf just before.
void FightingPanelManager::OnPointDowm(int id, const List<_BuffInfo>& list) {
    const _BuffInfo& icon = list[id];
    Tip->SetPosition(icon.Self->Position());
    TipContext->SetText("<size=25>" + icon.BuffName + "</size>\n\t\t" + icon.BuffTip);
    // Only the description's length counts for the width, not the name's.
    CalculateTextSize(TipContext, TextLength(icon.BuffTip));
    Tip->SetOn(true);
    // Lets a removal find out whether the text that is open belongs to the icon it removes.
    pointedAt_ = icon.Self;
}

void FightingPanelManager::OnPointUp() {
    Tip->SetOn(false);
    pointedAt_ = nullptr;
}

// Ten characters give a width of 300. From 30 characters on the width stays at 700; the height
// isn't changed.
void FightingPanelManager::CalculateTextSize(Ref<Label> box, int length) {
    constexpr float kPerCharacter = 20, kMargins = 100;
    constexpr float kWidest = 700;  // longer texts wrap, so that the bubble stays on the screen
    auto frame = box->Owner().Parent()->GetBox();
    frame->SetSize(
        {std::min(kWidest, kPerCharacter * static_cast<float>(length) + kMargins), frame->Size().y});
}

// ---- Pickups

void FightingPanelManager::ShowGetItem(int itemID, int Quality) {
    MDebug::Log(itemID);
    // Off now and on again at the end, so that a pickup taken while the last one is still
    // displayed is shown anew.
    GetItemParent->SetOn(false);
    ItemIcon->SetSprite(UIGameManager::GetSprite(EnumOfItems::GetItemsType(itemID, ItemType::Icon)));
    auto frame = [this](const List<SpritePtr>& frames, int index, Vec2 size) {
        // A quality outside the list takes the nearest frame. The list must not be empty.
        ItemQuality->SetSprite(frames[std::clamp(index, 0, frames.Count() - 1)]);
        ItemQuality->Owner().GetBox()->SetSize(size);
    };
    const bool rune = ItemRange::Runes.Has(itemID), equipment = ItemRange::Equipment.Has(itemID),
               card = ItemRange::Cards.Has(itemID);
    const bool guardChest = ItemRange::Gifts.Has(itemID) && UIGameManager::gameType == GameType::Guard;
    // Other goods show their icon without a frame, even though the last branch below still sets
    // one.
    ItemQuality->Owner().SetOn(rune || equipment || card || guardChest);
    // Card qualities count from 1, so quality 1 takes frame 0; the other goods use their quality
    // as the index.
    if (card)
        frame(UIGameManager::Instance()->_CardQualityIcon, Quality - 1, kCardFrame);
    else if (guardChest)
        ShowGuardItems(itemID, 1);
    else
        frame(UIGameManager::Instance()->SpriteOfQuality, Quality, kGoodsFrame);

    if (int RepeatPosition = 0; IsHaveItem(itemID, Quality, RepeatPosition)) {
        MDebug::Log("已拥有数量加一");
        GetItemInGame[RepeatPosition].Num++;
    } else {
        MDebug::Log(GetItemInGame.empty() ? "首次添加" : "二次添加");
        GetItemInGame.emplace_back(itemID, 1, Quality);
    }
    GetItemParent->SetOn(true);
}

// Id and quality both have to match, so the same item in two qualities makes two entries. `Index`
// is written only when one is found.
bool FightingPanelManager::IsHaveItem(int Id, int Quality, int& Index) {
    for (int i = 0; i < GetItemInGame.Count(); i++) {
        if (GetItemInGame[i].Id() != Id || GetItemInGame[i].Quality != Quality) continue;
        Index = i;
        return true;
    }
    return false;
}

void FightingPanelManager::ShowGuardItems(int ID, int Num) {
    // Asked before the next line, whose [] creates the missing entry with 0.
    bool isNew = !GuardItemsID.ContainsKey(ID);
    GuardItemsID[ID] += Num;
    // The first kind goes into cell 1. Kinds beyond the last cell are counted, but not shown.
    if (auto kinds = static_cast<int>(GuardItemsID.Count()); isNew && GuardGoods.HasIndex(kinds)) {
        Ref<Object> cell = GuardGoods[kinds];
        // Borrows the picture from the pickup display, so ShowGetItem has to set ItemIcon before
        // it calls this method.
        cell->Find("Icon")->Get<Image>()->SetSprite(ItemIcon->sprite);
        GuardItemsNum[ID] = cell->Find("Num")->Get<Label>();
        cell->SetOn(true);
    }
    // A kind without a cell has no label here, so only its count goes on.
    if (Ref<Label> count = GuardItemsNum.Get(ID)) count->SetText(NumberText(GuardItemsID.Get(ID)));
}
