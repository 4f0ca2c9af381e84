// Turns the player's heroes, skins and inventories into save texts and back. Each model reads its list here when it is
// created and writes it after every change. What depends on a table that could not be read is not written in this run,
// so that the stored text stays whole.
#pragma once
#include "save/RoleSaveData.h"
#include "shell/SingleMono.h"

struct Achievement;
struct CardData;
struct EquipmentData;
struct GiftData;
struct HeroData;
struct ItemData;
struct RunesData;
struct SkinPowerGemData;
struct ZectersData;

class SaveDatas : public SingleMono<SaveDatas> {
public:
    template <class T>
    using List = std::vector<std::shared_ptr<T>>;
    using Role = std::shared_ptr<HeroData>;

    // ---- heroes
    static constexpr const char* SAVE_OWN_ROLE = "own";
    std::vector<int> ownRoleIdList;  ///< base ids of the owned heroes, in the order they were first saved

    /// Writes nothing while a trial with a borrowed hero runs. `setPower` refreshes the hero's remembered power.
    void SaveRole(const Role& role, bool setPower, bool send);
    /// The roster's hero of this hero's or skin's id.
    void SaveRole(int id, bool send);
    /// Without cards and skin level.
    void SaveRoleInCache(const Role& role, bool setPower);
    std::string GetRoleSaveJson(const Role& role, bool setPower);
    /// The owned heroes, then a fresh one for every other.
    List<HeroData> ReadRoleList();

    // ---- skins. The writers take the roster's own list when they get none.
    const std::vector<int> skineInfoIds{5040, 5136, 5137, 5138};  ///< forms that keep progress of their own
    void SaveSkinList(const List<HeroData>* list = nullptr);
    List<HeroData> ReadSkinList();
    void SaveSkinLeveList(const List<HeroData>* list = nullptr);
    List<HeroData> ReadSkinLevelList();
    void SaveSkinInfo(const List<HeroData>* list = nullptr);
    List<HeroData> ReadSkinInfoList();

    // ---- inventories. The writers take the owner's own list when they get none.
    void SaveEquipCardList(const List<CardData>* list = nullptr);
    List<CardData> ReadEquipCardList();  ///< at least five; none: an empty slot
    void SaveEquipmentList(const List<EquipmentData>* list = nullptr);
    void SaveEquipmentListInCache(const List<EquipmentData>* list = nullptr) { SaveEquipmentList(list); }
    List<EquipmentData> ReadEquipmentList();
    void SaveRuneList(const List<RunesData>* list = nullptr);
    List<RunesData> ReadRuneList();
    void SaveZecterList(const List<ZectersData>* list = nullptr);
    void SaveZecterListInCache(const List<ZectersData>* list = nullptr) { SaveZecterList(list); }
    List<ZectersData> ReadZecterList();
    void SaveCardList(const List<CardData>* list = nullptr);
    List<CardData> ReadCardList();
    void SavePropList(const List<ItemData>* list = nullptr);
    void SavePropListInCache(const List<ItemData>* list = nullptr) { SavePropList(list); }
    List<ItemData> ReadPropList();
    void SaveDebrisList(const List<ItemData>* list = nullptr);
    void SaveDebrisListInCache(const List<ItemData>* list = nullptr) { SaveDebrisList(list); }
    List<ItemData> ReadDebriseList();
    void SaveGiftList(const List<GiftData>* list = nullptr);
    List<GiftData> ReadGiftData();
    void SaveAchievementList(bool send);
    /// The table's rows, which carry the player's progress.
    const List<Achievement>& ReadAchievementList();
    void SaveSkinPowerGemList(const List<SkinPowerGemData>* list = nullptr);
    List<SkinPowerGemData> ReadSkinPowerGemList();
    /// Gives every hero the cards of the shared slots as they are saved.
    void ClearHeroCardList();

    // ---- single items, made anew from the tables; none for an empty slot
    std::shared_ptr<EquipmentData> ReadEquipment(const GoodsSaveData& data);
    std::shared_ptr<RunesData> ReadRune(const GoodsSaveData& data);  ///< without its lock and experience
    std::shared_ptr<ZectersData> ReadZecter(const GoodsSaveData& data);
    std::shared_ptr<CardData> ReadCard(const GoodsSaveData& data);
    std::shared_ptr<SkinPowerGemData> ReadGem(int id, const std::vector<AttributeSaveData>& attributes);

private:
    void AddOwnRole(int id);
    List<HeroData> Forms(const std::function<void(HeroData&)>& set);
};
