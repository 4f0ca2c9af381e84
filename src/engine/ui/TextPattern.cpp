/*
 * Splits texts with places in braces into pieces, fits real texts against the given pieces and
 * builds the answer from the said ones. Cut does the splitting for both, but ReadGiven has to come
 * before ReadSaid, which looks its places up in given_. Fits then stores one slice of the text per
 * given piece, and Fill reads those slices by the same index. So a Found belongs to the pattern
 * that filled it, and the text it was cut from must still be alive.
 */
#include "engine/ui/TextPattern.h"

#include <algorithm>
#include <utility>

#include "engine/core/Strings.h"
#include "engine/ui/NumberForms.h"

namespace engine {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
static bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool IsLetter(char c) { return IsUpper(c) || (c >= 'a' && c <= 'z'); }

// Digits, blanks and two-byte characters such as "é" are passed over, so a text may give no word
// at all. A run of capitals stays together: "HPBar" is one word. Each word is a slice of `text`,
// not a copy, and Key relies on that.
void ForEachWord(std::string_view text, const std::function<void(std::string_view)>& call) {
    constexpr unsigned char kWideFrom = 0xE0;  // first bytes of characters from U+0800 on
    for (size_t at = 0; at < text.size();) {
        size_t end = at + 1;
        if (IsLetter(text[at])) {
            while (end < text.size() && IsLetter(text[end]) &&
                   (!IsUpper(text[end]) || IsUpper(text[end - 1])))
                end++;
            call(text.substr(at, end - at));
        } else if (static_cast<unsigned char>(text[at]) >= kWideFrom) {
            end = at;
            NextCodePoint(text, end);
            call(text.substr(at, end - at));
        } else if (std::string_view("*+%(~/").find(text[at]) != std::string_view::npos) {
            call(text.substr(at, 1));
        }
        at = end;
    }
}

/// How far a number reaches from here: "1,200", "-3.5", "12:30:05"; 0 when there is none.
static size_t NumberLength(std::string_view text) {
    size_t end = !text.empty() && (text[0] == '-' || text[0] == '+') ? 1 : 0;
    if (end >= text.size() || !IsDigit(text[end])) return 0;
    // A mark counts only with a digit right behind it, so "5." gives 1 and leaves the full stop to
    // the fixed text after it.
    const auto joins = [&](size_t at) {
        return (text[at] == ',' || text[at] == '.' || text[at] == ':') && at + 1 < text.size() &&
               IsDigit(text[at + 1]);
    };
    while (end < text.size() && (IsDigit(text[end]) || joins(end))) end++;
    return end;
}

/// The place's name without the number that tells it from another.
static std::string Plain(std::string name) {
    while (!name.empty() && IsDigit(name.back())) name.pop_back();
    return name;
}

// ---- Reading

std::string TextPattern::ReadPlace(std::string_view inside, Piece& place) {
    // Split at the first colon and the first bar: "n:hero|heroes" gives the name "n", one "hero"
    // and many "heroes".
    if (const size_t colon = inside.find(':'); colon != std::string_view::npos) {
        const std::string_view words = inside.substr(colon + 1);
        const size_t bar = words.find('|');
        if (bar == std::string_view::npos) return "a word that counts is written {n:one|many}";
        place.counts = true;
        place.one = words.substr(0, bar);
        place.many = words.substr(bar + 1);
        inside = inside.substr(0, colon);
    }
    place.text = inside;
    // The kind comes from the name without its number, while place.text keeps it: "n2" is a
    // Number, yet PlaceOf tells it from "n". Digits alone, as in "{12}", leave no name and are
    // refused.
    const std::string name = Plain(place.text);
    if (name.empty() || !std::ranges::all_of(name, IsLetter)) return "a place needs a name, as in {n}";
    place.kind = name == "n" ? Piece::Number : name == "name" ? Piece::Name : Piece::Text;
    return place.counts && place.kind != Piece::Number ? "words count by a number, {n}" : "";
}

std::string TextPattern::Cut(std::string_view text, std::vector<Piece>& pieces) {
    // Adds to the last piece if that is fixed, so fixed pieces don't stand side by side and none
    // is empty. FitsFrom can then search for the whole text behind a place.
    const auto fixed = [&]() -> std::string& {
        if (pieces.empty() || pieces.back().kind != Piece::Fixed) pieces.emplace_back();
        return pieces.back().text;
    };
    for (size_t at = 0; at < text.size(); at++) {
        if (text.substr(at).starts_with("\\n")) {
            fixed() += '\n';
            at++;
        } else if (text.substr(at).starts_with("{{")) {
            fixed() += '{';
            at++;
        } else if (text[at] != '{') {
            fixed() += text[at];
        } else {
            const size_t end = text.find('}', at);
            if (end == std::string_view::npos) return "a { without its }; a brace itself is written {{";
            Piece place;
            if (std::string wrong = ReadPlace(text.substr(at + 1, end - at - 1), place); !wrong.empty())
                return wrong;
            pieces.push_back(std::move(place));
            at = end;
        }
    }
    return "";
}

std::string TextPattern::ReadGiven(std::string_view text) {
    std::string wrong = Cut(text, given_);
    for (size_t i = 0; wrong.empty() && i < given_.size(); i++) {
        if (given_[i].counts) wrong = "only what is said has words that count";
        // FitsFrom ends a text place at the fixed letters behind it; with another place there it
        // would search for that place's name.
        if (i > 0 && given_[i].kind != Piece::Fixed && given_[i - 1].kind != Piece::Fixed)
            wrong = "two places side by side can't be told apart";
    }
    return wrong;
}

std::string TextPattern::ReadSaid(std::string_view text) {
    std::string wrong = Cut(text, said_);
    for (const Piece& piece : said_)
        if (wrong.empty() && piece.kind != Piece::Fixed && PlaceOf(piece.text) == given_.size())
            wrong = "the given text has no {" + piece.text + "}";
    return wrong;
}

bool TextPattern::IsWhole() const { return given_.size() == 1 && given_[0].kind == Piece::Fixed; }

size_t TextPattern::PlaceOf(const std::string& name) const {
    // Gives given_.size() when no place has the name, which ReadSaid turns into an error.
    return static_cast<size_t>(
        std::ranges::find_if(
            given_, [&](const Piece& piece) { return piece.kind != Piece::Fixed && piece.text == name; }) -
        given_.begin());
}

// Counts bytes, so a character outside ASCII adds more than one.
size_t TextPattern::FixedLetters() const {
    size_t letters = 0;
    for (const Piece& piece : given_)
        if (piece.kind == Piece::Fixed) letters += piece.text.size();
    return letters;
}

std::string TextPattern::Key() const {
    std::string key;
    bool keyIsSure = false;
    for (size_t i = 0; i < given_.size(); i++) {
        if (given_[i].kind != Piece::Fixed) continue;
        const std::string_view text = given_[i].text;
        const auto isText = [&](size_t place) {
            // For the first piece `i - 1` wraps to the largest size_t, which the bound check
            // answers with false. The comparison relies on Name and Text standing after Number in
            // Kind.
            return place < given_.size() && given_[place].kind > Piece::Number;
        };
        ForEachWord(text, [&](std::string_view word) {
            // Beside a place for a text it may run on into that: such a word is taken when there is no other.
            const bool touches = (word.data() == text.data() && isText(i - 1)) ||
                                 (word.data() + word.size() == text.data() + text.size() && isText(i + 1));
            const bool isSure = !touches || !IsLetter(word[0]);
            // A sure word beats an unsure one of any length, then the longer wins, and the first
            // of equals stays. "{name} has coins" gives "coins".
            if (std::pair(isSure, word.size()) <= std::pair(keyIsSure, key.size())) return;
            key = word;
            keyIsSure = isSure;
        });
    }
    return key;
}

// ---- Answering

bool TextPattern::Fits(std::string_view text, Found& found) const {
    // Slots are written only after the rest has fitted, so a failure leaves them all empty.
    found.assign(given_.size(), {});
    return FitsFrom(0, text, found);
}

bool TextPattern::FitsFrom(size_t piece, std::string_view text, Found& found) const {
    if (piece == given_.size()) return text.empty();
    const Piece& now = given_[piece];
    const auto take = [&](size_t length) {
        if (length == 0 || !FitsFrom(piece + 1, text.substr(length), found)) return false;
        found[piece] = text.substr(0, length);
        return true;
    };
    if (now.kind == Piece::Fixed) return text.starts_with(now.text) && take(now.text.size());
    if (now.kind == Piece::Number) return take(NumberLength(text));
    // What stands in a place has no line break, and no blank at its ends.
    if (text.starts_with(' ')) return false;
    const size_t line = std::min(text.find('\n'), text.size());
    // The last place must reach the end of the text: after a line break something is left over and
    // the fit fails.
    if (piece + 1 == given_.size()) return take(line);
    const std::string& next = given_[piece + 1].text;
    // Tries the shortest end first and goes on when the rest fails. For "{name} of {n}" and "Lord
    // of War of 3" the place first ends at 4, but "War" is no number; at 11 the rest fits.
    for (size_t end = text.find(next, 1); end <= line; end = text.find(next, end + 1))
        if (text[end - 1] != ' ' && take(end)) return true;
    return false;
}

std::string TextPattern::Fill(
    const Found& found, const std::function<std::string(std::string_view, const std::string&)>& say) const {
    std::string text, own;  // `own` has no word of others yet, whose digits stay as they are
    for (const Piece& piece : said_) {
        if (piece.kind == Piece::Fixed) {
            own += piece.text;
            continue;
        }
        const std::string_view there = found[PlaceOf(piece.text)];
        if (piece.counts) {
            // Writes the word without the number: "{n} {n:hero|heroes}" gives "1 hero" or "3
            // heroes". The slice must be exactly "1", so "+1" takes `many`.
            own += there == "1" ? piece.one : piece.many;
        } else if (piece.kind == Piece::Number) {
            own += there;
        } else {
            text += WithNumberForms(std::exchange(own, {}));
            // `say` gets the name without its number, "item" for "item2".
            text += piece.kind == Piece::Text ? say(there, Plain(piece.text)) : std::string(there);
        }
    }
    return text + WithNumberForms(own);
}

}  // namespace engine
