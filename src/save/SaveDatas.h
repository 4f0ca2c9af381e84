// Turns the player's heroes, skins and inventories into save texts and back. Each model reads its list here
// when it is created and writes it after every change. What depends on a table that could not be read is not
// written in this run, so that the stored text stays whole.
// Its sources: gear/SaveDatasInventory.cpp, heroes/SaveDatasHeroes.cpp, skins/SaveDatasSkins.cpp.
#pragma once
#include <map>

#include "save/base/RoleSaveData.h"
#include "shell/base/SingleMono.h"

struct Achievement;
struct CardData;
struct EquipmentData;
struct GiftData;
struct HeroData;
struct ItemData;
struct RunesData;
struct SkinPowerGemData;
struct ZectersData;

/// While one lives, a bag is written but once, as the last of them ends, however many pieces it gets.
class SaveBatch {
public:
    SaveBatch() { open_++; }
    SaveBatch(const SaveBatch&) = delete;
    ~SaveBatch();
    /// Has `write` wait for the end; false when there is none to wait for.
    static bool Defer(const char* key, Callback<> write);

private:
    inline static int open_ = 0;
    inline static std::map<std::string, Callback<>> waiting_;
};

class SaveDatas : public SingleMono<SaveDatas> {
public:
    using Role = Shared<HeroData>;

    // ---- heroes
    static constexpr const char* SAVE_OWN_ROLE = "own";
    List<int> ownRoleIdList;  ///< base ids of the owned heroes, in the order they were first saved

    /// These write the roster's own record of that base id, whichever hero is at hand. `setPower` refreshes
    /// the hero's remembered power.
    void SaveRole(const Role& role, bool setPower, bool send);
    /// The roster's hero of this hero's or skin's id.
    void SaveRole(int id, bool send);
    /// Without cards and skin level.
    void SaveRoleInCache(const Role& role, bool setPower);
    std::string GetRoleSaveJson(const Role& role, bool setPower);
    /// The owned heroes, then a fresh one for every other.
    Rows<HeroData> ReadRoleList();

    // ---- skins. The writers take the roster's own list when they get none.
    const List<int> skineInfoIds{5040, 5136, 5137, 5138};  ///< forms that keep progress of their own
    void SaveSkinList(const Rows<HeroData>* list = nullptr);
    Rows<HeroData> ReadSkinList();
    void SaveSkinLeveList(const Rows<HeroData>* list = nullptr);
    Rows<HeroData> ReadSkinLevelList();
    void SaveSkinInfo(const Rows<HeroData>* list = nullptr);
    Rows<HeroData> ReadSkinInfoList();

    // ---- inventories. The writers take the owner's own list when they get none.
    void SaveEquipCardList(const Rows<CardData>* list = nullptr);
    Rows<CardData> ReadEquipCardList();  ///< at least five; none: an empty slot
    void SaveEquipmentList(const Rows<EquipmentData>* list = nullptr);
    void SaveEquipmentListInCache(const Rows<EquipmentData>* list = nullptr) { SaveEquipmentList(list); }
    Rows<EquipmentData> ReadEquipmentList();
    void SaveRuneList(const Rows<RunesData>* list = nullptr);
    Rows<RunesData> ReadRuneList();
    void SaveZecterList(const Rows<ZectersData>* list = nullptr);
    void SaveZecterListInCache(const Rows<ZectersData>* list = nullptr) { SaveZecterList(list); }
    Rows<ZectersData> ReadZecterList();
    void SaveCardList(const Rows<CardData>* list = nullptr);
    Rows<CardData> ReadCardList();
    void SavePropList(const Rows<ItemData>* list = nullptr);
    void SavePropListInCache(const Rows<ItemData>* list = nullptr) { SavePropList(list); }
    Rows<ItemData> ReadPropList();
    void SaveDebrisList(const Rows<ItemData>* list = nullptr);
    void SaveDebrisListInCache(const Rows<ItemData>* list = nullptr) { SaveDebrisList(list); }
    Rows<ItemData> ReadDebriseList();
    void SaveGiftList(const Rows<GiftData>* list = nullptr);
    Rows<GiftData> ReadGiftData();
    void SaveAchievementList(bool send);
    /// The table's rows, which carry the player's progress.
    const Rows<Achievement>& ReadAchievementList();
    void SaveSkinPowerGemList(const Rows<SkinPowerGemData>* list = nullptr);
    Rows<SkinPowerGemData> ReadSkinPowerGemList();
    /// What is stored of them: on this device or, when that has nothing, in a downloaded archive.
    static std::string GemText();
    /// Gives every hero the cards of the shared slots as they are saved.
    void ClearHeroCardList();

    // ---- single items, made anew from the tables; none for an empty slot
    Shared<EquipmentData> ReadEquipment(const GoodsSaveData& data);
    Shared<RunesData> ReadRune(const GoodsSaveData& data);  ///< without its lock and experience
    Shared<ZectersData> ReadZecter(const GoodsSaveData& data);
    Shared<CardData> ReadCard(const GoodsSaveData& data);
    Shared<SkinPowerGemData> ReadGem(int id, const List<AttributeSaveData>& attributes);

private:
    void AddOwnRole(int id);
    void WriteRole(const HeroData& role);
    Rows<HeroData> Forms(const Callback<HeroData&>& set);
};
