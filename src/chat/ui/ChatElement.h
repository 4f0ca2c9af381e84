// One line of the chat's list.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
class MDezadUzov;
struct ChatMsgData;

/// Another player's head: the picture that they name, or the first head when there is none of that name, in
/// the frame of a VIP level.
void ShowChatHead(Image& head, Image& frame, const std::string& icon, int vip);
/// At most `most` characters of a text from outside, without line breaks.
std::string ChatLineText(const std::string& text, int most);

namespace WCP {

class ChatElement : public Component {
public:
    List<SpritePtr> images;  ///< the balloons: of others, of the player
    Ref<Image> backGround;
    Ref<Object> H;  ///< the head with all that belongs to it
    Ref<MDezadUzov> text;
    Ref<Image> photo, headBoxBG;
    List<Ref<Label>> name;  ///< on the left, on the right
    Ref<Label> vip;
    std::string id;  ///< who wrote the line
    int type = 0;
    std::string content;
    int width = 0;  ///< of the text

    void ScrollCellContent(const ChatMsgData& entry);
    void UpdateLayout();
    void UpdateSize(int textWidth, int photoSize);
    static float GetTextWidth(const Label& label);
    static Color ColorWithAlpha(Color color, float alpha) { return color.WithAlpha(alpha); }
    /// Opens the sender's profile.
    void ShowInfo();

private:
    void ShowSender(const ChatMsgData& entry);

    int m_textWidth = 856, m_photoSize = 56;
    bool own_ = false;
};

}  // namespace WCP
