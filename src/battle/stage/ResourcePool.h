// Copies of named templates, reused by switching them off and on.
#pragma once
#include "battle/stage/rows/PoolType.h"
#include "shell/base/SingleMono.h"

class RoleInfo;

/// The copies of one template.
struct TargetClass {
    Ref<Object> Obj;          ///< the template; none until it is loaded
    Ref<Object> ObjParentTF;  ///< holds the copies; called like the template
    List<Ref<Object>> SpawnObjs;
    int CurI = 0, StartI = 0;    ///< where the next search starts, and where the last one did
    bool Noactive = true;        ///< all copies were off at the last look
    float recordEnableTime = 0;  ///< seconds of battle for which they have been

    /// A copy that is placed and on; under the holder when `parent` is none.
    Ref<Object> GetSpawn(Vec3 position, Quat rotation, Ref<Object> parent, bool isRTF);
    /// A copy that is off, a new one if need be.
    Ref<Object> GetHideTF(bool isRTF);
    void DestroyCopies();

private:
    void SetAddObj(bool isRTF);
    void FixMissObj(int index, bool isRTF);
    static void SetParent(Ref<Object> instance, Ref<Object> parent, bool isRTF);
};

/// Nobody hands a copy back: it is free again once it is off, and restores its own state when it is shown.
/// Only the templates of the list "Prefab/PrefabName" are pooled; a copy of any other belongs to the caller.
class ResourcePool : public SingleMono<ResourcePool> {
public:
    /// Models of heroes and bosses by their name.
    Dictionary<std::string, Ref<Object>> Roles;
    List<TargetClass> _Targets;    ///< one set for each base name of the list
    bool IsRectTransform = false;  ///< a change of parent keeps the local placement
    float Checktime = 10;          ///< seconds after which an idle set loses its copies

    /// Reads the list, once, and begins to load the enemies.
    void init();
    /// Begins to load the fight team's models and their effects; that has ended when the routine has.
    RoutineHandle RoleInit();
    /// Empties the pool when a battle is left.
    void restPool();
    /// Switches everything off that the pool has spawned.
    void HideAll();

    // Each answers a copy that is placed and on; none, with a log line, when there is no such template.
    Ref<Object> Spawn(const std::string& name, Vec3 position, Quat rotation,
                      PoolType kind = PoolType::Normal);
    Ref<Object> Spawn(Ref<Object> source, Vec3 position, Quat rotation, PoolType kind = PoolType::Normal);
    /// For a template that a spawn by name or the enemy preload has registered.
    Ref<Object> Spawn(Ref<Object> source, Vec3 position, Quat rotation, Ref<Object> parent);

    // Templates from where the game keeps them, bundle or folder. None, with a log line, when one is missing.
    static Ref<Object> LoadRole(const std::string& name);    ///< "Roles/NAME"
    static Ref<Object> LoadEnemy(const std::string& name);   ///< "Enemy/NAME"
    static Ref<Object> LoadEffect(const std::string& name);  ///< "Prefab/NAME"
    /// The model from `Roles`, or else loaded.
    Ref<Object> RoleTemplate(const std::string& name) const;

private:
    void OnCreated() override;
    void OnFrame() override;
    void ReadList();
    void RegularlyCleaned();
    Ref<Object> LoadTargetObj(const std::string& name, PoolType kind) const;
    Ref<Object> Take(int index, Vec3 position, Quat rotation, Ref<Object> parent = {});
    int IndexOf(const std::string& name) const;

    Routine loadEnemy();
    Routine roleLoad();
    void SpawRoleEffet(Ref<RoleInfo> info);
    void Preload(const std::string& name);

    std::unordered_map<std::string, int> nameArray;
    std::unordered_map<const Object*, int> TargetDic;
    List<std::string> baseNames_, lowNames_, lowstNames_;
    List<std::string> roleName;
    bool listRead_ = false;
};
