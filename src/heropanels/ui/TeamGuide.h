// A finger over the team panel that shows how a hero is dragged into a slot.
#pragma once
#include "shell/base/Prelude.h"

struct HeroData;
class TutorialSystem;

class TeamGuide : public Component {
public:
    /// The team panel tells where the last drag ended: a slot, -1 for a miss, 0 for no drag.
    inline static int DragFinsh = 0;

    List<Ref<Object>> Mask;   ///< shown until the press
    List<Ref<Object>> Mask2;  ///< shown during the drag
    Ref<Object> FingerPressAnim, FingerAnimUp;
    Ref<TutorialSystem> teachExit;  ///< begins when the guide ends; may be none
    int EndPos = 1;                 ///< the slot to point at; another free one will do, too

    void OnFingerDown();
    void OnFingerUp();
    /// The town comes back to the lesson.
    void BtnOfSkip();

private:
    void OnShown() override;
    void OnFrame() override;
    void OnHidden() override;
    void ChooseGoal();
    void KeepTeam();
    bool IsLearnt() const;
    void ShowDragging(bool dragging);
    void Finish();

    bool FingerDownFinsh = false;
    Rows<HeroData> teamBefore_;
};
