#pragma once
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "heroes/rows/SkinPowerGemData.h"

/// A gem's cell; the part `gem-cell` carries it, and `gem-list` is a CellGrid of them.
class _PowerGemInfo : public Component {
public:
    using Gem = Shared<SkinPowerGemData>;

    Ref<Object> self;
    Ref<Image> icon;
    Ref<Image> selectedImg;      ///< the highlight
    Ref<Image> saleUnselectImg;  ///< the empty tick box
    Ref<Image> Gou;              ///< the tick
    Ref<Label> levelTxt;
    bool isSelected = false;

    /// Without highlight, tick box and tick. None: a blank cell.
    void Show(const Gem& gem);
    void ShowTickBox(bool ticked);

    static SpritePtr IconOf(const Gem& gem);
    /// Level, rarity and name.
    static std::string Title(const Gem& gem);
    static std::string AttributeText(const Gem& gem);
};
