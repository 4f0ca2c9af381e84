/*
 * Shows the trial levels and, for the chosen one, the window where a team is picked. BtnOfSelect
 * works in two steps: the first tap moves the choice, and a further tap on the same level hands it
 * to the entry panel and opens that. There the team is built from the owned heroes, and BtnOfFight
 * spends energy before it enters the map. Both panels take the attempts left from TrialAttempts
 * and reload them before use, so a finished fight shows in the counts.
 */
#include "modes/ui/ZiRelLevelSelectManager.h"

#include "heroes/ui/HeroViews.h"
#include "items/EnergysManager.h"
#include "shell/ui/IdleLook.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

FIELDS(ZiRelLevelInfo, Component) {
    FIELD(level);
    FIELD(bg);
    FIELD(lockImage);
    FIELD(smallBoxLine);
    FIELD(bigBoxLine);
    FIELD(remainNum);
}
FIELDS(ZiRelLevelSelectManager, BasePanel<ZiRelLevelSelectManager>) {
    FIELD(levelInfo);
    FIELD(lightSprite);
    FIELD(drakSprite);
    FIELD(onOpenSprite);
    FIELD(challengeButton);
    FIELD(challengeButtonPos);
    OPERATION(BtnOfSelect);
    OPERATION(BtnOfChallenge);
    OPERATION(BtnOfReduceReaminNum);
}
FIELDS(ZiRelEnterLevelPanel, BasePanel<ZiRelEnterLevelPanel>) {
    FIELD(heroCell);
    FIELD(heroParent);
    FIELD(NoHeroMask);
    FIELD(beSeletUIInfo);
    FIELD(dropItems);
    FIELD(levelName);
    FIELD(remainNum);
    FIELD(dengliziOututNumTxt);
    FIELD(BtnFight);
    OPERATION(EmptySlot);
    OPERATION(BtnOfFight);
}

using namespace ModeViews;

static constexpr const char* kNoAttempts = "The number of challenges is not enough!";
static constexpr int kFewestCells = 16;
// Indexed by selectId: level 0 gives 20 and level 4 gives 1000. A further level needs an entry
// here as well.
static constexpr Array DENGLIZI_OUTPUT_NUM{20, 100, 300, 600, 1000};  ///< plasma, by level

// ---- The levels

void ZiRelLevelSelectManager::Draw() {
    // Ids below openNum are open: with 3, levels 0, 1 and 2 can be chosen and level 3 keeps its
    // lock.
    openNum = ChangeQualityToTimes();
    ReadData();
    for (int id = 0; id < levelInfo.Count(); id++) {
        ZiRelLevelInfo& row = *levelInfo[id];
        bool open = id < openNum, chosen = id == selectId;
        if (open) row.bg->SetSprite(onOpenSprite[id]);
        row.lockImage->SetOn(!open);
        row.level->SetSprite(chosen ? lightSprite : drakSprite);
        row.bigBoxLine->SetOn(chosen);
        row.smallBoxLine->SetOn(!chosen);
        // The label's whole object is switched, so the count is visible on the chosen level alone,
        // though the text is set for every row.
        row.remainNum->Owner().SetOn(chosen);
        row.remainNum->SetText("Today's remaining challenges: <color=#00de00>" + NumberText(remainNums[id]) +
                               "</color> times");
    }
    // One button serves all levels. It moves under the chosen badge first, because the local
    // position then counts from that badge.
    challengeButton->SetParent(&levelInfo[selectId]->level->Owner(), false);
    challengeButton->SetLocalPosition(challengeButtonPos);
}

void ZiRelLevelSelectManager::BtnOfSelect(int id) {
    if (id >= openNum) return Toast("The level is not turned on!");
    // The exchange stores the new id and compares the old one. With level 0 chosen, a tap on 2
    // just redraws; the next tap on 2 goes on. The challenge button passes selectId itself, so it
    // goes on at once.
    bool again = std::exchange(selectId, id) == id;
    Draw();
    if (!again) return;
    if (remainNums[id] < 1) return Toast(kNoAttempts);
    // The id is handed over before the panel is shown, because _OnEnable already reads the map and
    // the level.
    ZiRelEnterLevelPanel::OnShow(id);
    ShowPanel(PanelName::ZiRelEnterLevelPanel);
}

void ZiRelLevelSelectManager::BtnOfReduceReaminNum() {
    if (UIGameManager::AllowTestButton) ReduceRemainNum(selectId);
}

// ---- The team

void ZiRelEnterLevelPanel::_OnEnable() {
    // Each opening starts with an empty team; Draw does not clear it, so a redraw keeps the picks.
    beselectRoleList.clear();
    const MapData& mapData = *MapDataManager::getMapData(mapId);
    levelName->SetText(mapData.MapName + "  Level:" + mapData.MapLevel);
    SetDropItems(mapData);
}

void ZiRelEnterLevelPanel::Draw() {
    // The barred ids must be read before SetHerosShow filters by them, and roleList must be filled
    // before the highlights are matched to it.
    ReadCanntUseId();
    TrialAttempts::ReadData();
    SetHerosShow();
    UpdateHighLightImg();
    UpdateBeSelectUIInfo();
    SetRemainNum();
}

void ZiRelEnterLevelPanel::SetDropItems(const MapData& mapData) {
    const List<int> dropItemsId = DropIds(mapData);
    dropItems->ShowKinds(dropItemsId, mapData.ZecterQuality);
    dengliziOututNumTxt->SetText(NumberText(DENGLIZI_OUTPUT_NUM[selectId]));
}

void ZiRelEnterLevelPanel::SetRemainNum() {
    remainNum->SetText("Remaining times today: " + NumberText(TrialAttempts::remainNums[selectId]) +
                       " times");
}

void ZiRelEnterLevelPanel::SetHerosShow() {
    roleList = RoleDataManager::Instance()->ScreenRole(AttributeEnum::RoleIsOwn, 1);
    std::erase_if(roleList, [](const auto& hero) { return canntUseId.Contains(hero->BaseID()); });
    HeroViews::ShowHeroPlaces(herosUIInfo, roleList, WholeRows(*heroParent, roleList.Count(), kFewestCells),
                              heroCell, heroParent, "Cell",
                              Weak(this, [this](int id) { ButtonListenner(id); }));
    ShowHeroes(herosUIInfo, roleList);
    NoHeroMask->SetOn(roleList.empty());
}

void ZiRelEnterLevelPanel::UpdateHighLightImg() {
    Highlight(herosUIInfo, roleList, BaseIds(beselectRoleList));
}

void ZiRelEnterLevelPanel::UpdateBeSelectUIInfo() {
    ShowHeroes(beSeletUIInfo, beselectRoleList);
    IdleLook::Set(BtnFight, beselectRoleList.empty());
}

void ZiRelEnterLevelPanel::SelectHero(int pos) {
    // A position counts in the filtered roleList. With 5 heroes, position 9 of a 16-cell grid has
    // no hero and is ignored.
    if (!roleList.HasIndex(pos)) return;
    // Remove tells whether the hero was in the team, which makes a tap a toggle. The size limit is
    // tested only when adding, so a full team can still be reduced.
    if (!beselectRoleList.Remove(roleList[pos])) {
        if (beselectRoleList.Count() >= UIGameManager::kTeamSize) return Toast("Battel menber is full!");
        beselectRoleList.push_back(roleList[pos]);
    }
    UpdateHighLightImg();
    UpdateBeSelectUIInfo();
}

void ZiRelEnterLevelPanel::EmptySlot(int slot) {
    // The slot is translated into the hero's place in roleList, so that SelectHero finds the hero
    // in the team and takes it out.
    if (beselectRoleList.HasIndex(slot)) SelectHero(roleList.IndexOf(beselectRoleList[slot]));
}

void ZiRelEnterLevelPanel::BtnOfFight() {
    // A win leads back here, past the level's own check.
    TrialAttempts::ReadData();
    if (TrialAttempts::remainNums[selectId] < 1) return Toast(kNoAttempts);
    if (beselectRoleList.empty()) return Toast("You have not select hero, please select");
    // Entering is left to the callback of UseEnergys instead of following the call, which ties the
    // fight to the energy payment.
    EnergysManager::Instance()->UseEnergys(kEnergy,
                                           [this] { Enter(FROMTYPE::Zirel, mapId, beselectRoleList); });
}
