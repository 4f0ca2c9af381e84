#include "modes/ui/ModeViews.h"

#include "engine/ui/Pointer.h"
#include "heroes/SkillDataManager.h"
#include "heroes/ui/HeroViews.h"
#include "shell/TimeDataManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/UIManagerBase.h"
#include "stages/rows/MapData.h"
#include "stages/ui/PrizeCells.h"
#include "stages/ui/SuccessManager.h"

FIELDS(HeroPick, Component) {
    FIELD(icon);
    FIELD(markImg);
    FIELD(natureImg);
    FIELD(level);
    FIELD(starManager);
    FIELD(highLightImg);
    FIELD(HongLi);
    FIELD(cannotUseMask);
}
FIELDS(HeroGrid, Component) {
    FIELD(cell);
    FIELD(content);
    FIELD(empty);
    FIELD(columns);
    FIELD(least);
}
FIELDS(TeamDrag, Component) {
    FIELD(slots);
    FIELD(MoveHero);
}
FIELDS(DropRow, Component) {
    FIELD(cells);
    FIELD(tip);
    OPERATION(OnPointerDown);
    OPERATION(OnPointerUp);
}
FIELDS(CaptainSkillUI, Component) {
    FIELD(skillIcon);
    FIELD(skillInfo);
    OPERATION(OnPointDown);
    OPERATION(OnPointUp);
}

namespace ModeViews {

void Trace(const std::string& text) {
    if (MDebug::AllowLogError) Log::WriteQuietly(LogLevel::Error, text);
}

bool CheckServerTime() {
    if (!TimeDataManager::isServerTime) Toast("The current time is wrong, please regain time on the network");
    return TimeDataManager::isServerTime;
}

bool CheckTeam(const Rows<HeroData>& team) {
    bool nobody = UIGameManager::IsListEmpty(team);
    if (nobody) Toast("Please select hero to play");
    return !nobody;
}

void Enter(FROMTYPE kind, int stage, const Rows<HeroData>& team, GameType type) {
    SuccessManager::levelType = kind;
    UIGameManager::Instance()->EnterSpecialLevel(stage, team, type);
}

void LeaveWindowFor(PanelBase& window, PanelName panel) {
    window.HidePanelSelf();
    if (UIManagerBase::CanOpenPanel(panel)) window.HidePanel(UIManagerBase::Instances->GetCurrentOpenPanel());
    window.ShowPanel(panel);
}

SpritePtr Portrait(const HeroData& hero) { return UIGameManager::RoleIcon[hero.RoleIcon]; }

Shared<HeroData> BossOf(const MapData& stage) {
    return RoleDataManager::Instance()->FindRoleNotClone(stage.BossID[0]);
}

List<GoodsInfo> DropsOf(const MapData& stage) {
    List<GoodsInfo> drops;
    for (int place = 0; place < stage.DropThingsID.Count(); place++)
        drops.emplace_back(stage.DropThingsID[place], stage.DropThingsProbability[place],
                           stage.ZecterQuality);
    if (stage.DropDebrisID != 0) drops.emplace_back(stage.DropDebrisID, stage.DropDebrisProbability, 0);
    return drops;
}

void ShowOnly(const List<Ref<Object>>& objects, int place) {
    for (int i = 0; i < objects.Count(); i++) objects[i]->SetOn(i == place);
}

void ShowTeam(const List<Ref<PrisonReadyHeroUI>>& slots, const Rows<HeroData>& team) {
    for (int slot = 0; slot < slots.Count(); slot++)
        slots[slot]->Show(team.HasIndex(slot) ? team[slot] : nullptr);
}

int NumberInName(const Object& object) {
    int number = 0;
    return ParseInt(Split(object.Name(), '_').back(), number) ? number : -1;
}

}  // namespace ModeViews

// ---- Heroes to pick

void HeroPick::Show(const Shared<HeroData>& hero) {
    for (Ref<Component> part : List<Ref<Component>>{icon, markImg, natureImg, level})
        HeroViews::Show(part, hero != nullptr);
    for (const auto& mark : {highLightImg, HongLi, cannotUseMask}) mark->SetOn(false);
    PanelBase::SetShowStar(starManager, hero ? hero->Quality : 0);
    if (!hero) return;
    icon->SetSprite(ModeViews::Portrait(*hero));
    markImg->SetSprite(UIGameManager::Instance()->Races[hero->Species]);
    natureImg->SetSprite(UIGameManager::Instance()->Tags[hero->AttackType]);
    level->SetText(HeroViews::LevelText(hero->Level));
}

void HeroGrid::Show(const Rows<HeroData>& heroes) {
    heroes_ = heroes;
    int count = std::max(least, Divide(heroes.Count() + columns - 1, columns) * columns);
    HeroViews::ShowCells<HeroPick>(cells, count, cell.Get(), content, "Cell", Weak(this, [this](int place) {
                                       if (heroes_.HasIndex(place)) pressed(place);
                                   }));
    for (int place = 0; place < count; place++)
        cells[place]->Show(heroes.HasIndex(place) ? heroes[place] : nullptr);
    empty->SetOn(heroes.empty());
}

void HeroGrid::Highlight(const Rows<HeroData>& team) {
    for (int place = 0; place < heroes_.Count(); place++)
        cells[place]->highLightImg->SetOn(team.Contains(heroes_[place]));
}

// ---- Dragging

void TeamDrag::OnCreated() {
    for (int slot = 0; slot < slots.Count(); slot++) {
        Ref<EventTrigger> trigger = slots[slot]->PRHeroGo->Get<EventTrigger>();
        trigger->onDragStart.Add(this, [this, slot](const Touch&) { BeginDrag(slot); });
        trigger->onDrag.Add(this, [this](const Touch& touch) { IsDragIng(touch.position); });
        trigger->onDragEnd.Add(this, [this](const Touch& touch) { EndDrag(touch.position); });
    }
}

void TeamDrag::BeginDrag(int slot) {
    CurHeroPos = slot;
    if (!Team()[slot]) return;
    IsDrag = true;
    MDebug::Log("上阵角色：" + Team()[slot]->RoleName);
    MoveHero->Show(Team()[slot]);
    ShowArrow();
}

void TeamDrag::ShowArrow() {
    for (int to = 0; to < slots.Count(); to++)
        slots[to]->ArrowImg->SetOn(to != CurHeroPos && MayDrop(CurHeroPos, to));
}

void TeamDrag::IsDragIng(Vec2 pointer) {
    if (IsDrag) MoveHero->Follow(pointer);
}

int TeamDrag::RayCheck(Vec2 pointer) const {
    Ref<Object> hit = ScreenObjectAt(pointer);
    return hit ? slots.IndexOf(hit->Get<PrisonReadyHeroUI>()) : -1;
}

void TeamDrag::EndDrag(Vec2 pointer) {
    LetGo();
    int to = RayCheck(pointer);
    if (to < 0 || to == CurHeroPos || !MayDrop(CurHeroPos, to)) return;
    Swap(CurHeroPos, to);
    Redraw();
}

void TeamDrag::LetGo() {
    IsDrag = false;
    MoveHero->Owner().SetOn(false);
    CloseArrow();
}

void TeamDrag::CloseArrow() {
    for (const auto& slot : slots) slot->ArrowImg->SetOn(false);
}

// ---- Drops and the leader's skill

void DropRow::Show(const List<GoodsInfo>& goods) {
    goods_ = goods;
    for (int place = 0; place < cells.Count(); place++) {
        cells[place]->Owner().SetOn(goods.HasIndex(place));
        if (goods.HasIndex(place)) cells[place]->Show(goods[place]);
    }
}

void DropRow::ShowKinds(const List<GoodsInfo>& goods) {
    List<GoodsInfo> kinds;
    for (const GoodsInfo& good : goods)
        if (GoodsInfo kind(good.Type, 1, good.Quality); !kinds.Contains(kind)) kinds.push_back(kind);
    Show(kinds);
}

void DropRow::OnPointerDown(int place) {
    if (!goods_.HasIndex(place)) return;
    PrizeCells::ShowHint(tip, &cells[place]->Owner(), UIGameManager::GetItmeName(goods_[place].Id()));
}

void CaptainSkillUI::Show(const Shared<HeroData>& leader) {
    skill_ = leader ? SkillDataManager::Instance()->GetSkillBaseInfo(leader->CaptainSkill) : nullptr;
    skillIcon->Owner().SetOn(skill_ != nullptr);
    if (skill_) skillIcon->SetSprite(UIGameManager::GetSprite(skill_->Icon));
}

void CaptainSkillUI::OnPointDown() {
    if (!skill_) return;
    skillInfo->SetText(skill_->Describe);
    skillInfo->Owner().Parent()->SetOn(true);
}
