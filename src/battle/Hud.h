// What a battle tells the player's screen: the HUD carries it out, and without one it goes nowhere.
#pragma once
#include "shell/base/Prelude.h"

/// A slot is a place in the team (0..2), a position a place on the skill bar (0..4).
class BattleHud {
public:
    /// What OpenEffect highlights.
    enum Highlight {
        kAttackHighlight = 0,
        kSkill1Highlight = 1,
        kSkill5Highlight = 5,
        kJoystickHighlight = 6
    };
    virtual ~BattleHud() = default;

    // ---- team
    /// The hero of slot `id` has taken over.
    virtual void RefreshRoleInfo(int id) {}
    virtual void OpenHeroCDMask(int id, float CD) {}
    virtual void closeMask() {}
    virtual void UpdateRolesBlood(int id, float CurrBoold, float TotalBlood) {}
    virtual void SetRoleHead(int roldId, const std::string& head) {}
    virtual void OpenDisorderlyShow() {}

    // ---- skill bar
    /// Shows the skills of the current hero's current form.
    virtual void changeModel() {}
    virtual void ChangeSkillIcon(int index, int skillId) {}
    virtual void OpenCDMask(int SkillId, float CDTime) {}
    virtual void UpdateCDMask(int SkillId, float CDTime) {}
    virtual void CloseCDMask(int SkillId) {}
    virtual void OpenCDBlue(int position) {}
    virtual void UpdateCDBlue(int position, float rate) {}
    virtual void CloseCDBlue(int position) {}
    virtual void CloseAllBlue() {}
    virtual void CloseSkill5() {}
    virtual void OpenSkill5() {}

    // ---- bosses and opponents
    virtual void OpenBossBlood(int bossId) {}
    virtual void UpdateBossBoold(int CurrentBoold, int TotalBoold, int bossId) {}
    virtual void CloseBossBlood(int bossId) {}
    virtual void OpenBossShow(const std::string& name) {}
    virtual void CloseBossShow() {}
    virtual void UpdateEnemysBlood(int id, float CurrBoold, float TotalBlood) {}
    virtual void OpenPVPCountDown() {}
    virtual void OpenMultiPVPCountDown() {}

    // ---- shows
    virtual void UpdateCombo(int num) {}
    virtual void CloseCombo() {}
    virtual void OpenTransModelEffect(int id) {}
    virtual void UpdateGuardTimeCD(float t) {}
    virtual void UpdateGuardGold(int num) {}
    /// All but what belongs to a cut-in.
    virtual void ShowControls(bool on) {}

    // ---- buffs, passive skills, pickups
    /// An empty name is refused.
    virtual void AddPassSkillShow(const std::string& buffName, int skillID) {}
    virtual void RemovePassSkillShow(const std::string& BuffName) {}
    virtual void ClearBuff() {}
    virtual void ShowGetItem(int itemID, int Quality) {}

    // ---- the stick
    virtual bool IsStickTouched() const { return false; }
    virtual void ReleaseStick() {}
    /// Attack is pressed by key.
    virtual void NoteAttack() {}

    // ---- the first lesson
    /// 0 hides all buttons; 1 to 4 show that many skills and the attack; 5 leaves only the fifth to press.
    virtual void CtrlSkillUI(int id) {}
    virtual void ResetSkillUI() {}
    virtual void ShowAttackButton(bool on) {}
    virtual void CtrlOpenJoystick(bool isOpen) {}
    virtual void OpenTips(bool isOpen) {}
    /// Opening shows the next line.
    virtual void OpenDialogue(bool isOpen) {}
    virtual bool IsDialogueOpen() const { return false; }
    virtual void OpenEffect(bool isOpen, int ID) {}
    /// The tutorial battle is won.
    virtual void SkipTutorial() {}
};

BattleHud& Hud();
