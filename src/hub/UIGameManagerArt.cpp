// Icons and models by name, and what panels ask about skins.
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroData.h"
#include "items/EnumOfItems.h"
#include "shell/GameManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"

// Finds pictures and models by name, and answers questions about skins, rarities and skill kinds.
// The icon helpers build a key and go through GetSprite, which keeps what it finds in the shared
// spriteDic until ClearSpriteDic empties it. Models bypass that cache: their paths are put
// together from a folder and the affixes of their kind. The skin helpers check ids against the
// fixed lists here or read the hero's own skin list.
const List<int> UIGameManager::notSellSkin{5025, 5127, 5128, 5129, 5130, 5131, 5136, 5137};
const List<int> UIGameManager::specialSkin{5132, 5134, 5136, 5137};
const List<int> UIGameManager::noSkinBouns{5025, 5127, 5128, 5129, 5130, 5131, 5029, 5134};
const List<std::string> UIGameManager::attributeColor{"", "#7FFF00", "#FF00FF", "#FFD700", "#FF4500"};

// ---- Icons

SpritePtr UIGameManager::GetSprite(const std::string& key) {
    if (key.empty()) return nullptr;
    if (auto known = spriteDic.find(key); known != spriteDic.end()) return known->second;
    SpritePtr sprite = Assets::GetSprite(key);
    // Only hits are cached, so a missing picture is looked up and logged again on each request.
    if (sprite)
        spriteDic[key] = sprite;
    else
        MDebug::LogError("出错的key" + key);
    return sprite;
}

SpritePtr UIGameManager::GetSprite(int ID, bool remove) {
    std::string path = GetItemsIcon(ID);
    // With `remove`, the last underscore and what follows are cut: "a_b_2" gives "a_b". Without an
    // underscore rfind returns npos and the path stays whole.
    return GetSprite(remove ? path.substr(0, path.rfind('_')) : path);
}

std::string UIGameManager::GetItemsIcon(int itemId) {
    return EnumOfItems::GetItemsType(itemId, ItemType::Icon);
}
std::string UIGameManager::GetItmeName(int itemId) {
    return EnumOfItems::GetItemsType(itemId, ItemType::Name);
}

SpritePtr UIGameManager::RankLineBg(int intKey) { return GetSprite("rankline" + std::to_string(intKey)); }
SpritePtr UIGameManager::headBoxSprite(int intKey) { return GetSprite("kuang" + std::to_string(intKey)); }
SpritePtr UIGameManager::MultiRankSign(int intKey) { return GetSprite("cgz" + std::to_string(intKey)); }
SpritePtr UIGameManager::RankSign(int intKey) { return GetSprite("ranksign" + std::to_string(intKey)); }
SpritePtr UIGameManager::RankBox(int intKey) { return GetSprite("rankbox" + std::to_string(intKey)); }

// ---- Models and effects

namespace {

/// Where the models of one kind lie, and what stands around a model's name there.
struct Models {
    const char *folder, *prefix, *suffix = "";

    // From bundles, the four kinds share one folder and differ only by prefix and suffix. For the
    // name "X", S_RoleModel gives "POSE/MX_pose" unbundled and "mrole_prefabs/MX_pose" bundled.
    // Before GameManager exists the plain folder is used.
    Ref<Object> operator[](const std::string& name) const {
        const bool bundled = GameManager::Instance && GameManager::Instance->isAssetbundlePool;
        return Assets::Template(std::string(bundled ? "mrole_prefabs" : folder) + "/" + prefix + name +
                                suffix);
    }
};
constexpr Models RoleModel{"角色", "M"}, M_RoleModel{"虚拟角色", "MK"}, D_RoleModel{"对话角色", "D"},
    S_RoleModel{"POSE", "M", "_pose"};

}  // namespace

Ref<Object> UIGameManager::GetRoleModel(const std::string& ModelName) { return RoleModel[ModelName]; }
Ref<Object> UIGameManager::GetMKRoleModel(const std::string& ModelName) { return M_RoleModel[ModelName]; }
Ref<Object> UIGameManager::GetDRoleModel(const std::string& ModelName) { return D_RoleModel[ModelName]; }
Ref<Object> UIGameManager::GetSRoleModel(const std::string& ModelName) { return S_RoleModel[ModelName]; }

/// Cards without an effect of their own share one.
Ref<Object> UIGameManager::GetCardEffect(const std::string& cardIcon) {
    Ref<Object> own = Assets::Template("UIPrefabs/" + cardIcon, true);
    return own ? own : Assets::Template("UIPrefabs/CardEffect");
}

/// The effect is drawn in its place in the tree: over the card, and under the pop-ups.
void UIGameManager::SetCardEffect(Ref<Object> parent, const std::string& cardIcon) {
    // Only the first child is replaced, so the effect has to be the first thing under `parent`.
    if (Ref<Object> old = parent->Child(0)) old->DestroyNow();
    GetCardEffect(cardIcon)->Copy(parent.Get())->SetOn(true);
}

// ---- Skins and labels

int UIGameManager::GetSkinMoney(Shared<HeroData> Skin) {
    // The lists win over the other tests, so 5132 gives -1 whatever its rarity. After that, fewer
    // than two skins gives 0; rarity 2 costs 500, 3 costs 750, and other values 1000.
    if (notSellSkin.Contains(Skin->RoleID) || IsSpecialSkin(Skin->RoleID)) return -1;
    if (Skin->skins.size() < 2) return 0;
    return Skin->SkinRarity == 2 ? 500 : Skin->SkinRarity == 3 ? 750 : 1000;
}

bool UIGameManager::IsSpecialSkin(int skinId) { return specialSkin.Contains(skinId); }
bool UIGameManager::IsHaveSkinBouns(int roleId) { return !noSkinBouns.Contains(roleId); }

List<int> UIGameManager::GetRoleSkinList(Shared<HeroData> role) {
    // Returns a copy, so callers may change it without touching the hero; a null hero gives an
    // empty list.
    return role ? List<int>(role->skins) : List<int>();
}
List<int> UIGameManager::GetRoleSkinList(int roleId) {
    return GetRoleSkinList(RoleDataManager::Instance()->FindRoleNotClone(roleId));
}

int UIGameManager::FindSkinPos(Shared<HeroData> role, int curRoleSkinID) {
    return GetRoleSkinList(role).IndexOf(curRoleSkinID);
}

// Compares by position and keeps the skin's value: {1, 2, 3} against {1, 9, 3} gives {9}.
// `skinSkillBox` must be at least as long as `roleSkillBox`; its surplus entries are ignored.
List<int> UIGameManager::GetSkinDiffentSkill(const List<int>& roleSkillBox, const List<int>& skinSkillBox) {
    List<int> different;
    for (int i = 0; i < roleSkillBox.Count(); i++)
        if (skinSkillBox[i] != roleSkillBox[i]) different.push_back(skinSkillBox[i]);
    return different;
}

std::string UIGameManager::GetRoleQuality(int Rarity) {
    static constexpr Array kLetters{"", "SS", "S", "A", "B", "M"};
    // Rarity 1 reads SS and 5 reads M; the index check keeps other numbers from reading past the
    // table.
    return kLetters.HasIndex(Rarity) ? kLetters[Rarity] : "";
}

std::string UIGameManager::ShowSkillType(int skillType) {
    constexpr int kPassive = 5, kCaptain = 7;
    if (skillType == kPassive) return "Passive Skills";
    if (skillType == kCaptain) return "队长技能";
    // The passive and captain kinds have already returned, so this covers 1 to 4 and 6.
    return skillType >= 1 && skillType < kCaptain ? "Active Skills" : "";
}
