// On the stage entry panel: reorders the team by dragging, and slides the panel's two halves in.
#pragma once
#include "shell/base/SingleMono.h"

class PrisonReadyHeroUI;
class WSweepManager;
struct HeroData;

class WSweepMoveManager : public SingleMono<WSweepMoveManager> {
public:
    Ref<Object> LeftPanel, RightPanel;
    float leftMoveSpeed = 0.5f, rightMoveSpeed = 0.5f;  ///< seconds
    Ref<PrisonReadyHeroUI> MoveHero;                    ///< follows the finger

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
