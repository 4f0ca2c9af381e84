/*
 * Lends copies of named templates and finds them free again by seeing that they are switched off.
 * init reads the name list once, builds one set for each base name and starts loading enemies,
 * while RoleInit loads hero models and their effects. A Spawn turns a name or a template into an
 * index of _Targets, and Take lets that set find or make a copy. While a battle runs, OnFrame
 * drops the copies of sets that have been idle too long. restPool empties the sets but keeps them
 * and their indices.
 */
#include "battle/stage/ResourcePool.h"
#include "battle/PVPEnemyData.h"

#include "battle/actors/RoleInfo.h"
#include "battle/skills/records/Attack.h"
#include "battle/skills/records/Skill.h"
#include "engine/content/Assets.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"

FIELDS(ResourcePool, SingleMono<ResourcePool>) { FIELD(IsRectTransform); }

namespace {

constexpr const char* kListName = "Prefab/PrefabName";
constexpr const char *kLow = "_low", *kLowest = "_lowst";
constexpr int KeepNum = 2;  ///< a set with fewer copies is never emptied
constexpr float kIdleSeconds = 10, kIdleSecondsOnHigh = 20;
/// This stage lends a hero who is in nobody's team when the battle loads.
constexpr int kZirelTrialStage = 4;
constexpr const char* kZirelModel = "zirel1";

/// Where templates of one kind are kept.
struct Shelf {
    const char *bundle, *folder;
    Ref<Object> Load(const std::string& name) const {
        // Without a GameManager the folder is used. For kEffects the name "x" gives
        // "effect_prefab/x" from a bundle and "Prefab/x" otherwise.
        bool bundled = GameManager::Instance && GameManager::Instance->isAssetbundlePool;
        return Assets::Template(std::string(bundled ? bundle : folder) + "/" + name);
    }
};
constexpr Shelf kEffects{"effect_prefab", "Prefab"}, kLowEffects{"low_prefab", "lowPrefab"},
    kLowestEffects{"lowst_prefab", "lowst"}, kEnemies{"enemy_prefab", "Enemy"},
    kRoles{"role_prefab", "Roles"};

GameQuilty Quality() { return GameManager::Instance ? GameManager::Instance->Quilty : GameQuilty::Low; }

bool IsPvpGame() {
    return UIGameManager::gameType == GameType::PVP || UIGameManager::gameType == GameType::MultiPvp;
}

// The copy stays off until its caller has placed it, so what runs when it is shown finds it in
// position.
Ref<Object> CopyOff(Ref<Object> source) {
    Ref<Object> TempObj = source->Copy();
    TempObj->SetOn(false);
    return TempObj;
}

Ref<Object> Unpooled(Ref<Object> source, Vec3 position, Quat rotation) {
    if (!source) return {};
    Ref<Object> copy = CopyOff(source);
    copy->SetPosition(position);
    copy->SetRotation(rotation);
    copy->SetOn(true);
    return copy;
}

}  // namespace

// ---- One template's copies

Ref<Object> TargetClass::GetSpawn(Vec3 position, Quat rotation, Ref<Object> parent, bool isRTF) {
    Ref<Object> instance = GetHideTF(isRTF);
    instance->SetPosition(position);
    instance->SetRotation(rotation);
    // A copy that was lent to another parent comes back under the holder here.
    if (!parent) parent = ObjParentTF;
    if (instance->Parent() != parent) SetParent(instance, parent, isRTF);
    // The set is in use again, so its idle time starts over.
    recordEnableTime = 0;
    instance->SetOn(true);
    return instance;
}

// Searches the copies as a ring from CurI. With three copies and CurI at 2 it looks at 2, 0 and 1;
// if 0 is off, it is lent and CurI becomes 1. CurI may equal the count, which the remainder brings
// back to 0. An empty set skips the loop, so there is no division by zero.
Ref<Object> TargetClass::GetHideTF(bool isRTF) {
    Noactive = false;
    StartI = CurI;
    for (int step = 0, count = SpawnObjs.Count(); step < count; step++) {
        int index = (StartI + step) % count;
        // A copy destroyed elsewhere leaves an empty reference; it is replaced in the same place,
        // and the new one is off and can be lent at once.
        if (!SpawnObjs[index]) FixMissObj(index, isRTF);
        if (SpawnObjs[index]->IsOnSelf()) continue;
        CurI = index + 1;
        return SpawnObjs[index];
    }
    // Each copy is in use, so the set grows by one; the next search starts from the oldest.
    SetAddObj(isRTF);
    CurI = 0;
    return SpawnObjs.back();
}

void TargetClass::SetAddObj(bool isRTF) {
    // The empty place comes first because FixMissObj assigns by index.
    SpawnObjs.emplace_back();
    FixMissObj(SpawnObjs.Count() - 1, isRTF);
}

void TargetClass::FixMissObj(int index, bool isRTF) {
    Ref<Object> copy = CopyOff(Obj);
    copy->SetName(copy->Name() + NumberText(index));
    SetParent(copy, ObjParentTF, isRTF);
    SpawnObjs[index] = copy;
}

void TargetClass::SetParent(Ref<Object> instance, Ref<Object> parent, bool isRTF) {
    instance->SetParent(parent.Get(), !isRTF);
}

void TargetClass::DestroyCopies() {
    CurI = StartI = 0;
    recordEnableTime = 0;
    // The list is emptied before the first copy goes, so a spawn set off by the destruction can't
    // change the list being walked.
    for (Ref<Object> copy : std::exchange(SpawnObjs, {}))
        if (copy) copy->DestroyNow();
}

// ---- The pool

void ResourcePool::OnCreated() {
    Owner().SetLasting();
    // Quality is read once here; a later change of it doesn't move the limit.
    Checktime = Quality() == GameQuilty::High ? kIdleSecondsOnHigh : kIdleSeconds;
}

void ResourcePool::OnFrame() {
    if (GameManager::Instance && GameManager::Instance->gamestate == GameState::GameRun) RegularlyCleaned();
}

void ResourcePool::init() {
    if (!listRead_) ReadList();
    // A battle fought once more keeps its sets. Where a template was unloaded, another one may lie now.
    std::erase_if(TargetDic, [&](auto& known) { return _Targets[known.second].Obj != known.first; });
    StartRoutine(loadEnemy());
}

RoutineHandle ResourcePool::RoleInit() { return StartRoutine(roleLoad()); }

void ResourcePool::ReadList() {
    // Set before the file is read, so a missing list is not looked for again.
    listRead_ = true;
    Owner().SetName("ResourcePool");
    auto file = Assets::GetText(kListName);
    if (!file) return;
    // The names are the last line; remarks may stand above them.
    std::string_view text = Trim(*file);
    // Without a line break rfind gives npos, and npos + 1 is 0, so a list of one line is taken
    // whole.
    text = text.substr(text.rfind('\n') + 1);
    for (auto& name : Split(text, ',')) {
        // "_lowst" contains "_low", so the longer mark has to be tested first.
        if (name.find(kLowest) != std::string::npos) {
            lowstNames_.push_back(name);
        } else if (name.find(kLow) != std::string::npos) {
            // A repeated base name fails to emplace and is skipped. That keeps nameArray,
            // baseNames_ and _Targets in step: the third distinct base name has index 2 in all of
            // them.
            lowNames_.push_back(name);
        } else if (nameArray.emplace(name, baseNames_.Count()).second) {
            baseNames_.push_back(name);
            _Targets.emplace_back().ObjParentTF = Object::Make(name, &Owner());
        }
    }
}

int ResourcePool::IndexOf(const std::string& name) const {
    auto found = nameArray.find(name);
    return found == nameArray.end() ? -1 : found->second;
}

Ref<Object> ResourcePool::LoadRole(const std::string& name) { return kRoles.Load(name); }
Ref<Object> ResourcePool::LoadEnemy(const std::string& name) { return kEnemies.Load(name); }
Ref<Object> ResourcePool::LoadEffect(const std::string& name) { return kEffects.Load(name); }

// A model loaded here is not entered into Roles; roleLoad does that.
Ref<Object> ResourcePool::RoleTemplate(const std::string& name) const {
    Ref<Object> cached = Roles.Get(name);
    return cached ? cached : LoadRole(name);
}

Ref<Object> ResourcePool::LoadTargetObj(const std::string& name, PoolType kind) const {
    switch (kind) {
        case PoolType::BuffIcon:
            return Assets::Template("BuffIcon/bufficon");
        case PoolType::Buff:
            return Assets::Template("Buff/" + name);
        case PoolType::Enemy:
            return LoadEnemy(name);
        case PoolType::Normal:
            break;
    }
    // At low quality "fire" becomes "fire_lowst" if the list has that name, and at middle quality
    // "fire_low". A name without the fitting variant falls through to the full effect; low quality
    // doesn't try "_low".
    if (Quality() == GameQuilty::Low && lowstNames_.Contains(name + kLowest))
        return kLowestEffects.Load(name + kLowest);
    if (Quality() == GameQuilty::Middle && lowNames_.Contains(name + kLow))
        return kLowEffects.Load(name + kLow);
    return LoadEffect(name);
}

Ref<Object> ResourcePool::Take(int index, Vec3 position, Quat rotation, Ref<Object> parent) {
    TargetClass& set = _Targets[index];
    return set.Obj ? set.GetSpawn(position, rotation, parent, IsRectTransform) : Ref<Object>();
}

Ref<Object> ResourcePool::Spawn(const std::string& name, Vec3 position, Quat rotation, PoolType kind) {
    int index = IndexOf(name);
    if (index < 0) {
        // A name outside the list gets a copy of its own that no set knows, so HideAll and
        // restPool don't reach it.
        bool ofBuff = kind == PoolType::Buff || kind == PoolType::BuffIcon;
        return Unpooled(ofBuff ? LoadTargetObj(name, kind) : LoadEffect(name), position, rotation);
    }
    TargetClass& set = _Targets[index];
    // The first spawn decides the template: once Obj is set, kind no longer matters until restPool
    // clears it.
    if (!set.Obj) {
        set.Obj = LoadTargetObj(name, kind);
        if (set.Obj) TargetDic.emplace(set.Obj.Get(), index);
    }
    return Take(index, position, rotation);
}

Ref<Object> ResourcePool::Spawn(Ref<Object> source, Vec3 position, Quat rotation, PoolType kind) {
    if (!source) return {};
    // The address is tried first, then the name. In the second case the set copies what
    // LoadTargetObj finds under that name, not the source itself, so a lighter variant may take
    // its place.
    if (auto known = TargetDic.find(source.Get()); known != TargetDic.end())
        return Take(known->second, position, rotation);
    int index = IndexOf(source->Name());
    if (index < 0) return Unpooled(source, position, rotation);
    TargetClass& set = _Targets[index];
    if (!set.Obj || kind == PoolType::Buff || kind == PoolType::BuffIcon)
        set.Obj = LoadTargetObj(source->Name(), kind);
    return Take(index, position, rotation);
}

Ref<Object> ResourcePool::Spawn(Ref<Object> source, Vec3 position, Quat rotation, Ref<Object> parent) {
    // An empty source is not in the map either and ends in the warning.
    auto known = TargetDic.find(source.Get());
    if (known != TargetDic.end()) return Take(known->second, position, rotation, parent);
    Log::Warning("the pool doesn't know the template \"" + (source ? source->Name() : "") + "\"");
    return {};
}

void ResourcePool::RegularlyCleaned() {
    for (TargetClass& set : _Targets) {
        // Sets with no copy or a single one are left alone, as are those without template or
        // holder.
        if (set.SpawnObjs.Count() < KeepNum || !set.Obj || !set.ObjParentTF) continue;
        for (Ref<Object>& copy : set.SpawnObjs) {
            if (!copy) continue;
            // One copy that is on settles it and ends the loop. With a limit of 10 seconds, a copy
            // seen on after 9 puts the time back to 0.
            set.Noactive = !copy->IsOnSelf();
            if (!set.Noactive) break;
        }
        set.recordEnableTime = set.Noactive ? set.recordEnableTime + Time::Delta() : 0;
        if (set.recordEnableTime > Checktime) set.DestroyCopies();
    }
}

void ResourcePool::HideAll() {
    // Counts by index and reads the size anew on each pass, because switching a copy off may spawn
    // another into the same list, which would break an iterator.
    for (TargetClass& set : _Targets)
        for (int i = 0; i < set.SpawnObjs.Count(); i++)
            if (Ref<Object> copy = set.SpawnObjs[i]) copy->SetOn(false);
}

void ResourcePool::restPool() {
    // First off, then away: what a hidden hook still spawns goes too.
    HideAll();
    // The sets, their holders and the names stay, so a later init doesn't read the list again; the
    // templates have to be loaded anew.
    for (TargetClass& set : _Targets) {
        set.DestroyCopies();
        set.Obj = nullptr;
    }
    Roles.Clear();
    TargetDic.clear();
}

// ---- Loading ahead: one enemy and one hero a frame

Routine ResourcePool::loadEnemy() {
    for (int i = 0; i < _Targets.Count(); i++) {
        // Names without "Enemy_" are passed over without costing a frame. The game type is asked
        // on each pass, since the routine runs over many frames.
        if (baseNames_[i].find("Enemy_") == std::string::npos || IsPvpGame()) continue;
        // Empty if the set already has its template or none was found; both just move on.
        if (Ref<Object> enemy = _Targets[i].Obj ? Ref<Object>() : LoadEnemy(baseNames_[i])) {
            _Targets[i].Obj = enemy;
            SpawRoleEffet(enemy->Get<RoleInfo>());
            TargetDic.emplace(enemy.Get(), i);
        }
        co_await NextFrame();
    }
}

Routine ResourcePool::roleLoad() {
    roleName.clear();
    auto addOnce = [this](const std::string& model) {
        if (!roleName.Contains(model)) roleName.push_back(model);
    };
    Ref<RoleDataManager> heroes = RoleDataManager::Instance();
    // Heroes of the team are added without a check for doubles; the look into Roles below keeps a
    // model from being loaded twice.
    for (auto& hero : heroes->FightRoleList)
        if (hero) roleName.push_back(hero->RoleModel);
    // Opponents without data or without a known row are left out.
    if (IsPvpGame())
        for (auto& opponent : Opponents)
            if (auto row = opponent.roleData ? heroes->FindRoleNotClone(opponent.roleData->RoleID) : nullptr)
                addOnce(row->RoleModel);
    if (UIGameManager::CurrentLevel == kZirelTrialStage) addOnce(kZirelModel);

    for (int i = 0; i < roleName.Count(); i++) {
        if (Ref<Object> model = Roles.Get(roleName[i]) ? Ref<Object>() : LoadRole(roleName[i])) {
            Roles[roleName[i]] = model;
            SpawRoleEffet(model->Get<RoleInfo>());
        }
        // Waits once for each name, loaded or not: three heroes and three other opponents take six
        // waits.
        co_await NextFrame();
    }
}

// Loads ahead what the attacks and skills will show, so the templates are there before the first
// blow. Bullets count just for damage points marked isAncher.
void ResourcePool::SpawRoleEffet(Ref<RoleInfo> info) {
    if (!info) return;
    auto walk = [this](const MoveTimeline& move) {
        for (auto& point : move.effectPoints)
            for (auto& effect : point.effectIns) Preload(effect.effectName);
        for (auto& point : move.damagePoints)
            if (point.isAncher) Preload(point.bulletName);
    };
    for (auto& attack : info->attacks)
        if (attack) walk(*attack);
    for (auto& skill : info->skills)
        if (skill) walk(*skill);
}

void ResourcePool::Preload(const std::string& name) {
    int index = IndexOf(name);
    // Names outside the list are ignored, and an effect shared by several attacks is loaded once.
    if (index >= 0 && !_Targets[index].Obj) _Targets[index].Obj = LoadTargetObj(name, PoolType::Normal);
}
