/*
 * Lists a guild's red packets beside a ranking of senders, lets the player grab a share and shows
 * the result in a second window. The service's answer fills RedPackList, and row i under
 * parentNode belongs to packet i, which the per-frame countdown relies on. A grab goes through
 * RedPackets::Grab; its reply and packet are put into the static fields of GrabRedEnvelopes_Window
 * before that window is shown, because it draws from them as it is enabled.
 */
#include "union/ui/UnionRedPacketWindow.h"

#include "data/DataManager.h"
#include "net/UnionManager.h"
#include "net/replies/ListReplies.h"
#include "save/MPlayerPrefs.h"
#include "save/MyGuild.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "union/RedPackets.h"
#include "union/UnionHall.h"
#include "union/rows/GroupRedPacketData.h"

using namespace UnionViews;

namespace {

// Both are counted from the sending time. A packet sent on Monday at noon runs until Saturday noon
// while shares are left, and only until Tuesday noon once it is empty.
constexpr double kOpenDays = 5, kEmptyDays = 1;  ///< how long a packet is listed
constexpr int kThanksEvent = 5;

/// The earliest of all dates when it can't be read.
DateTime SentAt(const PackInfo& packet) {
    // An unreadable date therefore sorts behind the others in the list and gets no countdown in
    // OnFrame.
    DateTime time;
    ParseDateTime(packet.time, time);
    return time;
}

// The widgets of a packet, of a sender in the ranking, and of someone who has grabbed a share.
struct RedPacketInfo {
    // Must stay the first member: members are initialised in the order of declaration, and the
    // lookups below use it.
    Object& row;
    Ref<Image> bg = row.Get<Image>();
    Ref<Label> descript = LabelAt(row, "descript"), playerName = LabelAt(row, "playerName");
    Ref<Object> reciveImg = row.Find("recived"), qiangguangImg = row.Find("qiangguang");
    Ref<Object> button = row.Find("reciveBtn"), seal = row.Find("reciveBtn/Seal");
};
struct RedPacketRankMember {
    Object& row;
    Ref<Label> id = LabelAt(row, "id"), name = LabelAt(row, "name"), num = LabelAt(row, "Image/num");
};
struct RedPacketRankItem {
    Object& row;
    Ref<Label> id = LabelAt(row, "id"), Name = LabelAt(row, "name"), diamondNum = LabelAt(row, "Image/Num");
};

}  // namespace

FIELDS(UnionRedPacketWindow, UnionWindow) {
    FIELD(redpacketbg);
    FIELD(redPackItem);
    FIELD(parentNode);
    FIELD(rankItem);
    FIELD(rankParentNode);
    OPERATION(BtnOfTips);
}

void UnionRedPacketWindow::RefreshUI() {
    UnionManager::GetRedPack(
        MyGuild::MyUnionID(),
        packets_.Only(Weak(this, [this](const std::string& txt) { GetRedPackInfo(txt); })));
}

// A reply with a status other than 1 leaves the old list and its rows standing. The sort is
// stable, so packets sent at the same moment keep the order of the reply.
void UnionRedPacketWindow::GetRedPackInfo(const std::string& txt) {
    MDebug::Log("txt:" + txt);
    const RedPackJson reply = RedPackJson::Parse(txt);
    if (reply.status != 1) return;
    RedPackList = reply.packs;
    std::stable_sort(RedPackList.begin(), RedPackList.end(),
                     [](auto& a, auto& b) { return SentAt(a) > SentAt(b); });
    redPacketRankList = reply.ranks;
    ShowRows(*parentNode, *redPackItem, RedPackList.Count());
    for (int i = 0; i < RedPackList.Count(); i++) ShowPacket(*parentNode->Child(i), i);
    const auto ranks = BindRows<RedPacketRankMember>(*rankParentNode, *rankItem, redPacketRankList.Count());
    // The ranking isn't sorted here; its place is the position in the reply, with index 0 shown as
    // 1.
    for (int i = 0; i < ranks.Count(); i++) {
        const RedPacketRankMember& item = ranks[i];
        item.id->SetText(NumberText(i + 1));
        item.name->SetText(redPacketRankList[i].name);
        item.num->SetText(NumberText(redPacketRankList[i].count));
    }
}

// Matches by name, and the position in the table picks the sprite. The shorter of the two lists
// sets the limit: with four kinds and three sprites, the fourth kind gets the first sprite, as
// does an unknown name. At least one sprite must be set.
SpritePtr UnionRedPacketWindow::BackgroundOf(const PackInfo& packet) const {
    const auto& kinds = DataManager::Instance()->GroupRedPackets;
    for (int i = 0; i < std::min(kinds.Count(), redpacketbg.Count()); i++)
        if (kinds[i]->name == packet.redPackName) return redpacketbg[i];
    return redpacketbg.front();
}

void UnionRedPacketWindow::ShowPacket(Object& row, int place) {
    const PackInfo& packet = RedPackList[place];
    const bool received = RedPackets::IsTaken(packet);
    const RedPacketInfo item{row};
    item.bg->sprite = BackgroundOf(packet);
    item.descript->SetText(packet.redPackName);
    item.playerName->SetText(packet.name);
    item.qiangguangImg->SetOn(packet.remainNum < 1);
    item.reciveImg->SetOn(received);
    item.seal->SetOn(!received && packet.remainNum > 0);
    // The handler holds its own copy of the packet, so it stays valid when a later reply replaces
    // RedPackList.
    OnPress(item.button, this, [this, packet] { ReciveRedPack(packet); });
}

void UnionRedPacketWindow::OnFrame() {
    for (int i = 0; i < RedPackList.Count(); i++) {
        const DateTime sent = SentAt(RedPackList[i]);
        // The end moves forward as soon as the last share is gone, since remainNum is looked at
        // anew in each frame.
        const DateTime end = sent.AddDays(RedPackList[i].remainNum > 0 ? kOpenDays : kEmptyDays);
        LabelAt(*parentNode->Child(i), "time")->SetText(sent == DateTime() ? "" : TimeUntil(end));
    }
}

void UnionRedPacketWindow::ReciveRedPack(const PackInfo& packet) {
    // One grab at a time: further presses are dropped until the reply has come. The reply clears
    // the flag before it is judged, so an unusable one frees the button too.
    if (std::exchange(grabbing_, true)) return;
    MDebug::Log("time:" + packet.time);
    RedPackets::Grab(packet, Weak(this, [this, packet](const GetRedPackJson& reply, bool isNew) {
                         grabbing_ = false;
                         // A reply that comes after the window was closed opens no result.
                         if (reply.TellsOfPacket() && IsOn()) ShowGrab(packet, reply, isNew);
                     }));
}

void UnionRedPacketWindow::ShowGrab(const PackInfo& packet, const GetRedPackJson& reply, bool isNew) {
    if (reply.status == 1 || isNew) RefreshUI();
    GrabRedEnvelopes_Window::redPackJson = reply;
    GrabRedEnvelopes_Window::redpack = packet;
    ShowPanel(PanelName::GrabRedEnvelopes_Window);
}

// ---- The result

FIELDS(GrabRedEnvelopes_Window, UnionWindow) {
    FIELD(redPacketItem);
    FIELD(parentNode);
    FIELD(thankBtn);
    FIELD(diamond);
    FIELD(getDiamondTxt);
    FIELD(totalDiamondTxt);
    FIELD(RedPacketNum);
    FIELD(title);
    FIELD(selloutTxt);
    OPERATION(BtnOfThank);
}

void GrabRedEnvelopes_Window::_OnEnable() {
    if (!redPackJson.TellsOfPacket()) return;
    // Any status but kNoneLeft counts as a share here, and the widgets of a share and the sold-out
    // text exclude each other.
    const bool hasShare = redPackJson.status != GetRedPackJson::kNoneLeft;
    for (Object* part : {thankBtn.Get(), diamond.Get(), &title->Owner(), &getDiamondTxt->Owner()})
        part->SetOn(hasShare);
    // Must follow the loop, which would switch the button on again. Nobody thanks himself for his
    // own packet.
    if (redpack.uid == UnionHall::MyUid()) thankBtn->SetOn(false);
    selloutTxt->Owner().SetOn(!hasShare);
    title->SetText("Congratulations you will receive it." + redpack.name + "发放的" + redpack.redPackName);
    getDiamondTxt->SetText(NumberText(redpack.diamond));
    RedPacketNum->SetText(NumberText(redpack.number));
    // Widened before the multiplication: 50,000 shares of 50,000 diamonds make 2,500,000,000, more
    // than a 32-bit int holds.
    totalDiamondTxt->SetText(NumberText(int64_t{redpack.diamond} * redpack.number));
    const auto grabbers = BindRows<RedPacketRankItem>(*parentNode, *redPacketItem, redPackJson.ranks.Count());
    for (int i = 0; i < grabbers.Count(); i++) {
        const RedPacketRankItem& item = grabbers[i];
        item.id->SetText(NumberText(i + 1));
        item.Name->SetText(redPackJson.ranks[i].name);
        // Shares are equal, so each row shows the packet's own amount.
        item.diamondNum->SetText(NumberText(redpack.diamond));
    }
}

void GrabRedEnvelopes_Window::BtnOfThank() {
    const std::string key = "thank" + redpack.time;
    if (MPlayerPrefs::HasKey(key)) return UIGameManager::CreatTips("Please don't repeat thanks!");
    // Stored before the request goes out, so a second press is refused even while the first is
    // under way.
    MPlayerPrefs::SetString(key, "1");
    UnionManager::AddSystemInfo(MyGuild::MyUnionID(), kThanksEvent, redpack.name, redpack.redPackName,
                                WhileShown([this](const std::string& txt) { GetThankInfo(txt); }));
}

void GrabRedEnvelopes_Window::GetThankInfo(const std::string& txt) {
    MDebug::Log(txt);
    if (URLbackInfo::Parse(txt).status != 1) return;
    UIGameManager::CreatTips("Thank success!");
    OnClose();
}
