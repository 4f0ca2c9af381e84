/*
 * Shows the profile of the player whose id is in InfoUid, which has to be set before the window is
 * enabled. Enabling it asks UnionManager for the data; the reply is parsed and either fills the
 * labels and heads or shows the refusal as a toast. Likes take the same path with a request and a
 * reply of their own.
 */
#include "chat/ui/ChatInfoWindow.h"

#include "chat/ChatInfo.h"
#include "chat/ui/ChatElement.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/UnionManager.h"
#include "shell/UIGameManager.h"

FIELDS(HeadCell) {
    FIELD(level);
    FIELD(head);
    FIELD(stars);
}
FIELDS(ChatInfoWindow, BasePanel<ChatInfoWindow>) {
    FIELD(heads);
    FIELD(nickname);
    FIELD(id);
    FIELD(unionId);
    FIELD(fight);
    FIELD(rank);
    FIELD(likeNum);
    FIELD(vip);
    FIELD(headicon);
    FIELD(headBoxBG);
    FIELD(profile);
    FIELD(noProfile);
    OPERATION(AddLike);
}

constexpr int kLongestValue = 20, kLongestToast = 120;

/// The value is never read as markup: a blank without width follows each "<".
static std::string Fact(const std::string& label, const std::string& value, const std::string& gap = "") {
    // The value is cut before the blanks go in, so they don't use up its 20 characters. The gap
    // stands outside both colours.
    return "<color=#6BC0C2>" + label + "：</color>" + gap + "<color=#C2E995>" +
           Replace(ChatLineText(value, kLongestValue), "<", "<\u200B") + "</color>";
}

static void Tell(const std::string& refusal) {
    UIGameManager::CreatTips(ChatLineText(refusal, kLongestToast));
}

void ChatInfoWindow::_OnEnable() {
    // The window starts without a profile, so data of the player shown before doesn't appear while
    // the reply is on its way. It stays so when InfoUid is empty or the request is refused.
    profile->SetOn(false);
    noProfile->SetOn(true);
    if (!InfoUid.empty())
        UnionManager::GetChatInfo(InfoUid, WhileShown([this](const std::string& text) { GetInfoSuc(text); }));
}

void ChatInfoWindow::GetInfoSuc(const std::string& text) {
    const ChatInfo info = ChatInfo::Parse(text);
    info.status == 1 ? FillData(info) : Tell(info.msg);
}

void ChatInfoWindow::FillData(const ChatInfo& ct) {
    profile->SetOn(true);
    noProfile->SetOn(false);
    likeNum->SetText(NumberText(ct.likeNum));
    rank->SetText(Fact("榜单段位", getRank(ct.rank), " "));
    fight->SetText(Fact("总战斗力", NumberText(ct.fight)));
    id->SetText(Fact("玩家ID", ct.uid));
    nickname->SetText(Fact("玩家昵称", ct.name));
    unionId->SetText(Fact("所属公会", ct.allianceName));
    vip->SetText(NumberText(ct.vipLevel));
    vip->Owner().Parent()->SetOn(ct.vipLevel > 0);
    ShowChatHead(*headicon, *headBoxBG, ct.icon, ct.vipLevel);
    for (int i = 0; i < heads.Count(); i++) {
        HeadCell& cell = *heads[i];
        // The three lists run in parallel and may differ in length; a head needs an entry in each
        // and an id above 0.
        const bool listed = ct.tids.HasIndex(i) && ct.lvs.HasIndex(i) && ct.sts.HasIndex(i) && ct.tids[i] > 0;
        cell.head->SetSprite(listed ? UIGameManager::GetSprite(ct.tids[i], false) : nullptr);
        // A listed head whose picture isn't found is hidden as well.
        cell.Owner().SetOn(cell.head->sprite != nullptr);
        if (!listed) continue;
        cell.level->SetText("Level:" + NumberText(ct.lvs[i]));
        // Switches the surplus stars off too, as cells are filled again for the next player: with
        // 3, stars 0 to 2 are on.
        for (int star = 0; star < cell.stars.Count(); star++) cell.stars[star]->SetOn(star < ct.sts[i]);
    }
}

std::string ChatInfoWindow::getRank(int rank) {
    static constexpr Array kGrades{"青铜", "白银", "黄金", "白金", "钻石"};
    // Rank 0 is the first grade and 4 the last; 5 already gives the text for unknown.
    return kGrades.HasIndex(rank) ? kGrades[rank] : "未知";
}

void ChatInfoWindow::AddLike() {
    UnionManager::AddLike(InfoUid, WhileShown([this](const std::string& json) { LikeSuc(json); }));
}

void ChatInfoWindow::LikeSuc(const std::string& json) {
    const LikeInfo like = LikeInfo::Parse(json);
    // The number comes from the reply and isn't counted up here, so a refused like leaves it
    // unchanged.
    like.status == 1 ? likeNum->SetText(NumberText(like.num)) : Tell(like.msg);
}
