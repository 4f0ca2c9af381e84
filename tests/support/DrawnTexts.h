// Reads along what the screens say while a test runs: toasts, talks and a battle's banners, too. With
// TEXTS=FILE each new text is added to that file, as "panel, tab, text, tab, what the code gives"; digits
// don't make a text new.
#pragma once
#include <string>
#include <vector>

class DrawnTexts {
public:
    /// From now on, ten times a second of the test's clock.
    static void Watch();
    /// One line for each text so far that no player typed and that holds a Chinese character, or a digit
    /// glued to a letter; and for each price that stands red on a coloured button.
    static std::vector<std::string> Blemishes();
};

/// What is wrong with the text as a player reads it; "" when nothing is.
std::string BlemishOf(const std::string& text);
