// The goods of one kind of stage on the win panel: builds their cells, and for chase orders spins a counter.
// Its source: modes/ui/SuccessGoodsInfo.cpp, where the chase orders are.
#pragma once
#include "stages/PrizeUI.h"

class SuccessGoodsInfo : public Component {
public:
    Ref<Object> item;    ///< the cell that all are copied from
    List<PrizeUI> list;  ///< the cells, hidden until the panel fills them
    List<int> itemNum;   ///< cells for each of the parents
    List<Ref<Object>> itemParent;

    // ---- chase orders
    Ref<Label> multiText;
    List<Ref<Object>> numScrolls;  ///< the counter's reels, from the left
    Ref<Object> comma;             ///< before the last three
    List<Ref<Object>> types;       ///< diamonds, gold
    List<Ref<Object>> multis;      ///< a badge for each level
    Ref<Object> firstwin, getThings;
    Ref<Object> GXHD;  ///< the flash
    Ref<Object> TextGet;
    Ref<Label> tsetTxt1, tsetTxt2;

    // The counter's steps, each a delayed call.
    void ShowFinalValue();
    void DropEffect();
    void ShowGetThings();
    /// For developers: where the draws of the multiplier stand.
    void TestButtonJ();

private:
    void OnShown() override;
    void OnHidden() override { CancelAllCalls(); }
    void AddCell(Ref<Object> parent);
    void BuildChaseOrder();
    void ShowMulti(int level);
    void JudgeType(int type);
    static std::string GetNumValue(int num);
    void NumAnimation(Ref<Object> reel, int turns, float scrollValve);

    std::string finalValue;  ///< the amount's six digits
};
