// How other players are shown. What they send may hold anything: all of this brings it into range.
#pragma once
#include "engine/ui/Controls.h"
#include "net/replies/ListReplies.h"

struct HeroData;

namespace PvpViews {

constexpr int kTopTen = 10;

/// A 1v1 score reads 1000 higher than it is stored.
std::string ScoreText(int64_t stored);
/// One short line without markup.
std::string NameText(const std::string& name);
int Grade(int level);
std::string GradeName(int level);
std::string LossesText(int total, int wins);
void SortByRank(List<UserData>& entries);

/// Without a sprite the image shows nothing.
void ShowPicture(Ref<Image> image, SpritePtr sprite);
void ShowAtNativeSize(Ref<Image> image, SpritePtr sprite);
/// A question mark for an icon that this game lacks.
void ShowHead(Ref<Image> head, const std::string& icon);
/// The frame of a VIP level and, with a `number`, the plate that it stands on.
void ShowVip(Ref<Image> frame, Ref<Label> number, int vipLevel);
/// The medal of a place, and the row's background by the VIP level.
void ShowPlace(Ref<Image> medal, Ref<Image> line, const UserData& entry);
SpritePtr LineOf(int vipLevel);
void ShowStars(Ref<Object> row, int count);

enum class Unknown { Empty, Placeholder };
SpritePtr HeroIcon(int id, Unknown unknown);
/// Slot by slot; `stars` and `levels` may be empty. A slot without a hero stays blank.
void ShowTeam(const PvpData& team, const List<Ref<Image>>& icons, const List<Ref<Object>>& stars,
              const List<Ref<Label>>& levels, Unknown unknown);

void ShowWaiting(bool shown);
/// Both buttons of the pop-up do the same.
void Tell(const std::string& text, Callback<> then = {});
/// These three tell the player when they answer true.
bool RefuseOffline();
bool RefuseDuringSettlement();
bool RefuseWithoutAccount();
void TellOfShortTeam();
extern const std::string kBlacklisted;

/// Whole days until Sunday.
int DaysToSunday(DateTime now);

}  // namespace PvpViews

/// A player's standing; which of the texts a panel fills is its own affair.
struct RankInfo {
    Ref<Image> RankSign;
    Ref<Label> RankDescrib, Rank, Score, WinRate, WinningStreak;

    void ShowGrade(int level);
};

/// A row of the 1v1 list. A row of the 3v3 list has only head, name, rank and button.
class PVPPlayerInfo : public Component {
public:
    Ref<Image> HeadImage, headBox;
    Ref<Label> Name, Level, Score, Rank, vipLevel;
    Ref<Button> Btn;
    Ref<Image> RankImage, vipLineBg;
    Ref<Label> Power;

    void Show(const UserData& entry);
};

/// A hero's card in 3v3: in the selection, the versus header and the result.
class MultiPvpHero : public Component {
public:
    List<Ref<Object>> stars;
    Ref<Image> head, pld;  ///< pld: the battles that are left
    Ref<Label> level;
    int RoleID = 0;  ///< its place among the cards of the selection
    Ref<Image> Hp;
    Ref<Button> button;
    Ref<Image> isChooise;
    Ref<Object> mask;  ///< covers a hero who is spent
    Ref<Image> tag;
    Ref<Label> curhp;

    void SetQuilty(int lv);
    /// Icon, level and stars.
    void Show(const HeroData& hero);
};
