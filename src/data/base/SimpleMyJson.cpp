/*
 * Reads JSON leniently into a tree of nodes, finds nodes by path and writes them back as JSON or
 * as PHP array text, in one line or indented. Parse creates a ScanObj whose `seed` is the reading
 * position that the nodes share: ScanFirst picks the kind of node from one character, and the
 * node's Scan reads on and leaves `seed` just behind its value. Containers collect their children
 * on the common stacks `items` and `members` and take them off when they end. An operation that a
 * kind of node does not provide ends in Unable.
 */
#include "data/base/SimpleMyJson.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "engine/core/Digits.h"
#include "engine/core/Strings.h"

namespace KXOrvelPlugin {

namespace {

// Scanning calls itself for nested containers, so this bounds the stack; the 501st level throws.
constexpr int kMostDepth = 500;

[[noreturn]] void Unable() { throw JsonError("this kind of JSON value has no such operation"); }

bool IsBlank(char c) { return c == ' ' || c == '\t' || c == '\n' || c == '\r'; }

/// Goes one container deeper for as long as it lives.
struct Deeper {
    SimpleMyJson::ScanObj& scan;
    explicit Deeper(SimpleMyJson::ScanObj& s) : scan(s) {
        // When this throws, the destructor does not run and `depth` stays raised. That has no
        // effect, since the exception ends the parse that the ScanObj belongs to.
        if (++scan.depth > kMostDepth) throw JsonError("too many containers in each other");
    }
    ~Deeper() { scan.depth--; }
};

// ---- Paths

/// Reads "[...]" from its "[" on: a quoted key, what a bracket inside holds, or the plain text.
std::string BracketKey(std::string_view path, size_t& at) {
    // On return `at` is behind the matching "]". [3] gives 3, ["a.b"] gives a.b, and [[x]] gives
    // x, as what stands inside wins over the plain text.
    size_t start = ++at;
    std::optional<std::string> key;
    for (; at < path.size(); at++) {
        if (path[at] == '[') {
            key = BracketKey(path, at);
            // The inner call has already stepped behind its "]", and the loop is about to step
            // once more.
            at--;
        } else if (path[at] == '"') {
            size_t end = path.find('"', at + 1);
            if (end == path.npos) break;
            key = path.substr(at + 1, end - at - 1);
            at = end;
        } else if (path[at] == ']') {
            std::string plain(path.substr(start, at - start));
            at++;
            return key ? *key : plain;
        }
    }
    throw JsonError("a path has an open bracket: " + std::string(path));
}

/// Takes the first key off an object's path.
std::string FirstKey(std::string_view& path) {
    // Shortens the caller's path: a.b[0] gives a and leaves .b[0], the next call gives b and
    // leaves [0]. Dots in a key need quotes or brackets around it.
    std::string_view whole = path;
    while (!path.empty() && (path[0] == '.' || IsBlank(path[0]))) path.remove_prefix(1);
    if (path.empty()) throw JsonError("a path holds no key: " + std::string(whole));
    std::string key;
    size_t end = 0;
    if (path[0] == '[') {
        key = BracketKey(path, end);
    } else if (path[0] == '"') {
        size_t quote = path.find('"', 1);
        if (quote == path.npos) throw JsonError("a path has an open quote: " + std::string(whole));
        key = path.substr(1, quote - 1);
        end = quote + 1;
    } else {
        // Searching from 1 suffices, since the first character is known to be neither a dot nor a
        // bracket, and the key cannot come out empty.
        end = std::min(path.find_first_of("[.", 1), path.size());
        key = path.substr(0, end);
    }
    path.remove_prefix(end);
    return key;
}

/// The first '"' or `other` from `at` on; the text's end when there is none.
size_t FindQuoteOr(char other, std::string_view text, size_t at) {
    while (at < text.size() && text[at] != '"' && text[at] != other) at++;
    return at;
}

// ---- Reading

/// The texts true, false and null in any letter case.
bool IsWord(std::string_view text, std::string_view word) {
    // Setting bit 0x20 turns upper case into lower case, so `word` itself has to be given in lower
    // case.
    return text.size() == word.size() &&
           std::equal(text.begin(), text.end(), word.begin(), [](char a, char b) { return (a | 0x20) == b; });
}

double ReadNumber(std::string_view text) {
    // Most numbers are short and whole.
    if (int whole = 0; engine::ParseDigits(text, whole)) return whole;
    double value;
    if (!engine::ParseDouble(text, value)) throw JsonError("no number: " + std::string(text));
    return value;
}

bool IsWordCharacter(uint32_t c) {
    return c >= 0x80 || (c >= '0' && c <= '9') || ((c | 0x20) >= 'a' && (c | 0x20) <= 'z') || c == '_';
}

/// Whether "\u" and four word characters stand at `at`; they must then be a number.
bool CodeAt(std::string_view text, size_t at, uint32_t& code) {
    if (text.substr(at, 2) != "\\u") return false;
    size_t end = at + 2;
    for (int i = 0; i < 4; i++)
        if (end >= text.size() || !IsWordCharacter(engine::NextCodePoint(text, end))) return false;
    if (!engine::ParseHex(text.substr(at + 2, end - at - 2), code))
        throw JsonError("no character code: " + std::string(text.substr(at, end - at)));
    return true;
}

std::string DecodeCodes(std::string_view text) {
    std::string decoded;
    for (size_t at = 0; at < text.size();) {
        uint32_t code, second;
        if (!CodeAt(text, at, code)) {
            decoded += text[at++];
            continue;
        }
        // A code is six bytes long: the backslash, the u and four hexadecimal digits.
        at += 6;
        // Characters beyond 16 bits are written as a pair.
        if (code >= 0xD800 && code < 0xDC00 && CodeAt(text, at, second) && second >= 0xDC00 &&
            second < 0xE000) {
            code = 0x10000 + ((code - 0xD800) << 10) + (second - 0xDC00);
            at += 6;
        }
        // Half a pair has no character of its own and becomes U+FFFD. A code after it that does
        // not complete the pair is not consumed and gets decoded in the next round.
        engine::AppendUtf8(decoded, code >= 0xD800 && code < 0xE000 ? 0xFFFD : code);
    }
    return decoded;
}

// `seed` must be on a character that is not blank: for a blank, ScanFirst gives no node and the
// next line would call through null. The callers skip blanks first.
SimpleMyJson::Node ScanValue(SimpleMyJson::ScanObj& scan) {
    SimpleMyJson::Node node = SimpleMyJson::ScanFirst(scan.json[scan.seed]);
    node->Scan(scan);
    return node;
}

// ---- Writing

void WriteText(std::string& sb, std::string_view text) {
    sb += '"';
    // Copies the stretches between special characters whole and puts a backslash before each quote
    // or backslash.
    for (size_t start = 0;;) {
        size_t special = FindQuoteOr('\\', text, start);
        sb.append(text, start, special - start);
        if (special == text.size()) break;
        sb += '\\';
        sb += text[special];
        start = special + 1;
    }
    sb += '"';
}

// `after` brings the closing quote together with the separator, which is why the `key` texts in
// Style begin with a quote.
void WriteKey(std::string& sb, const std::string& key, std::string_view after) {
    sb += '"';
    sb += key;
    sb += after;
}

struct Style {
    std::string_view open, close, key;
};
constexpr Style kObject{"{", "}", "\":"}, kArray{"[", "]", ""}, kPhp{"Array(", ")", "\"=>"};

/// `spaces` below 0: all in one line.
template <class List, class Write>
void WriteContainer(std::string& sb, const List& list, const Style& style, int spaces, const Write& write) {
    // At 0 there are line breaks but no indentation. The closing bracket stands as deep as the
    // items, so [1,[2]] from 0 puts both the 2 and the inner "]" behind four spaces.
    sb += style.open;
    if (spaces >= 0) sb += '\n';
    bool first = true;
    for (const auto& item : list) {
        if (!first) sb += spaces < 0 ? "," : ",\n";
        first = false;
        if (spaces > 0) sb.append(static_cast<size_t>(spaces), ' ');
        write(item);
    }
    // An empty container has had its one line break after the opening bracket already.
    if (spaces >= 0 && !first) sb += '\n';
    if (spaces > 0) sb.append(static_cast<size_t>(spaces), ' ');
    sb += style.close;
}

const SimpleMyJson::IJsonNode& Child(const SimpleMyJson::Node& node) {
    // An empty node is written as null. One shared null node, made on first use, stands in for it,
    // so the writers need no case of their own.
    static const SimpleMyJson::Node null = [] {
        auto* made = new SimpleMyJson::JsonNodeValueNumber;
        made->SetNull();
        return SimpleMyJson::Node(made);
    }();
    return node ? *node : *null;
}

/// Reads the next key and its value; false when the object ends instead.
bool ScanMember(SimpleMyJson::ScanObj& scan) {
    std::string_view json = scan.json;
    // On entry `seed` is on the "{" or on the last character of the value before, hence the step
    // ahead of the first look. Whatever is no quote or "}" is skipped, commas included.
    do {
        if (++scan.seed >= json.size()) return false;
        if (json[scan.seed] == '}') {
            scan.seed++;
            return false;
        }
    } while (json[scan.seed] != '"');
    size_t start = scan.seed + 1, end = FindQuoteOr('}', json, start);
    scan.seed = std::min(end + 1, json.size());
    // A "}" before the closing quote ends the object, and the unfinished key is dropped without an
    // error.
    if (end == json.size() || json[end] == '}') return false;
    auto skipped = [](char c) { return c == ':' || c == ',' || IsBlank(c); };
    while (scan.seed < json.size() && skipped(json[scan.seed])) scan.seed++;
    if (scan.seed == json.size()) return false;
    if (json[scan.seed] == '}') {  // the key has no value
        scan.seed++;
        return false;
    }
    SimpleMyJson::Node value = ScanValue(scan);
    // Added only after the value has been read, because objects inside it use the same stack and
    // must find and leave it at their own start.
    scan.members.emplace_back(json.substr(start, end - start), std::move(value));
    // In {"a":1,"b":2} the value ends with `seed` on the comma at 6. It goes back to 5, so that
    // the next call steps onto 6 and finds the quote at 7.
    scan.seed--;  // on the value's last character
    return true;
}

}  // namespace

// ---- Document

SimpleMyJson::Node SimpleMyJson::Parse(const std::string& json) {
    // Whatever goes wrong comes out as a JsonError with the full text in its message and the cause
    // nested, to be had with std::rethrow_if_nested.
    try {
        ScanObj scan{json};
        return Scan(scan);
    } catch (...) {
        std::throw_with_nested(JsonError("parse err:" + json));
    }
}

// Reads the first value and does not look at what follows it. A text of nothing but blanks gives
// an empty node, not an error.
SimpleMyJson::Node SimpleMyJson::Scan(ScanObj& scan) {
    for (scan.seed = 0; scan.seed < scan.json.size(); scan.seed++)
        if (!IsBlank(scan.json[scan.seed])) return ScanValue(scan);
    return nullptr;
}

SimpleMyJson::Node SimpleMyJson::ScanFirst(char c) {
    if (c == '{') return Node(new JsonNodeObject);
    if (c == '[') return Node(new JsonNodeArray);
    if (c == '"') return Node(new JsonNodeValueString);
    if (IsBlank(c)) return nullptr;
    // true, false and null come here too; the number node's Scan tells them apart.
    return Node(new JsonNodeValueNumber);
}

// ---- What a node has unless its kind says otherwise

using Base = SimpleMyJson::IJsonNode;
// An empty path means the node itself. Making a Node from `this` needs a count kept inside the
// node; a separate one would make a second owner.
SimpleMyJson::Node Base::Get(std::string_view path) { return path.empty() ? Node(this) : Node(); }
SimpleMyJson::Node Base::GetArrayItem(int) const { Unable(); }
SimpleMyJson::Node Base::GetDictItem(const std::string&) const { Unable(); }
void Base::AddArrayValue(Node) { Unable(); }
// The typed forms wrap the value in a node and call the Node form, so for a kind without that form
// they end in Unable too.
void Base::AddArrayValue(double v) { AddArrayValue(Node(new JsonNodeValueNumber(v))); }
void Base::AddArrayValue(bool v) { AddArrayValue(Node(new JsonNodeValueNumber(v))); }
void Base::AddArrayValue(const std::string& v) { AddArrayValue(Node(new JsonNodeValueString(v))); }
void Base::SetArrayValue(int, Node) { Unable(); }
void Base::SetArrayValue(int i, double v) { SetArrayValue(i, Node(new JsonNodeValueNumber(v))); }
void Base::SetArrayValue(int i, bool v) { SetArrayValue(i, Node(new JsonNodeValueNumber(v))); }
void Base::SetArrayValue(int i, const std::string& v) { SetArrayValue(i, Node(new JsonNodeValueString(v))); }
void Base::SetDictValue(const std::string&, Node) { Unable(); }
void Base::SetDictValue(const std::string& key, double v) {
    SetDictValue(key, Node(new JsonNodeValueNumber(v)));
}
void Base::SetDictValue(const std::string& key, bool v) {
    SetDictValue(key, Node(new JsonNodeValueNumber(v)));
}
void Base::SetDictValue(const std::string& key, const std::string& v) {
    SetDictValue(key, Node(new JsonNodeValueString(v)));
}
void Base::SetValue(double) { Unable(); }
void Base::SetValue(const std::string&) { Unable(); }
void Base::SetValue(bool) { Unable(); }
double Base::AsDouble() const { Unable(); }
int Base::AsInt() const { Unable(); }
bool Base::AsBool() const { Unable(); }
std::string Base::AsString() const { Unable(); }
SimpleMyJson::JsonNodeArray& Base::AsList() { Unable(); }
SimpleMyJson::JsonNodeObject& Base::asDict() { Unable(); }
bool Base::HaveDictItem(const std::string&) const { Unable(); }
int Base::GetListCount() const { Unable(); }
// Nested nodes append to this one string instead of each building its own.
std::string Base::ToString() const {
    std::string text;
    ConvertToString(text);
    return text;
}

// ---- Numbers

SimpleMyJson::JsonNodeValueNumber::operator int() const { return engine::ToInt(value); }
// Casting a double outside the range is undefined, so it is limited first: -3 and NaN give 0, 5e9
// gives 4294967295, and 2.9 gives 2.
SimpleMyJson::JsonNodeValueNumber::operator unsigned() const {
    return value > 0 ? static_cast<unsigned>(std::min(value, 4294967295.0)) : 0;
}

void SimpleMyJson::JsonNodeValueNumber::ConvertToString(std::string& sb) const {
    if (isNull)
        sb += "null";
    else if (isBool)
        sb += value == 1 ? "true" : "false";
    else {
        char digits[32];
        // Below 1e15 a whole number fits both the double and int64_t exactly, so 5.0 is written 5.
        // The 16 characters allowed below are 15 digits and the point: 0.1 passes,
        // 0.30000000000000004 goes to NumberText.
        bool isWhole = std::fabs(value) < 1e15 && value == std::trunc(value);
        char* end = isWhole ? std::to_chars(digits, std::end(digits), static_cast<int64_t>(value)).ptr
                            : std::to_chars(digits, std::end(digits), value).ptr;
        // The shortest text that reads back is the wanted one when it has at most 15 digits and no exponent.
        if (isWhole || (std::fabs(value) < 1e15 && end - digits <= 16 && std::find(digits, end, 'e') == end))
            sb.append(digits, end);
        else
            sb += engine::NumberText(value);
    }
}

void SimpleMyJson::JsonNodeValueNumber::Scan(ScanObj& scan) {
    std::string_view json = scan.json;
    size_t start = scan.seed, at = start;
    bool broken = false;  // a line break inside is left out
    // A line break does not end the value, so in indented JSON the one before a "]" or "}" lands
    // in the text and is taken out below. The ending character is left for the container to see.
    for (; at < json.size() && json[at] != ' ' && json[at] != ',' && json[at] != ']' && json[at] != '}'; at++)
        broken |= json[at] == '\n';
    scan.seed = at;
    std::string_view text = json.substr(start, at - start);
    // Declared out here because `text` may point into it until the end.
    std::string joined;
    if (broken) {
        joined = text;
        std::erase(joined, '\n');
        text = joined;
    }
    if (IsWord(text, "true"))
        SetBool(true);
    else if (IsWord(text, "false"))
        SetBool(false);
    else if (IsWord(text, "null"))
        SetNull();
    else
        value = ReadNumber(text);
}

double SimpleMyJson::JsonNodeValueNumber::AsDouble() const {
    // Stricter than the conversion operators above, which take `value` whatever the kind.
    if (isBool || isNull) throw JsonError("Value type 不同");
    return value;
}
int SimpleMyJson::JsonNodeValueNumber::AsInt() const { return engine::ToInt(AsDouble()); }
bool SimpleMyJson::JsonNodeValueNumber::AsBool() const {
    // A plain number 1 is no bool here.
    if (!isBool) throw JsonError("Value type 不同");
    return value == 1;
}

// ---- Texts

int SimpleMyJson::JsonNodeValueString::AsInt() const {
    int number;
    // A node that never got a text fails like one whose text is no whole number.
    if (!value || !engine::ParseInt(*value, number))
        throw JsonError(value.value_or("") + " can't parse to int!");
    return number;
}

void SimpleMyJson::JsonNodeValueString::ConvertToString(std::string& sb) const {
    WriteText(sb, value ? *value : std::string_view());
}

void SimpleMyJson::JsonNodeValueString::Scan(ScanObj& scan) {
    std::string_view json = scan.json;
    // From here on the node has a text, even if it stays empty.
    std::string& text = value.emplace();
    bool codes = false;
    for (size_t at = scan.seed + 1;;) {
        size_t special = FindQuoteOr('\\', json, at);
        text.append(json, at, special - at);
        // A text without a closing quote ends with the input and keeps what was read so far.
        if (special == json.size() || json[special] == '"') {
            scan.seed = std::min(special + 1, json.size());
            break;
        }
        if (special + 1 == json.size()) {
            scan.seed = json.size();
            break;
        }
        if (json[special + 1] == 'u') {
            // Codes are copied as they stand and decoded at the end in one go, since two of them
            // may make up one character.
            codes = true;
            text += "\\u";
        } else
            text += json[special + 1];
        at = special + 2;
    }
    if (codes) text = DecodeCodes(text);
}

// ---- Arrays

SimpleMyJson::Node SimpleMyJson::JsonNodeArray::Get(std::string_view path) {
    if (path.empty()) return Node(this);
    // For [1].b the index is 1, and .b is handed on to the item. Anything before the bracket is
    // passed over, and a path without one finds nothing.
    size_t at = path.find('[');
    if (at == path.npos) return nullptr;
    std::string text = BracketKey(path, at);
    int index;
    if (!engine::ParseInt(text, index)) throw JsonError("no index: " + text);
    // An index out of range finds nothing, while one that is no number throws.
    if (index < 0 || index >= GetListCount()) return nullptr;
    const Node& item = (*this)[static_cast<size_t>(index)];
    return item ? item->Get(path.substr(at)) : Node();
}

void SimpleMyJson::JsonNodeArray::Scan(ScanObj& scan) {
    Deeper deeper(scan);
    // Arrays within each other share `items`; what lies from `own` on belongs to this one. In
    // [1,[2,3]] the inner array starts at 1, takes 2 and 3 and cuts the stack back to 1 before the
    // outer one adds it.
    size_t own = scan.items.size();
    for (scan.seed++; scan.seed < scan.json.size();) {
        char c = scan.json[scan.seed];
        if (c == ']') {
            scan.seed++;
            break;
        }
        // Commas count as blanks, so [1,,2] has two items. If the input ends before the "]", the
        // array ends there.
        if (c == ',' || IsBlank(c))
            scan.seed++;
        else
            scan.items.push_back(ScanValue(scan));
    }
    auto first = scan.items.begin() + static_cast<long>(own);
    // The number of items is known by now, so the array gets its storage in one step.
    assign(std::make_move_iterator(first), std::make_move_iterator(scan.items.end()));
    scan.items.resize(own);
}

void SimpleMyJson::JsonNodeArray::ConvertToString(std::string& sb) const {
    WriteContainer(sb, *this, kArray, -1, [&](const Node& item) { Child(item).ConvertToString(sb); });
}
void SimpleMyJson::JsonNodeArray::ConvertToStringPhp(std::string& sb) const {
    WriteContainer(sb, *this, kPhp, -1, [&](const Node& item) { Child(item).ConvertToStringPhp(sb); });
}
void SimpleMyJson::JsonNodeArray::ConvertToStringWithFormat(std::string& sb, int spacesub) const {
    WriteContainer(sb, *this, kArray, spacesub,
                   [&](const Node& item) { Child(item).ConvertToStringWithFormat(sb, spacesub + 4); });
}
void SimpleMyJson::JsonNodeArray::ConvertToStringPhpWithFormat(std::string& sb, int spacesub) const {
    // The style is the same as for objects; a PHP array without keys just leaves out the key part.
    WriteContainer(sb, *this, kPhp, spacesub,
                   [&](const Node& item) { Child(item).ConvertToStringPhpWithFormat(sb, spacesub + 4); });
}

// ---- Objects

SimpleMyJson::Node SimpleMyJson::JsonNodeObject::Get(std::string_view path) {
    if (path.empty()) return Node(this);
    // FirstKey also shortens `path`, so the next line passes on just the rest. A member read as
    // null is still a node and is found.
    const Node* member = Find(FirstKey(path));
    return member && *member ? (*member)->Get(path) : Node();
}

void SimpleMyJson::JsonNodeObject::Scan(ScanObj& scan) {
    Deeper deeper(scan);
    // The stack is shared as in arrays: objects inside have removed their members by the time
    // ScanMember adds its own.
    size_t own = scan.members.size();
    while (ScanMember(scan)) {
    }
    Reserve(scan.members.size() - own);
    // Members are added in the order of the text. Add refuses a key that is there already, and the
    // whole parse then fails instead of one value replacing the other.
    for (size_t i = own; i < scan.members.size(); i++)
        if (!Add(std::move(scan.members[i].first), std::move(scan.members[i].second)))
            throw JsonError("a key stands twice in an object");
    scan.members.resize(own);
}

void SimpleMyJson::JsonNodeObject::ConvertToString(std::string& sb) const {
    WriteContainer(sb, *this, kObject, -1, [&](const Entry& member) {
        WriteKey(sb, member.first, kObject.key);
        Child(member.second).ConvertToString(sb);
    });
}
void SimpleMyJson::JsonNodeObject::ConvertToStringPhp(std::string& sb) const {
    WriteContainer(sb, *this, kPhp, -1, [&](const Entry& member) {
        WriteKey(sb, member.first, kPhp.key);
        Child(member.second).ConvertToStringPhp(sb);
    });
}
void SimpleMyJson::JsonNodeObject::ConvertToStringWithFormat(std::string& sb, int spacesub) const {
    WriteContainer(sb, *this, kObject, spacesub, [&](const Entry& member) {
        WriteKey(sb, member.first, kObject.key);
        // The value starts on the key's line; the greater depth shows only on the lines that a
        // container inside it begins.
        Child(member.second).ConvertToStringWithFormat(sb, spacesub + 4);
    });
}
void SimpleMyJson::JsonNodeObject::ConvertToStringPhpWithFormat(std::string& sb, int spacesub) const {
    WriteContainer(sb, *this, kPhp, spacesub, [&](const Entry& member) {
        WriteKey(sb, member.first, kPhp.key);
        Child(member.second).ConvertToStringPhpWithFormat(sb, spacesub + 4);
    });
}

}  // namespace KXOrvelPlugin
