/*
 * Offers the capsule stories and prepares the fight of the chosen one. The first panel fills its
 * fixed texts and pictures once and refreshes the remaining wins on Draw. Choosing a story stores
 * picture, stage and index in static members of the second panel, then opens it. That panel shows
 * the mission, drops, team and daily box, and starts the fight after checking attempts and team.
 */
#include "modes/ui/DravikLegendFightPanel.h"

#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

FIELDS(DravikLegendFightPanel, BasePanel<DravikLegendFightPanel>) {
    FIELD(title);
    FIELD(describ);
    FIELD(showImage);
    FIELD(remainNumText);
    FIELD(levelText);
    OPERATION(BtnOfSelectLevel);
}
FIELDS(DravikReadyRoleUI, Component) {
    FIELD(icon);
    FIELD(race);
    FIELD(level);
    FIELD(starParent);
}
FIELDS(DravikReadyFightPanel, BasePanel<DravikReadyFightPanel>) {
    FIELD(missionInfo);
    FIELD(completeAward);
    FIELD(tabMarks);
    FIELD(missionName);
    FIELD(missionDescrib);
    FIELD(remainNumText);
    FIELD(awardTip);
    FIELD(missionShow);
    FIELD(firstIcon);
    FIELD(awardIcon);
    FIELD(fightRole);
    FIELD(modelName);
    FIELD(modelParent);
    FIELD(awardButton);
    FIELD(awardDot);
    OPERATION(BtnOfSwapBox);
    OPERATION(BtnOfFight);
    OPERATION(BtnOfSelectHero);
    OPERATION(BtnOfGetFirstAward);
}

using namespace ModeViews;

void DravikLegendFightPanel::_Awake() {
    for (int index = 0; index < title.Count(); index++) {
        // Stories occupy consecutive stage ids: index 2 is kFirstStage + 2. The other three lists
        // must be at least as long as title, and each stage must have map data, since the result
        // is dereferenced.
        const MapData& story = *MapDataManager::getMapData(kFirstStage + index);
        title[index]->SetText(story.MapName);
        levelText[index]->SetText("Level " + story.MapLevel);
        describ[index]->SetText(story.MapDescribe);
        showImage[index]->SetSprite(Portrait(*BossOf(story)));
    }
}

void DravikLegendFightPanel::Draw() {
    remainNumText->SetText("Remaining times today: " + NumberText(remainNum) + "/" + NumberText(kWinsADay));
}

void DravikLegendFightPanel::BtnOfSelectLevel(int index) {
    Trace("进入" + NumberText(kFirstStage + index));
    // The choice must be stored before the panel opens, as its Draw reads it. The picture is the
    // one that _Awake already loaded for this story.
    DravikReadyFightPanel::OnShow(showImage[index]->sprite, kFirstStage + index, index);
    ShowPanel(PanelName::DravikReadyFightPanel);
}

// ---- Before the fight

void DravikReadyRoleUI::Show(const Shared<HeroData>& hero) {
    // A null hero stands for an empty place in the team: the whole object is hidden and its old
    // contents stay untouched.
    Owner().SetOn(hero != nullptr);
    if (!hero) return;
    HeroFace{icon, race, {}, {}, starParent}.Show(hero);
    level->SetText("level: " + NumberText(hero->Level));
}

// The values are static, so they outlast a visit to the team panel and the same story is shown
// afterwards.
void DravikReadyFightPanel::OnShow(SpritePtr _rimage, int _mapId, int _index) {
    rimage = std::move(_rimage);
    mapId = _mapId;
    index = _index;
}

// Page 0 is the mission and 1 the reward. The tab marks follow the same index, and each opening
// starts at 0.
void DravikReadyFightPanel::SwapBox(int i) {
    ShowOnly({missionInfo, completeAward}, i);
    ShowOnly(tabMarks, i);
}

void DravikReadyFightPanel::Draw() {
    const MapData& mapData = *MapDataManager::getMapData(mapId);
    firstIcon->SetSprite(UIGameManager::GetSprite(DRAVIK_BOX_ID, false));
    missionName->SetText(mapData.MapName);
    missionDescrib->SetText(mapData.MapDescribe);
    missionShow->SetSprite(rimage);
    awardIcon->ShowKinds(DropIds(mapData), mapData.ZecterQuality);
    ShowHeroes(fightRole, UIGameManager::Instance()->ToPlayRole);
    // The model goes by story index, not by stage id, so modelName needs an entry for each story.
    SetModel(modelParent, UIGameManager::GetRoleModel(modelName[index]));
    remainNumText->SetText("Remaining today: " + NumberText(CapsuleStories::GetRemainNum()) + " times");
    // The box has three states here: not yet earned shows the first-clear text alone, earned adds
    // the button and its dot, and claimed changes the text and hides both.
    awardTip->SetText(isGotTodayAward == kClaimed ? "Today's reward has been received" : "今日首通奖励");
    awardButton->SetOn(isGotTodayAward == kEarned);
    awardDot->SetOn(isGotTodayAward == kEarned);
}

void DravikReadyFightPanel::BtnOfFight() {
    const Rows<HeroData>& team = UIGameManager::Instance()->ToPlayRole;
    // Attempts are tested before the team, so with none left the player sees this message whatever
    // the team looks like.
    if (CapsuleStories::GetRemainNum() < 1)
        return Toast("The number of challenges has been exhausted today!");
    if (!CheckTeam(team)) return;
    Trace("mapid" + NumberText(mapId));
    Enter(FROMTYPE::Dravik, mapId, team);
}

void DravikReadyFightPanel::BtnOfGetFirstAward() {
    // The reward window opens just when Claim reports success; otherwise the press shows nothing.
    if (Claim()) UIGameManager::SetGetWindowUI(DRAVIK_BOX_ID, 1, 1);
}
