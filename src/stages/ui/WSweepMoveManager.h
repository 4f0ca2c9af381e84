// On the stage entry panel: reorders the team by dragging, and slides the panel's two halves in.
#pragma once
#include "shell/base/SingleMono.h"

namespace engine {
class Image;
}
class WSweepManager;
struct HeroData;

class WSweepMoveManager : public SingleMono<WSweepMoveManager> {
public:
    Ref<Object> LeftPanel, RightPanel;
    float leftMoveSpeed = 0.5f, rightMoveSpeed = 0.5f;     ///< seconds
    Ref<Object> MoveHero;                                  ///< follows the finger
    Ref<Image> MoveHeroIcon, MoveHeroTag, MoveheroNature;  ///< portrait, race, attack type
    Ref<Object> MoveHeroStars;

    void OnBeginDrop(Ref<Object> curRoleUI);
    // The finger's place in pixels.
    void OnDrop(Vec2 pointer);
    void OnEndDrop(Vec2 pointer);

private:
    void OnCreated() override;
    void OnShown() override;
    void OnHidden() override;
    void Slide(float leftX, float rightX);
    void ShowMoveRoleInfo(int roleIndex);
    void SetArrowStart(int FirstPos);
    void SetArrowEnd();
    void Radiographic(Vec2 pointer);
    void EndDrag();

    Ref<WSweepManager> panel_;
    Shared<HeroData> CurRole;
    int CurRoleIndex = 0;
    bool IsDrag = false;
};
