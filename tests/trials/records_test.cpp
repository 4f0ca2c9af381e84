// Each saved record of a well-played player in turn is damaged, and the game is started on what is left.
#include <filesystem>
#include <pugixml.hpp>

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "save/base/SaveKey.h"
#include "trials/Garble.h"
#include "trials/TrialRun.h"

namespace {

namespace fs = std::filesystem;
using Texts = std::map<std::string, std::string>;

struct Damage {
    const char* name;
    std::string (*to)(const std::string&);
};
const List<Damage> kDamages{{"emptied", [](const std::string&) { return std::string(); }},
                            {"cut short", Garble::CutShort},
                            {"noisy", Garble::WithNoise},
                            {"wild", Garble::OtherShapes}};

/// The tables of MPlayerPrefs: "name=value;name=value".
const List<std::string> kTables{"30", "31", "32"};
const std::string kFile = "file ", kValuesOf = "each value of ";

/// By key; the named values stand as "30/name".
Texts RecordsIn(const std::string& folder) {
    pugi::xml_document document;
    document.load_file((folder + "/preferences.xml").c_str());
    Texts records;
    for (pugi::xml_node node : document.document_element().children()) {
        const std::string key = node.attribute("name").value();
        if (!kTables.Contains(key))
            records[key] = node.child_value();
        else
            for (const std::string& entry : Split(node.child_value(), ';'))
                records[key + "/" + entry.substr(0, entry.find('='))] = entry;
    }
    return records;
}

List<std::string> AllThatIsSaved(const std::string& folder) {
    std::set<std::string> all;
    for (auto& [key, text] : RecordsIn(folder)) {
        const std::string table = key.substr(0, key.find('/'));
        all.insert(table);
        if (table != key) all.insert(kValuesOf + table);
    }
    for (auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.is_regular_file()) all.insert(kFile + fs::relative(entry, folder).string());
    return {all.begin(), all.end()};
}

std::string WithEachValue(const std::string& table, const Damage& damage) {
    List<std::string> entries = Split(table, ';');
    for (std::string& entry : entries) {
        const size_t value = entry.find('=') + 1;
        entry = entry.substr(0, value) + damage.to(entry.substr(value));
    }
    return Join(entries, ";");
}

/// In the file and in its copy: the game's own readers are to meet it.
void DamageKey(const std::string& folder, const std::string& record, const Damage& damage) {
    const bool eachValue = record.starts_with(kValuesOf);
    const std::string key = record.substr(eachValue ? kValuesOf.size() : 0),
                      file = folder + "/preferences.xml";
    pugi::xml_document document;
    document.load_file(file.c_str());
    pugi::xml_node node = document.document_element().find_child_by_attribute("name", key.c_str());
    const std::string text =
        eachValue ? WithEachValue(node.child_value(), damage) : damage.to(node.child_value());
    const bool isText = std::string(node.name()) == "text";
    if (isText) node.append_attribute("hex") = true;
    node.text() = (isText ? ToHex(text) : text).c_str();
    for (const std::string& path : {file, file + ".copy"}) document.save_file(path.c_str());
}

void Spoil(const std::string& folder, const std::string& record, const Damage& damage) {
    if (!record.starts_with(kFile)) return DamageKey(folder, record, damage);
    const std::string file = folder + "/" + record.substr(kFile.size());
    std::string bytes;
    Files::Read(file, bytes);
    Files::Write(file, damage.to(bytes));
}

/// The profile, the tutorials, the named values, the hometown and the services' own file decide what the game
/// does next.
bool MayLeadOn(const std::string& record) {
    const std::string key = record.substr(record.rfind(' ') + 1);
    return key == SaveKey::SAVE_PLAYER_DATA || key == SaveKey::SAVE_TEACH_DATA || kTables.Contains(key) ||
           key == "39" || key == "phone/state.json";
}

/// Where the damaged record held the date, or marks of what was given, a new day or a gift rightly changes
/// others. What is owned must never get less; a hero's record and a bag only grow with what they hold.
bool IsHarmed(const std::string& key, const std::string& before, const std::string& after) {
    const std::set<std::string> owned{SaveKey::SAVE_LEVELSTAR,
                                      SaveKey::SAVE_ELITE_LEVEL_STAR,
                                      SaveKey::SkinSaving,
                                      SaveKey::EquipCardSaving,
                                      SaveKey::EquipmentSaving,
                                      SaveKey::RuneSaving,
                                      SaveKey::ZecterSaving,
                                      SaveKey::CardSaving,
                                      SaveKey::PropSaving,
                                      SaveKey::DebrisSaving,
                                      SaveKey::GiftSaving,
                                      "35",
                                      "37",
                                      "30/own"};
    int number = 0;
    const bool isHero = ParseInt(key, number) && number >= SaveKey::kFirstHero;
    return (isHero || owned.contains(key)) && after.size() < before.size();
}

class Records : public TrialRun {
protected:
    void Prepare() {
        player_ = MakePlayer(true);
        before_ = RecordsIn(player_);
        CopyPlayer(player_, Folder());
        const std::string trouble = Attempt("Records.DISABLED_OneVisit", Folder(), {});
        ASSERT_TRUE(trouble.empty()) << trouble;
        sound_ = RecordsIn(Folder());
    }

    void Try(const std::string& record, const Damage& damage) {
        SCOPED_TRACE(record + " " + damage.name);
        CopyPlayer(player_, Folder());
        Spoil(Folder(), record, damage);
        const std::string trouble = Attempt("Records.DISABLED_OneVisit", Folder(), {});
        ASSERT_TRUE(trouble.empty()) << trouble;
        Texts after = RecordsIn(Folder());
        std::string harmed;
        for (auto& [key, text] : before_)
            if (!record.ends_with(key.substr(0, key.find('/'))) && sound_[key] == text &&
                (MayLeadOn(record) ? IsHarmed(key, text, after[key]) : after[key] != text))
                harmed += key + ": " + text.substr(0, 80) + " -> " + after[key].substr(0, 80) + "\n";
        EXPECT_TRUE(harmed.empty()) << harmed;
    }

    std::string Folder() const { return data + "/case"; }
    std::string player_;
    Texts before_, sound_;  ///< as the player left them, and after a visit without damage
};

TEST_F(Records, DISABLED_OneVisit) {
    Date(2024, 5, 6, 14);
    World::LoadSceneNow("First");
    ASSERT_EQ(Play(kToTitle), "");
    ASSERT_EQ(Play(kToTown), "");
    for (const Flow& visit : Visits()) {
        const std::string stopped = Play(visit.steps);
        EXPECT_EQ(stopped, "") << visit.name;
        ASSERT_EQ(Play({"home"}), "") << visit.name;
    }
    EXPECT_EQ(Failures(), "");
    World::ReportQuit();
}

TEST_F(Records, TheHeroesOutliveTheirList) {
    ASSERT_NO_FATAL_FAILURE(Prepare());
    Try("30", kDamages[0]);
}

constexpr int kShares = 8;
struct LongRecords : Records, testing::WithParamInterface<int> {};

TEST_P(LongRecords, TheGameStartsAndTheOthersAreWhole) {
    ASSERT_NO_FATAL_FAILURE(Prepare());
    const List<std::string> all = AllThatIsSaved(player_);
    int cases = 0;
    for (int at = GetParam(); at < all.Count(); at += kShares)
        for (const Damage& damage : kDamages) Try(all[at], damage), cases++;
    std::printf("%d cases, of %d records and files\n", cases, all.Count());
}
INSTANTIATE_TEST_SUITE_P(, LongRecords, testing::Range(0, kShares), ShareName);

}  // namespace
