/*
 * Converts teams between hero objects, the services' JSON and parallel lists in which one index
 * stands for one hero. Parse insists on lists of matching length, while ToJson fits them to the
 * team size.
 */
#include "net/replies/PvpData.h"

#include "heroes/rows/HeroData.h"
#include "net/replies/Reply.h"
#include "shell/UIGameManager.h"

void PvpData::Add(const HeroData& hero) {
    // All four lists grow together; skipping one would shift the later heroes' values.
    baseIds.push_back(hero.BaseID());
    roleIds.push_back(hero.RoleID);
    roleLvs.push_back(hero.Level);
    roleStars.push_back(hero.Quality);
}

PvpData PvpData::Parse(const JsonValue& obj) {
    // The length of "ids" decides. With 3 ids, a fourth level is ignored, but a list of only 2
    // stars throws BadReply.
    const size_t heroes = strict::Items(obj, "ids").size();
    auto numbers = [&](const char* key) {
        List<int> list;
        for (const JsonValue& item : strict::Items(obj, key))
            if (list.size() < heroes) list.push_back(strict::Int(item));
        if (list.size() < heroes) throw strict::BadReply("a team's lists differ in length");
        return list;
    };
    PvpData team{numbers("tids"), numbers("ids"), numbers("lvs"), numbers("sts"), strict::Int(obj, "p")};
    // Skills come as one text: "12_7" gives 12 and 7, and an empty text gives none.
    if (const std::string skills = strict::Text(obj, "skl"); !skills.empty())
        for (const std::string& id : Split(skills, '_')) team.skillId.push_back(strict::Int(id));
    return team;
}

JsonValue PvpData::ToJson() const {
    auto slots = [](List<int> numbers) {
        // Works on a copy, so the team itself keeps its length; empty slots are sent as 0 and
        // surplus entries are cut.
        numbers.resize(UIGameManager::kTeamSize);
        JsonValue list = JsonValue::List();
        for (int number : numbers) list.Add(number);
        return list;
    };
    List<std::string> skills;
    for (int id : skillId) skills.push_back(NumberText(id));
    JsonValue block = JsonValue::Object();
    block.Set("ids", slots(baseIds))
        .Set("tids", slots(roleIds))
        .Set("lvs", slots(roleLvs))
        .Set("sts", slots(roleStars));
    return block.Set("p", power)
        .Set("gV", UIGameManager::Instance()->gameVersion)
        .Set("skl", Join(skills, "_"));
}

MyInfo MyInfo::Parse(const JsonValue& obj) {
    // Absent numbers don't throw here, so a player without a full record still gets a MyInfo.
    auto read = [&](const char* key) { return strict::OptionalInt(obj, key); };
    return {read("wins"),  read("total"),      read("still_win"), read("score"),    read("last_score"),
            read("level"), read("last_level"), read("rank"),      read("last_rank")};
}
