/*
 * Loads the SDK's XML files and turns their elements into records. Text picks the source,
 * ReadRecords walks the elements of one name, and ReadRecord fills each record through the field
 * table of its type, so a new registered field needs no parsing code here.
 */
#include "sdk/pay/SDKConfigFile.h"

#include <pugixml.hpp>

#include "engine/content/Assets.h"
#include "engine/storage/Files.h"
#include "sdk/LPathConfig.h"

namespace {

/// Each field from the child element of its name.
template <class T>
Shared<T> ReadRecord(const pugi::xml_node& node) {
    auto record = MakeShared<T>();
    // A field without a child element keeps its default, and an unreadable value only logs a
    // warning.
    for (const FieldInfo& field : Type::Of<T>().Fields())
        if (pugi::xml_node child = node.child(field.name); child && field.kind->read)
            if (!field.kind->read(field.In(record.get()), child.text().get()))
                Log::Warning(std::string(node.name()) + "." + field.name + ": " + child.text().get());
    return record;
}

template <class T>
List<Shared<T>> ReadRecords(const pugi::xml_node& list, const char* element) {
    List<Shared<T>> records;
    for (pugi::xml_node node : list.children(element)) records.push_back(ReadRecord<T>(node));
    return records;
}

}  // namespace

std::string SDKConfigFile::Text(const std::string& name) {
    std::string updated;
    // An empty updated file is passed over, so it can't hide the copy that comes with the game.
    if (Files::Read(LPathConfig::getDirPath(ConfigType::XML) + name + ".xml", updated) && !updated.empty())
        return updated;
    auto text = Assets::GetText("data/" + name + ".xml", true);
    return text ? *text : "";
}

List<Shared<LItem>> SDKConfigFile::ReadItems(const std::string& name) {
    std::string text = Text(name);
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(text.data(), text.size());
    if (!result) Log::Error("data/" + name + ": " + result.description());
    // Reading goes on after a parse error; a document without a root gives an empty list.
    return ReadRecords<LItem>(document.document_element(), "LItem");
}

bool SDKConfigFile::ReadPayConfigs(const std::string& xml, LPayConfigs& configs) {
    pugi::xml_document document;
    // configs is untouched when the text doesn't parse, but with another root both lists are
    // emptied before false is returned.
    if (!document.load_buffer(xml.data(), xml.size())) return false;
    pugi::xml_node root = document.child("LPayConfigs");
    configs.items = ReadRecords<LPayConfigItem>(root.child("items"), "LPayConfigItem");
    configs.charges = ReadRecords<LChargeItem>(root.child("charges"), "LChargeItem");
    return static_cast<bool>(root);
}
