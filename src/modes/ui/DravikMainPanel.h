// The ways into the heroes' lines: the choice of one, the capsule line's own panel, and its invitation.
#pragma once
#include "modes/ui/ModeViews.h"

class TutorialSystem;

class QuorlenMissionSelect : public BasePanel<QuorlenMissionSelect> {
public:
    enum Line { kZirel, kQuorlen, kDravik };
    inline static int selected = kDravik;

    Ref<Object> selectBox;
    List<Ref<Object>> missionSelect, missionInfoPanel;  ///< by line
    Ref<Object> unlockButton, enterMissionButton;

    void BtnOfSelectPanel(int id);
    void BtnOfLock();
    void BtnOfEnterMission();
    void Draw() override;
};

class DravikMainPanel : public BasePanel<DravikMainPanel> {
public:
    static constexpr const char* SAVE_PLAY_TEACH = "pjt";  ///< 1 once this panel was shown

    Ref<TutorialSystem> dravikTeach1;

    void BtnOfPlot();
    void BtnOfFuse();
    void BtnOfLodge();

private:
    void _OnEnable() override;
};

/// ActivityDravik_Window
class DravikActivityWindow : public BasePanel<DravikActivityWindow> {
public:
    inline static bool toNext = false;  ///< another offer follows when it closes
    static void OnShow(bool next) { toNext = next; }
    /// This offer, or the next one for a player who owns Dravik.
    static void ShowFirstOffer();
    static void ShowNextOffer();

    Ref<Object> lockShow, unlockShow;

    void BtnOfOpen(bool open);
    void BtnOfExit();
    void Draw() override;
};
