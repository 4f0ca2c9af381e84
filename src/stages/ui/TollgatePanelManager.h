// The story map: six chapters of nine stages, normal and elite. Each chapter is an island that the camera
// looks down on; its stages are cells that scroll with it.
#pragma once
#include "engine/content/Assets.h"
#include "items/DailyCount.h"
#include "shell/TOLLGATE_MODE.h"
#include "shell/ui/BasePanel.h"

namespace engine {
class Animator;
class EventTrigger;
}  // namespace engine
class DoSth;
class GateInfo;

class TollgatePanelManager : public BasePanel<TollgatePanelManager> {
public:
    inline static DailyCount offersToday{"yorren"};  ///< of the hero
    static constexpr int kOffersADay = 3;
    inline static int CurrentGateID = -1;     ///< the chapter shown, from 0; -1 before the first showing
    inline static bool needPlayBack = false;  ///< the player comes back from a stage's entry panel

    Ref<EventTrigger> Swipes;     ///< round the chapters, which scroll up and down only
    List<Ref<Object>> GatePanel;  ///< the chapters, each with the children "Name" and "GateParent"
    List<Ref<GateInfo>> Gate;
    // A cell's two backgrounds, then that of its name.
    List<SpritePtr> NormalSprites, EliteSprites;
    Ref<Object> NormalMask, EliteMask;  ///< mark the mode that is on
    Ref<Object> EliteLock;
    Ref<Object> Previous, Next;
    /// In the first three chapters: signs on the stages that open a feature.
    List<Ref<Object>> funtions1, funtions2, funtions3;
    Ref<DoSth> RedBag;

    /// The map opens next on this stage of the story, wherever the player left it.
    static void OnShow(int stage);
    void BtnOfSelectTollGate(int id);
    void BtnOfSelectMode(int modeId);
    /// -1: to the chapter before, 1: to the next; anything else plays this one's entrance again.
    void BtnOfRight(int right);
    // A swipe changes the chapter.
    void TouchDown(bool isDown);
    void DragButton();
    void PlayAnimationBack();
    /// The effect of a change of mode is over.
    void OnDoOver();

    /// A few goods for a video.
    void BtnOfOpenRedBag();
    void OnMoveEnd();
    void RestartRedbagShake();
    /// By chance, up to three times a day.
    /// How often the pack was offered today.
    static int GetYorrenGiftOpenNum();
    void OpenYorrenGift();
    /// Counts the newest stage as won, only while test buttons are allowed.
    void BtnTestOpenGate();
    void Draw() override;

protected:
    void _Awake() override;
    void _OnEnable() override;
    void _OnDisable() override;

private:
    /// The camera's moves; each chapter has its own states of them.
    enum Shot { Entrance = 1, Chosen = 2, ToPrevious = 3, BackFromEntry = 4 };

    void OnFirstFrame() override;
    void OnLateFrame() override;
    Ref<Object> GateParent(int chapter) const { return GatePanel[chapter]->Find("GateParent"); }
    void PlayCamera(Shot shot);
    void PlayAnimation(Shot id, float seconds, Callback<> OnComplete);
    float SecondsLeft() const;
    void ShowMode(std::optional<TOLLGATE_MODE> mode);
    void SetToCurrentGate(std::optional<TOLLGATE_MODE> mode);
    /// -1: the chapter shown.
    void SetOpenGateInfo(int panelId);
    void ResetGateInfo(int panelId);
    void ShowFrame(int cell);
    void SlideIn();
    void SetModeEffect(bool on);
    void InitRedBag();

    inline static int lastInPlay_ = -1;  ///< the index of the stage in play as the map was last shown
    Ref<Animator> cameraAnimator_;
    double due_ = 0;         ///< real time at which the stages are there, also where the island took long
    int CurrentSelect = -1;  ///< the stage's index over all chapters
    int filled_ = -1;        ///< the chapter in the cells
    bool canMove = true;     ///< no change of chapter is under way
    bool isPlaying = false;  ///< a stage was chosen, or the mode changes
    bool canDrag = false;
    float pointerX_ = 0;
    float DragDistance = 0;  ///< pixels: where the finger came down
};
