/*
 * Lets the player pick heroes from a grid into a few slots, and shows the stage's boss beside
 * them. _Awake builds the cells and the empty slots, and Draw fills them from the roster. A grid
 * toggle leads to ClickChoicedHero, which changes choicedFaileHeroDataList and redraws the slots.
 * A press on a slot doesn't empty it directly but switches off the toggle that filled it, so both
 * ways of removing a hero end in the same code.
 */
#include "stages/ui/FailManager.h"

#include "engine/ui/Controls.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "stages/MapDataManager.h"

FIELDS(FailManager, BasePanel<FailManager>) {
    FIELD(failHeroItem);
    FIELD(failHeroParents);
    FIELD(choicedSlots);
    FIELD(enemy);
    FIELD(enemyName);
    OPERATION(ClickBtnTryAgin);
    OPERATION(ClickBtnCanael);
}

namespace {

constexpr int kCellsInView = 5;
constexpr float kLongGridX = 855;

FailManager::FailHeroUI ReadCell(Ref<Object> cell) {
    auto image = [&](const char* path) { return cell->Find(path)->Get<Image>(); };
    // The values follow the order in which FailHeroUI declares its members; moving one there means
    // moving it here.
    return {cell,
            image("Hero_picBg/Hero_pic"),
            image("Hero_picBg/Hero_naturePic"),
            image("Hero_picBg/Hero_rance"),
            cell->Find("HeroStar")->GetAllBelow<Image>(true),
            image("HighLightImg"),
            cell->Find("HeroLevel")->Get<Label>()};
}

}  // namespace

void FailManager::_Awake() {
    for (auto& slot : choicedSlots) choicedFailHeroUIList.push_back(ReadCell(slot));
    // Both lists get one entry for each slot before any handler or Draw can index them by slot.
    choicedFaileHeroDataList.resize(choicedSlots.size());
    tagFailUIList.resize(choicedSlots.size());
    CilckFightList();
    CreatFailHero(kCellsInView);
    UIGameManager::SendDeathLog(false, -1);
}

void FailManager::Draw() {
    UpdateFailHeroUIList(RoleDataManager::Instance()->RoleList);
    UpdateChoicedHeroList(choicedFaileHeroDataList);
    ShowEnemy();
}

void FailManager::ShowEnemy() {
    const IntList bosses = MapDataManager::getMapData(UIGameManager::CurrentLevel)->BossID;
    const Shared<HeroData> boss =
        bosses.empty() ? nullptr : RoleDataManager::Instance()->FindRoleNotClone(bosses[0]);
    // The picture's parent is switched, so the whole enemy block disappears when the stage has no
    // boss or it isn't found.
    enemy->Owner().Parent()->SetOn(boss != nullptr);
    if (!boss) return;
    enemy->SetSprite(UIGameManager::RoleIcon[boss->RoleIcon]);
    enemyName->SetText(boss->RoleName);
}

void FailManager::CreatFailHero(int FailHeroNum) {
    int there = failHeroUIList.Count();
    CreatBackpackCell(
        failHeroItem, failHeroParents, there, FailHeroNum, there + FailHeroNum,
        [this](Ref<Object> cell) { FindFailHeroUI(cell); }, "FailHero_");
}

void FailManager::FindFailHeroUI(Ref<Object> trans) {
    // Taken before the push, so it is the new cell's own place. The toggle keeps it for good,
    // which is why cells are added at the end and never reordered.
    int index = failHeroUIList.Count();
    trans->Get<Toggle>()->onChange.Add(this, [this, index](bool isOn) { ClickChoicedHero(isOn, index); });
    failHeroUIList.push_back(ReadCell(trans));
}

void FailManager::CilckFightList() {
    for (int slot = 0; slot < choicedSlots.Count(); slot++)
        choicedSlots[slot]->Get<Button>()->onClick.Add(this, [this, slot] {
            // The tag stays after a slot is emptied, so the hero is tested too. Otherwise a press
            // on an empty slot could switch off a cell that now fills another slot.
            if (tagFailUIList[slot] && choicedFaileHeroDataList[slot])
                tagFailUIList[slot]->Get<Toggle>()->SetOn(false);
        });
}

// The grid grows but never shrinks. With 5 cells, 8 heroes add 3 more, while 3 heroes leave 2
// cells hidden for later. drawn_ keeps the same order as the cells, so that a toggle's index finds
// its hero.
void FailManager::UpdateFailHeroUIList(const Heroes& dataList) {
    drawn_ = dataList;
    int missing = dataList.Count() - failHeroUIList.Count();
    MDebug::Log("当前的英雄数量", dataList.Count(),
                missing > 0 ? "初始格子不够创建新格子后再更新数据" : "初始格子够直接更新数据");
    if (missing > 0) CreatFailHero(missing);
    for (int i = 0; i < failHeroUIList.Count(); i++) {
        failHeroUIList[i].failHeroGo->SetOn(dataList.HasIndex(i));
        if (dataList.HasIndex(i)) SetFailHeroData(failHeroUIList[i], dataList[i]);
    }
    failHeroParents->SetLocalPosition({dataList.Count() > kCellsInView ? kLongGridX : 0, 0, 0});
}

void FailManager::UpdateChoicedHeroList(const Heroes& DataList) {
    for (int slot = 0; slot < choicedFailHeroUIList.Count(); slot++)
        SetFailHeroData(choicedFailHeroUIList[slot], DataList[slot]);
}

void FailManager::ClickChoicedHero(bool isOn, int heroIndex) {
    FailHeroUI& cell = failHeroUIList[heroIndex];
    Heroes& chosen = choicedFaileHeroDataList;
    // A fourth pick is undone by switching its toggle off. Should that call back here, the hero is
    // in no slot, and nothing is removed.
    if (isOn && UIGameManager::IsListFull(chosen)) {
        cell.failHeroGo->Get<Toggle>()->SetOn(false);
        return MDebug::Log("选择英雄已满不可以再选");
    }
    cell.failHeroHighLightImg->Owner().SetOn(isOn);
    Shared<HeroData> hero = drawn_[heroIndex];
    if (isOn) {
        // The first gap is filled: with slots A, none, C a new hero goes to slot 1. The check
        // above is what makes sure of a gap.
        int slot = chosen.IndexOf(nullptr);
        chosen[slot] = hero;
        tagFailUIList[slot] = cell.failHeroGo;
    } else if (int slot = chosen.IndexOf(hero); slot >= 0) {
        chosen[slot] = nullptr;
    }
    UpdateChoicedHeroList(chosen);
}

void FailManager::SetFailHeroData(const FailHeroUI& cell, Shared<HeroData> hero) {
    for (Ref<Image> image : {cell.failHeroIcon, cell.failHeroNature, cell.failHeroRance})
        image->Owner().SetOn(hero != nullptr);
    cell.failHeroLevel->Owner().SetOn(hero != nullptr);
    // Zero stars blank the row for an empty cell; with a Quality of 3 the images 0, 1 and 2 light
    // up.
    SetFailHeroStar(cell.failHeroStars, hero ? hero->Quality : 0);
    if (!hero) return;
    cell.failHeroIcon->SetSprite(UIGameManager::RoleIcon[hero->RoleIcon]);
    cell.failHeroNature->SetSprite(UIGameManager::Instance()->Tags[hero->AttackType]);
    cell.failHeroRance->SetSprite(UIGameManager::Instance()->Races[hero->Species]);
    cell.failHeroLevel->SetText("Level:" + NumberText(hero->Level));
}

void FailManager::SetFailHeroStar(const List<Ref<Image>>& starsImg, int n) {
    for (int i = 0; i < starsImg.Count(); i++) starsImg[i]->Owner().SetOn(i < n);
}

void FailManager::ClickBtnTryAgin() { MDebug::Log("重试"); }
void FailManager::ClickBtnCanael() { MDebug::Log("取消"); }
