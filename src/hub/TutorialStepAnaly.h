// Plays a tutorial step by step, over the panels. Its bodies are in ui/TutorialStepAnaly.cpp.
#pragma once
#include "shell/TutorialSystem.h"
#include "shell/base/SingleMono.h"

namespace engine {
class Animator;
class Label;
}  // namespace engine

class TutorialStepAnaly : public SingleMono<TutorialStepAnaly>, public TutorialState {
public:
    // ---- The overlay, set in the layout
    Ref<Object> TipsBox, DialogueBox, Finger;
    Ref<Object> GreenBox;    ///< the frame around the control; it carries a button and an event trigger
    Ref<Object> Mask;        ///< carries an image, a button and a collider
    Ref<Object> WorldLight;  ///< a shade with a hole, for what stands in the town behind the screen
    Ref<Label> TipsText, DialogueText;
    Ref<Animator> DialogueAnim, FingerAnim;
    int RowWord = 40;  ///< characters in a row of the tip box

    // ---- What is playing
    List<TutorialMaterial> Materials;
    List<Tutorial> CurrentTutorial;
    int CurrentStepID = 0, DialogueID = 0;
    Ref<Object> Target;  ///< the real control; none while it has not come up yet
    Ref<Object> TargetClone, FingerClone;

    /// A number past the last step ends the tutorial.
    void PlayTutorial(int ID);
    void EndTutorial();
    void InitTutorial();
    void AddTutorialMaterial();
    const Tutorial& GetCurrentTutorial() const { return CurrentTutorial[CurrentStepID]; }

    /// The tap goes on to the real control. In the last step the tutorial is over by then.
    void BtnClick();
    /// Whether a finger there is on the shade, and on the building (by its NameTip) that stands for the
    /// step's control: a tap on it is one on the frame.
    bool TakesTapOn(const std::string& building, Vec2 pixel) const;
    /// Whether the guide leads to that building.
    bool PointsAt(const std::string& building) const;
    void BtnOnPointerDown();
    void BtnOfCtrlSpeak();
    void BtnOfSkipThisStep();

    void Speak();
    void CalculateTextSize(Ref<Object> box);
    void CalculateVector3(TextDirection dir);
    Routine DelayTime(float seconds);
    /// Where a screen object stands, 0..1 from the lower left corner of the screen.
    static Vec2 TransPostion(Ref<Object> trans);
    /// The object at a step's path; none when there is no such object.
    static Ref<Object> FindByPath(std::string_view path);

private:
    enum class TargetKind { None, Button, Trigger, Toggle };

    void OnLateFrame() override;
    void OnDestroyed() override { TutorialPlaying = false; }
    void NextStep() { PlayTutorial(++CurrentStepID); }
    void HideParts();
    void SetAboveWindows(bool above);
    void ToggleObjects(const List<std::string>& paths);
    void Seek(float seconds);
    void LookForTarget();
    void MissTarget();
    bool StandsOnScreen(const Object& target);
    void AimCamera(const Tutorial& step);
    void PlayClip(const Tutorial& step);
    void Highlight(const Tutorial& step);
    void CopyTarget();
    void FollowTarget();
    Vec2 TipOfFinger(Vec2 control) const;

    TargetKind ButtonOrTrriger = TargetKind::None;
    bool seeking_ = false;  ///< the step's control is not on the screen yet
    Vec2 seenAt_;           ///< where it was in the frame before, in pixels
    double missingAt_ = 0;  ///< real time at which a control that is still missing is reported
    /// Seconds of play after which a tutorial without its control lets the player go. A machine that hangs,
    /// or is slow to build a panel, uses none of them up.
    float patience_ = 0;
};
