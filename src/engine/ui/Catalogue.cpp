/*
 * Turns given texts into what the player reads, by pairs from the files in texts/english. Say
 * tries the fixed forms that some topics have, then a whole text, a remembered answer, the best
 * fitting pattern, and last the pieces between tags and line breaks. Patterns and pieces call Say
 * again for their parts, so one text may pass through it several times. The book behind it is
 * shared and has no lock, so calls from several threads must not overlap; Read fills it at the
 * first need and Forget empties it.
 */
#include "engine/ui/Catalogue.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <map>
#include <unordered_map>

#include "engine/content/Assets.h"
#include "engine/content/Loader.h"
#include "engine/core/Log.h"
#include "engine/core/Strings.h"
#include "engine/storage/Files.h"
#include "engine/ui/NumberForms.h"
#include "engine/ui/TextPattern.h"

namespace engine {

namespace {

struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
template <class T>
using ByText = std::unordered_map<std::string, T, Hash, std::equal_to<>>;

struct Chapter {
    ByText<std::string> texts;
    ByText<std::vector<TextPattern>>
        patterns;                 ///< by a word that stands in all their texts; "": for any text
    ByText<std::string> answers;  ///< to what is no whole text here
};
struct Book {
    bool isRead = false;
    ByText<Chapter> chapters;  ///< by topic; "": for all
};
Book& TheBook() {
    // Never deleted, so it stays valid while other static objects are destroyed at exit.
    static auto* book = new Book();
    return *book;
}

// A given text starts at the margin, and what is said instead stands indended below it. One Reader
// goes through all files, so places_ finds a repeated text across them too.
class Reader {
public:
    Reader(Book& book, std::vector<ContentError>& errors) : book_(book), errors_(errors) {}

    void ReadFile(const std::string& file) {
        std::string text;
        if (!Files::Read(file, text)) return errors_.push_back({file, 0, "can't be read"});
        file_ = file;
        int number = 0;
        for (const std::string& line : Split(text, '\n')) {
            number++;
            const std::string_view written = Trim(line);
            if (written.empty() || written[0] == '#') continue;
            if (line[0] != ' ' && line[0] != '\t') {
                EndPair();
                given_ = written;
                givenLine_ = number;
            } else if (given_.empty()) {
                Tell(number, "there is no given text above this one");
            } else {
                // given_ is emptied here, so a second indented line below the same text is
                // reported and doesn't replace the first.
                Add(std::exchange(given_, {}), written, number);
            }
        }
        EndPair();
    }

private:
    void Tell(int line, std::string what) { errors_.push_back({file_, line, std::move(what)}); }
    void EndPair() {
        if (!given_.empty()) Tell(givenLine_, "what is said instead is missing; it stands indented below");
        given_.clear();
    }

    void Add(const std::string& given, std::string_view said, int saidLine) {
        // The key still includes the topic, so one text may stand under several topics. Of
        // repeated ones the first stays.
        const auto [first, isNew] = places_.emplace(given, file_ + ":" + std::to_string(givenLine_));
        if (!isNew) return Tell(givenLine_, "this text is in " + first->second + " already");
        const size_t bar = given.find('|');
        // Only letters before the first bar make a topic: "share|x" is x in the chapter "share",
        // while "|x" stays whole and goes to the general chapter.
        const bool hasTopic =
            bar != std::string::npos && bar > 0 && std::all_of(given.begin(), given.begin() + bar, IsLetter);
        Chapter& chapter = book_.chapters[hasTopic ? given.substr(0, bar) : ""];
        TextPattern pattern;
        const std::string text = hasTopic ? given.substr(bar + 1) : given;
        if (std::string wrong = pattern.ReadGiven(text); !wrong.empty()) return Tell(givenLine_, wrong);
        if (std::string wrong = pattern.ReadSaid(said); !wrong.empty()) return Tell(saidLine, wrong);
        if (pattern.IsWhole()) return void(chapter.texts.emplace(pattern.Given(), pattern.Said()));
        const std::string key = pattern.Key();
        if (key.empty() && !hasTopic)
            return Tell(givenLine_, "a text with places needs a word by which it is found");
        chapter.patterns[key].push_back(std::move(pattern));
    }

    Book& book_;
    std::vector<ContentError>& errors_;
    std::string file_, given_;
    int givenLine_ = 0;
    std::map<std::string, std::string> places_;
};

/// The text as a pattern says it; "" when none fits.
std::string ByPattern(const Chapter& chapter, std::string_view text) {
    const TextPattern* best = nullptr;
    TextPattern::Found places, found;
    const auto search = [&](std::string_view word) {
        const auto patterns = chapter.patterns.find(word);
        if (patterns == chapter.patterns.end()) return;
        for (const TextPattern& pattern : patterns->second) {
            // More fixed letters win, and of equals the first one tried stays. Asking this first
            // spares a call of Fits, also when a word occurs twice in the text.
            if (best && pattern.FixedLetters() <= best->FixedLetters()) continue;
            if (!pattern.Fits(text, found)) continue;
            best = &pattern;
            places = found;
        }
    };
    ForEachWord(text, search);
    search("");
    if (!best) return "";
    // Each piece goes through Say with its place as the topic. That may add or clear answers but
    // leaves chapters and patterns alone, so `best` stays valid.
    return best->Fill(places, [](std::string_view piece, const std::string& place) {
        return Catalogue::Say(std::string(piece), place);
    });
}

/// Lines, columns and what stands between tags, each said by itself. Brackets keep away from the word before.
std::string ByPieces(const std::string& given) {
    constexpr size_t kLongestTag = 40;
    std::string said;
    size_t from = 0;
    char before = ' ';
    const auto endPiece = [&](size_t end) {
        const std::string piece = given.substr(from, end - from);
        if (piece.empty()) return;
        const std::string_view bare = Trim(piece);
        // In "Gems<b>(5)</b>" the piece before ends in "s", so a blank goes in after the tag:
        // "Gems<b> (5)</b>".
        if (piece[0] == '(' && before != ' ') said += ' ';
        said += bare.empty() ? piece : Replace(piece, bare, Catalogue::Say(std::string(bare)));
        before = piece.back();
    };
    for (size_t at = 0; at < given.size();) {
        size_t length = given[at] == '\n' || given[at] == '\t' ? 1 : 0;
        if (given[at] == '<')
            if (const size_t end = std::string_view(given).substr(at, kLongestTag).find('>');
                end != std::string_view::npos)
                length = end + 1;
        if (length > 0) {
            endPiece(at);
            said += given.substr(at, length);
            if (given[at] != '<') before = ' ';
            from = at + length;
        }
        at += std::max<size_t>(length, 1);
    }
    // Nothing was split off. Saying the same text again would lead back here without end; pieces
    // are shorter than the whole, so for them it ends.
    if (from == 0) return WithNumberForms(given);
    endPiece(given.size());
    return said;
}

/// How long something takes, given as a clock: "00:04:23" is "4:23", and "105:59:49" is "4d 9h 59m".
std::string SpanText(const std::string& clock) {
    int hours = 0, minutes = 0, seconds = 0, end = 0;
    // %n isn't counted in the result and gives the characters used, so "1:02:03 h" yields three
    // numbers but fails on its length.
    if (std::sscanf(clock.c_str(), "%d:%2d:%2d%n", &hours, &minutes, &seconds, &end) != 3 ||
        end != static_cast<int>(clock.size()))
        return "";
    char text[48];
    if (hours >= 24)
        std::snprintf(text, sizeof text, "%dd %dh %dm", hours / 24, hours % 24, minutes);
    else if (hours > 0)
        std::snprintf(text, sizeof text, "%d:%02d:%02d", hours, minutes, seconds);
    else
        std::snprintf(text, sizeof text, "%d:%02d", minutes, seconds);
    return text;
}

/// A share without decimals: "3.25%" is "3%".
std::string ShareText(const std::string& text) {
    // Cut, not rounded: "3.99%" is "3%" too.
    const size_t point = text.rfind('.');
    return text.ends_with('%') && point != std::string::npos ? text.substr(0, point) + "%" : text;
}

}  // namespace

std::string Catalogue::Say(const std::string& text, const std::string& topic) {
    // A span that can't be read as a clock goes on to the book below, as do unreadable hours and
    // months.
    if (topic == "span")
        for (const std::string& clock : {text, "0:" + text})  // "4:5" is 4 minutes and 5 seconds
            if (std::string span = SpanText(clock); !span.empty()) return span;
    if (topic == "share") return WithNumberForms(ShareText(text));
    // "50" gives "2d 2h", and "5" gives "5h".
    if (topic == "hours")
        if (int hours = 0; ParseInt(text, hours))
            return (hours < 24 ? "" : std::to_string(hours / 24) + "d ") + std::to_string(hours % 24) + "h";
    if (topic == "month")
        if (std::string month = MonthText(text); !month.empty()) return month;
    Book& book = TheBook();
    if (!book.isRead)
        for (const ContentError& error : Read()) Log::Error(error.Line());
    const auto entry = book.chapters.find(topic);
    // A topic without a chapter falls back to the general texts; without those the text comes back
    // unchanged.
    if (entry == book.chapters.end()) return topic.empty() ? text : Say(text);
    Chapter& chapter = entry->second;
    const std::string_view bare = Trim(text);
    // Whole texts are found trimmed and come back without the blanks around them. Answers are kept
    // by the untrimmed text, since ByPieces keeps such blanks.
    if (const auto whole = chapter.texts.find(bare); whole != chapter.texts.end()) return whole->second;
    // Counts and clocks change often, and have no word. Spans and what stands in brackets may read badly.
    if (topic.empty() &&
        std::ranges::none_of(bare, [](char c) { return IsLetter(c) || c == '~' || c == '(' || (c & 0x80); }))
        return WithNumberForms(text);
    if (const auto known = chapter.answers.find(text); known != chapter.answers.end()) return known->second;
    std::string said = ByPattern(chapter, bare);
    if (said.empty() && !topic.empty()) said = SpanText(text);  // no time of day has a topic
    if (said.empty()) said = topic.empty() ? ByPieces(text) : Say(text);
    constexpr size_t kMostAnswers = 4096;
    // Texts with changing numbers could pile up without end, so at 4096 all answers are dropped
    // and worked out anew when asked for.
    if (chapter.answers.size() >= kMostAnswers) chapter.answers.clear();
    return chapter.answers[text] = std::move(said);
}

std::vector<ContentError> Catalogue::Read() {
    std::vector<ContentError> errors;
    Book& book = TheBook();
    book = {};
    // Set before the files are read, so that missing or broken ones aren't tried again with each
    // Say.
    book.isRead = true;
    std::vector<std::string> files;
    std::error_code ignored;
    // With an error code, a missing folder gives an empty loop instead of an exception.
    for (auto& entry : std::filesystem::directory_iterator(Assets::Find("texts/english"), ignored))
        files.push_back(entry.path());
    // A directory lists its files in no certain order; sorting settles which of two equal texts is
    // kept.
    std::ranges::sort(files);
    Reader reader(book, errors);
    for (const std::string& file : files) reader.ReadFile(file);
    return errors;
}

void Catalogue::Forget() { TheBook() = {}; }

}  // namespace engine
