/*
 * Takes a save folder apart into named texts and damages one named part of it. Targets lists the
 * names that Spoil takes, In gives the records to compare, and Covers tells which records belong
 * to a target. The names carry the meaning: "file " leads to a file, any other target to a key in
 * the preferences, and "30/x" to the value x within table 30.
 */
#include "trials/SavedRecords.h"

#include <filesystem>
#include <pugixml.hpp>
#include <sstream>

#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"
#include "engine/storage/PreferencesFile.h"

namespace {

namespace fs = std::filesystem;
using SavedRecords::Damage;

/// The tables of MPlayerPrefs: "name=value;name=value".
const List<std::string> kTables{"30", "31", "32"};
const std::string kFile = "file ", kCloud = "cloud/", kValuesOf = "each value of ", kService = "service/",
                  kPreferences = "preferences.xml", kServiceFile = "file phone/state.json";

// With the folder "save", "file phone/state.json" is "save/phone/state.json", but "file cloud/a"
// is "save-cloud/a", in a folder beside it.
std::string PathOf(const std::string& folder, const std::string& file) {
    const std::string name = file.substr(kFile.size());
    return folder + (name.starts_with(kCloud) ? "-" : "/") + name;
}

Texts FilesIn(const std::string& folder) {
    Texts files;
    for (const std::string& place : {kFile, kFile + kCloud}) {
        const std::string root = PathOf(folder, place);
        // Both folders must exist, since this iterator throws when its root is missing.
        for (auto& entry : fs::recursive_directory_iterator(root))
            if (entry.is_regular_file())
                Files::Read(entry.path(), files[place + fs::relative(entry, root).string()]);
    }
    return files;
}

template <class T>
std::string TextOf(const T& value) {
    return (std::ostringstream() << value).str();
}
// For such an entry this plain function is preferred to the template above, so its XML is passed
// on as it stands.
std::string TextOf(const PreferencesFile::UnknownEntry& entry) { return entry.xml; }

Texts KeysIn(const std::string& folder) {
    Texts keys;
    const auto entries = PreferencesFile::Read(folder + "/" + kPreferences);
    for (auto& [key, entry] : entries.value())
        keys[key] = std::visit([](auto& value) { return TextOf(value); }, entry);
    return keys;
}

std::string NameOf(const std::string& entry) { return entry.substr(0, entry.find('=')); }

// A table "30" with "a=1;b=2" gives "30/a" -> "1" and "30/b" -> "2".
Texts NamedValuesIn(const Texts& keys) {
    Texts values;
    for (auto& [key, text] : keys)
        if (kTables.Contains(key) && !text.empty())
            for (const std::string& entry : Split(text, ';'))
                values[key + "/" + NameOf(entry)] = entry.substr(entry.find('=') + 1);
    return values;
}

/// Of one name, or of all when there is none.
std::string WithValuesDamaged(const std::string& table, const std::string& name, Damage damage) {
    List<std::string> entries = Split(table, ';');
    for (std::string& entry : entries)
        if (name.empty() || name == NameOf(entry))
            entry = NameOf(entry) + "=" + damage(entry.substr(entry.find('=') + 1));
    return Join(entries, ";");
}

std::string SpoilKey(const std::string& folder, const std::string& target, Damage damage) {
    // "each value of 30" and plain "30" both leave the name empty, and this flag tells them apart:
    // the first keeps the names and damages every value, the second damages the table's text as a
    // whole. "30/a" damages one value.
    const bool eachValue = target.starts_with(kValuesOf);
    const List<std::string> place = Split(target.substr(eachValue ? kValuesOf.size() : 0), '/');
    const std::string file = folder + "/" + kPreferences, name = place.HasIndex(1) ? place[1] : "";
    pugi::xml_document document;
    document.load_file(file.c_str());
    pugi::xml_node node = document.document_element().find_child_by_attribute("name", place[0].c_str());
    const std::string text = eachValue || !name.empty() ? WithValuesDamaged(node.child_value(), name, damage)
                                                        : damage(node.child_value());
    // Damaged text may hold bytes that XML cannot carry, so a text node is written as hex and
    // marked so. The caller gets the text from before that step.
    const bool isText = std::string(node.name()) == "text";
    if (isText) node.append_attribute("hex") = true;
    node.text() = (isText ? ToHex(text) : text).c_str();
    // The copy gets the same damage, so that it does not keep the old value.
    for (const std::string& path : {file, file + ".copy"}) document.save_file(path.c_str());
    return text;
}

}  // namespace

Texts SavedRecords::In(const std::string& folder) {
    const Texts keys = KeysIn(folder);
    Texts records = FilesIn(folder);
    for (auto& [name, member] : JsonValue::Parse(records[kServiceFile]).Members())
        if (name != "archive") records[kService + name] = member.Text();
    records.merge(NamedValuesIn(keys));
    records.insert(keys.begin(), keys.end());
    // The tables, the service file and the preferences file go, because their contents already
    // stand here piece by piece. The prefix test also catches "preferences.xml.copy".
    std::erase_if(records, [](auto& record) {
        const std::string& name = record.first;
        return kTables.Contains(name) || name == "phone.books" || name == "phone.ranks" ||
               name.starts_with(kServiceFile) || name.starts_with(kFile + kPreferences) ||
               name.ends_with(".damaged");
    });
    return records;
}

List<std::string> SavedRecords::Targets(const std::string& folder) {
    const Texts keys = KeysIn(folder);
    List<std::string> targets;
    // A table is offered as a whole and by its single values, and the loop below adds it once more
    // with all values damaged.
    for (const Texts& texts : {keys, NamedValuesIn(keys), FilesIn(folder)})
        for (auto& [name, text] : texts) targets.push_back(name);
    for (const std::string& table : kTables) targets.push_back(kValuesOf + table);
    return targets;
}

bool SavedRecords::Covers(const std::string& target, const std::string& record) {
    if (target == kServiceFile) return record.starts_with(kService);
    const std::string key = target.substr(target.starts_with(kValuesOf) ? kValuesOf.size() : 0);
    // The slash keeps "30" from covering a key that merely begins with the same characters, while
    // "30/a" is still covered.
    return record == key || record.starts_with(key + "/");
}

std::string SavedRecords::Spoil(const std::string& folder, const std::string& target, Damage damage) {
    if (!target.starts_with(kFile)) return SpoilKey(folder, target, damage);
    std::string bytes;
    Files::Read(PathOf(folder, target), bytes);
    // The damaged bytes are kept in the same variable, so what is returned is what was handed over
    // for writing.
    Files::Write(PathOf(folder, target), bytes = damage(bytes));
    return bytes;
}
