// A new player takes one of three heroes, or buys all three. The panel is needed once and then destroys
// itself.
#pragma once
#include "heroes/ui/HeroViews.h"
#include "shell/ui/BasePanel.h"

class SelectDRoleManager : public BasePanel<SelectDRoleManager> {
public:
    List<Ref<Object>> SelectPanel, Models;  ///< by choice: its highlight, the anchor of its model
    List<Ref<_RolesModelInfo>> Names;
    List<Ref<_RolesInfo>> OfferedHeroes;
    List<Ref<Image>> Skills;
    Ref<Label> Story, SkillDescrib, Price;
    Ref<Object> SkillTip, KestorsGiftButton, BuyAllPanel;

    void BtnOfSelectRole(int id);
    void BtnDownOfShowSkill(int slot);
    void BtnUpOfShowSkill() { SkillTip->SetOn(false); }
    void BtnOfSureSelect();
    void BtnOpenBuyAll(bool open) { BuyAllPanel->SetOn(open); }
    void BtnOfSelectAll();

private:
    void _Awake() override;
    void ShowLeader(int id);

    Rows<HeroData> Roles;  ///< rows of the table
    int beSelectRoleID = 0;
};
