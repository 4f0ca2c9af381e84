// Inside the catalogue: a given text with places for what differs ("{n} fragments left"), and how it is said.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class TextPattern {
public:
    /// What is wrong with the given text, or with what is said in its place; "" when nothing is.
    std::string ReadGiven(std::string_view text);
    std::string ReadSaid(std::string_view text);

    /// Without places: a whole text, and what is said.
    bool IsWhole() const;
    const std::string& Given() const { return given_.front().text; }
    const std::string& Said() const { return said_.front().text; }

    /// A word that stands in every text of this pattern; "" when there is none.
    std::string Key() const;
    size_t FixedLetters() const;

    using Found = std::vector<std::string_view>;  ///< what stands in the places, by number of the piece
    bool Fits(std::string_view text, Found& found) const;
    /// `say` is asked for texts in places, with the place's name.
    std::string Fill(const Found& found,
                     const std::function<std::string(std::string_view, const std::string&)>& say) const;

private:
    struct Piece {
        enum Kind { Fixed, Number, Name, Text } kind = Fixed;
        std::string text;  ///< the fixed letters, or the place's name
        /// Only in what is said, "{n:hero|heroes}": a word for one, and one for any other number.
        bool counts = false;
        std::string one, many;
    };
    static std::string Cut(std::string_view text, std::vector<Piece>& pieces);
    static std::string ReadPlace(std::string_view inside, Piece& place);
    bool FitsFrom(size_t piece, std::string_view text, Found& found) const;
    size_t PlaceOf(const std::string& name) const;  ///< among the given pieces, or their count

    std::vector<Piece> given_, said_;
};

bool IsDigit(char c);
bool IsLetter(char c);
/// Calls with each word. A capital after a small letter begins one ("GetCoins"); the signs * + % ( ~ and
/// characters of scripts that are written without blanks are one by themselves.
void ForEachWord(std::string_view text, const std::function<void(std::string_view)>& call);

}  // namespace engine
