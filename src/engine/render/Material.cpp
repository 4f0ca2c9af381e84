// Materials by name: from content/materials.xml, or made on the spot from a shader and a colour.
#include <pugixml.hpp>

#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/render/Renderers.h"

using namespace engine;

// ReadFile looks up XML attributes by these names. One that isn't listed here is taken for a
// shader parameter instead.
FIELDS(Material) {
    FIELD(name);
    FIELD(shader);
    FIELD(color);
    FIELD(texture);
    FIELD(textureScale);
    FIELD(textureOffset);
    FIELD(shine);
    FIELD(glow);
    FIELD(queue);
    FIELD(parameters);
    FIELD(keywords);
}

namespace engine {

namespace {

// A new shader has to be added to this list, or Find won't make materials from its name and
// ReadFile logs those that use it.
bool IsShader(std::string_view name) {
    for (const char* known : {"lit", "unlit", "glow", "glass", "ghost", "ground"})
        if (name == known) return true;
    return false;
}

/// Attributes that are no field of a material become parameters: up to four numbers, or a colour.
bool ReadParameter(std::string_view text, Vec4& value) {
    // A leading "#" settles it: a colour that can't be read fails and isn't tried as numbers.
    if (!text.empty() && text[0] == '#') {
        Color c;
        if (!KindOf<Color>().read(&c, text)) return false;
        value = {c.r, c.g, c.b, c.a};
        return true;
    }
    float numbers[4] = {};
    // Asks for four numbers, then three, two and one. The longest count that can be read wins, and
    // places that no attempt writes stay 0.
    for (int count = 4; count > 0; count--)
        if (ReadFloats(text, numbers, count)) {
            value = {numbers[0], numbers[1], numbers[2], numbers[3]};
            return true;
        }
    return false;
}

using Known = std::unordered_map<std::string, MaterialPtr>;

void ReadFile(const std::string& file, Known& known) {
    pugi::xml_document document;
    const pugi::xml_parse_result result = document.load_file(file.c_str());
    if (!result) {
        Log::Error(file + ": " + result.description() + " at byte " + std::to_string(result.offset));
        return;
    }
    const Type& type = Type::Of<Material>();
    for (pugi::xml_node node : document.document_element().children("material")) {
        auto material = std::make_shared<Material>();
        for (pugi::xml_attribute a : node.attributes()) {
            // Attributes are taken in their order in the file, so a message can name the material
            // only if `name` came before the bad one.
            const FieldInfo* field = type.Field(a.name());
            const bool good = field && field->kind->read
                                  ? field->kind->read(field->In(material.get()), a.value())
                                  : ReadParameter(a.value(), material->parameters[a.name()]);
            if (!good)
                Log::Error(file + ": material \"" + material->name + "\": " + a.name() + "=\"" + a.value() +
                           "\" can't be read");
        }
        // Only logged: the material is still kept under its name.
        if (!IsShader(material->shader))
            Log::Error(file + ": material \"" + material->name + "\": no shader is called \"" +
                       material->shader + "\"");
        // Of two materials with one name the later one stays.
        known[material->name] = material;
    }
}

}  // namespace

// The file is read at the first call. After that a name comes from the table or is made here and
// added to it.
MaterialPtr Material::Find(std::string_view name) {
    static Known known = [] {
        Known all;
        if (const std::string file = Assets::Find("materials.xml"); !file.empty()) ReadFile(file, all);
        return all;
    }();
    const std::string key(Trim(name));
    // This may be a null left by an earlier failure, so a wrong name is logged once and not on
    // each call.
    if (auto it = known.find(key); it != known.end()) return it->second;

    auto material = std::make_shared<Material>();
    material->name = key;
    std::string_view color = key;
    // "glass #80C0FF" splits at the blank into shader "glass" and the colour. "glass" alone keeps
    // the default colour, and "#80C0FF" alone keeps the default shader.
    if (const size_t blank = key.find(' '); IsShader(std::string_view(key).substr(0, blank))) {
        material->shader = key.substr(0, blank);
        color = blank == std::string::npos ? "" : Trim(std::string_view(key).substr(blank));
    }
    // What is left must be a colour. Any other word means that the name is neither in the file nor
    // a shader.
    if (!color.empty() && (color[0] != '#' || !KindOf<Color>().read(&material->color, color))) {
        Log::Error("No material is called \"" + key + "\"");
        material = nullptr;
    }
    return known[key] = material;
}

}  // namespace engine
