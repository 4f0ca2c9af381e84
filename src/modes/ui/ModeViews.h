// What the panels of the modes are made of: heroes to pick, a team to reorder, a row of drops.
#pragma once
#include "engine/content/TemplateRef.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"
#include "heroes/RoleDataManager.h"
#include "heroes/ui/HeroFace.h"
#include "items/GoodsInfo.h"
#include "items/ui/ItemGrid.h"
#include "shell/UIGameManager.h"
#include "shell/ui/BasePanel.h"
#include "stages/FROMTYPE.h"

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
/// What a stage may drop, then its fragment.
List<int> DropIds(const MapData& stage);
/// The expected count of each, in hundredths.
List<int> DropRates(const MapData& stage);
/// Shows the object at `place` alone.
void ShowOnly(const List<Ref<Object>>& objects, int place);
/// 0 for an empty place.
List<int> BaseIds(const Rows<HeroData>& heroes);
/// The cells that a grid needs for so many heroes, in whole rows.
int WholeRows(const Object& grid, int heroes, int leastCells);

/// Slots or cells beyond the heroes are blank.
template <class Cell>
void ShowHeroes(const List<Ref<Cell>>& cells, const Rows<HeroData>& heroes) {
    for (int place = 0; place < cells.Count(); place++)
        cells[place]->Show(heroes.HasIndex(place) ? heroes[place] : nullptr);
}

/// Lights the cells of the heroes with these base ids, and no others.
template <class Cell>
void Highlight(const List<Ref<Cell>>& cells, const Rows<HeroData>& heroes, const List<int>& chosen) {
    for (int place = 0; place < cells.Count(); place++)
        cells[place]->highLightImg->SetOn(heroes.HasIndex(place) && chosen.Contains(heroes[place]->BaseID()));
}

/// The number after the last '_' of an object's name; -1 when there is none.
int NumberInName(const Object& object);

}  // namespace ModeViews

/// A hero to pick, for a tower or a trial.
class HeroPick : public Component {
public:
    Ref<Image> icon;
    Ref<Image> markImg, natureImg;  ///< race and attack type
    Ref<Label> level;
    Ref<Object> starManager;
    Ref<Object> highLightImg;  ///< chosen

    void Show(const Shared<HeroData>& hero) {
        HeroFace{icon, markImg, natureImg, level, starManager}.Show(hero);
    }
};

/// Lets a finger drag the heroes of a team from slot to slot.
class TeamDrag : public Component {
public:
    List<Ref<Object>> slots;  ///< each a part `ready-hero`
    bool IsDrag = false;
    int CurHeroPos = 0;  ///< where the last drag began

    void BeginDrag(int firstPosion);
    // The finger's place in pixels.
    void IsDragIng(Vec2 pointer);
    void EndDrag(Vec2 pointer);

protected:
    virtual Rows<HeroData>& Team() = 0;
    /// Draws the hero on what follows the finger, and answers that.
    virtual Ref<Object> PickUp(const Shared<HeroData>& hero) = 0;
    virtual bool MayDrop(int from, int to) { return true; }
    virtual void Swap(int from, int to) { std::swap(Team()[from], Team()[to]); }
    /// After a swap.
    virtual void Redraw() = 0;
    void OnHidden() override { LetGo(); }

private:
    void OnCreated() override;
    /// The slot under the finger; -1: none.
    int RayCheck(Vec2 pointer) const { return slots.IndexOf(ScreenObjectAt(pointer)); }
    void LetGo();
    void ShowArrow();
    void CloseArrow();

    Ref<Object> dragged_;
};

/// Goods that tell their name while they are held; the part `drop-row` carries it.
class DropRow : public Component {
public:
    List<Ref<ItemGrid>> cells;
    Ref<Object> describ;  ///< the box with the name

    /// As many as fit; the other cells are hidden.
    void Show(const List<GoodsInfo>& goods);
    /// Each kind once, without counts.
    void ShowKinds(const List<int>& ids, int quality = 0);
    void OnPointerDown(int place);
    void OnPointerUp() { describ->SetOn(false); }

private:
    void OnHidden() override { OnPointerUp(); }

    List<GoodsInfo> goods_;
};

/// The captain skill of a team's first hero, explained while it is held; the part `leader-skill` carries it.
class CaptainSkillUI : public Component {
public:
    Ref<Object> skillUIGo;  ///< hidden without a leader
    Ref<Image> skillIcon;
    Ref<Label> skillInfo;  ///< its parent is the box

    void Show(const Shared<HeroData>& leader);
    void OnPointDown();
    void OnPointUp() { skillInfo->Owner().Parent()->SetOn(false); }

private:
    void OnHidden() override { OnPointUp(); }

    Shared<SkillData> skill_;
};
