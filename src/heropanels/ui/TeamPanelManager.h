// Forms the fight team: heroes are dragged from a row of cards onto three stands, between them, or off them.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "hub/TeamDots.h"
#include "shell/ui/BasePanel.h"

class TutorialSystem;

class TeamPanelManager : public BasePanel<TeamPanelManager>, public TeamDots {
public:
    void Draw() override;
    void UpdateTotalPower();
    void SetRedPoint() override;
    /// Brings the hero's card onto the screen, also when the row was put away.
    Ref<Object> RevealCard(const Shared<HeroData>& hero);

    bool isSelect = false;  ///< a card is pressed
    bool isDrag = false;    ///< and is being dragged

    // ---- the layout
    Ref<Object> RoleShow, Triangle;  ///< the row of cards that slides away, and the arrow on its button
    float OffsetOfDown = 0;
    Vec3 NearCameraPos, FarCameraPos;
    List<Ref<Image>> AllBtn;             ///< the marks of the filter tabs: all, then by attack type
    Ref<Object> RolesI, ParentOfRolesI;  ///< the template of a card, and where its copies go
    Ref<_RolesInfo> ModelRolesInfo;      ///< the card under the finger
    List<Ref<Object>> BtnModelSelect;  ///< by slot: follows its stand on the screen, and takes touches for it
    List<Ref<_RolesModelInfo>> ModelInfo;
    List<Ref<Object>> Arrow, heroDot;
    Ref<Object> Delete;  ///< takes a hero out of the team; seen while one that may leave is dragged
    Ref<Label> totalPower;
    Ref<TutorialSystem> TeamTeach;

    void BtnOfSortLable(int id);
    void BtnModelEnterHerosPanel(int s);
    void BtnOfHerosMap();
    void BtnOfHideRolesInfo();
    /// -1, -2, -3 for the slots 0, 1, 2.
    void BeginDragModel(int id);
    void OnDrag();
    void EndDragModel();
    /// In developer mode only.
    void GetTextHeroList();

private:
    void _OnEnable() override;
    void _OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OpenBackdrop();
    void UpdateModelInfo();
    void UpdateRolesInfo();
    void BtnOfRolesInfoCard(const Shared<HeroData>& hero);
    /// `from`: a slot, or -1 for a card.
    void TakeUp(const Shared<HeroData>& hero, int from);
    void OpenArrow(bool open);
    void WatchPress();
    void WatchGesture();
    bool IsLifted(Vec2 way) const;
    void EndGesture();
    int PlaceUnderPointer() const;
    void Drop(const Shared<HeroData>& hero, int endPos);
    void OpenUnowned(const Shared<HeroData>& hero);
    void TransCamera(bool near);

    List<Ref<RoleInfoUI>> RolesInfo;  ///< a card for each hero of the roster
    int SortId = 0;                   ///< the filter tab
    Ref<Object> ThreeDCamera;
    List<Ref<Object>> Models;
    bool Down = true;                      ///< the row of cards is there
    Shared<HeroData> CurrRoleData;         ///< being dragged
    int beginPos = -1;                     ///< the slot that it was taken from; -1: a card
    Shared<HeroData> pressed_;             ///< whose card is
    float mousePos_X = 0, mousePos_Y = 0;  ///< where the finger came down
    float PressTime = 0;
    float MousePosABS = 0;  ///< pixels: the farthest that the finger has gone sideways
};
