/*
 * Turns the package's comma-separated texts and JSON sheets into records, and writes a header of
 * string constants from the sheets. Both kinds of text come in through ReadResource. For untyped
 * records BraceBlocks cuts the text into objects and JsonToDic splits each into members, calling
 * BraceBlocks again for a list inside; Fill instead parses with JsonValue and writes into typed
 * rows. CreatEnum gathers the sheet names when it is created, waits for its flag, and then sends
 * each sheet through JsonToDictionary.
 */
#include "devtools/sheets/Sheets.h"

#include "data/base/JsonValue.h"
#include "engine/storage/Files.h"

FIELDS(AnalyTXT, Component) {
    FIELD(txtName);
    FIELD(indexColumn);
}
FIELDS(CreatEnum, Component) {
    FIELD(IndexNameInJson);
    FIELD(Creat);
}

namespace {

using Record = AnalyJson::Record;
constexpr size_t kNone = std::string_view::npos;

std::string ReadResource(const std::string& name) {
    std::string text;
    if (!Files::IsPlainName(name) || !Files::Read(ResourcesFolder() + name, text))
        throw std::runtime_error("there is no resource " + name);
    // Without this, an empty line ending in "\r\n" would be left as "\r", and txtToList would not
    // stop there.
    return Replace(text, "\r", "");
}

/// Each runs from a "{" to the first "}" after it.
std::vector<Record> BraceBlocks(std::string_view text) {
    std::vector<Record> records;
    // The search goes on from the last "}", so [{"a":1},{"b":2}] gives two records. A "{" that is
    // never closed ends the loop.
    for (size_t open = text.find('{'), close; open != kNone && (close = text.find('}', open)) != kNone;
         open = text.find('{', close))
        records.push_back(AnalyJson::JsonToDic(text.substr(open, close + 1 - open)));
    return records;
}

/// How much of `rest` is a value.
size_t ValueLength(std::string_view rest) {
    // A list ends at the first "]", so its records can't hold lists of their own.
    if (size_t end = rest.find(']'); rest.starts_with('[') && end != kNone) return end + 1;
    if (rest.starts_with("null")) return 4;
    if (size_t end = rest.find('"', 1); rest.starts_with('"') && end != kNone) return end + 1;
    // The bool serves as the starting position, 1 after a minus sign. "-12," gives 3; "1.5" gives
    // 1, and JsonToDic skips the rest on its way to the next quote; "true" gives 0, an empty text.
    return std::min(rest.find_first_not_of("0123456789", rest.starts_with('-')), rest.size());
}

// Null when the key is absent. The pointer leads into `record` and is good only while that stays
// unchanged.
const AnalyJson::Member* Find(const Record& record, const std::string& key) {
    auto found = std::ranges::find(record, key, &AnalyJson::Member::key);
    return found == record.end() ? nullptr : &*found;
}

// Each text serves as both identifier and value: Axe becomes a constant Axe holding "Axe". It must
// therefore be a valid C++ name, and unique within its struct.
std::string ConstantsClass(const std::string& name, const List<std::string>& constants) {
    std::string text = "struct " + name + " {\n";
    for (auto& constant : constants)
        text +=
            "    static constexpr const char* " + constant + " = " + JsonValue(constant).ToString() + ";\n";
    return text + "};\n";
}

}  // namespace

std::string ResourcesFolder() { return Files::PackageFolder() + "/Resources/"; }

// ---- Texts

List<std::string> AnalyTXT::txtToList(const std::string& txtName) {
    const std::string text = ReadResource(txtName + ".txt");
    // Checked before lines[0] is touched.
    if (text.empty()) throw std::runtime_error(txtName + ".txt is empty");
    List<std::string> lines = Split(text, '\n');
    lines[0] = Replace(lines[0], " ", "");
    // Also drops the empty piece after a final line break. When no line is empty, nothing is
    // erased.
    lines.erase(std::ranges::find(lines, ""), lines.end());
    return lines;
}

std::map<std::string, AnalyTXT::Row> AnalyTXT::txtToDictionary(const std::string& txtName, int indexColumn) {
    const List<std::string> lines = txtToList(txtName), header = Split(lines[0], ',');
    std::map<std::string, Row> table;
    for (int i = 1; i < lines.Count(); i++) {
        const List<std::string> cells = Split(lines[i], ',');
        Row row;
        // The header sets the count: a row needs at least that many cells, and further ones are
        // ignored.
        for (int j = 0; j < header.Count(); j++) row[header[j]] = cells[j];
        const std::string& key = cells[indexColumn - 1];
        // emplace leaves the first row in place, so a repeated key is reported instead of
        // overwriting it.
        if (!table.emplace(key, row).second) throw std::runtime_error(txtName + ".txt has two rows " + key);
        Log::Info(key);
    }
    return table;
}

// ---- JSON

std::string AnalyJson::ReadJson(const std::string& jsonName) {
    // The innermost replacement runs first. Spaces go inside values too, so "Big Axe" reads
    // "BigAxe", and a value of spaces alone has become "" in time to turn into "null".
    return Replace(Replace(Replace(ReadResource(jsonName + ".json"), "\n", ""), " ", ""), "\"\"", "\"null\"");
}

Record AnalyJson::JsonToDic(std::string_view jsonData) {
    if (jsonData.starts_with('[')) return {{"List", "", BraceBlocks(jsonData)}};
    Record record;
    // Each round takes one member off the front. From {"a":12,"b":"x"} the first takes a and 12
    // and leaves ,"b":"x"} for the second. It ends when no further quoted key with a colon is
    // found.
    for (size_t open, close;
         (open = jsonData.find('"')) != kNone && (close = jsonData.find("\":", open + 1)) != kNone;) {
        Member member;
        member.key = jsonData.substr(open + 1, close - open - 1);
        // Past the quote, the colon and any spaces. The min keeps a text that ends here from being
        // cut beyond its end.
        jsonData.remove_prefix(std::min(jsonData.find_first_not_of(' ', close + 2), jsonData.size()));
        const std::string_view value = jsonData.substr(0, ValueLength(jsonData));
        jsonData.remove_prefix(value.size());
        if (value.starts_with('['))
            member.records = BraceBlocks(value);
        else
            member.text = Replace(std::string(value), "\"", "");
        // Of members with the same key the first is kept.
        if (!Find(record, member.key)) record.push_back(std::move(member));
    }
    return record;
}

List<std::pair<std::string, Record>> AnalyJson::JsonToDictionary(const std::string& jsonName,
                                                                 const std::string& indexName) {
    const std::string text = ReadJson(jsonName);
    List<std::pair<std::string, Record>> sheet;
    // A sheet that is a single object counts as a list of one record.
    for (auto& record : text.starts_with('[') ? BraceBlocks(text) : std::vector<Record>{JsonToDic(text)}) {
        const Member* key = Find(record, indexName);
        if (!key) throw std::runtime_error("a record of " + jsonName + " has no " + indexName);
        // The result is a list, not a map, to keep the order of the sheet, so repeated keys are
        // searched for by hand.
        if (std::ranges::any_of(sheet, [&](auto& entry) { return entry.first == key->text; }))
            throw std::runtime_error(jsonName + " has two records " + key->text);
        sheet.emplace_back(key->text, record);
    }
    return sheet;
}

void AnalyJson::Fill(const std::string& jsonName, const Type& type, const std::function<void*()>& add) {
    const JsonValue sheet = JsonValue::Parse(ReadJson(jsonName));
    if (!sheet.IsList()) throw std::runtime_error(jsonName + " is no list");
    for (auto& element : sheet.Items()) {
        // The row is added before it is filled, and its address is used only until the next add().
        void* row = add();
        // The type decides: each of its fields must be in the element and readable, while further
        // members of the element are ignored.
        for (auto& field : type.Fields())
            if (!element.Has(field.name) || !field.kind->read ||
                !field.kind->read(field.In(row), element[field.name].Text()))
                throw std::runtime_error(jsonName + " has no fitting " + field.name);
    }
}

// ---- The generator

GetResourcesJson::GetResourcesJson(const std::string& path, List<std::string>& jsonName)
    : directoryEntries(Files::List(path)) {
    // `jsonName` may already hold names, as CreatEnum's static list does when a second one is
    // created; those are not added twice. "Card.json" gives "Card".
    for (auto& entry : directoryEntries)
        if (std::string name = Replace(entry, ".json", "");
            entry.ends_with("json") && !jsonName.Contains(name))
            jsonName.push_back(name);
}

void CreatEnum::OnCreated() { GRJ.emplace(ResourcesFolder(), jsonName); }

void CreatEnum::OnFrame() {
    // Lowered before the run, so a sheet that throws is not tried again every frame.
    if (std::exchange(Creat, false)) creatEnum();
}

std::string CreatEnum::OutputFile() { return Files::DataFolder() + "/Scripts/CollectionOfEnum.h"; }

// The whole text is built before anything is written, so a sheet that throws leaves the earlier
// file as it was.
void CreatEnum::creatEnum() {
    std::string text = "#pragma once\n";
    for (auto& name : jsonName) {
        const auto sheet = AnalyJson::JsonToDictionary(name, IndexNameInJson);
        List<std::string> keys, fields;
        for (auto& entry : sheet) keys.push_back(entry.first);
        // The first record stands for all: a member found only in later ones gets no constant. An
        // empty sheet gives two empty structs.
        if (!sheet.empty())
            for (auto& member : sheet.front().second) fields.push_back(member.key);
        text +=
            "\n\n\n" + ConstantsClass("ItemOf" + name, keys) + ConstantsClass("AttributeOf" + name, fields);
    }
    Files::MakeFolder(Files::DataFolder() + "/Scripts");
    if (Files::Write(OutputFile(), text + ConstantsClass("NameOfJson", jsonName)))
        Log::Info("创建枚举成功！");
}
