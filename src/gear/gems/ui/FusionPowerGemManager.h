// The window in which gems are fused, and the one that shows what came of it.
#pragma once
#include "engine/ui/Controls.h"
#include "gear/gems/GemFusion.h"
#include "gear/gems/PowerGemAttributeType.h"
#include "shell/ui/BasePanel.h"

class CellGrid;
class Cost;

/// A slot of the fusion.
struct FunsionStone {
    Ref<Object> self;  ///< shown while it holds a gem
    Ref<Image> icon;
};

class FusionPowerGemManager : public BasePanel<FusionPowerGemManager> {
public:
    using Gem = GemFusion::Gem;

    List<FunsionStone> stones;
    Ref<CellGrid> powergemInfoList;
    Ref<Cost> priceTxt;
    Ref<Label> powergemInfo, powAttribute;  ///< of the gem clicked last

    void OnClickAttributeDropItem(int i);
    void OnClickLevelRarityDropItem(int i);
    /// Tells about the gem, and puts it into a slot or takes it out.
    void OnClickPowerGemInfo(const Gem& gem);
    void OnClickSlot(int i);
    void OnClickOneKeySelected();
    void OnClickFusionNewPowerGem();
    /// Back to the skin's gems.
    void OnClose();
    void Draw() override;

private:
    void _Awake() override;
    void _OnEnable() override;
    Rows<SkinPowerGemData> Listed() const;
    /// The lowest free slot, or -1.
    int getEmptyPosForFunsionDic() const { return FusionPowerGemDic.IndexOf(nullptr); }
    void DropGemsThatLeft();

    /// The slots; none: empty. Their gems stay in the store, and in the slots while the window is hidden.
    List<Gem> FusionPowerGemDic = List<Gem>(GemFusion::kGems);
    PowerGemAttributeType AttributeType = PowerGemAttributeType::All;
    int RightSortIndex = 0;
};

/// Closes by itself.
class GetPowerGemRewardManager : public BasePanel<GetPowerGemRewardManager> {
public:
    inline static Shared<SkinPowerGemData> Skindata;

    Ref<Image> icon;
    Ref<Label> AttributeTxt, powergemInfoTxt;

    void Close() { HidePanelSelf(); }

private:
    void _OnEnable() override;
};
