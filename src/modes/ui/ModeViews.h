// What the panels of the modes are made of: heroes to pick, a team to reorder, a row of drops.
#pragma once
#include "engine/content/TemplateRef.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "heroes/RoleDataManager.h"
#include "hub/UIGameManager.h"
#include "items/GoodsInfo.h"
#include "items/ui/ItemGrid.h"
#include "shell/ui/BasePanel.h"
#include "stages/FROMTYPE.h"
#include "stages/ui/PrisonReadyHeroUI.h"

namespace ModeViews {

inline void Toast(const std::string& text) { UIGameManager::CreatTips(text); }
/// A line of the normal course, at the level of errors.
void Trace(const std::string& text);
/// False, with a toast, while the server's time is not known.
bool CheckServerTime();
/// False, with a toast, for a team of nobody.
bool CheckTeam(const Rows<HeroData>& team);
/// Into a battle that is settled as `kind`.
void Enter(FROMTYPE kind, int stage, const Rows<HeroData>& team, GameType type = GameType::Normal);

/// Closes a pop-up and opens a full panel in place of the one that was behind it.
void LeaveWindowFor(PanelBase& window, PanelName panel);

SpritePtr Portrait(const HeroData& hero);
Shared<HeroData> BossOf(const MapData& stage);
/// What a stage may drop, then its fragment. `Num` is the expected count in hundredths.
List<GoodsInfo> DropsOf(const MapData& stage);
/// Shows the object at `place` alone.
void ShowOnly(const List<Ref<Object>>& objects, int place);
/// Slots beyond the team are empty.
void ShowTeam(const List<Ref<PrisonReadyHeroUI>>& slots, const Rows<HeroData>& team);
/// The number after the last '_' of an object's name; -1 when there is none.
int NumberInName(const Object& object);

}  // namespace ModeViews

/// A hero to pick; the part `hero-pick` carries it.
class HeroPick : public Component {
public:
    Ref<Image> icon;
    Ref<Image> markImg, natureImg;  ///< race and attack type
    Ref<Label> level;
    Ref<Object> starManager;
    Ref<Object> highLightImg;  ///< chosen
    Ref<Object> HongLi;        ///< brings a bonus
    Ref<Object> cannotUseMask;

    /// Without marks; none leaves the cell blank.
    void Show(const Shared<HeroData>& hero);
};
using ZirelItemsUIInfo = HeroPick;

/// Cells of heroes, filled up with blank ones to whole rows; the part `hero-grid` carries it.
class HeroGrid : public Component {
public:
    TemplateRef cell;
    Ref<Object> content;
    Ref<Object> empty;  ///< says why there is nobody
    int columns = 1, least = 0;
    List<Ref<HeroPick>> cells;  ///< named Cell0, Cell1, ...
    Callback<int> pressed;      ///< with the place of a hero

    void Show(const Rows<HeroData>& heroes);
    /// Lights the members' cells, and no others.
    void Highlight(const Rows<HeroData>& team);

private:
    Rows<HeroData> heroes_;
};

/// Lets a finger drag the heroes of a team from slot to slot.
class TeamDrag : public Component {
public:
    List<Ref<PrisonReadyHeroUI>> slots;
    Ref<PrisonReadyHeroUI> MoveHero;  ///< follows the finger
    bool IsDrag = false;
    int CurHeroPos = 0;  ///< where the last drag began

    void BeginDrag(int slot);
    // The finger's place in pixels.
    void IsDragIng(Vec2 pointer);
    void EndDrag(Vec2 pointer);

protected:
    virtual Rows<HeroData>& Team() = 0;
    virtual bool MayDrop(int from, int to) { return true; }
    virtual void Swap(int from, int to) { std::swap(Team()[from], Team()[to]); }
    /// After a swap.
    virtual void Redraw() { ModeViews::ShowTeam(slots, Team()); }
    void OnHidden() override { LetGo(); }

private:
    void OnCreated() override;
    /// The slot under the finger; -1: none.
    int RayCheck(Vec2 pointer) const;
    void LetGo();
    void ShowArrow();
    void CloseArrow();
};

/// Goods that tell their name while they are held; the part `drop-row` carries it.
class DropRow : public Component {
public:
    List<Ref<ItemGrid>> cells;
    Ref<Object> tip;

    /// As many as fit; the other cells are hidden.
    void Show(const List<GoodsInfo>& goods);
    /// Each kind once, without counts.
    void ShowKinds(const List<GoodsInfo>& goods);
    void OnPointerDown(int place);
    void OnPointerUp() { tip->SetOn(false); }

private:
    void OnHidden() override { OnPointerUp(); }

    List<GoodsInfo> goods_;
};

/// The captain skill of a team's first hero, explained while it is held; the part `leader-skill` carries it.
class CaptainSkillUI : public Component {
public:
    Ref<Image> skillIcon;
    Ref<Label> skillInfo;  ///< its parent is the box

    void Show(const Shared<HeroData>& leader);
    void OnPointDown();
    void OnPointUp() { skillInfo->Owner().Parent()->SetOn(false); }

private:
    void OnHidden() override { OnPointUp(); }

    Shared<SkillData> skill_;
};
