// The guild's yard: the player and the members who are online walk in it as heroes.
#pragma once
#include "engine/physics/Collider.h"
#include "net/replies/UnionReplies.h"

namespace engine {
class Animator;
class Label;
class Walker;
}  // namespace engine

class UnionRoleManager : public Component {
public:
    inline static Ref<UnionRoleManager> Instance;

    Ref<Object> UionCamera, startPoints;
    List<Ref<Object>> Points;  ///< where members appear and walk to
    Ref<Object> nameLayer;     ///< a canvas of the scene, for the names
    Ref<Object> signs;         ///< of the houses; hidden under the hall's panel
    float RandomTarget = 5;    ///< seconds between two walks
    float figureScale = 3.4f;  ///< the models are made for panels

    List<UnionModelInfo> unionRoles;
    Ref<Object> Role;
    List<Ref<Object>> unioners;
    List<Ref<Label>> showTx;  ///< one for each of the unioners

    /// In place of all who were there.
    void CreatUnionMembers();
    void GetModel(const std::string& json);

private:
    void OnCreated() override { Instance = this; }
    void OnFrame() override;
    void OnLateFrame() override;
    Routine CreatModel();
    Ref<Object> MakeAvatar(Ref<Object> model, Vec3 place);
    void RemoveMembers();
    Vec3 AnyPoint() const;
    float tempT = 0;
    RoutineHandle creating_;
};

/// What both kinds of avatar are.
class UnionAvatar : public Component {
protected:
    void OnCreated() override;
    void RunTo(Vec3 destination);
    void Stand();
    bool IsWithin(float distance, Vec3 point) const;
    /// Also true when the way has ended short of the point.
    bool HasReached(Vec3 point) const;

    Ref<Animator> anima;
    Ref<Walker> agent;
    bool isRun = false;
};

/// A member.
class Unioner : public UnionAvatar {
public:
    void SetMove(Vec3 pt);

private:
    void OnFrame() override;
    Vec3 targetPt;
};

/// The task house and the shop.
enum class UIChooseType { Kejita, Shangcheng };

/// Walks where the finger points; at a building that was pointed at, its window opens.
class UnionPlayerController : public UnionAvatar {
private:
    void OnCreated() override;
    void OnFrame() override;
    void FollowPointer();
    void EnterBuilding();

    UIChooseType choseType = UIChooseType::Kejita;
    bool chooseUnionUI = false;
    Vec3 targetPoint;
    RayHit hit;
};
