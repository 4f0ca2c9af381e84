/*
 * Static entry points that each hold an UNBUILT marker; the one with a result hands back an empty
 * list after it.
 */
#include "modes/WorldSelectHeroPanel.h"

#include "engine/core/Log.h"

void WorldSelectHeroPanel::ClearData() { UNBUILT("WorldSelectHeroPanel.ClearData"); }
List<Shared<SkillData>> WorldSelectHeroPanel::GetHelpSkillData() {
    UNBUILT("WorldSelectHeroPanel.GetHelpSkillData");
    return {};
}
void WorldSelectHeroPanel::OnSuccess() { UNBUILT("WorldSelectHeroPanel.OnSuccess"); }
