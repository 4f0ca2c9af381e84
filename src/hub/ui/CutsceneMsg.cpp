/*
 * Plays captioned pictures in turn and then enters the tutorial battle. Play and Skip both finish
 * through End, whose flag lets onEnd run once. CutsceneMsg listens to onEnd and builds the battle
 * with its hero.
 */
#include "hub/ui/CutsceneMsg.h"

#include "engine/core/Ceremony.h"
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "shell/BattleOrder.h"
#include "shell/UIGameManager.h"

FIELDS(CutsceneShot) {
    FIELD(show);
    FIELD(text);
    FIELD(seconds);
}
FIELDS(Cutscene, Component) {
    FIELD(shots);
    FIELD(caption);
    FIELD(onEnd);
    OPERATION(Skip);
}
FIELDS(CutsceneMsg, Component) {
    FIELD(cutscene);
    FIELD(button);
}

Routine Cutscene::Play() {
    Ceremony::Begin(Owner());
    for (auto& shot : shots) {
        // Compares the pictures, not the shots, so a picture shared by several shots stays on.
        for (auto& other : shots) other.show->SetOn(other.show == shot.show);
        caption->SetText(shot.text);
        co_await Seconds(shot.seconds);
        Ceremony::NextPart(Owner());
    }
    Ceremony::End(Owner());
    End();
}
void Cutscene::Skip() {
    // Stops Play first, or it would go on to the next shot.
    StopAllRoutines();
    Ceremony::End(Owner());
    End();
}
void Cutscene::End() {
    if (!std::exchange(over_, true)) onEnd();
}

void CutsceneMsg::OnFirstFrame() {
    cutscene->onEnd.Add(this, [this] { Finish(); });
}
void CutsceneMsg::Finish() {
    if (std::exchange(alreadFinsh_, true)) return;
    button->SetOn(false);
    BattleOrder guide = UIGameManager::NewBattle(GameType::Tutorial);
    guide.fighters = {RoleDataManager::Instance()->CreateRole(5008, 6, 60)};
    UIGameManager::Instance()->Enter(std::move(guide), "jiaoxue");
}
