// The story's talks: two speakers take turns over a box of text. UIGameManager::PlayDialougue makes one for
// each talk.
#pragma once
#include "shell/TutorialSystem.h"
#include "shell/base/Prelude.h"

namespace engine {
class Label;
}
struct DialogueData;

class DialogueSystem : public Component {
public:
    /// None while no talk runs.
    static Ref<DialogueSystem> Instance() { return instance_; }
    inline static bool& isPlayingDialogue = TutorialState::isPlayingDialogue;

    Ref<Object> Model_Left, Model_Right;
    Ref<Object> ModelName_Left, ModelName_Right;  ///< name plates, each with a child "Text"
    Ref<Label> DialogueContext;
    Ref<Object> BG;
    int CurrentDialogue = 0;
    List<Shared<DialogueData>> diaList;
    Callback<> DiaOver;

    /// Without lines `over` runs at once.
    void BeginDialogue(int ID, int Point, Callback<> over);
    void BtnOfNextDialoge();
    /// To the end of the talk.
    void SkipTalk();
    /// Shows the current line, or ends the talk after the last one.
    void StartDialogue();
    static void SetModel(Ref<Object> ParentNode, Ref<Object> Model);
    static std::string getRoleName(const std::string& str);

private:
    void OnCreated() override { instance_ = this; }
    void OnHidden() override;
    void ShowSpeaker(const DialogueData& line);
    inline static Ref<DialogueSystem> instance_;
};
