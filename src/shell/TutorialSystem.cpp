/*
 * Describes the tutorial's types by the names of their fields, from a single dialogue line up to
 * the component that holds the gifts and steps.
 */
#include "shell/TutorialSystem.h"

ENUM(TextDirection, Up, Down, Left, Right);

FIELDS(Dialogue) {
    FIELD(DialogueAnim);
    FIELD(Context);
}

FIELDS(Tutorial) {
    FIELD(StepID);
    FIELD(ButtonPath);
    FIELD(NameIn3D);
    FIELD(OnlyWith);
    FIELD(Tips);
    FIELD(Dire);
    FIELD(HaveDialogue);
    FIELD(isDialogueShowInWindow);
    FIELD(Dialogue);
    FIELD(isClick);
    FIELD(isPointerDown);
    FIELD(isPointerUp);
    FIELD(Clip);
    FIELD(CameraRot);
    FIELD(CameraPos);
    FIELD(needBoxCollider);
    FIELD(OpenGameObject);
    FIELD(notShowFinger);
    FIELD(inLight);
}

FIELDS(TutorialMaterial) {
    FIELD(ItemID);
    FIELD(ItemNum);
}

// Names Component as its base; both lists hold element types described above.
FIELDS(TutorialSystem, Component) {
    FIELD(TutorialMaterial);
    FIELD(TutorialStep);
}
