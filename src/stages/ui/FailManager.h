// A defeat panel on which up to three heroes are picked for another try. Battles end on NormalFailPanel
// instead.
#pragma once
#include "shell/ui/BasePanel.h"

namespace engine {
class Image;
class Label;
}  // namespace engine
struct HeroData;

class FailManager : public BasePanel<FailManager> {
public:
    using Heroes = List<Shared<HeroData>>;
    /// A cell of the grid, with a toggle, or a chosen slot, with a button.
    struct FailHeroUI {
        Ref<Object> failHeroGo;
        Ref<Image> failHeroIcon, failHeroNature, failHeroRance;
        List<Ref<Image>> failHeroStars;
        Ref<Image> failHeroHighLightImg;
        Ref<Label> failHeroLevel;
    };

    Ref<Object> failHeroItem, failHeroParents;  ///< the cells' template and their grid
    List<Ref<Object>> choicedSlots;
    Ref<Image> enemy;  ///< the stage's boss
    Ref<Label> enemyName;

    List<FailHeroUI> failHeroUIList, choicedFailHeroUIList;
    Heroes choicedFaileHeroDataList;  ///< by slot; none: empty

    void UpdateFailHeroUIList(const Heroes& dataList);
    void UpdateChoicedHeroList(const Heroes& DataList);
    void ClickChoicedHero(bool isOn, int heroIndex);
    void ClickBtnTryAgin();
    void ClickBtnCanael();
    void Draw() override;

protected:
    void _Awake() override;

private:
    void ShowEnemy();
    void CreatFailHero(int FailHeroNum);
    void FindFailHeroUI(Ref<Object> trans);
    void CilckFightList();
    /// Without a hero the cell is blank.
    static void SetFailHeroData(const FailHeroUI& cell, Shared<HeroData> hero);
    static void SetFailHeroStar(const List<Ref<Image>>& starsImg, int n);

    Heroes drawn_;                    ///< by cell
    List<Ref<Object>> tagFailUIList;  ///< by slot: the grid's cell that filled it last
};
