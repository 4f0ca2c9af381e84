/*
 * Fills and measures one cell of the chat list, either a guild event or a player's line.
 * ScrollCellContent takes the entry, sets texts, colours and the parts that are visible, has
 * ShowSender fill in the head, and ends with UpdateLayout, which sizes everything from the text.
 * The fields type and own_ carry the choice of event or player, and of left or right side, from
 * one step to the next.
 */
#include "chat/ui/ChatElement.h"

#include "chat/ChatMsgData.h"
#include "chat/ui/ChatInfoWindow.h"
#include "chat/ui/MDezadUzov.h"
#include "engine/storage/Files.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScreenBox.h"
#include "items/VipTowerSys.h"
#include "sdk/LTolvane.h"
#include "shell/UIGameManager.h"
#include "shell/ui/UIManagerBase.h"

using WCP::ChatElement;

FIELDS(ChatElement) {
    FIELD(images);
    FIELD(backGround);
    FIELD(H);
    FIELD(text);
    FIELD(photo);
    FIELD(headBoxBG);
    FIELD(name);
    FIELD(vip);
    OPERATION(ShowInfo);
}

namespace {

constexpr float kCellWidth = 856, kWrapWidth = 688, kWidestText = 680, kBalloonHeight = 86;
constexpr float kTextMargin = 40, kBalloonMargin = 80, kCellMargin = 20;
constexpr Vec2 kBalloonAt{84, -14};  // from the corner where the head is
constexpr int kLongestLine = 200, kLongestName = 40;

/// Of a guild event, and of what a player wrote.
struct LineFont {
    Color color;
    bool bold;
};
constexpr LineFont sysFont{{1, 0xCE / 255.0f, 0x2F / 255.0f, 1}, true}, msgFont{{}, false};

/// Hangs the box on the cell's upper left or upper right corner.
void Hang(Object& object, bool right, Vec2 at) {
    const Vec2 corner{right ? 1.0f : 0.0f, 1};
    object.GetBox()->SetAnchors(corner, corner);
    object.GetBox()->SetPivot(corner);
    // x counts inwards from either edge: 84 stays 84 on the left and becomes -84 on the right. y
    // is the same on both.
    object.GetBox()->SetAnchoredPosition({right ? -at.x : at.x, at.y});
}

}  // namespace

void ShowChatHead(Image& head, Image& frame, const std::string& icon, int vip) {
    // A name that isn't plain or has a colon never reaches the sprite lookup; it gets the default
    // head.
    const bool plain = Files::IsPlainName(icon) && icon.find(':') == std::string::npos;
    head.SetSprite(UIGameManager::GetSprite(plain && Assets::GetSprite(icon, true) ? icon : "name_quillar"));
    frame.SetSprite(UIGameManager::headBoxSprite(VipTowerSys::GetVipInfo(std::max(0, vip)).headBox));
}

std::string ChatLineText(const std::string& text, int most) {
    std::string line = TextPart(text, 0, most);
    // The comparison must be unsigned: where char is signed, the bytes of Chinese text are
    // negative and would all turn into blanks. One byte replaces one, so "a\nb" becomes "a b".
    std::replace_if(line.begin(), line.end(), [](unsigned char c) { return c < ' '; }, ' ');
    return line;
}

// The entry needs at least one message. Both kinds set each switch here, so a cell can go from
// event to player and back.
void ChatElement::ScrollCellContent(const ChatMsgData& entry) {
    const bool event = entry.type == ChatMsgData::kEvent;
    type = event ? ChatMsgData::kEvent : 0;
    id = std::to_string(entry.msgs.front().srcUserId);
    // An event is never the player's own, even if it carries the player's id, and so stays on the
    // left.
    own_ = !event && id == LTolvane::Instance()->UID();
    content = ChatLineText(entry.msgs.front().content, kLongestLine);
    if (event && content.empty()) content = "Welcome to guid!";
    text->typed = !event;
    text->SetText(content);
    const LineFont& font = event ? sysFont : msgFont;
    text->SetColor(font.color);
    text->bold = font.bold;
    H->SetOn(!event);
    backGround->SetEnabled(!event);
    name[0]->Owner().SetOn(!event && !own_);
    name[1]->Owner().SetOn(own_);
    if (!event) ShowSender(entry);
    // Comes last, because it measures the text with the content, size and boldness set above.
    UpdateLayout();
}

void ChatElement::ShowSender(const ChatMsgData& entry) {
    vip->SetText(NumberText(entry.allyLevel));
    vip->Owner().Parent()->SetOn(entry.allyLevel > 0);
    ShowChatHead(*photo, *headBoxBG, entry.icon, entry.vip);
    // own_ serves as the index: 0 for others and the left name, 1 for the player and the right
    // name.
    backGround->SetSprite(images[own_]);
    name[own_]->SetText(ChatLineText(entry.allyName + " " + entry.name, kLongestName));
    Hang(*H, own_, {});
}

float ChatElement::GetTextWidth(const Label& label) { return std::ceil(label.PreferredSize().x); }

void ChatElement::UpdateLayout() {
    const bool event = type == ChatMsgData::kEvent;
    ScreenBox& textBox = *text->Owner().GetBox();
    const float spare = event ? kBalloonAt.x : 0;  // an event has the place of the head too
    // The lines are counted at the full wrapping width, 688 or 772 for an event, before the box
    // shrinks to the text.
    textBox.SetSize({kWrapWidth + spare, 0});
    const float height = static_cast<float>(text->LineCount()) * (text->size * 1.5f + 3);
    const float wide = std::min(kWidestText + spare, GetTextWidth(*text));
    width = ToInt(wide);
    textBox.SetSize({wide + kTextMargin, height});
    // A text that wraps fills its box; a shorter one leaves the box's margin empty.
    textBox.SetAnchoredPosition({wide == kWidestText && !event ? kTextMargin / 2 : kTextMargin, 0});

    // The input holds two lines; only what other clients write can be longer.
    const Vec2 at = event ? Vec2{} : kBalloonAt;
    // at.y is -14 and takes off what the balloon hangs below the cell's top. With text of size 24
    // a line is 39 high: two lines give 78 + 20 - 14 = 84, raised to 86, and three give 123.
    const float balloon =
        event ? height + kCellMargin : std::max(kBalloonHeight, height + kCellMargin + at.y);
    backGround->Owner().GetBox()->SetSize({wide + kBalloonMargin, balloon});
    Hang(backGround->Owner(), own_, at);
    // A player's cell is never lower than the head, so that a short line doesn't let the next cell
    // overlap it.
    Owner().GetBox()->SetSize(
        {kCellWidth, std::max(height + kCellMargin, event ? 0 : H->GetBox()->Size().y)});
}

void ChatElement::UpdateSize(int textWidth, int photoSize) {
    if (textWidth == m_textWidth && photoSize == m_photoSize) return;
    m_textWidth = textWidth;
    m_photoSize = photoSize;
    photo->Owner().GetBox()->SetSize({static_cast<float>(photoSize), static_cast<float>(photoSize)});
    UpdateLayout();
}

void ChatElement::ShowInfo() {
    // Must be set before the panel opens, which asks for the profile of this id as soon as it is
    // enabled.
    ChatInfoWindow::InfoUid = id;
    UIManagerBase::Instances->OpenPanel(PanelName::ChatInfo_Window, true, true);
}
