/*
 * Offers two smaller ways to chat: a dialog with pages, which sends to the guild, and a bar, which
 * sends to the world or the guild and lets a WChatPanel show the lines. In both, the text passes
 * FilterSensitiveWords before it is composed into a message. The dialog's two handlers tie it to
 * the life of their pages, one by following ChatManager's world list, the other by clearing the
 * guild page. The bar sends nothing until EnterServer or EnterFamily has set its `chatType`.
 */
#include "chat/ui/NewChatDialog.h"

#include "chat/ChatManager.h"
#include "chat/FilterSensitiveWords.h"
#include "chat/protocol/Requests.h"
#include "chat/ui/WChatPanel.h"
#include "engine/platform/Device.h"
#include "engine/ui/Controls.h"

using KXGame::GvRequest;
using KXGame::NetProtocols;
using WCP::ChatType;

FIELDS(NewChatDialog) {
    FIELD(WorldChatPage);
    FIELD(FamilyChatPage);
    FIELD(SystemInfoPage);
    FIELD(MessageEditor);
    FIELD(input);
    OPERATION(ShowPage);
    OPERATION(OnFamilyChatClicked);
    OPERATION(OnWorldChatClicked);
    OPERATION(OnSystemInfoClicked);
    OPERATION(OnSend);
    OPERATION(OnRedPacket);
    OPERATION(setTempWithoutDisallow);
    OPERATION(ChatCDCall);
}
FIELDS(NewChatDiaog_WorldChatHandler) { FIELD(dialog); }
FIELDS(NewChatDiaog_FamilyChatHandler) { FIELD(dialog); }
FIELDS(WorldMsgUI) {
    FIELD(msgInput);
    FIELD_OPTIONAL(chatPanel);
    FIELD(isHorn);
    FIELD(Hornhead);
    FIELD(HornText);
    OPERATION(SendMsg);
    OPERATION(EnterServer);
    OPERATION(EnterFamily);
    OPERATION(ExitServer);
}

// ---- The dialog

void NewChatDialog::OnFirstFrame() {
    instance = this;
    openRedPack = false;
}

void NewChatDialog::ShowPage(int page) {
    const Array pages{WorldChatPage, FamilyChatPage, SystemInfoPage};
    // A number outside 0 to 2 hides all three pages.
    for (int i = 0; i < pages.Count(); i++) pages[i]->SetOn(i == page);
}

void NewChatDialog::OnFamilyChatClicked() {
    for (const Shared<ChatMsgData>& line : familyMsgDatas) line->ZeroUnReadNum();
    MessageEditor->SetOn(true);
}

void NewChatDialog::OnSend() {
    if (input->Text().empty() || chatCD) return;
    chatCD = useDisallow = true;
    // Called by its name, so the string must change along with the method. Until it runs, one
    // second later, OnSend returns at once.
    CallLater("ChatCDCall", TALK_CD_TIME);
    // A "|" would shift the fields of the text form.
    const std::string text = Replace(FilterSensitiveWords::CheckSensitiveWords(input->Text()), "|", "｜");
    const Shared<ChatMsg> line = NewChatManager::Instance()->Compose(text, 0);
    // The line leaves only with the guild's page on and the world's page off; the pause has begun
    // either way.
    if (FamilyChatPage->IsOn() && !WorldChatPage->IsOn())
        GvRequest::Send(NetProtocols::C_UI_ALLY_CHAT, "w", {KXGame::LogicValue(line->ToString())});
}

void NewChatDialog::ClearAllFamilyMessage() {
    for (int i = 0; i < FamilyChatPage->ChildCount(); i++) FamilyChatPage->Child(i)->Destroy();
}

// Takes over the whole list, so a repeated call adds nothing twice. The parameter is there to fit
// the event.
void NewChatDialog::AftGetWorldMsg(bool) { worldMsgDatas = ChatManager::Instance()->WorldMsgDatas; }

void NewChatDiaog_WorldChatHandler::OnFirstFrame() {
    store_ = ChatManager::Instance();
    // Fetches what came in before the handler was registered on the next line.
    dialog->AftGetWorldMsg(true);
    store_->GetWorldMsgCall.Add(dialog.Get(), &NewChatDialog::AftGetWorldMsg);
}

void NewChatDiaog_WorldChatHandler::OnDestroyed() {
    // The dialog is the registered listener, not this handler, so it has to be taken off here.
    // Either of the two may already be gone.
    if (store_ && dialog) store_->GetWorldMsgCall.Remove(dialog.Get(), &NewChatDialog::AftGetWorldMsg);
}

void NewChatDiaog_FamilyChatHandler::OnHidden() {
    // Hiding can also happen while the dialog is being taken down.
    if (dialog && dialog->FamilyChatPage) dialog->ClearAllFamilyMessage();
}

// ---- The bar

constexpr int kBarVip = 100, kBarChannel = 100;
// Numbers that WChatPanel::Rebuild understands: 0 is the world's list, another number the guild's.
constexpr int kWorldList = 0, kGuildList = 1;

void WorldMsgUI::OnFirstFrame() {
    ChatManager::Instance()->GetWorldMsgEvent.Add(this, &WorldMsgUI::ShowWorldMsg);
}

void WorldMsgUI::SendMsg() {
    const bool guild = chatType == ChatType::Family;
    if (!guild && (chatType != ChatType::World || msgInput->Text().empty())) return;
    const Shared<ChatMsg> line = NewChatManager::Instance()->Compose(
        FilterSensitiveWords::CheckSensitiveWords(msgInput->Text()), kBarVip);
    line->type = isHorn->IsChecked() ? ChatMsgData::kHorn : 0;
    KXGame::GvChatRequest(line, guild ? NetProtocols::C_UI_ALLY_CHAT : NetProtocols::C_UI_CHAT).Send();
}

void WorldMsgUI::ShowWorldMsg() {
    const bool world = chatType == ChatType::World;
    chatPanel->AddChatAndUpdate(true, "", world ? kWorldList : kGuildList);
    const Rows<ChatMsgData>& lines = ChatManager::Instance()->WorldMsgDatas;
    // Looks at the newest line alone, and only while the bar is in the world's chat.
    if (world && !lines.empty() && lines.back()->type == ChatMsgData::kHorn) ShowBighornMsg(*lines.back());
}

void WorldMsgUI::ShowBighornMsg(const ChatMsgData& msg) {
    Hornhead->Owner().SetOn(true);
    HornText->Owner().SetOn(true);
    // A player wrote this, so a tag such as <size=99> must be shown as typed.
    HornText->markup = false;
    HornText->typed = true;
    // Needs a message with at least one part, because front() of an empty list is undefined.
    HornText->SetText(msg.msgs.front().content);
}

void WorldMsgUI::EnterServer() {
    chatRoomType = kWorldRoom;
    // Sets the new type and tests the old one in one step, so a second press neither sends the
    // request again nor rebuilds the list.
    if (std::exchange(chatType, ChatType::World) == ChatType::World) return;
    GvRequest::Send(NetProtocols::C_UI_ENTER_SERVER, "wh", {Device::Language(), kBarChannel});
    chatPanel->ClearCells();
    chatPanel->Rebuild(kWorldList);
}

void WorldMsgUI::EnterFamily() {
    chatRoomType = kGuildRoom;
    if (std::exchange(chatType, ChatType::Family) == ChatType::Family) return;
    // The old cells go before the guild's chat is entered; the list is then filled with the lines
    // already at hand.
    chatPanel->ClearCells();
    NewChatManager::EnterFamilyChat();
    chatPanel->Rebuild(kGuildList);
}

void WorldMsgUI::ExitServer() {
    chatRoomType = kNoRoom;
    GvRequest::Send(NetProtocols::C_EXIT_SERVER);
}
