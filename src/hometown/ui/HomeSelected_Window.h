// Chooses the heroes of an expedition.
#pragma once
#include "hometown/ui/HomeCells.h"
#include "shell/ui/BasePanel.h"

struct HeroData;

/// A hero to choose, here and on the panel of the dispatch missions.
class RoleUnit : public Component {
public:
    int id = 0;  ///< the form that the hero wears
    Ref<Object> topTick, highLight, mask;
    Ref<Image> heroPic;
    Ref<Label> heroLv;
    List<Ref<Object>> stars;

    // Looked up on the unit's own object at each call and kept in no field, so the button has to
    // sit on the same object as this component.
    Ref<Button> SelfBtn() { return Owner().Get<Button>(); }
    void Show(const HeroData& hero);
    void LightenStars(int n);
    void SetUnableSelected(bool b);
    void SetChosen(bool chosen);
    // A toggle without a flag of its own: it reads highLight's own state and hands SetChosen the
    // opposite. Whatever else switches highLight therefore also decides what the next call does.
    void HighLighted() { SetChosen(!highLight->IsOnSelf()); }
    void Reset();
};

class HomeSelected_Window : public BasePanel<HomeSelected_Window> {
public:
    static constexpr int COUNT_SELECTEDROLE = 3;

    Ref<RoleUnit> roleUnit;
    Ref<Object> roleParent;
    Ref<HomeItemList> rewards;
    Ref<Label> levelText, probText, timeText;
    Ref<ButtonCandy> startBtn;

    void BtnOfSelectedRole(int id, int place);
    void BtnOfStartTask();
    void Draw() override;

private:
    void _OnEnable() override;
    // Clearing hangs on the disable hook, so it does not depend on which button closed the panel.
    void _OnDisable() override { ClearData(); }
    void SortHeros();
    bool IsOffered() const;
    void CheckSuccessProb();
    void ClearData();

    Shared<BuildQuest> taskQuest;
    Rows<HeroData> heros;
    List<int> unSelectRoles, selectedRoles;
    float successProb = 0;
    List<Ref<RoleUnit>> rolePool;
};
