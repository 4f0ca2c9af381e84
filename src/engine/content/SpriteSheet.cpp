#include "engine/content/SpriteSheet.h"

#include <pugixml.hpp>

#include "engine/core/Fields.h"
#include "engine/core/Strings.h"
#include "engine/render/Icons.h"
#include "engine/render/Portrait.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"

namespace engine {

namespace {

// Signed distances from the edge of a shape around (0, 0); negative inside. y goes down.

float RoundBox(Vec2 p, Vec2 half, float radius) {
    radius = std::min({radius, half.x, half.y});
    Vec2 q{std::fabs(p.x) - half.x + radius, std::fabs(p.y) - half.y + radius};
    return Length(Vec2{std::max(q.x, 0.0f), std::max(q.y, 0.0f)}) + std::min(std::max(q.x, q.y), 0.0f) -
           radius;
}

float Polygon(const std::vector<Vec2>& corners, Vec2 p, Vec2 half, float radius) {
    half = half - Vec2{radius, radius};
    float nearest = 1e9f;
    bool inside = false;
    for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
        Vec2 a{corners[i].x * half.x, corners[i].y * half.y}, b{corners[j].x * half.x, corners[j].y * half.y};
        Vec2 edge = b - a, to = p - a;
        float t = Clamp01((to.x * edge.x + to.y * edge.y) / (edge.x * edge.x + edge.y * edge.y));
        nearest = std::min(nearest, Length(to - edge * t));
        if ((a.y > p.y) != (b.y > p.y) && p.x < (b.x - a.x) * (p.y - a.y) / (b.y - a.y) + a.x)
            inside = !inside;
    }
    return (inside ? -nearest : nearest) - radius;
}

/// Corners from -1 to 1; box and circle have none.
const std::map<std::string, std::vector<Vec2>, std::less<>>& Shapes() {
    static const auto* shapes = new std::map<std::string, std::vector<Vec2>, std::less<>>{
        {"box", {}},
        {"circle", {}},
        {"diamond", {{0, -1}, {1, 0}, {0, 1}, {-1, 0}}},
        {"hexagon", {{-.5f, -1}, {.5f, -1}, {1, 0}, {.5f, 1}, {-.5f, 1}, {-1, 0}}},
        {"up", {{0, -1}, {1, 1}, {-1, 1}}},
        {"down", {{-1, -1}, {1, -1}, {0, 1}}},
        {"left", {{-1, 0}, {1, -1}, {1, 1}}},
        {"right", {{1, 0}, {-1, 1}, {-1, -1}}},
        {"check", {{-1, .05f}, {-.68f, -.27f}, {-.3f, .12f}, {.68f, -.82f}, {1, -.5f}, {-.3f, .78f}}},
        {"cross",
         {{-1, -.72f},
          {-.72f, -1},
          {0, -.28f},
          {.72f, -1},
          {1, -.72f},
          {.28f, 0},
          {1, .72f},
          {.72f, 1},
          {0, .28f},
          {-.72f, 1},
          {-1, .72f},
          {-.28f, 0}}},
        {"star",
         {{0, -1},
          {.25f, -.32f},
          {.98f, -.29f},
          {.41f, .15f},
          {.61f, .85f},
          {0, .44f},
          {-.61f, .85f},
          {-.41f, .15f},
          {-.98f, -.29f},
          {-.25f, -.32f}}}};
    return *shapes;
}

struct Layer {
    const std::vector<Vec2>* corners = nullptr;
    Vec4 inset;  ///< left, bottom, right, top
    float radius = 0, width = 0, blur = 0;
    Color from, to, line{0, 0, 0, 0};
};

struct Drawn {
    std::string name;
    Vec2 size;
    Vec4 border;
    std::vector<Layer> layers;
};

Picture Draw(const Drawn& sprite, float scale) {
    Picture picture;
    picture.width = static_cast<int>(std::lround(sprite.size.x * scale));
    picture.height = static_cast<int>(std::lround(sprite.size.y * scale));
    static std::vector<Vec4>
        pixels;  // multiplied by their alpha; kept, as fresh memory costs more than the drawing
    pixels.assign(static_cast<size_t>(picture.width) * picture.height, {});
    for (auto& layer : sprite.layers) {
        Vec2 half{(sprite.size.x - layer.inset.x - layer.inset.z) / 2,
                  (sprite.size.y - layer.inset.y - layer.inset.w) / 2};
        Vec2 center{layer.inset.x + half.x, layer.inset.w + half.y};
        auto shade = [&](Vec2 p) -> Vec4 {
            float edge = layer.corners->empty() ? RoundBox(p, half, layer.radius)
                                                : Polygon(*layer.corners, p, half, layer.radius);
            float cover =
                layer.blur > 0 ? Clamp01(.5f - edge / (2 * layer.blur)) : Clamp01(.5f - edge * scale);
            if (cover <= 0) return {};
            if (layer.blur > 0) cover = cover * cover * (3 - 2 * cover);
            float t = Clamp01((p.y + half.y) / (2 * half.y));
            float line = layer.width > 0 ? Clamp01(.5f + (edge + layer.width) * scale) * layer.line.a : 0;
            float fill = Lerp(layer.from.a, layer.to.a, t) * (1 - line) * cover;
            line *= cover;
            return {Lerp(layer.from.r, layer.to.r, t) * fill + layer.line.r * line,
                    Lerp(layer.from.g, layer.to.g, t) * fill + layer.line.g * line,
                    Lerp(layer.from.b, layer.to.b, t) * fill + layer.line.b * line, fill + line};
        };
        // The middle of a box looks the same all along a row.
        float rim = std::max({std::min(layer.radius, std::min(half.x, half.y)), layer.width, layer.blur}) + 1;
        float same = layer.corners->empty() ? half.x - rim : -1;
        for (int y = 0; y < picture.height; y++) {
            float py = (static_cast<float>(y) + .5f) / scale - center.y;
            Vec4 middle = shade({0, py});
            for (int x = 0; x < picture.width; x++) {
                float px = (static_cast<float>(x) + .5f) / scale - center.x;
                Vec4 over = std::fabs(px) < same ? middle : shade({px, py});
                Vec4& under = pixels[static_cast<size_t>(y) * picture.width + x];
                float rest = 1 - over.w;
                under = {over.x + under.x * rest, over.y + under.y * rest, over.z + under.z * rest,
                         over.w + under.w * rest};
            }
        }
    }
    // Clear pixels lend their colour to smoothed edges.
    Color clear = sprite.layers.empty() ? Color{} : sprite.layers[0].from;
    picture.pixels.resize(pixels.size() * 4);
    uint8_t* to = picture.pixels.data();
    for (const Vec4& p : pixels) {
        Vec4 c = p.w > 0 ? Vec4{p.x / p.w, p.y / p.w, p.z / p.w, p.w} : Vec4{clear.r, clear.g, clear.b, 0};
        for (float v : {c.x, c.y, c.z, c.w}) *to++ = static_cast<uint8_t>(Clamp01(v) * 255 + .5f);
    }
    return picture;
}

}  // namespace

std::map<std::string, std::function<SpritePtr()>, std::less<>> ReadSpriteSheet(
    const std::string& file, std::vector<ContentError>& errors) {
    std::map<std::string, std::function<SpritePtr()>, std::less<>> made;
    std::string text;
    pugi::xml_document xml;
    size_t folder = file.rfind("content/");
    std::string shown = folder == std::string::npos ? file : file.substr(folder);
    auto wrong = [&](ptrdiff_t offset, const std::string& what) {
        errors.push_back({shown, LineAt(text, offset), what});
    };
    if (!Files::Read(file, text)) {
        wrong(0, "the file can't be read");
        return made;
    }
    auto result = xml.load_buffer(text.data(), text.size());
    if (!result) {
        wrong(result.offset, std::string("no valid XML: ") + result.description());
        return made;
    }
    auto numbers = [&](pugi::xml_node node, const char* name, float* to, int count) {
        auto a = node.attribute(name);
        if (a && !ReadFloats(a.value(), to, count))
            wrong(node.offset_debug(), std::string(name) + "=\"" + a.value() + "\" should be " +
                                           std::to_string(count) + " numbers");
        return static_cast<bool>(a);
    };
    auto color = [&](pugi::xml_node node, const char* name, Color& to) {
        auto a = node.attribute(name);
        if (!a) return false;
        if (!KindOf<Color>().read(&to, Loader::FillIn(a.value())))
            wrong(node.offset_debug(), std::string(name) + "=\"" + a.value() + "\" is no colour");
        return true;
    };

    const float scale = xml.document_element().attribute("scale").as_float(2);
    std::deque<Drawn> all;
    for (pugi::xml_node node : xml.document_element().children("name"))  // another picture's second name
        made[node.attribute("of").value()] = [is = std::string(node.attribute("is").value())] {
            return Assets::GetSprite(is);
        };
    for (pugi::xml_node node : xml.document_element().children("sprite")) {
        Drawn& sprite = all.emplace_back();
        sprite.name = node.attribute("name").value();
        numbers(node, "size", &sprite.size.x, 2);
        if (float b = 0; node.attribute("border") && ReadFloats(node.attribute("border").value(), &b, 1))
            sprite.border = {b, b, b, b};
        else
            numbers(node, "border", &sprite.border.x, 4);
        if (sprite.name.empty() || sprite.size.x < 1 || sprite.size.y < 1 || sprite.size.x > 1024 ||
            sprite.size.y > 1024) {
            wrong(node.offset_debug(), "a sprite needs a name and a size of 1 to 1024");
            all.pop_back();
            continue;
        }
        for (pugi::xml_node shape : node.children()) {
            Layer& layer = sprite.layers.emplace_back();
            auto known = Shapes().find(shape.name());
            if (known == Shapes().end()) {
                std::vector<std::string> names;
                for (auto& [name, corners] : Shapes()) names.push_back(name);
                wrong(shape.offset_debug(), "there is no shape <" + std::string(shape.name()) + ">" +
                                                DidYouMean(shape.name(), names));
                known = Shapes().begin();
            }
            layer.corners = &known->second;
            if (float i = 0; shape.attribute("inset") && ReadFloats(shape.attribute("inset").value(), &i, 1))
                layer.inset = {i, i, i, i};
            else
                numbers(shape, "inset", &layer.inset.x, 4);
            if (known->first == "circle") layer.radius = 1e6f;  // as round as it goes
            numbers(shape, "radius", &layer.radius, 1);
            numbers(shape, "width", &layer.width, 1);
            numbers(shape, "blur", &layer.blur, 1);
            if (!color(shape, "fill", layer.from)) layer.from = {1, 1, 1, 0};
            layer.to = layer.from;
            color(shape, "to", layer.to);
            if (color(shape, "line", layer.line) && layer.width == 0) layer.width = 2;
        }
    }

    for (auto& s : all)
        made.emplace(s.name, [s, scale] {
            auto sprite = std::make_shared<Sprite>();
            sprite->name = s.name;
            sprite->texture = Texture::Make(s.name, Draw(s, scale));
            sprite->part = {0, 0, 1, 1};
            sprite->size = s.size;
            sprite->border = s.border;
            return sprite;
        });
    for (pugi::xml_node node : xml.document_element().children("portrait")) {
        Portrait portrait;
        portrait.of = node.attribute("of").value();
        numbers(node, "at", &portrait.at.x, 3);
        numbers(node, "span", &portrait.span, 1);
        if (!color(node, "back", portrait.back)) portrait.back = Color::Clear;
        std::string name = node.attribute("name").value();
        made.emplace(name, [name, portrait] { return portrait.MakeSprite(name); });
    }
    // An icon under a name of its own.
    for (pugi::xml_node node : xml.document_element().children("icon")) {
        Color c;
        color(node, "color", c);
        char tint[8];
        std::snprintf(tint, sizeof tint, "#%02X%02X%02X", RoundToInt(c.r * 255.0), RoundToInt(c.g * 255.0),
                      RoundToInt(c.b * 255.0));
        std::string name = node.attribute("name").value(),
                    icon = "icon:" + std::string(node.attribute("of").value()) + tint;
        if (name.empty() || !IconSprite(icon))
            wrong(node.offset_debug(), "an icon needs a name, and the name of a glyph in of=\"...\"");
        else
            made.emplace(name, [name, icon] {
                auto sprite = std::make_shared<Sprite>(*IconSprite(icon));
                sprite->name = name;
                return sprite;
            });
    }
    return made;
}

}  // namespace engine
