// The town's button that leads to the guild, which has a scene of its own. Who has no guild looks for one.
#pragma once
#include "shell/ui/Drawn.h"

class TutorialSystem;

class WayToTheGuild : public Drawn {
public:
    static constexpr const char *FIRST_Search_UNION = "firsearchUnion",
                                *FIRST_ENTER_UNION = "firstenterunion";

    Ref<Object> newUnionTip;                             ///< until the first visit
    Ref<TutorialSystem> teach_gonghui1, teach_gonghui2;  ///< of the first search and the first visit

    void BtnOfOpenUnionScene();
    void BtnOfOpenSearchUnion();
    void Teach_gonghui1();
    void Draw() override;

private:
    bool CanEnterUnion();
    void GetUnionIDInfo(const std::string& text);
    Routine OpenUnionScene();
    static void SaveNewUnionTip();

    bool isSendData = true;  ///< the profile is saved before the first visit
};
