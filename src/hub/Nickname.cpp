/*
 * Checks and cleans the player's name and keeps the server's copy in step with the game's.
 * AskServer stores the kAsked mark before it sends a name, and the effect of the deal or a refusal
 * deletes it. If the mark is still there at a later start, CheckName hangs GiveOldNameBack on the
 * SDK's start, which sends the stored name again.
 */
#include "hub/Nickname.h"

#include "engine/storage/Preferences.h"
#include "save/MPlayerPrefs.h"
#include "save/PlayerDataManager.h"
#include "sdk/LTolvane.h"

static constexpr const char* kAsked = "nameAsked";  ///< 1: the server may have another name than the game

bool Nickname::IsFree() { return MPlayerPrefs::GetInt(SAVE_CHANGE_NAME, 0) == 0; }

static bool IsAllowed(uint32_t c) {
    struct Range {
        uint32_t first, last;
    };
    static constexpr Range regString[]{{0x4E00, 0x9FA5}, {',', ','}, {'a', 'z'}, {'A', 'Z'}, {'0', '9'}};
    return std::ranges::any_of(regString, [c](Range range) { return c >= range.first && c <= range.last; });
}

std::string Nickname::FirstIllegal(const std::string& name) {
    // NextCodePoint moves i on, so from keeps the start of the character being judged. For "ab--c"
    // the first loop stops with from at 2, the second moves end to 4, and "--" is returned. In a
    // name without illegal characters from reaches the end, and the result is empty.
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

std::string Nickname::ProblemOf(const std::string& name) {
    if (const std::string illegal = FirstIllegal(name); !illegal.empty())
        return "Contains illegal characters" + illegal;
    // Sizes are in bytes, and a Chinese character takes three in UTF-8: two of them reach 6, six
    // of them 18.
    if (name.size() < 6) return "The name entered is too short!";
    if (name.size() > 18)
        return "The name entered is too long! (should be less than 12 letters or 6 Chinese characters)";
    if (name == PlayerDataManager::Instance()->Player.PlayerName)
        return "Repeat nickname, modify and try again!";
    return "";
}

void Nickname::CheckName() {
    Ref<PlayerDataManager> players = PlayerDataManager::Instance();
    std::string name = players->Player.PlayerName;
    // Each round removes every occurrence of the run it found, so the name gets shorter until
    // nothing illegal is left.
    for (std::string illegal; !(illegal = FirstIllegal(name)).empty();) name = Replace(name, illegal, "");
    // A name made only of illegal characters would end up empty; a number stands in for it.
    if (name.empty()) name = std::to_string(Random::Range(100, 999));
    if (name != players->Player.PlayerName) players->SavePlayerName(name);
    if (MPlayerPrefs::GetInt(kAsked) == 1) LTolvane::OnInit.Add(players.Get(), GiveOldNameBack);
}

// ---- A new name

void Nickname::AskServer(const std::string& name, Callback<bool, const std::string&> answer) {
    MPlayerPrefs::SetInt(kAsked, 1);
    Preferences::FlushAfterFrame();  // the game may be closed before the answer
    LTolvane::Instance()->UpdateNickName(name, "", std::move(answer));
}

Deal Nickname::Change(const std::string& name) {
    Deal deal;
    if (!IsFree()) deal.price = {{AllItems::Diamond, kPrice, 0}};
    deal.purpose = AllItems::Rename;
    deal.effect = [name] {
        PlayerDataManager::Instance()->SavePlayerName(name);
        // Ends the free change: from here on IsFree is false and the next deal has a price.
        MPlayerPrefs::SetInt(SAVE_CHANGE_NAME, 1);
        MPlayerPrefs::DeleteKey(kAsked);
    };
    return deal;
}

void Nickname::Refused() { MPlayerPrefs::DeleteKey(kAsked); }

/// Until the server has answered, each start tries again.
void Nickname::GiveOldNameBack() {
    Ref<LTolvane> sdk = LTolvane::Instance();
    // Without a connection the mark stays, so a later start tries again.
    if (MPlayerPrefs::GetInt(kAsked) == 0 || !sdk || !sdk->IsHaveInternet()) return;
    givingBack = true;
    sdk->UpdateNickName(PlayerDataManager::Instance()->Player.PlayerName, "",
                        [](bool, const std::string& answer) {
                            givingBack = false;
                            // An empty answer does not count as one, and the mark is kept.
                            if (!answer.empty()) MPlayerPrefs::DeleteKey(kAsked);
                        });
}
