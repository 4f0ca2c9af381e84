/*
 * Runs a talk line by line: BeginDialogue fetches the lines, a press moves CurrentDialogue on, and
 * StartDialogue shows that line or closes the talk. An index equal to the number of lines marks
 * the end; from then on both buttons do nothing, so they can't run DiaOver twice. During a talk
 * isPlayingDialogue is set and isCanReturn is off, and OnHidden takes both back.
 */
#include "hub/ui/DialogueSystem.h"

#include "engine/anim/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/Presses.h"
#include "hub/DialogueDataManager.h"
#include "hub/rows/DialogueData.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/ui/PanelBase.h"

FIELDS(DialogueSystem, Component) {
    FIELD(Model_Left);
    FIELD(Model_Right);
    FIELD(ModelName_Left);
    FIELD(ModelName_Right);
    FIELD(DialogueContext);
    FIELD(BG);
    OPERATION(BtnOfNextDialoge);
    OPERATION(SkipTalk);
}

static constexpr int kLeft = 1, kRight = 2;
static constexpr const char* kNoModel = "null";
static constexpr const char* kNoMove = "无";

void DialogueSystem::BeginDialogue(int ID, int Point, Callback<> over) {
    MDebug::Log("对话8888");
    diaList = DialogueDataManager::getDialogueData(ID, Point);
    isPlayingDialogue = !diaList.empty();
    // Leaves before anything is shown or isCanReturn is touched, so an empty talk has nothing to
    // undo.
    if (!isPlayingDialogue) return over();
    DialogueContext->Owner().SetOn(true);
    BG->SetOn(true);
    CurrentDialogue = 0;
    DiaOver = std::move(over);
    UIGameManager::Instance()->isCanReturn = false;
    NoteArrival(Owner());  // a fight's keys would skip it
    StartDialogue();
}

void DialogueSystem::BtnOfNextDialoge() {
    if (CurrentDialogue >= diaList.Count()) return;
    CurrentDialogue++;
    StartDialogue();
}

void DialogueSystem::SkipTalk() {
    if (CurrentDialogue >= diaList.Count()) return;
    // Goes past the last line: with 8 lines the index becomes 8, and StartDialogue takes its
    // closing branch.
    CurrentDialogue = diaList.Count();
    StartDialogue();
}

void DialogueSystem::StartDialogue() {
    if (CurrentDialogue < diaList.Count()) {
        DialogueContext->SetText(diaList[CurrentDialogue]->Describe);
        return ShowSpeaker(*diaList[CurrentDialogue]);
    }
    MDebug::Log("对话结束！");
    for (auto& part : {Model_Left, Model_Right, ModelName_Left, ModelName_Right, BG}) part->SetOn(false);
    DialogueContext->Owner().SetOn(false);
    // Comes last, when the parts of this talk are already off.
    Guard("the end of a talk", DiaOver);
}

/// However it ended. The end action may have begun another talk.
void DialogueSystem::OnHidden() {
    // If a newer talk has taken over instance_, the shared flag belongs to it and stays set.
    if (instance_ != this || !std::exchange(isPlayingDialogue, false)) return;
    if (Ref<UIGameManager> game = World::FindFirst<UIGameManager>()) game->isCanReturn = true;
}

void DialogueSystem::ShowSpeaker(const DialogueData& line) {
    bool left = line.Position == kLeft, right = line.Position == kRight;
    Model_Left->SetOn(left);
    ModelName_Left->SetOn(left);
    Model_Right->SetOn(right);
    ModelName_Right->SetOn(right);
    // A line with another position has no speaker: both sides are off and just the text shows.
    if (!left && !right) return;
    Ref<Object> holder = left ? Model_Left : Model_Right, plate = left ? ModelName_Left : ModelName_Right;
    // Without a model the side keeps the name and figure it had before.
    if (line.Model != kNoModel) {
        plate->Find("Text")->Get<Label>()->SetText(getRoleName(line.Model));
        SetModel(holder, UIGameManager::GetDRoleModel(line.Model));
    }
    Ref<Animator> figure = holder->GetBelow<Animator>();
    if (!figure) return;
    figure->realTime = true;  // a battle stands still during a talk
    if (line.Icon != kNoMove) figure->Play(line.Icon);
}

void DialogueSystem::SetModel(Ref<Object> ParentNode, Ref<Object> Model) {
    PanelBase::SetModel(ParentNode, Model);
}

std::string DialogueSystem::getRoleName(const std::string& str) {
    static const std::map<std::string, std::string> names{
        {"sklor", "Alien Sklor"},   {"emberlyn", "Emberlyn"},         {"vitreon", "Vitreon"},
        {"pyrrox", "Alien Pyrrox"}, {"kestor", "Lumaron Kestor"},     {"astoven", "Lumaron Astoven"},
        {"tanklor", "Tanklor"},     {"pellan", "Lumaron Peldrin"},    {"isembar", "Lumaron Isembar"},
        {"umbrak", "Dark Umbrak"},  {"morgrath", "Lumaron Morgrath"}, {"zirel1", "Lumaron Zirel"}};
    auto found = names.find(str);
    // An unknown name gives an empty plate.
    return found == names.end() ? "" : found->second;
}
