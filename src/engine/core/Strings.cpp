/*
 * Turns numbers into text and back, converts between UTF-8 and UTF-16, and holds small text
 * helpers. Numbers that need rounding pass through DecimalOf, whose digits General and Fixed then
 * lay out. UTF-8 is read through NextCodePoint, which turns broken bytes into U+FFFD and moves on,
 * so loops over it end. Lengths and positions in TextLength and TextPart count UTF-16 units, not
 * bytes.
 */
#include "engine/core/Strings.h"

#include <charconv>
#include <climits>
#include "engine/core/Digits.h"

namespace engine {

namespace {

/// The first digit stands for 10 to the power of `exponent`.
struct Decimal {
    // Digits alone, without sign or point: 1234.5 at seven digits is "1234500" with exponent 3.
    std::string number;
    int exponent = 0;
};

/// The size of a finite value, rounded to so many digits.
Decimal DecimalOf(double value, int digits) {
    char buffer[40];
    // Scientific precision counts the digits after the point, hence one less than asked for.
    char* end =
        std::to_chars(buffer, std::end(buffer), std::fabs(value), std::chars_format::scientific, digits - 1)
            .ptr;
    char* e = std::find(buffer, end, 'e');  // d.ddddde+xx
    Decimal decimal{std::string(buffer, e)};
    std::erase(decimal.number, '.');
    // Begins at the exponent's sign, as in "+03"; ParseInt takes the plus off.
    ParseInt({e + 1, end}, decimal.exponent);
    return decimal;
}

}  // namespace

static std::string General(double value, int digits) {
    if (std::isnan(value)) return "NaN";
    if (std::isinf(value)) return value < 0 ? "-Infinity" : "Infinity";
    constexpr double kPlain = 1e6;
    // The limit keeps the cast within int. Zero ends here too, and minus zero comes out as "0".
    if (std::fabs(value) < kPlain && value == std::trunc(value))
        return std::to_string(static_cast<int>(value));
    auto [number, exponent] = DecimalOf(value, digits);
    while (number.size() > 1 && number.back() == '0') number.pop_back();
    std::string out = value < 0 ? "-" : "";
    // Very small or large values get an exponent of at least two digits: 0.00001 becomes "1E-05",
    // and 15000000 at seven digits "1.5E+07".
    if (exponent < -4 || exponent >= digits) {
        out += number[0];
        if (number.size() > 1) out += "." + number.substr(1);
        out += exponent < 0 ? "E-" : "E+";
        int size = std::abs(exponent);
        if (size < 10) out += '0';
        return out + std::to_string(size);
    }
    // 0.00123 has exponent -3, so two zeros go between the point and "123".
    if (exponent < 0) return out + "0." + std::string(static_cast<size_t>(-exponent - 1), '0') + number;
    size_t whole = static_cast<size_t>(exponent) + 1;
    // Puts back zeros that were trimmed before the point: 2500000 is "25" with exponent 6, so five
    // are added.
    if (number.size() <= whole) return out + number + std::string(whole - number.size(), '0');
    return out + number.substr(0, whole) + "." + number.substr(whole);
}

std::string NumberText(float value) {
    // The shortest text that reads as the value is also the one rounded to seven digits when it has no more
    // of them, in this range. It is found many times faster, which saves of thousands of records feel.
    if (const float size = std::fabs(value); size >= 1e-3f && size < 1e6f) {
        char text[24];
        char* end = std::to_chars(text, std::end(text), value, std::chars_format::fixed).ptr;
        // Eight characters hold at most seven digits and a point. A longer text, even if only the
        // minus sign makes it so, takes the slower way below.
        if (constexpr int kSevenAndPoint = 8; end - text <= kSevenAndPoint) return {text, end};
    }
    return General(value, 7);
}
std::string NumberText(double value) { return General(value, 15); }

// Rounds the decimal digits that the value shows, halves away from zero.
static std::string Fixed(double value, int digits, int decimals) {
    if (std::isnan(value) || std::isinf(value)) return General(value, digits);
    // Rounding works on these digits, not on the binary value: 2.675 as a double lies just below
    // the half, yet gives "2.68" at two decimals.
    auto [number, exponent] = DecimalOf(value, digits);
    // The number is 0.NUMBER x 10^(exponent+1); cut it after `decimals` decimals.
    int keep = exponent + 1 + decimals;
    // The first digit lies at least two places past the last decimal kept, so the result is zero:
    // 0.001 at one decimal gives -1.
    if (keep < 0) number = "0", keep = 0;
    // With keep 0 no digit stays, but the first can still round up: 0.06 at one decimal becomes
    // "1", then "01", then "0.1".
    bool up = keep < static_cast<int>(number.size()) && number[static_cast<size_t>(keep)] >= '5';
    number.resize(static_cast<size_t>(keep), '0');
    if (up) {
        // Carries through the nines. If all were nines a new digit goes in front: 9.99 at one
        // decimal goes from "99" to "100", so "10.0".
        size_t i = number.size();
        while (i > 0 && number[i - 1] == '9') number[--i] = '0';
        if (i > 0)
            number[i - 1]++;
        else
            number.insert(number.begin(), '1');
    }
    while (static_cast<int>(number.size()) <= decimals) number.insert(number.begin(), '0');
    // A value rounded away to nothing loses its minus: -0.04 at one decimal is "0.0".
    bool zero = number.find_first_not_of('0') == std::string::npos;
    if (decimals > 0) number.insert(number.size() - static_cast<size_t>(decimals), ".");
    return (value < 0 && !zero ? "-" : "") + number;
}

std::string FixedText(float value, int decimals) { return Fixed(value, 7, decimals); }
std::string FixedText(double value, int decimals) { return Fixed(value, 15, decimals); }

// Casting a double that does not fit an int is undefined, so such values stop at the nearest limit
// and NaN gives 0.
int ToInt(double value) {
    if (std::isnan(value)) return 0;
    if (value >= INT_MAX) return INT_MAX;
    if (value <= INT_MIN) return INT_MIN;
    return static_cast<int>(value);
}
// In the default rounding mode halves go to the even neighbour: 2.5 gives 2, 3.5 gives 4.
int RoundToInt(double value) { return ToInt(std::nearbyint(value)); }

template <class T>
static bool ParseNumber(std::string_view text, T& value) {
    text = Trim(text);
    // The plus stays before a minus, so "+-5" is not turned into "-5".
    if (text.size() > 1 && text[0] == '+' && text[1] != '-') text.remove_prefix(1);
    return ParseDigits(text, value);
}
bool ParseInt(std::string_view text, int& value) { return ParseNumber(text, value); }
bool ParseInt64(std::string_view text, int64_t& value) { return ParseNumber(text, value); }
bool ParseFloat(std::string_view text, float& value) { return ParseNumber(text, value); }
bool ParseDouble(std::string_view text, double& value) { return ParseNumber(text, value); }

// Needs i < s.size(). Moves i past one whole character, or past a single byte when the sequence is
// broken, so that the bytes after it are looked at afresh.
uint32_t NextCodePoint(std::string_view s, size_t& i) {
    auto byte = [&](size_t k) { return static_cast<unsigned char>(s[k]); };
    unsigned char first = byte(i);
    // The number of bytes that follow the first; -1 for a byte that cannot start a character, such
    // as 0x80..0xC1.
    int more = first < 0x80                    ? 0
               : first >= 0xF0 && first < 0xF5 ? 3
               : first >= 0xE0 && first < 0xF0 ? 2
               : first >= 0xC2 && first < 0xE0 ? 1
                                               : -1;
    if (more <= 0) {
        i++;
        return more == 0 ? first : 0xFFFD;
    }
    // Keeps the payload bits of the first byte: five, four or three of them for one, two or three
    // more bytes.
    uint32_t code = first & (0x3F >> more);
    for (int k = 1; k <= more; k++) {
        if (i + static_cast<size_t>(k) >= s.size() || (byte(i + static_cast<size_t>(k)) & 0xC0) != 0x80) {
            i++;
            return 0xFFFD;
        }
        code = code << 6 | (byte(i + static_cast<size_t>(k)) & 0x3F);
    }
    static const uint32_t least[] = {0, 0x80, 0x800, 0x10000};
    // Refuses codes written longer than needed, codes past the end of Unicode and halves of
    // surrogate pairs. E0 80 80 would give 0, below the least 0x800 for three bytes.
    if (code < least[more] || code > 0x10FFFF || (code >= 0xD800 && code < 0xE000)) {
        i++;
        return 0xFFFD;
    }
    i += static_cast<size_t>(more) + 1;
    return code;
}

// Does not check the code; ToUtf8 replaces lone surrogates before it calls this. 0xE9 becomes C3
// A9.
void AppendUtf8(std::string& to, uint32_t c) {
    if (c < 0x80)
        to += static_cast<char>(c);
    else if (c < 0x800) {
        to += static_cast<char>(0xC0 | c >> 6);
        to += static_cast<char>(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        to += static_cast<char>(0xE0 | c >> 12);
        to += static_cast<char>(0x80 | (c >> 6 & 0x3F));
        to += static_cast<char>(0x80 | (c & 0x3F));
    } else {
        to += static_cast<char>(0xF0 | c >> 18);
        to += static_cast<char>(0x80 | (c >> 12 & 0x3F));
        to += static_cast<char>(0x80 | (c >> 6 & 0x3F));
        to += static_cast<char>(0x80 | (c & 0x3F));
    }
}

int TextLength(std::string_view s) {
    int length = 0;
    for (size_t i = 0; i < s.size();) length += NextCodePoint(s, i) >= 0x10000 ? 2 : 1;
    return length;
}

std::string TextPart(std::string_view s, int start, int count) {
    // Wider than int, so a huge count that means "to the end" cannot overflow the sum.
    int64_t end = int64_t{start} + count, at = 0;
    std::string part;
    for (size_t i = 0; i < s.size() && at < end;) {
        size_t from = i;
        int units = NextCodePoint(s, i) >= 0x10000 ? 2 : 1;
        // A character of two units that either edge would cut is left out whole. The source bytes
        // are copied, so broken ones stay as they were.
        if (at >= start && at + units <= end) part.append(s.substr(from, i - from));
        at += units;
    }
    return part;
}

std::u16string ToUtf16(std::string_view s) {
    std::u16string out;
    for (size_t i = 0; i < s.size();) {
        uint32_t c = NextCodePoint(s, i);
        // Codes from 0x10000 on need a pair: 0x1F600 leaves 0xF600, which splits into D83D and
        // DE00.
        if (c >= 0x10000) {
            out += static_cast<char16_t>(0xD800 + ((c - 0x10000) >> 10));
            out += static_cast<char16_t>(0xDC00 + ((c - 0x10000) & 0x3FF));
        } else {
            out += static_cast<char16_t>(c);
        }
    }
    return out;
}

std::string ToUtf8(std::u16string_view s) {
    std::string out;
    for (size_t i = 0; i < s.size(); i++) {
        uint32_t c = s[i];
        // Joins a high half with the low half after it, and ++i uses that one up. A half without
        // its partner becomes U+FFFD.
        if (c >= 0xD800 && c < 0xDC00 && i + 1 < s.size() && s[i + 1] >= 0xDC00 && s[i + 1] < 0xE000)
            c = 0x10000 + ((c - 0xD800) << 10) + (s[++i] - 0xDC00u);
        else if (c >= 0xD800 && c < 0xE000)
            c = 0xFFFD;
        AppendUtf8(out, c);
    }
    return out;
}

std::vector<std::string> Split(std::string_view text, char separator) {
    std::vector<std::string> parts;
    size_t from = 0;
    while (true) {
        size_t at = text.find(separator, from);
        // At the last part `at` is npos, and substr cuts the huge length at the end of the text.
        // Empty parts are kept: "a," gives "a" and "", and an empty text gives one empty part.
        parts.emplace_back(text.substr(from, at - from));
        if (at == std::string_view::npos) return parts;
        from = at + 1;
    }
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string out;
    for (size_t i = 0; i < parts.size(); i++) {
        if (i) out += separator;
        out += parts[i];
    }
    return out;
}

// The result is a view into the caller's text and lives no longer than that.
std::string_view Trim(std::string_view text) {
    const char* blanks = " \t\r\n";
    size_t from = text.find_first_not_of(blanks);
    if (from == std::string_view::npos) return {};
    return text.substr(from, text.find_last_not_of(blanks) - from + 1);
}

std::string Replace(std::string text, std::string_view what, std::string_view with) {
    // An empty `what` is found at every place, so the loop would never end.
    if (what.empty()) return text;
    // Goes on behind the inserted text, so "a" can be replaced by "aa" without end trouble.
    for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += with.size())
        text.replace(at, what.size(), with);
    return text;
}
std::string Lower(std::string text) {
    for (char& c : text)
        if (c >= 'A' && c <= 'Z') c += 'a' - 'A';
    return text;
}
std::string ToHex(std::string_view bytes) {
    std::string hex;
    // Unsigned, since a negative char would shift to a negative index.
    for (unsigned char b : bytes) {
        hex += "0123456789abcdef"[b >> 4];
        hex += "0123456789abcdef"[b & 15];
    }
    return hex;
}
int LineAt(std::string_view text, std::ptrdiff_t offset) {
    auto end = text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, static_cast<std::ptrdiff_t>(text.size()));
    return 1 + static_cast<int>(std::count(text.begin(), end, '\n'));
}

}  // namespace engine
