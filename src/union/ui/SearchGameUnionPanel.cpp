/*
 * Fetches the full list of guilds into AllUnion and draws twenty at random from it. Each change
 * draws from those that remain, and when too few are left the list is fetched again. A search asks
 * by name and, for a text of digits, also by id, and gathers the replies in one result list. Both
 * ways end in UpdateUnionInfo, which fills the rows and connects their join buttons. The reply to
 * a join request stores the guild's id before the guild panel opens.
 */
#include "union/ui/SearchGameUnionPanel.h"

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "items/ui/Cost.h"
#include "net/UnionManager.h"
#include "net/replies/ListReplies.h"
#include "save/MyGuild.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Settings.h"
#include "union/UnionHall.h"

using namespace UnionViews;

FIELDS(SearchGameUnionPanel, PanelBase) {
    FIELD(InputFieldIDName);
    FIELD(hideFullUnion);
    FIELD(UnionItem);
    FIELD(ParentNode);
    FIELD(teach_gonghui2);
    OPERATION(BtnOfChangeTwentyUnion);
    OPERATION(BtnOfSearchUnion);
    OPERATION(BtnOfCreateAnUnion);
    OPERATION(BtnOfGoBackMainPanel);
    OPERATION(OnClose);
}

namespace {

// Finds the labels of a row by name. Members are initialised in the order of declaration, so row
// must stay first, and being a reference it must not outlive the object.
struct UnionItemInfo {
    const Object& row;
    Ref<Image> icon = ImageAt(row, "icon");
    Ref<Label> Name = LabelAt(row, "Name"), id = LabelAt(row, "id"), level = LabelAt(row, "level"),
               num = LabelAt(row, "num"), rolename = LabelAt(row, "rolename"), power = LabelAt(row, "power");

    void Show(const UnionInof& guild) const {
        ShowEmblem(icon, guild.icon);
        Name->SetText(guild.name);
        id->SetText(NumberText(guild.id));
        level->SetText("Level" + NumberText(guild.level));
        num->SetText(NumberText(guild.current_count) + "/" + NumberText(guild.total_count));
        rolename->SetText(guild.role_name.empty() ? guild.ownerId : guild.role_name);
        power->SetText(NumberText(guild.fighting_limit));
        Cost::Tint(num, !guild.IsFull(), Color());
        // The player's total power may equal the limit: 5000 meets a limit of 5000.
        Cost::Tint(power, guild.fighting_limit <= UIGameManager::Instance()->GetMaxTotalPower(), Color());
    }
};

}  // namespace

void SearchGameUnionPanel::UpdateUnionInfo(const List<UnionInof>& list) {
    auto rows = BindRows<UnionItemInfo>(*ParentNode, *UnionItem, list.Count());
    for (int i = 0; i < rows.Count(); i++) {
        rows[i].Show(list[i]);
        // The id is copied into the handler, because the lists are cleared and refilled while the
        // rows stay on screen.
        OnPress(rows[i].row.Find("Join"), this, [this, id = list[i].id] { OnClickJoinUnion(id); });
    }
    ParentNode->GetAbove<ScrollView>()->ScrollToTop();
}

// ---- Browsing

void SearchGameUnionPanel::RefreshUnionUI() {
    UnionManager::GetUnionInfo(UnionManager::GET_UNION_ALL, "",
                               Weak(this, [this](const std::string& txt) { GetUnionMemberInfo(txt); }));
}

void SearchGameUnionPanel::GetUnionMemberInfo(const std::string& txt) {
    MDebug::Log("GetUnionMemberInfo:" + txt);
    const UnionJsonAll reply = UnionJsonAll::Parse(txt);
    if (reply.status != 1) return UIGameManager::CreatTips(reply.msg);
    AllUnion = reply.infos.value();
    MDebug::Log("AllUnion:" + NumberText(AllUnion.Count()));
    twentyUnionList.clear();
    // Seven guilds are shown as they are; a draw needs at least twenty.
    if (AllUnion.Count() < kShown) {
        twentyUnionList = AllUnion;
    } else if (!GetTwentyUnion()) {
        // Reached when there are twenty guilds but too few to draw, for example 30 of which 15 are
        // full and hidden. The list is asked for once more; RefreshCount is then 1, which keeps a
        // second shortage from asking without end.
        if (std::exchange(RefreshCount, 1) == 0) RefreshUnionUI();
        return;
    }
    // Replies to a search that come after this are dropped, so they can't replace the browsed
    // guilds.
    isSearchUnion = false;
    UpdateUnionInfo(twentyUnionList);
}

// Reads the toggle at each call, so a change of it counts from the next draw. The places hold only
// until AllUnion changes.
List<int> SearchGameUnionPanel::Candidates() const {
    List<int> places;
    for (int i = 0; i < AllUnion.Count(); i++)
        if (!hideFullUnion->IsChecked() || !AllUnion[i].IsFull()) places.push_back(i);
    return places;
}

bool SearchGameUnionPanel::GetTwentyUnion() {
    // Checked before anything is moved, so a failed draw leaves both lists as they were. With
    // twenty candidates at the start, the last round still has one to draw from.
    if (Candidates().Count() < kShown) return false;
    for (int i = 0; i < kShown; i++) {
        // Collected anew in each round, because RemoveAt shifts the places: once place 3 is
        // removed, the guild from place 4 is found there.
        const List<int> places = Candidates();
        const int drawn = places[Random::Range(0, places.Count())];
        twentyUnionList.push_back(AllUnion[drawn]);
        // Taken out of the pool, so that neither this draw nor the next change shows the guild
        // again before a new full list.
        AllUnion.RemoveAt(drawn);
    }
    return true;
}

void SearchGameUnionPanel::BtnOfChangeTwentyUnion() {
    isSearchUnion = false;
    twentyUnionList.clear();
    if (GetTwentyUnion())
        UpdateUnionInfo(twentyUnionList);
    else
        RefreshUnionUI();
}

// ---- Searching

void SearchGameUnionPanel::BtnOfSearchUnion() {
    RefreshCount = 0;
    const std::string text = InputFieldIDName->Text();
    isSearchUnion = !text.empty();
    if (!isSearchUnion) {
        twentyUnionList.clear();  // the rows may still show what was found
        return RefreshUnionUI();
    }
    SearchResultList.clear();
    // Both requests below carry the same number, so both replies count. Once search 5 has begun, a
    // late reply to search 4 is dropped.
    auto found = Weak(this, [this, search = ++searches_](const std::string& txt) {
        if (isSearchUnion && search == searches_) ShowSearchUnionInfo(txt);
    });
    UnionManager::GetUnionInfo(UnionManager::GET_UNION_NAME, text, found);
    // A name may consist of digits as well, so the request by id comes on top of the one by name.
    if (text.find_first_not_of("0123456789") == std::string::npos)
        UnionManager::GetUnionInfo(UnionManager::GET_UNION_ID, text, found);
}

void SearchGameUnionPanel::ShowSearchUnionInfo(const std::string& txt) {
    const UnionJsonSingle reply = UnionJsonSingle::Parse(txt);
    // The replies may come in either order. Each adds to the list and redraws it, and a failed one
    // leaves the other's guild in place.
    if (reply.status == 1) SearchResultList.push_back(*reply.info);
    UpdateUnionInfo(SearchResultList);
}

// ---- Joining

void SearchGameUnionPanel::OnClickJoinUnion(int unionId) {
    // One application at a time: further presses are ignored until GetApplyInfo releases the flag.
    if (std::exchange(isClick, true)) return;
    MDebug::Log("unionId:" + NumberText(unionId));
    UnionManager::ApplyJoinUnion(unionId, UIGameManager::Instance()->GetMaxTotalPower(),
                                 [unionId](const std::string& txt) { GetApplyInfo(unionId, txt); });
}

void SearchGameUnionPanel::GetApplyInfo(int unionId, const std::string& txt) {
    // Released before the early returns, or a refused application would block the join buttons.
    // The panel may be gone by now, hence the test of Self.
    if (Self) Self->isClick = false;
    MDebug::Log(txt);
    const URLbackInfo reply = URLbackInfo::Parse(txt);
    if (reply.status != 1) return UIGameManager::CreatTips(reply.msg);
    // Without data the application has only been handed in, and the player stays here. With data
    // they belong to the guild at once, so its id is stored even if the panel has closed.
    if (!reply.data) return UIGameManager::CreatTips("Successful application!");
    MyGuild::Set(unionId);
    if (Self && Self->IsOn()) showUnionPanel(Self->teach_gonghui2);
}

// ---- For developers

void SearchGameUnionPanel::ReadFile(const std::string& fileName) {
    std::string text;
    Files::Read(fileName, text);
    // Drops carriage returns first; a file with Windows line ends would otherwise leave one at the
    // end of each id.
    str = Split(Replace(text, "\r", ""), '\n');
}

void SearchGameUnionPanel::Create100Union() {
    constexpr int kGuilds = 100, kPlayers = 1000;
    ReadFile(Settings::Text("sdk.testUserFile"));
    // The loop below draws from places 0 to 999 of the file, so a shorter one must be turned away
    // here.
    if (str.Count() < kPlayers) return MDebug::LogError("the file of player ids has too few lines");
    auto create = [](const std::string& name, const std::string& uid) {
        UnionManager::CreatUnion(name, "头像1", uid, [](const std::string& txt) { MDebug::Log(txt); });
    };
    auto anyNumber = [] { return NumberText(Random::Range(8000000, 8999999)); };
    const std::string name = anyNumber();
    create(name, anyNumber());
    for (int i = 0; i < kGuilds; i++) create("uniont_" + NumberText(i), str[Random::Range(0, kPlayers)]);
    MDebug::Log("finish");
}
