/*
 * Turns an XML sheet into a map from names to functions that make a sprite when called. What an
 * element says is copied into its function, so nothing refers to the XML after reading. A mistake
 * is added to the caller's list with its line and reading goes on, but an unreadable file or
 * invalid XML ends it with an empty map. Aliases are entered first, then sprites, portraits and
 * icons, and these three don't replace a name that is already there.
 */
#include "engine/content/SpriteSheet.h"

#include <pugixml.hpp>

#include "engine/content/SpriteDrawing.h"
#include "engine/core/Fields.h"
#include "engine/core/Strings.h"
#include "engine/render/Icons.h"
#include "engine/render/Portrait.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"

namespace engine {

// Any other element counts as a shape, so a misspelt "glyph" is reported later as an unknown
// shape.
static SpriteLayer::Kind KindOfLayer(std::string_view element) {
    using enum SpriteLayer::Kind;
    return element == "glyph" ? Glyph : element == "text" ? Text : element == "picture" ? Picture : Shape;
}

/// Shapes alone are drawn once, letters and pictures for each size that a screen asks for; nothing before it
/// is shown.
static TexturePtr TextureOf(const std::shared_ptr<const SpriteDrawing>& drawing, float scale) {
    // Rounded to the nearest pixel: a width of 25 at scale 1.5 is 37.5 and becomes 38.
    const int width = static_cast<int>(std::lround(drawing->size.x * scale));
    const int height = static_cast<int>(std::lround(drawing->size.y * scale));
    auto isShape = [](const SpriteLayer& layer) { return layer.kind == SpriteLayer::Kind::Shape; };
    // A border alone is enough for the fixed size, even with letters among the layers. A sprite
    // without layers comes here too, as all_of is true for an empty list.
    if (drawing->border != Vec4{} || std::ranges::all_of(drawing->layers, isShape))
        return Texture::Make(drawing->name, width, height, [=] { return drawing->Draw(width, height); });
    auto texture = std::make_shared<Texture>();
    texture->name = drawing->name;
    texture->width = width;
    texture->height = height;
    // Holds the drawing by shared pointer, so it lives as long as the texture can ask for it
    // again.
    texture->redraw = [drawing](int w, int h) { return drawing->Draw(w, h); };
    return texture;
}

std::map<std::string, std::function<SpritePtr()>, std::less<>> ReadSpriteSheet(
    const std::string& file, std::vector<ContentError>& errors) {
    std::map<std::string, std::function<SpritePtr()>, std::less<>> made;
    std::string text;
    pugi::xml_document xml;
    // Errors show the path from its last "content/" on: "/content/old/content/ui.xml" becomes
    // "content/ui.xml".
    size_t folder = file.rfind("content/");
    std::string shown = folder == std::string::npos ? file : file.substr(folder);
    auto wrong = [&](ptrdiff_t offset, const std::string& what) {
        errors.push_back({shown, LineAt(text, offset), what});
    };
    if (!Files::Read(file, text)) {
        wrong(0, "the file can't be read");
        return made;
    }
    // load_buffer parses a copy. `text` keeps its bytes, which wrong() needs to turn an offset
    // into a line.
    auto result = xml.load_buffer(text.data(), text.size());
    if (!result) {
        wrong(result.offset, std::string("no valid XML: ") + result.description());
        return made;
    }
    // Tells whether the attribute is there, not whether it could be read. Without it `to` keeps
    // its value, so defaults have to be set before the call. For a count above 1 the fields after
    // `to` must lie in a row.
    auto numbers = [&](pugi::xml_node node, const char* name, float* to, int count) {
        auto a = node.attribute(name);
        if (a && !ReadFloats(a.value(), to, count))
            wrong(node.offset_debug(), std::string(name) + "=\"" + a.value() + "\" should be " +
                                           std::to_string(count) + " numbers");
        return static_cast<bool>(a);
    };
    // Also true for a colour that can't be read: the caller then doesn't put its own default in
    // place, and the error is the only report.
    auto color = [&](pugi::xml_node node, const char* name, Color& to) {
        auto a = node.attribute(name);
        if (!a) return false;
        if (!KindOf<Color>().read(&to, Loader::FillIn(a.value())))
            wrong(node.offset_debug(), std::string(name) + "=\"" + a.value() + "\" is no colour");
        return true;
    };

    const float scale = xml.document_element().attribute("scale").as_float(2);
    std::deque<SpriteDrawing> all;
    for (pugi::xml_node node : xml.document_element().children("name"))  // another picture's second name
        made[node.attribute("of").value()] = [is = std::string(node.attribute("is").value())] {
            return Assets::GetSprite(is);
        };
    for (pugi::xml_node node : xml.document_element().children("sprite")) {
        SpriteDrawing& sprite = all.emplace_back();
        sprite.name = node.attribute("name").value();
        numbers(node, "size", &sprite.size.x, 2);
        // One number serves all four sides: "8" gives {8, 8, 8, 8}. It is tried without an error,
        // as four numbers are equally valid; only numbers() complains.
        if (float b = 0; node.attribute("border") && ReadFloats(node.attribute("border").value(), &b, 1))
            sprite.border = {b, b, b, b};
        else
            numbers(node, "border", &sprite.border.x, 4);
        // The limit holds before scaling, so 1024 at scale 2 is drawn 2048 pixels wide. A refused
        // sprite is skipped with its layers, whose own mistakes then go unreported.
        if (sprite.name.empty() || sprite.size.x < 1 || sprite.size.y < 1 || sprite.size.x > 1024 ||
            sprite.size.y > 1024) {
            wrong(node.offset_debug(), "a sprite needs a name and a size of 1 to 1024");
            all.pop_back();
            continue;
        }
        for (pugi::xml_node shape : node.children()) {
            SpriteLayer& layer = sprite.layers.emplace_back();
            layer.kind = KindOfLayer(shape.name());
            layer.text = shape.attribute("of").value();
            layer.bold = shape.attribute("bold").as_bool(true);
            layer.fade = shape.attribute("fade").as_bool();
            if (layer.kind == SpriteLayer::Kind::Glyph && !(layer.glyph = IconGlyph(layer.text)))
                wrong(shape.offset_debug(), "there is no glyph \"" + layer.text + "\"");
            const bool isShape = layer.kind == SpriteLayer::Kind::Shape;
            // Glyphs, texts and pictures take the corners of "box", which the table therefore has
            // to contain.
            auto known = SpriteDrawing::Shapes().find(isShape ? shape.name() : "box");
            if (known == SpriteDrawing::Shapes().end()) {
                std::vector<std::string> names;
                for (auto& [name, corners] : SpriteDrawing::Shapes()) names.push_back(name);
                wrong(shape.offset_debug(), "there is no shape <" + std::string(shape.name()) + ">" +
                                                DidYouMean(shape.name(), names));
                // Falls back to the first shape, so that `corners` can be set and the rest of the
                // layer is still checked.
                known = SpriteDrawing::Shapes().begin();
            }
            layer.corners = &known->second;
            if (float i = 0; shape.attribute("inset") && ReadFloats(shape.attribute("inset").value(), &i, 1))
                layer.inset = {i, i, i, i};
            else
                numbers(shape, "inset", &layer.inset.x, 4);
            // Stands before the radius is read, so a radius in the sheet overrides it.
            if (known->first == "circle") layer.radius = 1e6f;  // as round as it goes
            numbers(shape, "cut", &layer.cut.x, 4);
            numbers(shape, "radius", &layer.radius, 1);
            numbers(shape, "width", &layer.width, 1);
            numbers(shape, "blur", &layer.blur, 1);
            // A shape without a fill is transparent and can consist of its line alone; other
            // layers are opaque white.
            if (!color(shape, "fill", layer.from)) layer.from = {1, 1, 1, isShape ? 0.0f : 1.0f};
            // Copied before "to" is read: without that attribute both ends are equal and the
            // colour is even.
            layer.to = layer.from;
            color(shape, "to", layer.to);
            // A line without a width, or with a width of 0, gets 2.
            if (color(shape, "line", layer.line) && layer.width == 0) layer.width = 2;
        }
    }

    // Calls of one function share the drawing, but each makes a new sprite and texture.
    for (auto& s : all)
        made.emplace(s.name, [s = std::make_shared<const SpriteDrawing>(s), scale] {
            auto sprite = std::make_shared<Sprite>();
            sprite->name = s->name;
            sprite->texture = TextureOf(s, scale);
            sprite->part = {0, 0, 1, 1};
            // The size stays unscaled; `scale` only changes how many pixels the texture has.
            sprite->size = s->size;
            sprite->border = s->border;
            return sprite;
        });
    for (pugi::xml_node node : xml.document_element().children("portrait")) {
        Portrait portrait;
        portrait.of = node.attribute("of").value();
        numbers(node, "at", &portrait.at.x, 3);
        numbers(node, "span", &portrait.span, 1);
        if (!color(node, "back", portrait.back)) portrait.back = Color::Clear;
        std::string name = node.attribute("name").value();
        // Captures the portrait by value, before its back is cleared below. "hero" thus keeps its
        // back, while "hero-alone" has none.
        made.emplace(name, [name, portrait] { return portrait.MakeSprite(name); });
        portrait.back = Color::Clear;
        name += "-alone";
        made.emplace(name, [name, portrait] { return portrait.MakeSprite(name); });
    }
    // An icon under a name of its own.
    for (pugi::xml_node node : xml.document_element().children("icon")) {
        Color c;
        color(node, "color", c);
        char tint[8];
        // Seven characters and the closing zero fill the 8 bytes. Red 1, green 0.2 and blue 0 give
        // "#FF3300", and "star" becomes "icon:star#FF3300". Alpha is left out.
        std::snprintf(tint, sizeof tint, "#%02X%02X%02X", RoundToInt(c.r * 255.0), RoundToInt(c.g * 255.0),
                      RoundToInt(c.b * 255.0));
        std::string name = node.attribute("name").value(),
                    icon = "icon:" + std::string(node.attribute("of").value()) + tint;
        if (name.empty() || !IconSprite(icon))
            wrong(node.offset_debug(), "an icon needs a name, and the name of a glyph in of=\"...\"");
        else
            made.emplace(name, [name, icon] {
                // Renames a copy, so the sprite from IconSprite keeps its own name. The pointer is
                // followed unchecked because the name was tried above.
                auto sprite = std::make_shared<Sprite>(*IconSprite(icon));
                sprite->name = name;
                return sprite;
            });
    }
    return made;
}

}  // namespace engine
