#include "hub/ui/ReNamePanelManager.h"

#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "sdk/LTolvane.h"
#include "shell/base/Say.h"

FIELDS(ReNamePanelManager, BasePanel<ReNamePanelManager>) {
    FIELD(input);
    FIELD(diamond);
    FIELD(free);
    OPERATION(BtnOfSure);
}

void ReNamePanelManager::_OnEnable() {
    free->SetOn(IsFree());
    diamond->SetOn(!IsFree());
}

bool ReNamePanelManager::JudgeName(const std::string& name) {
    const std::string problem = ProblemOf(name);
    if (!problem.empty()) Tell(problem);
    return problem.empty();
}

void ReNamePanelManager::BtnOfSure() {
    if (!canNickName || givingBack) return Tell("Modifying the nickname, please don't click again!");
    Ref<LTolvane> sdk = LTolvane::Instance();
    if (!sdk || !sdk->IsHaveInternet())
        return Tell("The nickname failed to be modified. Please connect to the network and try again!");
    if (!IsFree() && ItemsManager::GetItems(AllItems::Diamond) < kPrice)
        return Tell("Insufficient diamonds, please recharge the diamonds and try again!");
    Name = input->Text();
    if (!JudgeName(Name)) return;
    canNickName = false;
    AskServer(Name, [self = Ref(this)](bool ok, const std::string& answer) {
        self ? self->callback(ok, answer) : GiveOldNameBack();
    });
}

void ReNamePanelManager::callback(bool b, const std::string& s) {
    canNickName = true;
    if (!b) Tell("Name modification failed, there may be illegal characters!");
    if (b)  // the diamonds may be spent by now
        Deals::Buy(Change(Name), [this] {
            Tell("The name was modified successfully!");
            HidePanelSelf();
        });
    else if (!s.empty())
        Refused();
    GiveOldNameBack();
}
