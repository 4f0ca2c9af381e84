// The windows that raise a skin's level: by one for materials, or straight to a star for a voucher.
#pragma once
#include "engine/content/Assets.h"
#include "items/GoodsInfo.h"
#include "sdk/ui/CheckChannel.h"
#include "shell/ui/BasePanel.h"
#include "skins/rows/SkinRarity.h"

/// What the two have in common: the part `skin-growth`, and the name of an item that is held.
class SkinGrowthWindow : public PanelBase {
public:
    static constexpr int maxSkinLevel = SkinLevels::Top;
    Ref<Label> currentLevel, currentfullAttribute, currentPower;
    Ref<Label> addLevel, addfullAttribute, addPower;
    Ref<Object> ItmeInfoParent;  ///< its first child is the text

    void OnPointUpCloseItem() { ItmeInfoParent->SetOn(false); }

protected:
    void ShowCurrent(int skin);
    /// "lvmax" when the skin is there already, or `level` lies beyond the top.
    void ShowTarget(int skin, int level, bool oneDecimal);
    void ShowItemName(Ref<Image> icon, int item);
};

/// UpgradeSkinPanel_Window
class UpgradeSkinPanelManager : public BasePanel<UpgradeSkinPanelManager, SkinGrowthWindow> {
public:
    inline static int CurrentSkinID = 0;

    Ref<Label> upgradeGold, skinName;
    Ref<Image> roleIcon;
    Ref<Object> fiveStarRoot;
    List<SpritePtr> skinLevelSprite;  ///< from a full star to an empty one, in fifths
    Ref<Object> UpgradeBtn, promoteAStar, FullLevelGo;
    List<NeedMaterial> materials;

    static void OnShow(int skinId) { CurrentSkinID = skinId; }
    void Draw() override;
    void OnClickUpdateBtn();
    void OnClickPormoteAStar();
    void OnClose() { HidePanelSelf(); }
    void OnPointDownItem(int position);

    // Only while test buttons are allowed.
    void AddMaterialsTest();
    void AddCoin();

protected:
    void _OnDisable() override;

private:
    void ShowNeededMaterials();

    List<GoodsInfo> skinUpgradeData;  ///< the next level's materials
};

/// The vouchers for three, four and five stars.
enum class UpgradeType { 三星直升券 = 1, 四星直升券, 五星直升券, ThreeStars = 三星直升券 };

struct UpdateSkinMaterial {
    Ref<Image> icon;
    Ref<Object> selectedImage;
    Ref<Label> materialCount;
    UpgradeType type = UpgradeType::ThreeStars;
};

/// ParticularUpgradeSkin_Window
class ParticularUpgradeSkinManager : public BasePanel<ParticularUpgradeSkinManager, SkinGrowthWindow> {
public:
    inline static int currentSkinID = 0;
    List<UpdateSkinMaterial> materials;

    static void OnShow(int skinId) { currentSkinID = skinId; }
    /// `type`: the number of an UpgradeType.
    void OnClickMaterialDown(int type);
    void OnClickUpgrade();
    void OnClose() { HidePanelSelf(); }
    void OnPointDownItem(int position);
    void Draw() override;

    /// Only while test buttons are allowed.
    void AddSkinMaterials();

protected:
    /// The smallest voucher that helps is chosen at first.
    void _OnEnable() override;
    void _OnDisable() override { OnPointUpCloseItem(); }

private:
    UpgradeType upgradeType = UpgradeType::ThreeStars;
};

/// UpgradeSkinFailPanel_Window: one message.
class UpgradeSkinFailManager : public BasePanel<UpgradeSkinFailManager> {
public:
    inline static std::string tips = "The skin could not be upgraded.";
    Ref<Label> tipsTxt;

    void OnClose() { HidePanelSelf(); }

protected:
    void _OnEnable() override;
};
