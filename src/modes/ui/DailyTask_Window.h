// The day's challenges on one screen: what is open, and how many attempts are left.
#pragma once
#include "modes/ui/ModeViews.h"

class DailyTask_Window : public BasePanel<DailyTask_Window> {
public:
    enum Row { kPrison, kTower, kGuard, kAirport, kTrials, kChase };

    // By row.
    List<Ref<Label>> progressTexts;
    List<Ref<Button>> joinButtons, joinAreas;
    List<Ref<Object>> availables, unavailables;  ///< the open face and the locked one
    Ref<Object> zirelSelectDot, policeSelectDot, plasmaTowerSelectDot, infinityChallengeDot;

    static bool CanShowRedpoint();
    void ButtonOfClickJoin(int flag);
    void SetRedPoint() override;
    void Draw() override;

private:
    struct Attempts {
        int left, total;
    };

    void ShowRow(Row row, bool open, std::optional<Attempts> attempts = {});
    /// The open face.
    void Showlock(int id) { ShowFace(id, true); }
    /// The locked face.
    void ShowUnlock(int id) { ShowFace(id, false); }
    void ShowFace(int id, bool open);
    void ChangeButtonClickable(int id) { AllowJoin(id, true); }
    void ChangeButtonUnClickable(int id) { AllowJoin(id, false); }
    void AllowJoin(int id, bool allowed);
};

/// Changes from one page to the page of the guard missions.
class WMainPanel : public Component {
public:
    Ref<Object> WMainpanel, WPolicepanel;

    void OnClickShowCustomsPanel();
};
