// A text with emoticons. "[code]" and "<t=1,code>" are drawn as pictures when texts/emoji.txt lists "[code]".
#pragma once
#include "engine/content/Assets.h"
#include "engine/ui/Label.h"
#include "shell/base/Prelude.h"

/// A square of the atlas, in shares of its side, from its lower left corner.
struct EmojiInfo {
    float x = 0, y = 0, size = 0;
};

class MDezadUzov : public Label {
public:
    bool emoticonsOnly = false;  ///< for what players write: all other markup is shown as it stands

    /// Hides Label's, so that the text can be measured at once; any other new text is read before it is
    /// drawn.
    void SetText(std::string written);
    const List<SpritePtr>& Pictures() const { return pictures_; }
    void Paint(Painter& painter) override;

    /// After a heading, lines of: name, code, frames, x, y, size, with tabs between them.
    static std::map<std::string, EmojiInfo> ReadIndex(const std::string& table);
    /// Until the next start no code is a picture.
    static void ClearData() { EmojiIndex.emplace(); }

private:
    void OnShown() override { TakeNewText(); }
    void TakeNewText();
    /// None for a code that is not listed.
    static SpritePtr PictureOf(std::string_view code);

    inline static std::optional<std::map<std::string, SpritePtr>> EmojiIndex;
    std::string read_;  ///< `text` with the whole atlas standing in for each picture
    List<SpritePtr> pictures_;
};
