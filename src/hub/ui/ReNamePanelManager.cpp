#include "hub/ui/ReNamePanelManager.h"

#include "engine/ui/Controls.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/ui/TipsWindow.h"

FIELDS(ReNamePanelManager, BasePanel<ReNamePanelManager>) {
    FIELD(input);
    FIELD(diamond);
    FIELD(free);
    OPERATION(BtnOfSure);
}

constexpr int kPrice = 200;
constexpr const char* kAsked = "nameAsked";  ///< 1: the server may have another name than the game
static bool IsFree() { return MPlayerPrefs::GetInt(ReNamePanelManager::SAVE_CHANGE_NAME, 0) == 0; }
static void Tip(const std::string& text) { TipsWindow::Instance()->CreatTips(text); }

/// The server may have taken a name that was never paid for: it gets the old one back. Until it has answered,
/// each start tries again. Meanwhile no new name is asked for: it would hear this one's answer.
static bool givingBack = false;
static void GiveOldNameBack() {
    Ref<LTolvane> sdk = LTolvane::Instance();
    if (MPlayerPrefs::GetInt(kAsked) == 0 || !sdk || !sdk->IsHaveInternet()) return;
    givingBack = true;
    sdk->UpdateNickName(PlayerDataManager::Instance()->Player.PlayerName, "",
                        [](bool, const std::string& answer) {
                            givingBack = false;
                            if (!answer.empty()) MPlayerPrefs::DeleteKey(kAsked);
                        });
}

void ReNamePanelManager::_OnEnable() {
    free->SetOn(IsFree());
    diamond->SetOn(!IsFree());
}

static bool IsAllowed(uint32_t c) {
    struct Range {
        uint32_t first, last;
    };
    static constexpr Range regString[]{{0x4E00, 0x9FA5}, {',', ','}, {'a', 'z'}, {'A', 'Z'}, {'0', '9'}};
    return std::ranges::any_of(regString, [c](Range range) { return c >= range.first && c <= range.last; });
}

std::string ReNamePanelManager::FirstIllegal(const std::string& name) {
    size_t from = 0, i = 0;
    while (i < name.size()) {
        from = i;
        if (!IsAllowed(NextCodePoint(name, i))) break;
        from = i;
    }
    size_t end = from;
    for (i = from; i < name.size() && !IsAllowed(NextCodePoint(name, i));) end = i;
    return name.substr(from, end - from);
}

bool ReNamePanelManager::JudgeName(const std::string& name) {
    std::string illegal = FirstIllegal(name), problem;
    if (!illegal.empty())
        problem = "Contains illegal characters" + illegal;
    else if (name.size() < 6)
        problem = "The name entered is too short!";
    else if (name.size() > 18)
        problem = "The name entered is too long! (should be less than 12 letters or 6 Chinese characters)";
    else if (name == PlayerDataManager::Instance()->Player.PlayerName)
        problem = "Repeat nickname, modify and try again!";
    if (!problem.empty()) Tip(problem);
    return problem.empty();
}

void ReNamePanelManager::BtnOfSure() {
    if (!canNickName || givingBack) return Tip("Modifying the nickname, please don't click again!");
    Ref<LTolvane> sdk = LTolvane::Instance();
    if (!sdk || !sdk->IsHaveInternet())
        return Tip("The nickname failed to be modified. Please connect to the network and try again!");
    if (!IsFree() && ItemsManager::Instances()->GetItems(Items::Diamond) < kPrice)
        return Tip("Insufficient diamonds, please recharge the diamonds and try again!");
    Name = input->Text();
    if (!JudgeName(Name)) return;
    canNickName = false;
    MPlayerPrefs::SetInt(kAsked, 1);
    Ref<ReNamePanelManager> self = this;
    sdk->UpdateNickName(Name, "", [self](bool ok, const std::string& answer) {
        self ? self->callback(ok, answer) : GiveOldNameBack();
    });
}

void ReNamePanelManager::callback(bool b, const std::string& s) {
    canNickName = true;
    if (!b) Tip("Name modification failed, there may be illegal characters!");
    if (b && IsFree()) {
        KeepName();
        TellOfName();
    } else if (b) {  // the diamonds may be spent by now
        Deal rename;
        rename.price = {{AllItems::Diamond, kPrice, 1}};
        rename.purpose = AllItems::Rename;
        rename.effect = [this] { KeepName(); };
        Deals::Buy(rename, [this] { TellOfName(); });
    } else if (!s.empty()) {
        MPlayerPrefs::DeleteKey(kAsked);  // refused
    }
    GiveOldNameBack();
}

void ReNamePanelManager::KeepName() {
    MPlayerPrefs::DeleteKey(kAsked);
    PlayerDataManager::Instance()->SavePlayerName(Name);
    MPlayerPrefs::SetInt(SAVE_CHANGE_NAME, 1);
}

void ReNamePanelManager::TellOfName() {
    Tip("The name was modified successfully!");
    HidePanelSelf();
}

void ReNamePanelManager::CheckName() {
    Ref<PlayerDataManager> players = PlayerDataManager::Instance();
    std::string name = players->Player.PlayerName;
    for (std::string illegal; !(illegal = FirstIllegal(name)).empty();) name = Replace(name, illegal, "");
    if (name.empty()) name = std::to_string(Random::Range(100, 999));
    if (name != players->Player.PlayerName) players->SavePlayerName(name);
    if (MPlayerPrefs::GetInt(kAsked) == 1) LTolvane::OnInit.Add(players.Get(), GiveOldNameBack);
}
