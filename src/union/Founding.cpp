/*
 * Checks a guild's name, asks the service to found it, and takes the price once it agrees. The
 * name is stored before the request goes out, and stays stored while the outcome is unknown. Pay
 * runs either from the reply or later from PayIfOwed, and removes the stored name, so that one
 * founding is charged once.
 */
#include "union/Founding.h"

#include "chat/FilterSensitiveWords.h"
#include "engine/storage/Preferences.h"
#include "hub/Nickname.h"
#include "items/ItemsManager.h"
#include "net/UnionManager.h"
#include "save/MPlayerPrefs.h"
#include "shell/base/Say.h"
#include "union/UnionHall.h"

std::string Founding::JudgeName(const std::string& name) { return Nickname::FirstIllegal(name); }

std::string Founding::ProblemOf(const std::string& name) {
    // The first problem found is the one reported; exactly 2000 diamonds are enough.
    if (ItemsManager::GetItems(AllItems::Diamond) < BuildUnionPrice)
        return "There are not enough diamonds to create!";
    if (name.empty()) return "Guild name cannot be empty";
    if (FilterSensitiveWords::isSensitiveWords(name))
        return "Contain sensitive words, please re-create the guild!";
    const std::string run = JudgeName(name);
    return run.empty() ? "" : "Contains illegal characters" + run;
}

/// The name of a guild that the service may have founded without the game's having heard of it.
static constexpr const char* kUnheard = "unionFounding";

static void Pay() {
    // Once the name is gone, a later PayIfOwed finds nothing to charge for.
    MPlayerPrefs::DeleteKey(kUnheard);
    // Some may have been spent while the reply was under way.
    const int diamonds = std::min(Founding::BuildUnionPrice, ItemsManager::GetItems(AllItems::Diamond));
    ItemsManager::AddItems(AllItems::Diamond, -diamonds);
    Preferences::FlushAfterFrame();
    Tell("Congratulations, the success of the creation of the guild");
}

void Founding::Found(const std::string& name, const std::string& emblem, Callback<bool> then) {
    const std::string unheard = MPlayerPrefs::GetString(kUnheard);
    MPlayerPrefs::SetString(kUnheard, name);
    Preferences::FlushAfterFrame();  // the game may be closed before the answer
    UnionManager::CreatUnion(name, emblem, [unheard, then](const std::string& txt) {
        const UnionJsonSingle reply = UnionJsonSingle::Parse(txt);
        const bool founded = reply.status == 1;
        if (founded)
            Pay();
        else
            Tell(reply.msg);
        // A refusal puts back the earlier name, whose founding may still be owed. Status 0 settles
        // nothing, so the new name stays.
        if (!founded && reply.status != 0) MPlayerPrefs::SetString(kUnheard, unheard);
        then(founded);
    });
}

void Founding::PayIfOwed(const UnionInof& guild) {
    // The owner test spares a mere member of a guild with that name; the empty test keeps a blank
    // name from matching a blank entry.
    if (!guild.name.empty() && guild.name == MPlayerPrefs::GetString(kUnheard) &&
        guild.ownerId == UnionHall::MyUid())
        Pay();
}
