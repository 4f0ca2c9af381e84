/*
 * Turns the data of players into text, sprites and lit objects for the PVP panels, and holds the
 * checks that can turn a player away. Levels, grades and places are clamped before they select a
 * sprite or a text, and names are shortened and freed of markup. Heads and hero icons go through
 * ShowPicture, which switches an image off when it has no sprite. The rows and cards at the end
 * only pass their fields on to these helpers. A Refuse function has already told the player why
 * when it returns true, so its caller just stops.
 */
#include "pvp/ui/PvpViews.h"

#include "data/DataManager.h"
#include "heroes/ui/HeroViews.h"
#include "items/VipTowerSys.h"
#include "pvp/PVPDataManager.h"
#include "sdk/LTolvane.h"
#include "shell/TimeDataManager.h"
#include "shell/UIGameManager.h"
#include "shell/ui/TipsWindow.h"
#include "shell/ui/UIManagerBase.h"

namespace PvpViews {

const std::string kBlacklisted =
    "Due to abnormal data, you cannot access the networking function!\n If you have any questions, please "
    "contact "
    "customer service to resolve \n[error code:10003]";

// A level out of range goes to the nearer end, so -3 is looked up as 0 and FrameOf never asks for
// a level that the table lacks.
static int Vip(int level) { return std::clamp(level, 0, VipTowerSys::MAX_VIP_LEVEL); }
static int FrameOf(int vipLevel) { return VipTowerSys::GetVipInfo(Vip(vipLevel)).headBox; }
constexpr int kPlaceholder = 20000;  // the item whose icon stands for an unknown hero

// A stored 250 reads 1250. The 64-bit parameter keeps the sum from overflowing for any 32-bit
// score.
std::string ScoreText(int64_t stored) { return NumberText(stored + 1000); }

std::string NameText(const std::string& name) {
    constexpr int kMostLetters = 14;
    std::string text;
    int letters = 0;
    // A UTF-8 character takes at most four bytes, so the first 56 bytes are enough for 14 letters,
    // however long the name is.
    for (unsigned char byte : name.substr(0, 4 * kMostLetters)) {
        // Bytes of the form 10xxxxxx continue a character and are not counted. The loop ends at
        // the lead byte of the 15th letter, so valid text is never cut inside a character.
        const bool continues = (byte & 0xC0) == 0x80;
        if (!continues && ++letters > kMostLetters) break;
        // The full-width sign looks like '<' but opens no tag. Control characters such as a line
        // break turn into spaces, which keeps the name on one line.
        text += byte == '<' ? "＜" : std::string(1, byte < ' ' ? ' ' : static_cast<char>(byte));
    }
    return text;
}

int Grade(int level) { return std::clamp(level, 0, PVPDataManager::kTopGrade); }
std::string GradeName(int level) { return UIGameManager::Instance()->RankDescrib[Grade(level)]; }
// Widening the total first makes the subtraction 64-bit, so that extreme values from a server
// cannot overflow an int.
std::string LossesText(int total, int wins) { return NumberText(int64_t{total} - wins); }
// Being stable, the sort leaves entries of equal rank in the order in which they came.
void SortByRank(List<UserData>& entries) { std::ranges::stable_sort(entries, {}, &UserData::rank); }

void ShowPicture(Ref<Image> image, SpritePtr sprite) {
    // The sprite is tested before the next line moves it away; in the other order the test could
    // see an emptied pointer.
    image->SetEnabled(sprite != nullptr);
    image->SetSprite(std::move(sprite));
}

void ShowAtNativeSize(Ref<Image> image, SpritePtr sprite) {
    ShowPicture(image, std::move(sprite));
    // Comes last, because the native size is that of the sprite just set.
    image->SetNativeSize();
}

void ShowHead(Ref<Image> head, const std::string& icon) {
    SpritePtr sprite = Assets::GetSprite(icon, true);  // another player's may be unknown here
    ShowPicture(head, sprite ? sprite : UIGameManager::GetSprite(kPlaceholder, false));
}

void ShowVip(Ref<Image> frame, Ref<Label> number, int vipLevel) {
    ShowPicture(frame, UIGameManager::headBoxSprite(FrameOf(vipLevel)));
    if (!number) return;
    number->SetText(NumberText(Vip(vipLevel)));
    // The plate is the parent of the label. It is hidden at level 0 and below, while the frame
    // above is still set.
    number->Owner().Parent()->SetOn(vipLevel > 0);
}

SpritePtr LineOf(int vipLevel) { return UIGameManager::RankLineBg(FrameOf(vipLevel)); }

void ShowPlace(Ref<Image> medal, Ref<Image> line, const UserData& entry) {
    // Places 1 to 3 give boxes 0 to 2, and all places from 4 on share box 3. A rank below 1 is
    // raised to 1, so the index stays within 0 to 3.
    ShowAtNativeSize(medal, UIGameManager::RankBox(std::clamp(entry.rank, 1, 4) - 1));
    ShowPicture(line, LineOf(entry.baseData.vipLevel));
}

void ShowStars(Ref<Object> row, int count) {
    // The count needs no clamping: in a row of five children, 9 lights them all and -1 lights
    // none.
    for (int i = 0; i < row->ChildCount(); i++) row->Child(i)->SetOn(i < count);
}

SpritePtr HeroIcon(int id, Unknown unknown) {
    // The id is looked up among the known heroes first, so a sprite is fetched by id only for a
    // hero that this game has.
    if (DataManager::Instance()->Roles.ContainsKey(id)) return UIGameManager::GetSprite(id, false);
    return unknown == Unknown::Placeholder ? UIGameManager::GetSprite(kPlaceholder, false) : nullptr;
}

void ShowTeam(const PvpData& team, const List<Ref<Image>>& icons, const List<Ref<Object>>& stars,
              const List<Ref<Label>>& levels, Unknown unknown) {
    // The loop follows the icons, not the team. Heroes beyond the last icon are dropped, and icons
    // beyond the team are blanked, which clears what an earlier player left there.
    for (int slot = 0; slot < icons.Count(); slot++) {
        const bool there = team.roleIds.HasIndex(slot);
        ShowPicture(icons[slot], there ? HeroIcon(team.roleIds[slot], unknown) : nullptr);
        if (stars.HasIndex(slot)) ShowStars(stars[slot], there ? team.roleStars[slot] : 0);
        if (levels.HasIndex(slot))
            levels[slot]->SetText(there ? HeroViews::LevelText(team.roleLvs[slot]) : "");
    }
}

void ShowWaiting(bool shown) {
    Ref<UIManagerBase> panels = UIManagerBase::Instances;
    Ref<Object> window = panels->Find(PanelName::Waitting_Window);
    // Hiding is done without a look at the window, but opening is skipped while it is already on,
    // so repeated requests do not open it again.
    if (!shown)
        panels->HidePanel(PanelName::Waitting_Window);
    else if (!window || !window->IsOn())
        panels->OpenPanel(PanelName::Waitting_Window, true, true);
}

void Tell(const std::string& text, Callback<> then) {
    TipsWindow::Instance()->CreatNotice(text, std::move(then));
}

bool RefuseOffline() {
    if (LTolvane::IsOnline()) return false;
    UIGameManager::CreatTips("Please check the network connection!");
    return true;
}

bool RefuseDuringSettlement() {
    if (!PVPDataManager::IsSettling()) return false;
    // The remaining time is counted within the current hour: at 14 minutes and 20 seconds past,
    // the text says 45 minutes 39 seconds. Both numbers stay within 0 to 59.
    const DateTime now = TimeDataManager::NowTime().shown;
    Tell("The arena is in the process of settlement, \n settlement remaining time " +
         NumberText(59 - now.Minute()) + " minutes " + NumberText(59 - now.Second()) + " seconds");
    return true;
}

bool RefuseWithoutAccount() {
    // Being online is not enough; an empty UID refuses too. The UID is asked for only once the
    // connection is known to be there.
    if (LTolvane::IsOnline() && !LTolvane::Instance()->UID().empty()) return false;
    UIGameManager::CreatTips(
        "Your network connection is not good, you may not be able to upload scores, \n connect to the "
        "network "
        "state to restart the game");
    return true;
}

void TellOfShortTeam() { Tell("Less than three characters can't enter the battle"); }

// With Sunday as day 0, Monday gives 6 and Saturday 1. The remainder turns the 7 of Sunday itself
// into 0.
int DaysToSunday(DateTime now) { return (7 - now.DayOfWeek()) % 7; }

}  // namespace PvpViews

using namespace PvpViews;

FIELDS(RankInfo) {
    FIELD(RankSign);
    FIELD_OPTIONAL(RankDescrib);
    FIELD(Rank);
    FIELD(Score);
    FIELD_OPTIONAL(WinRate);
    FIELD_OPTIONAL(WinningStreak);
}

// The sign and the name both go through Grade, so they agree even for a level out of range.
// RankDescrib is optional in the layout but must be bound for this call.
void RankInfo::ShowGrade(int level) {
    RankSign->SetSprite(UIGameManager::RankSign(Grade(level)));
    RankDescrib->SetText(GradeName(level));
}

FIELDS(PVPPlayerInfo, Component) {
    FIELD(HeadImage);
    FIELD_OPTIONAL(headBox);
    FIELD(Name);
    FIELD_OPTIONAL(Level);
    FIELD_OPTIONAL(Score);
    FIELD(Rank);
    FIELD_OPTIONAL(vipLevel);
    FIELD(Btn);
    FIELD_OPTIONAL(RankImage);
    FIELD_OPTIONAL(vipLineBg);
    FIELD_OPTIONAL(Power);
}

// Meant for a full row of the 1v1 list: it writes to Level, Score and Power without testing them,
// although the layout may leave them out. A panel with the shorter row has to fill its fields
// itself.
void PVPPlayerInfo::Show(const UserData& entry) {
    ShowHead(HeadImage, entry.baseData.icon);
    ShowVip(headBox, vipLevel, entry.baseData.vipLevel);
    ShowPlace(RankImage, vipLineBg, entry);
    Level->SetText(HeroViews::LevelText(entry.baseData.Level));
    Name->SetText(NameText(entry.baseData.PlayerName));
    Rank->SetText(NumberText(entry.rank));
    Score->SetText("fraction:" + ScoreText(entry.score) + "Score");
    Power->SetText("Combat power:" + NumberText(entry.pvpData.power));
}

FIELDS(MultiPvpHero, Component) {
    FIELD(stars);
    FIELD(head);
    FIELD_OPTIONAL(pld);
    FIELD(level);
    FIELD_OPTIONAL(Hp);
    FIELD_OPTIONAL(button);
    FIELD_OPTIONAL(isChooise);
    FIELD_OPTIONAL(mask);
    FIELD_OPTIONAL(tag);
    FIELD_OPTIONAL(curhp);
}

void MultiPvpHero::SetQuilty(int lv) {
    for (int i = 0; i < stars.Count(); i++) stars[i]->SetOn(i < lv);
}

void MultiPvpHero::Show(const HeroData& hero) {
    // A hero that this game does not know gets the placeholder icon here, so the card is not left
    // without a picture.
    ShowPicture(head, HeroIcon(hero.RoleID, Unknown::Placeholder));
    level->SetText(HeroViews::LevelText(hero.Level));
    SetQuilty(hero.Quality);
}
