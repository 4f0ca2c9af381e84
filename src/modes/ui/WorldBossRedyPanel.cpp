/*
 * Leads the player from the choice of a mode, through the week and the difficulties of a boss, to
 * the choice of fighters. ShowDay sets the day, InitData derives from it the boss row, its stages,
 * the difficulty and the midnight at which it all expires, and the refresh methods draw from
 * these. A change of difficulty replaces bossInfo with the row of another stage, while
 * currentLevels stays that of the day. So currentPos, bossInfo and the drawn second page must be
 * changed together, which BntOfSelectDifficult does.
 */
#include "modes/ui/WorldBossRedyPanel.h"

#include "data/DataManager.h"
#include "heroes/SkillDataManager.h"
#include "items/Deals.h"
#include "items/ui/Widgets.h"
#include "modes/rows/BossInfo.h"
#include "modes/ui/WorldSelectHeroPanel.h"
#include "sdk/LBaseData.h"
#include "shell/TimeDataManager.h"
#include "shell/base/Say.h"
#include "shell/ui/DoSth.h"
#include "stages/MapDataManager.h"
#include "stages/rows/MapData.h"

FIELDS(BossSelectPanel, BasePanel<BossSelectPanel>) { OPERATION(BtnOfSelectBoss); }
FIELDS(WorldBossChallenge_Window, BasePanel<WorldBossChallenge_Window>) {
    OPERATION(BtnOfViewRole);
    OPERATION(BtnOfToFight);
    OPERATION(ButtonOfExit);
}
FIELDS(WorldBossRedyPanel, BasePanel<WorldBossRedyPanel>) {
    FIELD(firstPage);
    FIELD(secondPage);
    FIELD(bossBlock);
    FIELD(modelParent);
    FIELD(bottomBlock);
    FIELD(selectImage);
    FIELD(bossName);
    FIELD(bossFirstName);
    FIELD(difficultImage);
    FIELD(bossNameSprite);
    FIELD(bossFirstNameSprite);
    FIELD(difficultSprite);
    FIELD(bossText);
    FIELD(difficultName);
    FIELD(remainNumText);
    FIELD(remainTimeText);
    FIELD(leftArrow);
    FIELD(rightArrow);
    FIELD(getFirstAwardButtonMask);
    FIELD(skillRows);
    FIELD(firstAward);
    FIELD(secondDrops);
    FIELD(levelText);
    OPERATION(BtnOfSelectBoss);
    OPERATION(BtnOfToReady);
    OPERATION(BntOfSelectDifficult);
    OPERATION(BtnOfShowFirstPassAward);
    OPERATION(BtnOfShoeSecondPassAward);
    OPERATION(BtnOfGetFirstAward);
    OPERATION(BtnOfToFight);
}

using namespace ModeViews;

// Rows are keyed by stage. A day starts from kMondayStage plus its index, and the Level list of
// that row holds the keys of the rows for its difficulties.
static Shared<BossInfo> BossRow(int stage) { return DataManager::Instance()->bossInfo().Get(stage); }

void BossSelectPanel::BtnOfSelectBoss(int i) {
    if (i == 0) return ShowPanel(PanelName::WPolicePanel);
    // The server closes the world boss with the value 1. Index 0 has returned before this test, so
    // the guard missions stay open.
    if (LBaseData::GetServerParamI("grimvor", 0) == 1)
        return Toast("The Grimvor Challenge feature is temporarily closed!");
    ShowPanel(PanelName::WorldBossReadyPanel);
}

void WorldBossChallenge_Window::BtnOfViewRole() { LeaveWindowFor(*this, PanelName::HerosMapPanel); }

void WorldBossChallenge_Window::BtnOfToFight() {
    HidePanelSelf();
    OpenFromTown(PanelName::BossSelectPanel);
}

// ---- The week

void WorldBossRedyPanel::_Awake() {
    ReadData();
    // The index in selectImage is the weekday, with Monday at 0, so each place needs a boss row at
    // kMondayStage + day. The portraits depend on the table alone and are set once.
    for (int day = 0; day < selectImage.Count(); day++) {
        Shared<HeroData> boss =
            RoleDataManager::Instance()->FindRoleNotClone(BossRow(kMondayStage + day)->RoleId);
        selectImage[day]->Parent()->Find("Head")->Get<Image>()->SetSprite(Portrait(*boss));
    }
}

// InitData comes first: the first page reads bossInfo and the countdown reads dateTime. The second
// page is not filled here, but by Draw or BtnOfToReady.
void WorldBossRedyPanel::ShowDay(int weekday) {
    todayIndex = weekday;
    InitData();
    RefreshFirstUI();
    RefreshRemainTime();
}

void WorldBossRedyPanel::Draw() {
    // A panel left open over midnight starts again with the new day: opened on Monday and drawn on
    // Tuesday at 00:05, it goes back to the first page with Tuesday's boss.
    if (TimeDataManager::NowTime() >= dateTime) ShowDay(Weekday());
    RefreshSecondUI();
}

void WorldBossRedyPanel::InitData() {
    bossInfo = BossRow(kMondayStage + todayIndex);
    currentLevels = bossInfo->Level;
    // The day starts at the difficulty whose stage is the row's own MapId: if that is the first
    // entry of Level, currentPos is 0. MapId must be in Level, because currentPos indexes the
    // lists of names, sprites and stages.
    currentPos = currentLevels.IndexOf(bossInfo->MapId);
    dateTime = TimeDataManager::NextMidnight();
}

void WorldBossRedyPanel::RefreshFirstUI() {
    firstPage->SetOn(true);
    secondPage->SetOn(false);
    // Stopped before the reset, or a slide still under way would carry the block aside again.
    Tween::KillAll(bossBlock.Get());
    bossBlock->SetLocalPosition({});
    for (int day = 0; day < selectImage.Count(); day++) {
        selectImage[day]->SetOn(day == todayIndex);
        // Today's place shows its mark and loses the image of its parent; the other days have it
        // the other way round.
        selectImage[day]->Parent()->Get<Image>()->SetEnabled(day != todayIndex);
    }
    // Switched off and put back to its start, so that BtnOfToReady can switch it on and let it
    // slide away once more.
    bottomBlock->SetEnabled(false);
    bottomBlock->Owner().SetLocalPosition(bottomBlock->startPos);
    SetModel(modelParent, UIGameManager::GetRoleModel(bossInfo->Model));
    bossName->SetSprite(bossNameSprite[todayIndex]);
    bossFirstName->SetSprite(bossFirstNameSprite[todayIndex]);
}

// Test mode shows the boss of any day. Otherwise only today's place reacts, and a press on another
// day does nothing.
void WorldBossRedyPanel::BtnOfSelectBoss(int i) {
    if (UIGameManager::AllowTestButton)
        ShowDay(i);
    else if (i == todayIndex)
        BtnOfToReady();
}

void WorldBossRedyPanel::OnFrame() {
    constexpr int kEveryFrames = 60;
    if (Time::Frame() % kEveryFrames == 0) RefreshRemainTime();
}

void WorldBossRedyPanel::RefreshRemainTime() {
    // Past midnight the difference is negative and is held at zero until a new dateTime is set. At
    // 21:15 the text says 2 hours and 45 minutes.
    TimeSpan span = std::max(TimeSpan(), dateTime - TimeDataManager::NowTime());
    remainTimeText->SetText("remaining time\n\n" + NumberText(span.Hours()) + "hour" +
                            NumberText(span.Minutes()) + " minutes");
}

// ---- Today's boss

void WorldBossRedyPanel::BtnOfToReady() {
    constexpr float kAside = -220, kSeconds = 0.3f;
    bottomBlock->SetEnabled(true);
    // The pages change places only when the slide has ended. The second page is filled by the call
    // below, before it can be seen.
    Tween::MoveLocalX(bossBlock, kAside, kSeconds).OnDone(Weak(this, [this] {
        firstPage->SetOn(false);
        secondPage->SetOn(true);
    }));
    // A step of 0 keeps the difficulty but loads its row and draws the page.
    BntOfSelectDifficult(0);
}

void WorldBossRedyPanel::BntOfSelectDifficult(int to) {
    // Steps beyond either end stay there: from 0, a step of -1 gives 0 again.
    currentPos = std::clamp(currentPos + to, 0, kDifficulties - 1);
    RefreshSecondData(currentLevels[currentPos]);
    RefreshSecondUI();
}

void WorldBossRedyPanel::RefreshSecondData(int index) { bossInfo = BossRow(index); }

void WorldBossRedyPanel::RefreshSecondUI() {
    constexpr Array kNames{"simple", "normal", "hard"};
    const HeroData& currentHero = *RoleDataManager::Instance()->FindRoleNotClone(bossInfo->RoleId);
    bossText->SetText(currentHero.Describe);
    difficultImage->SetSprite(difficultSprite[currentPos]);
    difficultName->SetText(kNames[currentPos]);
    levelText->SetText("For heroes of level " + NumberText(WorldBossTeam::difficult[currentPos]));
    leftArrow->SetOn(currentPos > 0);
    rightArrow->SetOn(currentPos < kDifficulties - 1);
    ShowSkills(currentHero);
    firstAward->Show(FirstAward());
    ShowDrops();
    remainNumText->SetText(NumberText(remainNum) + "/" + NumberText(kAttempts));
    // The mask lifts only for a reward that is won and not yet claimed. Without a win it says "Win
    // first", after the claim "Claimed".
    const bool gotFirstAward = gotAward[Slot()] == 1, doFirstPass = firstPass[Slot()] == 1;
    getFirstAwardButtonMask->SetOn(!doFirstPass || gotFirstAward);
    Widgets::SetText(getFirstAwardButtonMask, "Text", gotFirstAward ? "Claimed" : "Win first");
}

void WorldBossRedyPanel::ShowSkills(const HeroData& boss) {
    // Ids without a skill row are left out, so the rest move up without a gap: of four ids with
    // one unknown, three rows are filled and the others hidden.
    Rows<SkillData> currentBuff;
    for (int id : boss.Passive)
        if (auto skill = SkillDataManager::Instance()->GetSkillBaseInfo(id)) currentBuff.push_back(skill);
    for (int place = 0; place < skillRows.Count(); place++) {
        Ref<Object> row = skillRows[place];
        row->SetOn(currentBuff.HasIndex(place));
        if (!currentBuff.HasIndex(place)) continue;
        const SkillData& skill = *currentBuff[place];
        row->Find("Icon")->Get<Image>()->SetSprite(UIGameManager::GetSprite(Replace(skill.Icon, "buff", "")));
        Widgets::SetText(row, "Name", skill.Name);
        Widgets::SetText(row, "Text", skill.Describe);
    }
}

void WorldBossRedyPanel::ShowDrops() {
    const MapData& stage = *MapDataManager::getMapData(currentLevels[currentPos]);
    const List<int> secondDropsId = DropIds(stage), secondDropsNum = DropRates(stage);
    List<GoodsInfo> drops;
    for (int id : secondDropsId) drops.emplace_back(id, 1, stage.ZecterQuality);
    secondDrops->Show(drops);
    // The rates are in hundredths of an item: 200 shows "2", 250 shows "2~3" and 40 shows "0~1".
    // This runs after Show, to replace the count of 1 that each drop was given there.
    for (int place = 0; place < std::min(drops.Count(), secondDrops->cells.Count()); place++) {
        int sure = secondDropsNum[place] / 100;
        bool perhapsMore = secondDropsNum[place] % 100 != 0;
        secondDrops->cells[place]->itemNum->SetText(NumberText(sure) +
                                                    (perhapsMore ? "~" + NumberText(sure + 1) : ""));
    }
}

// Drops and DropNum run in parallel. The same list is shown and given, so the player gets what the
// panel promised.
List<GoodsInfo> WorldBossRedyPanel::FirstAward() const {
    List<GoodsInfo> goods;
    for (int place = 0; place < bossInfo->Drops.Count(); place++)
        goods.emplace_back(bossInfo->Drops[place], bossInfo->DropNum[place], 0);
    return goods;
}

void WorldBossRedyPanel::BtnOfGetFirstAward() {
    if (firstPass[Slot()] != 1) return Toast("You can get rewards after pass the level!");
    if (gotAward[Slot()] == 1) return Toast("The reward has been received!");
    // The claim is recorded before the goods are given, so that a break between the two cannot
    // lead to a second gift.
    SaveGotAward();
    Deals::Give(FirstAward(), OUTPUTTYPE::WorldBossStage);
}

void WorldBossRedyPanel::BtnOfToFight() {
    if (remainNum < 1) return Toast("The number of challenges has been exhausted today!");
    // The choice must be stored before the panel opens, since it reads both values on enabling. No
    // attempt is spent here.
    WorldSelectHeroPanel::OnShow(currentPos, bossInfo->MapId);
    ShowPanel(PanelName::WorldSelectHeroPanel);
}
