/*
 * Fills the achievement panel from the rows of AchievementDataManager and claims their awards.
 * Picking a tab filters the model's rows by tag into AchDataList, and the widgets in AchUIList are
 * filled from it index by index. Widgets are added but not removed, so there may be more of them
 * than data. A button carries its achievement in a CellRecord and looks up the current place in
 * AchDataList when pressed. The free functions turn one achievement into texts, pictures and a
 * progress bar. The static checks work on the model alone and need no open panel.
 */
#include "hub/ui/AchievementManager.h"

#include "engine/ui/Controls.h"
#include "events/AchievementDataManager.h"
#include "heroes/GearGrowth.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "hub/ui/MainPanelManager.h"
#include "items/ui/ClosedPlace.h"
#include "save/PlayerDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/CellRecord.h"
#include "shell/ui/UIManagerBase.h"

FIELDS(AchievementManager, BasePanel<AchievementManager>) {
    FIELD(ButtonLabel);
    FIELD(AchievementLabel);
    FIELD(AchievementItem);
    FIELD(PopLayer);
    FIELD(ShowNormalAwardName);
    FIELD(ShowPlayerAwardName);
    FIELD(ShowNormalAwardIcon);
    FIELD(ShowPlayerAwardIcon);
    FIELD(AllHint);
    // BtnComplete schedules and cancels this method by a string, so a rename has to change both
    // places.
    OPERATION(SureToGetAward);
}

namespace {

// Rows made in _Awake, before a tab is chosen; a longer list adds the rest through MakeRows.
constexpr int kFirstRows = 6;
/// Places in UIGameManager::ConsumablesIcon.
constexpr int kDiamondIcon = 0, kGoldIcon = 1, kEnergyIcon = 3, kExperienceIcon = 4;

Ref<AchievementDataManager> Model() { return AchievementDataManager::Instance(); }
// Shared by the hint points, the announcement and the claim button, so that all three agree on
// what is waiting.
bool IsClaimable(const Achievement& row) { return row.isReached && !row.isAwardGet; }
SpritePtr Icon(int place) { return UIGameManager::Instance()->ConsumablesIcon[place]; }

// ---- Progress

struct Progress {
    // `current` may exceed `target`; ShowAchProgress caps it for the text.
    int current = 0, target = 0;
};

// Qualities count from 1 and places from 0, so quality 3 reads counts[2]. A quality without a
// place counts as 0.
int CountOf(const AchievementDataManager::ByQuality& counts, int quality) {
    return counts.HasIndex(quality - 1) ? counts[quality - 1] : 0;
}

Progress Undecided() {
    MDebug::Log("待定");
    return {};
}

Progress EquipmentProgress(const Achievement& row) {
    if (row.EquipmentID != 0) return Undecided();
    // Without a quality the row asks for a total of level-ups, otherwise for a number of pieces in
    // that quality.
    if (row.EquipmentQuality == 0) return {Model()->EquipmentLevelUpTimesTotal, row.EquipmentLevelUpTimes};
    return {CountOf(Model()->EquipmentQualityNumber, row.EquipmentQuality), row.EquipmentAmount};
}

Progress HeroProgress(const Achievement& row) {
    // RoleID and RoleLevel go together. Both zero asks for a number of heroes in a quality, both
    // set asks for the level of one hero, and just one of them set yields 0 of 0.
    if ((row.RoleID != 0) != (row.RoleLevel != 0)) return Undecided();
    if (row.RoleID == 0) return {Model()->getRoleNumberOfQuality(row.RoleQuality), row.RoleAmount};
    Shared<HeroData> hero = RoleDataManager::Instance()->FindRoleInRolelist(row.RoleID);
    // A hero that isn't found in the list counts as level 0, so the row still shows its target.
    return {hero ? hero->Level : 0, row.RoleLevel};
}

Progress TodaysProgress(const Achievement& row) {
    // Tested before the table because its target stands in EquipmentLevelUpTimes, not in
    // LevelPassedTimes.
    if (row.LevelType == JourneyLevel::EquipmentLevels)
        return {Model()->EquipmentLevelUpTimesToday, row.EquipmentLevelUpTimes};
    // The order is tied to the values of LevelType: 1 reads the story counter and 4 the PVP
    // counter. Inserting a counter in the middle would shift the ones after it.
    const Array plays{Model()->FinishStoryModeTimesToday, Model()->FinishPSTowerTimesToday,
                      Model()->FinishPrisionTimesToday, Model()->EnterPVPTimesToday};
    // A LevelType outside the table gives 0 of 0 instead of reading past its end.
    if (!plays.HasIndex(row.LevelType - 1)) return {};
    return {plays[row.LevelType - 1], row.LevelPassedTimes};
}

Progress ProgressOf(const Achievement& row) {
    // There is no default branch, so a MissionType without a case drops out of the switch to the
    // error below and yields 0 of 0.
    switch (static_cast<AchievementType>(row.MissionType)) {
        case AchievementType::equipment:
            return EquipmentProgress(row);
        case AchievementType::role:
            return HeroProgress(row);
        case AchievementType::rune:
            return {CountOf(Model()->RuneQualityNumber, row.RuneQuality), row.RuneAmount};
        case AchievementType::card:
            return {CountOf(Model()->CardQualityNumber, row.CardQuality), row.CardAmount};
        case AchievementType::player:
            return {PlayerDataManager::Instance()->Player.Level, row.PlayerLevel};
        case AchievementType::level:
            return TodaysProgress(row);
        case AchievementType::daily:
            return {Model()->CurrentDailyAchievementCount, row.DailyAmount};
    }
    MDebug::LogError("没有当前MissionType");
    return {};
}

// ---- A row

void ShowAchProgress(const AchievementUI& view, const Achievement& row) {
    auto [current, target] = ProgressOf(row);
    // The text is capped at the target: 7 of 5 reads "5/5".
    view.AchievementSpeedNum->SetText(NumberText(std::min(current, target)) + "/" + NumberText(target));
    // The upper end is at least 1, so the range isn't empty when the target is 0. The value is
    // then set to 1, which shows a full bar.
    view.AchievementSpeed->SetRange(0, static_cast<float>(std::max(1, target)));
    view.AchievementSpeed->SetValue(static_cast<float>(target > 0 ? current : 1));
}

/// What waits for the story, of the places that rows lead to.
std::optional<NewFunction> PlaceOf(const Achievement& row) {
    static const std::map<int, NewFunction> kPlaces{{JourneyLevel::SparkTower, NewFunction::SparkTower},
                                                    {JourneyLevel::Prison, NewFunction::Prison},
                                                    {JourneyLevel::Pvp, NewFunction::PVP}};
    // Only an unreached row of the level type looks up its own LevelType; the others look up 0,
    // which stands for no place.
    const auto place = kPlaces.find(row.Is(AchievementType::level) && !row.isReached ? row.LevelType : 0);
    return place == kPlaces.end() ? std::nullopt : std::optional(place->second);
}

void ShowAchState(const AchievementUI& view, const Achievement& row) {
    const bool claimed = row.isReached && row.isAwardGet;
    // Show gets no place for a reached row, and its result also picks the caption below.
    const bool closed = view.Locked->Show(PlaceOf(row));
    view.Conduct->SetText(row.isReached ? "Reach" : closed ? "Not open yet" : "processing");
    // A claimed row swaps its number and bar for the cover. A reached one keeps them and gains the
    // claim button.
    view.AchievementSpeedNum->Owner().SetOn(!claimed);
    view.AchievementSpeed->Owner().SetOn(!claimed);
    view.AchievementMask->SetOn(claimed);
    view.BtnComplete->SetOn(IsClaimable(row));
    // This doesn't depend on `closed`; where a press may lead is decided later, in JumpFromHub.
    view.BtnStart->SetOn(!row.isReached && row.Is(AchievementType::level));
}

/// The box is the parent of both.
void ShowBox(Ref<Image> icon, Ref<Label> text, SpritePtr sprite, const std::string& caption, int amount) {
    // An amount of 0 hides the whole box, so callers can pass an award that the row doesn't have.
    icon->Owner().Parent()->SetOn(amount > 0);
    icon->sprite = std::move(sprite);
    text->SetText(caption + NumberText(amount));
}

// Gives the ending of a "deed-" sprite name, so each word here needs a sprite of that name.
std::string SignOf(const Achievement& row) {
    static const std::map<int, std::string> kPlays{
        {JourneyLevel::Story, "story"},           {JourneyLevel::SparkTower, "tower"},
        {JourneyLevel::Prison, "prison"},         {JourneyLevel::Pvp, "arena"},
        {JourneyLevel::EquipmentLevels, "smith"}, {JourneyLevel::Guard, "guard"}};
    switch (static_cast<AchievementType>(row.MissionType)) {
        case AchievementType::equipment:
            return row.EquipmentQuality == 0 ? "smith" : "gear";
        case AchievementType::role:
            return "hero";
        case AchievementType::rune:
            return "crystal";
        case AchievementType::card:
            return "card";
        case AchievementType::player:
            return "level";
        case AchievementType::level:
            // The check comes first because at() would throw for a missing type; such a type gets
            // the story's sign.
            return kPlays.contains(row.LevelType) ? kPlays.at(row.LevelType) : "story";
        case AchievementType::daily:
            return "day";
    }
    return "day";
}

void ShowAsked(const AchievementUI& view, const Achievement& row) {
    // The largest of the four is taken as the asked quality: RuneQuality 4 with the others at 0
    // gives "item-4", and a row without any quality gives "item-0".
    const int quality = std::max({row.EquipmentQuality, row.RoleQuality, row.RuneQuality, row.CardQuality});
    view.Asked->sprite = Assets::GetSprite("item-" + NumberText(quality));
    // A row about one particular hero shows that hero's picture instead of a general sign.
    view.AskedSign->sprite = row.RoleID != 0 ? UIGameManager::GetSprite(row.RoleID, false)
                                             : Assets::GetSprite("deed-" + SignOf(row));
}

void ShowRow(const AchievementUI& view, const Achievement& row) {
    ShowAsked(view, row);
    view.AchievementName->SetText(row.Name);
    view.AchievementDec->SetText(row.Describe);
    auto main = [&](SpritePtr sprite, int amount) {
        ShowBox(view.AcievementNormalAwardIcon, view.AcievementNormalAwardName, sprite, " X ", amount);
    };
    // The box holds one award, so the first that is set wins: 50 diamonds and 100 gold show just
    // the diamonds. Energy is the fallback, and with an amount of 0 ShowBox hides the box.
    if (row.AwardDiamond != 0)
        main(Icon(kDiamondIcon), row.AwardDiamond);
    else if (row.AwardGold != 0)
        main(Icon(kGoldIcon), row.AwardGold);
    else if (row.AwardItemID != 0)
        main(UIGameManager::GetSprite(row.AwardItemID, false), row.AwardItemNumber);
    else
        main(Icon(kEnergyIcon), row.AwardVigor);
    ShowBox(view.AcievementPlayerAwardIcon, view.AcievementPlayerAwardName, Icon(kExperienceIcon), " X ",
            row.AwardPlayerExp);
    ShowAchState(view, row);
    ShowAchProgress(view, row);
}

}  // namespace

// ---- For the hub

bool AchievementManager::CheckAch(bool IsAll, int MissionTag) {
    // Takes the rows as they stand and doesn't call CheckMissionAchievement, as Draw and
    // CheckAchievement do beforehand. With IsAll the MissionTag is ignored.
    return std::ranges::any_of(Model()->getAchievementList(), [&](auto& row) {
        return IsClaimable(*row) &&
               (IsAll ? row->MissionTag != Achievement::kJourneyTag : row->MissionTag == MissionTag);
    });
}

void AchievementManager::CheckAchievement() {
    Model()->CheckMissionAchievement();
    const auto& rows = Model()->getAchievementList();
    // isShow keeps out what was announced before, and the journey's rows are never announced here.
    auto isNews = [](const auto& row) {
        return row->MissionTag != Achievement::kJourneyTag && IsClaimable(*row) && !row->isShow;
    };
    auto found = std::ranges::find_if(rows, isNews);
    if (found == rows.end()) return;
    // Holds its own pointer to the row, because `rows` refers to the model's list and the next
    // call works on that model.
    const Shared<Achievement> first = *found;
    Model()->setShowComplete();
    MDebug::Log("打开成就窗口");
    UIGameManager::OpenAchievementWindow(first->Name, first->MissionTag);
}

// ---- The list

void AchievementManager::_Awake() {
    // Has to be found before MakeRows, which hangs the new rows below it.
    achLayerParent = AchievementLabel->Find("AchLabels");
    MakeRows(kFirstRows);
    // Each handler keeps the index of its tab, so the order of the children decides which tag a
    // tab shows.
    for (int i = 0; i < ButtonLabel->ChildCount(); i++)
        ButtonLabel->Child(i)->Get<Toggle>()->onChange.Add(this,
                                                           [this, i](bool on) { ChangedAchevement(on, i); });
}

void AchievementManager::_OnEnable() {
    Model()->CheckMissionAchievement();
    Model()->setShowComplete();
    // The exchange comes first in the condition, so the flag is used up by every showing and a
    // kept ButtonID lasts for one. A ButtonID without a child falls back to the first tab.
    if (!std::exchange(IsFromAchievent, false) || !ButtonLabel->Child(ButtonID)) ButtonID = 0;
    PopLayer->SetOn(false);
    // Checking a tab draws the list through onChange. One that is checked already wouldn't change,
    // so its list is drawn by a direct call.
    if (Ref<Toggle> tab = ButtonLabel->Child(ButtonID)->Get<Toggle>(); tab->IsChecked())
        ChangedAchevement(true, ButtonID);
    else
        tab->SetOn(true);
}

void AchievementManager::Draw() {
    // Runs before the list and the hint points, as both read the state of the model's rows.
    Model()->CheckMissionAchievement();
    UpdateAchieveList(CurrAchIndex);
    ShowHintPoint();
}

void AchievementManager::MakeRows(int count) {
    // The list only grows. With 6 rows present and 9 wanted, creation starts at 6 and makes 3;
    // SetData appends each one, which keeps the index in AchUIList in step with the creation
    // order.
    if (count <= AchUIList.Count()) return;
    UIGameManager::CreatBackpackCell(
        AchievementItem, achLayerParent, AchUIList.Count(), count - AchUIList.Count(), 1,
        [this](Ref<Object> row) { SetData(row); }, "Achievement_");
}

void AchievementManager::SetData(Ref<Object> trans) {
    auto label = [&](const char* path) { return trans->Find(path)->Get<Label>(); };
    auto image = [&](const char* path) { return trans->Find(path)->Get<Image>(); };
    // The paths must match the children of the AchievementItem template, and the initializers must
    // keep the order in which AchievementUI declares its members.
    AchievementUI view{.row = trans,
                       .AchievementName = label("Name"),
                       .AchievementDec = label("Describe"),
                       .AcievementNormalAwardName = label("DiamondAward/Text"),
                       .AcievementPlayerAwardName = label("PlayerAward/Text"),
                       .AcievementNormalAwardIcon = image("DiamondAward/Icon"),
                       .AcievementPlayerAwardIcon = image("PlayerAward/Icon"),
                       .Asked = image("Asked"),
                       .AskedSign = image("Asked/Sign"),
                       .BtnStart = trans->Find("Goto"),
                       .BtnComplete = trans->Find("getAward"),
                       .AchievementMask = trans->Find("CoverLayer"),
                       .Locked = trans->Find("Locked")->Get<ClosedPlace>(),
                       .Conduct = label("State"),
                       .AchievementSpeedNum = label("Number"),
                       .AchievementSpeed = trans->Find("Slider")->Get<Slider>()};
    // A deed that is reached meanwhile moves the others.
    const auto wire = [this](Ref<Object> button, void (AchievementManager::*act)(int)) {
        CellRecord::Add(button, [this, act](CellRecord::Record deed) {
            // The cast relies on UpdateAchieveList, which puts achievements into these records. If
            // the achievement has left the list, the press does nothing.
            const int place = AchDataList.IndexOf(std::static_pointer_cast<Achievement>(deed));
            if (place >= 0) (this->*act)(place);
        });
    };
    wire(view.BtnStart, &AchievementManager::BtnSatrtAch);
    wire(view.BtnComplete, &AchievementManager::BtnComplete);
    AchUIList.push_back(view);
}

void AchievementManager::ChangedAchevement(bool isOn, int achType) {
    // The tab that loses its check reports too; without this line it would draw its own list over
    // the new one.
    if (!isOn) return;
    AchievementLabel->Get<ScrollView>()->ScrollToTop();
    // Tabs count from 0 and tags from 1, so tab 2 shows tag 3.
    UpdateAchieveList(achType + 1);
    // The chosen tab takes no presses, so it can't be unchecked and leave the panel without a tab.
    for (int i = 0; i < ButtonLabel->ChildCount(); i++)
        ButtonLabel->Child(i)->Get<Toggle>()->SetInteractable(i != achType);
}

Rows<Achievement> AchievementManager::ScreenAchieveList(int missionTag) {
    // A copy of the list, so the erasing leaves the model's own list whole, while the pointers
    // still lead to the same achievements.
    Rows<Achievement> rows = Model()->getAchievementList();
    std::erase_if(rows, [&](auto& row) { return row->MissionTag != missionTag; });
    return rows;
}

void AchievementManager::UpdateAchieveList(int missionTag) {
    // Kept so that Draw can rebuild the same tab.
    CurrAchIndex = missionTag;
    AchDataList = ScreenAchieveList(missionTag);
    // Has to come before the loop, which runs over the widgets and would otherwise miss the rows
    // beyond them.
    MakeRows(AchDataList.Count());
    // Runs over the widgets, not the data: with 6 widgets and 4 achievements the last 2 are
    // switched off.
    for (int i = 0; i < AchUIList.Count(); i++) {
        AchUIList[i].row->SetOn(AchDataList.HasIndex(i));
        if (!AchDataList.HasIndex(i)) continue;
        ShowRow(AchUIList[i], *AchDataList[i]);
        // Both buttons get the achievement now shown, since a widget is reused for another one
        // after a change of tab.
        for (const Ref<Object>& button : {AchUIList[i].BtnStart, AchUIList[i].BtnComplete})
            button->Get<CellRecord>()->shown = AchDataList[i];
    }
}

void AchievementManager::ShowHintPoint() {
    // The points follow the order of the tabs, so point 0 stands for tag 1.
    for (int i = 0; i < AllHint.Count(); i++) AllHint[i]->SetOn(CheckAch(false, i + 1));
}

// ---- A row's buttons

void AchievementManager::BtnSatrtAch(int achIndex) {
    switch (AchDataList[achIndex]->LevelType) {
        case JourneyLevel::Story:
            MDebug::Log("跳转到剧情模式");
            return ShowPanel(PanelName::TollgatePanel);
        case JourneyLevel::SparkTower:
            MDebug::Log("跳转到火花试练");
            return JumpFromHub(PanelName::WPlasmaTowerPanel);
        case JourneyLevel::Prison:
            MDebug::Log("跳转到通缉任务");
            return JumpFromHub(PanelName::WPrisonPanel);
        case JourneyLevel::Pvp:
            MDebug::Log("跳转到PVP");
            return JumpFromHub(PanelName::PVPMainPanel);
        case JourneyLevel::EquipmentLevels:
            MDebug::Log("跳转到装备升级");
            BeginWithGrowth();
            return ShowPanel(PanelName::EquipmentPanel);
    }
}

/// Through the main panel's gates; this panel makes way for what opens.
void AchievementManager::JumpFromHub(PanelName target) {
    Ref<MainPanelManager> hub = MainPanelManager::Instance();
    // The gate may answer with another panel than the target. Without a hub the main panel opens,
    // and Null leaves this panel where it is.
    PanelName opens = hub ? hub->CheckCondition(target) : PanelName::MainPanel;
    if (opens != PanelName::Null) ShowPanel(opens);
}

void AchievementManager::BtnComplete(int achIndex) {
    constexpr float kShownSeconds = 4;
    // A copy of the pointer keeps the achievement at hand for the popup even if AchDataList is
    // rebuilt during the claim.
    Shared<Achievement> row = AchDataList[achIndex];
    // A refused claim ends here, so the popup appears only after a successful one.
    if (!Model()->Claim(row)) return;
    PopLayer->SetOn(true);
    CancelCall("SureToGetAward");  // the next claim needn't wait for the confirmation of this one
    // Each claim starts the time anew: with a second claim after 3 seconds the popup closes at 7,
    // not at 4.
    CallLater("SureToGetAward", kShownSeconds);
    auto main = [&](SpritePtr sprite, const std::string& caption, int amount) {
        ShowBox(ShowNormalAwardIcon, ShowNormalAwardName, sprite, caption, amount);
    };
    if (row->AwardDiamond > 0)
        main(Icon(kDiamondIcon), "Diamond X", row->AwardDiamond);
    else if (row->AwardGold > 0)
        main(Icon(kGoldIcon), "Coin X", row->AwardGold);
    else if (row->AwardVigor > 0 || row->AwardItemID <= 0)
        main(Icon(kEnergyIcon), "Physical strength X", row->AwardVigor);
    else
        main(UIGameManager::GetSprite(row->AwardItemID, false),
             UIGameManager::GetItmeName(row->AwardItemID) + " X ", row->AwardItemNumber);
    ShowBox(ShowPlayerAwardIcon, ShowPlayerAwardName, Icon(kExperienceIcon), "Player experience value X",
            row->AwardPlayerExp);
}

// Only hides the popup, so a second run changes nothing.
void AchievementManager::SureToGetAward() { PopLayer->SetOn(false); }
