// Says in good English what the game is given to say. Texts in the code stay as they are, for stored data,
// logs and callers know them; a label asks here as it is drawn. docs/texts.md shows how a text is added.
#pragma once
#include <string>
#include <vector>

namespace engine {

struct ContentError;  // engine/content/Loader.h

class Catalogue {
public:
    /// The text as it is drawn: itself when the catalogue has none. What it has for the topic goes first.
    static std::string Say(const std::string& text, const std::string& topic = "");

    /// Reads the files anew and tells their mistakes.
    static std::vector<ContentError> Read();
    /// The next text reads the files.
    static void Forget();
};

}  // namespace engine
