#include "union/Founding.h"

#include "chat/FilterSensitiveWords.h"
#include "engine/storage/Preferences.h"
#include "hub/Nickname.h"
#include "items/ItemsManager.h"
#include "net/UnionManager.h"
#include "net/replies/UnionReplies.h"
#include "shell/base/Say.h"

std::string Founding::JudgeName(const std::string& name) { return Nickname::FirstIllegal(name); }

std::string Founding::ProblemOf(const std::string& name) {
    if (ItemsManager::GetItems(AllItems::Diamond) < BuildUnionPrice)
        return "There are not enough diamonds to create!";
    if (name.empty()) return "Guild name cannot be empty";
    if (FilterSensitiveWords::isSensitiveWords(name))
        return "Contain sensitive words, please re-create the guild!";
    const std::string run = JudgeName(name);
    return run.empty() ? "" : "Contains illegal characters" + run;
}

static void Pay() {
    // Some may have been spent while the reply was under way.
    const int diamonds = std::min(Founding::BuildUnionPrice, ItemsManager::GetItems(AllItems::Diamond));
    ItemsManager::AddItems(AllItems::Diamond, -diamonds);
    Preferences::FlushAfterFrame();
}

void Founding::Found(const std::string& name, const std::string& emblem, Callback<bool> then) {
    UnionManager::CreatUnion(name, emblem, [then](const std::string& txt) {
        const UnionJsonSingle reply = UnionJsonSingle::Parse(txt);
        const bool founded = reply.status == 1;
        if (founded) Pay();
        Tell(founded ? "Congratulations, the success of the creation of the guild" : reply.msg);
        then(founded);
    });
}
