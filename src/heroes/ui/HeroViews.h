// What the panels that show a hero have in common: its card, its label, its stand, and how its numbers read.
#pragma once
#include "engine/ui/Controls.h"
#include "heroes/rows/HeroData.h"
#include "shell/ui/CellRecord.h"

namespace HeroViews {

/// "Level:12"
std::string LevelText(int level);
/// Halves go up.
std::string RoundedText(float stat);
/// `part` of `whole`; 0 where there is nothing to reach.
float Share(int part, int whole);
/// "50.00%"
std::string PercentText(float share);
/// "50%", of the way to a level: 100% only when it is reached.
std::string LevelShareText(float share);
/// What a skill's tip ends with: how long it cools down, or that it works without being used.
std::string SkillFoot(const SkillData& skill);

void Show(Ref<Component> widget, bool shown);
void ShowModel(Ref<Object> anchor, const HeroData& hero);
void Speak(const HeroData& hero);
/// Shows a dragged card at that pixel.
void Follow(Object& card, Vec2 pointer);

/// Shows the first `count` of the cells and hides the others. Missing ones are made from `cell`, a button
/// with a T on it, and called `name` with their place, which a click hands to `chosen`.
template <class T>
void ShowCells(List<Ref<T>>& cells, int count, Ref<Object> cell, Ref<Object> parent, const std::string& name,
               Callback<int> chosen) {
    for (int i = cells.Count(); i < count; i++) {
        Ref<Object> made = cell->Copy(parent.Get());
        made->SetName(name + std::to_string(i));
        Ref<Button> selfButton = made->Get<Button>();
        selfButton->onClick.Add([chosen, i] { chosen(i); });
        cells.push_back(made->Get<T>());
    }
    for (int i = 0; i < cells.Count(); i++) cells[i]->Owner().SetOn(i < count);
}

/// The same with a cell for each record, for lists that change while they are seen: a click hands `chosen`
/// what the cell showed when it was pressed.
template <class T, class R>
void ShowRecords(List<Ref<T>>& cells, const Rows<R>& records, Ref<Object> cell, Ref<Object> parent,
                 const std::string& name, std::type_identity_t<Callback<Shared<R>>> chosen) {
    for (int i = cells.Count(); i < records.Count(); i++) {
        Ref<Object> made = cell->Copy(parent.Get());
        made->SetName(name + std::to_string(i));
        CellRecord::Add(made, [chosen](CellRecord::Record one) { chosen(std::static_pointer_cast<R>(one)); });
        cells.push_back(made->Get<T>());
    }
    for (int i = 0; i < cells.Count(); i++) {
        Object& made = cells[i]->Owner();
        made.SetOn(i < records.Count());
        made.Get<CellRecord>()->shown = i < records.Count() ? records[i] : nullptr;
    }
}

/// The same for code that goes by places: `chosen` gets the place to which the hero has moved. Blank cells
/// fill up to `count`.
template <class T>
void ShowHeroPlaces(List<Ref<T>>& cells, const Rows<HeroData>& heroes, int count, Ref<Object> cell,
                    Ref<Object> parent, const std::string& name, Callback<int> chosen) {
    Rows<HeroData> shown = heroes;
    shown.resize(std::max(count, heroes.Count()));
    ShowRecords(cells, shown, cell, parent, name, [&cells, chosen](const Shared<HeroData>& hero) {
        const auto found = std::ranges::find_if(cells, [&](const Ref<T>& one) {
            return hero && one->Owner().template Get<CellRecord>()->shown == hero;
        });
        if (found != cells.end()) chosen(static_cast<int>(found - cells.begin()));
    });
}

}  // namespace HeroViews

/// A hero's card; the part `hero-card` carries it.
class _RolesInfo : public Component {
public:
    Ref<Image> HeadImage, Tag, Race;
    Ref<Object> BackGround;  ///< greys a hero that is not owned
    Ref<Label> Name, Level;
    Ref<Object> Star;
    Ref<ProgressBar> NumSlider;
    Ref<Label> NumInfo;
    Ref<Object> CallHeroHintImg, NewHeroHintImg, selectBox;

    /// Portrait, name, kind, level and stars.
    void Show(const Shared<HeroData>& hero);
    void ShowStars(int count);
    /// How far the fragments are towards the hero itself or, once it is owned, towards its next star.
    void ShowFragments(const Shared<HeroData>& hero);
};
using RoleInfoUI = _RolesInfo;

/// The label of a model; the part `hero-label` carries it.
class _RolesModelInfo : public Component {
public:
    Ref<Image> Tag;
    Ref<Label> Name, Level;
    Ref<Object> Star;

    void Show(const Shared<HeroData>& hero);
};

/// A portrait to press; the part `hero-tile` carries it.
class _MapHeroInfo : public Component {
public:
    Ref<Image> Icon, New;
    Ref<Label> Name;
    Ref<Object> MaskImg, HighLight;
};

/// A hero's facts and skills on one card; the part `hero-facts` carries it. A skill is explained while it is
/// held.
class HeroInfoUI : public Component {
public:
    Ref<_RolesModelInfo> Heading;
    Ref<Label> Race, GetDifficulty, fightType, heroBg;
    List<Ref<Image>> heroSkillIcon;
    Ref<Object> SkillDesPatent;
    Ref<Label> ShowSkillInfo;

    /// With the skills in the order of the hero's SkillBox.
    void Show(const Shared<HeroData>& hero);
    void ShowSkills(const List<Shared<SkillData>>& skills);
    void PointDownShowSkill(int slot);
    void PointUpCloseSkill() { SkillDesPatent->SetOn(false); }

private:
    void OnHidden() override { PointUpCloseSkill(); }
    List<Shared<SkillData>> skill;
};

/// Turns a model under the finger; the part `model-stand` carries it.
class ModelStand : public TouchTarget {
public:
    Ref<Object> Pivot;
    void OnDrag(const Touch& touch) override;
    bool TakesDrag() const override { return true; }

private:
    void OnShown() override;
};

/// Slides its object aside as `EffectCamera` turns, as if that were the eye that sees it.
class CameraPan : public Component {
public:
    Ref<Object> EffectCamera;
    float unitsPerDegree = 10;

private:
    void OnLateFrame() override;
};
