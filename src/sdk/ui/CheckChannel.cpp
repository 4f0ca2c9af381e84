/*
 * Adapts objects, pictures and texts to the operator's build once, when their component is
 * created, and loads scenes by number. Outside the two operators' builds, pictures and texts stay
 * as the scene set them. The rest lists the fields that scenes fill in.
 */
#include "sdk/ui/CheckChannel.h"

#include "engine/ui/Controls.h"
#include "sdk/LChannelID.h"
#include "shell/base/Settings.h"

FIELDS(CheckChannelObject, Component) { FIELD(channelId); }
FIELDS(CheckChannelImage, Component) { FIELD(imageContent); }
FIELDS(CheckChannelRawImage, Component) { FIELD(textureContent); }
FIELDS(CheckChannelText, Component) { FIELD(textContent); }
FIELDS(MissionChild, Component) {
    FIELD(missionName);
    FIELD(select);
    FIELD(button);
    FIELD(mask);
}
FIELDS(NeedMaterial) {
    FIELD(icon);
    FIELD(materialCount);
    FIELD(AddBtn);
}
FIELDS(NameTip, Component) { FIELD(ThisName); }
FIELDS(Navigator, Component) { OPERATION(NavigateTo); }
FIELDS(Product, Component) {}
FIELDS(BundleAssets) { FIELD(assets); }
FIELDS(ResourcesInfo) {
    FIELD(Version);
    FIELD(bundles);
    FIELD(Dependencies);
    FIELD(bundlesAssets);
}
// Default, CU and CT are aliases of these three values, so they need no entries here.
ENUM(ChannelIdEnum, 默认, 联通, 电信);

static bool IsOperator() { return LChannelID::IsCU() || LChannelID::IsCT(); }

void CheckChannelObject::OnCreated() {
    // An object left at Default matches neither line and keeps the state that the scene gave it.
    if (channelId == ChannelIdEnum::CT) Owner().SetOn(LChannelID::IsCT());
    if (channelId == ChannelIdEnum::CU) Owner().SetOn(LChannelID::IsCU());
}
void CheckChannelImage::OnCreated() {
    Ref<Image> image = Owner().Get<Image>();
    // A list with fewer than two entries changes nothing.
    if (IsOperator() && image && imageContent.size() > 1) image->sprite = imageContent[1];
}
void CheckChannelRawImage::OnCreated() {
    Ref<RawImage> image = Owner().Get<RawImage>();
    if (IsOperator() && image && textureContent.size() > 1) image->texture = textureContent[1];
}
void CheckChannelText::OnCreated() {
    Ref<Label> label = Owner().Get<Label>();
    if (IsOperator() && label && textContent.size() > 1) label->SetText(textContent[1]);
}

void Navigator::NavigateTo(int level) {
    // With "Hub, Map" level 1 gives "Map", trimmed of its blank. The cast turns a negative level
    // into a huge index, out of range like one past the end.
    auto scenes = Split(Settings::Text("scenes"), ',');
    World::LoadScene(std::string(Trim(scenes.at(static_cast<size_t>(level)))));
}
