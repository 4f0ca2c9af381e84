// Texts, pictures and objects that two operators' builds show differently, and records that scenes carry for
// panels.
#pragma once
#include "engine/content/Assets.h"
#include "shell/base/Prelude.h"

namespace engine {
class Button;
class Image;
class Label;
}  // namespace engine

enum class ChannelIdEnum { 默认, 联通, 电信, Default = 默认, CU = 联通, CT = 电信 };

/// Shown only in the builds of one operator.
class CheckChannelObject : public Component {
public:
    ChannelIdEnum channelId = ChannelIdEnum::Default;

private:
    void OnCreated() override;
};

// In both operators' builds these take entry 1 of their list.
class CheckChannelImage : public Component {
public:
    List<SpritePtr> imageContent;

private:
    void OnCreated() override;
};
class CheckChannelRawImage : public Component {
public:
    List<TexturePtr> textureContent;

private:
    void OnCreated() override;
};
class CheckChannelText : public Component {
public:
    List<std::string> textContent;

private:
    void OnCreated() override;
};

/// A row of the epic missions.
class MissionChild : public Component {
public:
    Ref<Label> missionName;
    Ref<Object> select, mask;
    Ref<Button> button;
};
/// What an upgrade needs of one material.
struct NeedMaterial {
    Ref<Image> icon;
    Ref<Label> materialCount;
    Ref<Object> AddBtn;
};
/// On the buildings of the hub: where a tap on them leads.
class NameTip : public Component {
public:
    std::string ThisName;
};
class Navigator : public Component {
public:
    /// The scene of that number in the setting "scenes".
    void NavigateTo(int level);
};
class Product : public Component {};

struct BundleAssets {
    List<std::string> assets;
};
struct ResourcesInfo {
    int Version = 0;
    std::map<std::string, std::string> bundles;
    std::map<std::string, List<std::string>> Dependencies;
    std::map<std::string, BundleAssets> bundlesAssets;
};
