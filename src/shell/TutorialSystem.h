// A tutorial as a layout describes it: its gifts and its steps. More of its source:
// hub/ui/TutorialStepAnaly.cpp.
#pragma once
#include "shell/base/Prelude.h"

/// The side of the finger on which the tip stands.
enum class TextDirection { Up, Down, Left, Right };

/// One line of a dialogue step.
struct Dialogue {
    std::string DialogueAnim;  ///< the state that the speaker plays
    std::string Context;
};

/// One step. It shows dialogue lines, or points at a control.
struct Tutorial {
    int StepID = 0;  ///< for the editor's eye only
    /// The control, as "Panel/Name": each name is looked for at any depth below the one before, shown objects
    /// first.
    std::string ButtonPath;
    std::string NameIn3D;  ///< NameTip of the building of the town that may be tapped meanwhile
    /// The step is left out when this object isn't shown, which says whether the control does what the tip
    /// promises. It is looked for once the screen belongs to the tutorial again.
    std::string OnlyWith;
    std::string Tips;
    TextDirection Dire = TextDirection::Up;
    bool HaveDialogue = false;
    bool isDialogueShowInWindow = false;  ///< the lines stand above the pop-ups
    List<::Dialogue> Dialogue;
    bool isClick = false;        ///< the player taps the control, and the tap reaches it
    bool isPointerDown = false;  ///< a press on the control moves on
    bool isPointerUp = false;    ///< only keeps the mask from moving on
    std::string Clip;            ///< a move of the finger that is shown in place of a highlight
    Vec3 CameraRot, CameraPos;   ///< for the town's camera; no angles leave it alone
    bool needBoxCollider = false;
    List<std::string> OpenGameObject;  ///< paths of objects that are switched over when the step starts
    bool notShowFinger = false;
    bool inLight = false;  ///< no shade lies over the screen, which is worth a look
};

/// A gift that is granted when the tutorial begins.
struct TutorialMaterial {
    int ItemID = 0, ItemNum = 0;
};

class TutorialSystem : public Component {
public:
    List<::TutorialMaterial> TutorialMaterial;
    List<Tutorial> TutorialStep;
};

/// What everybody may ask of the tutorial that plays. TutorialStepAnaly plays it.
struct TutorialState {
    inline static bool TutorialPlaying = false;
    inline static bool noTutorial = false;  ///< no tutorial starts in this run
    /// Somebody speaks (DialogueSystem). Still set while the speech's end action runs.
    inline static bool isPlayingDialogue = false;

    /// Does nothing while another one plays or tutorials are off. The gifts are granted at once.
    static void BeginTutorial(Ref<TutorialSystem> TS);
};
