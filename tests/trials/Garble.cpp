/*
 * Spoils texts in several degrees, from broken bytes to JSON that still parses but holds wild
 * values. Chance is drawn from the text itself, so the same text is spoiled the same way each time
 * and a failure can be repeated. The two that work on JSON fall back on plain number swapping when
 * the text is no JSON object.
 */
#include "trials/Garble.h"

#include <random>

#include "data/base/JsonValue.h"

namespace {

// The standard fixes the numbers of this generator, and the callers use them directly with a
// remainder, so a seed gives the same row with every library.
std::mt19937 ChanceOf(const std::string& text) {
    std::seed_seq seed(text.begin(), text.end());
    return std::mt19937(seed);
}

JsonValue Reshaped(const JsonValue& value, std::mt19937& chance, int depth) {
    constexpr Array kStrangers{"null", "[]", "{}", "\"\"", "\"x\"", "-1", "2147483647", "1e30", "[[7]]"};
    const bool nests = value.IsObject() || value.IsList();
    // The outermost value, at depth 0, is kept, so the result stays an object. Below it a list or
    // object is replaced one time in eight, a plain value one time in three.
    if (depth > 0 && chance() % (nests ? 8 : 3) == 0)
        return JsonValue::Parse(kStrangers[chance() % kStrangers.size()]);
    if (!nests) return value;
    JsonValue copy = value.IsList() ? JsonValue::List() : JsonValue::Object();
    for (const JsonValue& item : value.Items()) copy.Add(Reshaped(item, chance, depth + 1));
    // "status" is kept at every depth, so the answer still reports the same result.
    for (auto& [name, member] : value.Members())
        copy.Set(name, name == "status" ? member : Reshaped(member, chance, depth + 1));
    return copy;
}

/// Value by value, so that the whole stays JSON.
JsonValue WithWildNumbers(const JsonValue& value, std::mt19937& chance) {
    if (!value.IsObject() && !value.IsList()) {
        const std::string text = value.ToString();
        // Text such as 1.5 can turn into 1.-1, which does not parse; the old value then stays.
        const JsonValue wild = JsonValue::Parse(Garble::WildNumbers(text));
        // Numbers need a further chance of one in three, as WildNumbers replaces a text that is
        // all digits each time.
        return wild && (text.starts_with('"') || chance() % 3 == 0) ? wild : value;
    }
    JsonValue copy = value.IsList() ? JsonValue::List() : JsonValue::Object();
    for (const JsonValue& item : value.Items()) copy.Add(WithWildNumbers(item, chance));
    for (auto& [name, member] : value.Members())
        copy.Set(name, name == "status" ? member : WithWildNumbers(member, chance));
    return copy;
}

}  // namespace

std::string Garble::CutShort(const std::string& text) { return text.substr(0, text.size() / 2); }

std::string Garble::WithNoise(const std::string& text) {
    std::mt19937 chance = ChanceOf(text);
    // An empty text becomes "?", or the remainder below would divide by zero.
    std::string noisy = text.empty() ? "?" : text;
    // A tenth of the length and one more: 25 bytes get 3 hits, which may fall on the same place.
    for (size_t left = noisy.size() / 10 + 1; left > 0; left--)
        noisy[chance() % noisy.size()] = static_cast<char>(chance());
    return noisy;
}

// Works on whole runs of digits: in "30_5" the 30 and the 5 are each replaced one time in three. A
// minus sign in front is not part of the run.
std::string Garble::WildNumbers(const std::string& text) {
    constexpr Array kWild{"0", "-1", "77", "9999", "2147483647", "-2147483648"};
    std::mt19937 chance = ChanceOf(text);
    std::string wild;
    for (size_t at = 0; at < text.size();) {
        const size_t end = std::min(text.find_first_not_of("0123456789", at), text.size());
        if (end == at)
            wild += text[at];
        else
            wild += chance() % 3 == 0 || end - at == text.size() ? kWild[chance() % kWild.size()]
                                                                 : text.substr(at, end - at);
        // Goes past the run, or past one character when there was none, so the loop comes to its
        // end.
        at = std::max(end, at + 1);
    }
    return wild;
}

std::string Garble::OtherShapes(const std::string& text) {
    const JsonValue json = JsonValue::Parse(text);
    std::mt19937 chance = ChanceOf(text);
    return json.IsObject() ? Reshaped(json, chance, 0).ToString() : WildNumbers(text);
}

std::string Garble::WildSuccess(const std::string& text) {
    const JsonValue json = JsonValue::Parse(text);
    std::mt19937 chance = ChanceOf(text);
    return json.IsObject() ? WithWildNumbers(json, chance).ToString() : WildNumbers(text);
}
