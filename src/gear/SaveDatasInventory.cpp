// The inventories. Items are made anew from the tables; only what the player changed about them is saved.
#include "data/DataManager.h"
#include "data/base/EncryptionTool.h"
#include "engine/storage/Preferences.h"
#include "equipment/EquipmentDataManager.h"
#include "equipment/ZecterDataManager.h"
#include "events/AchievementDataManager.h"
#include "events/AchievementSaveData.h"
#include "events/rows/Achievement.h"
#include "gear/cards/CardDataManager.h"
#include "gear/gems/PowerGemDataManager.h"
#include "gear/runes/RuneDataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/SkillDataManager.h"
#include "items/GiftDataManager.h"
#include "items/ItemDataManager.h"
#include "save/OldSaves.h"
#include "save/SaveDatas.h"
#include "save/base/SaveText.h"
#include "save/base/SeparatorString.h"

namespace {

using Items = List<GoodsSaveData>;
// Part of the stored data: under another key, gems that are already saved wouldn't be found.
constexpr const char* PowGemSaving = "35";
// Applied when reading: the slot list is filled up to five places, and attributes of a card after
// the sixth are dropped.
constexpr size_t kCardSlots = 5, kCardAttributes = 6;
constexpr int kFlashCard = 6;  ///< the quality at which a card has its skill

// Describes how one list is stored, so that Write, Save and Read can serve the different kinds of
// item.
struct Inventory {
    // The current place. Text found here wins over the two old keys.
    const char* key;
    const char *oldKey, *olderKey;  ///< as versions before kept it
    // Handed to OldSaves to turn an old form into records; null for kinds that name no conversion.
    OldSaves::Convert convert;
    List<std::string_view> tables;  ///< without them the items can't be made
    bool isSlots = false;           ///< places count, so that an item that can't be read leaves an empty one

    // If a table failed to load, items couldn't be made from their ids and the list in memory may
    // be short. Saving it then would overwrite a good save, so Write does nothing.
    bool CanSave() const {
        return std::none_of(tables.begin(), tables.end(),
                            [](auto table) { return DataManager::HasFailed({table}); });
    }
};

// The one kind here with slots: the position of a record in the text is the position of the card.
const Inventory kEquipCards{SaveKey::EquipCardSaving,
                            "EquipCardSaving",
                            "23ds5f6a121f",
                            nullptr,
                            {"Card", "CardAttribute", "Skill"},
                            true};
const Inventory kEquipments{
    SaveKey::EquipmentSaving, "EquipmentSaving", "njsjksadf3da234", OldSaves::Equipment, {"Equipments"}};
const Inventory kRunes{SaveKey::RuneSaving, "RuneSaving", "sdfs2f7189njysjh", OldSaves::Rune, {"Rune"}};
const Inventory kZecters{SaveKey::ZecterSaving,
                         "ZecterSaving",
                         "dfs5a4fa1f2ds1a",
                         OldSaves::Zecter,
                         {"Zecter", "ZecterAttribute"}};
const Inventory kCards{
    SaveKey::CardSaving, "CardSaving", "fas8f23af1a", OldSaves::Card, {"Card", "CardAttribute", "Skill"}};
const Inventory kProps{SaveKey::PropSaving, "PropSaving", "f8ds7a5af1a2d", nullptr, {"Items"}};
const Inventory kDebris{SaveKey::DebrisSaving, "DebrisSaving", "adg4afsdg3541a5", nullptr, {"Items"}};

/// `fill` sets an item's record; false leaves the item out.
template <class T, class F>
void Write(const Inventory& inventory, const Rows<T>& list, F&& fill) {
    if (!inventory.CanSave()) return;
    std::string text;
    for (auto& item : list) {
        GoodsSaveData record;
        if (!fill(item, record)) continue;
        // Tests the text and not the position, so that items left out, even at the start, cause no
        // empty pieces.
        if (!text.empty()) text += SeparatorString::otherSaveData[0];
        record.AddTo(text);
    }
    SaveDataManager::SaveData(inventory.key, text);
}

/// `own` is its store's list, which may wait for the end of a batch.
template <class T, class F>
void Save(const Inventory& inventory, const Rows<T>* other, const Rows<T>& own, F fill) {
    // A list passed by the caller is written at once, since it may be gone when a batch ends. The
    // store's list can wait: Defer keeps the write if a batch is open, and otherwise returns false
    // so that it happens here. The waiting write refers to `inventory` and `own`, which therefore
    // must outlive the batch, and holds its own copy of `fill`.
    if (other || !SaveBatch::Defer(inventory.key, [&, fill] { Write(inventory, own, fill); }))
        Write(inventory, other ? *other : own, fill);
}

// Splits the text into records. A piece that is empty or can't be read is dropped, except for
// slots, where a default record holds its place: if the second of three pieces is damaged, the
// third still ends up in the third slot.
Items Parse(const Inventory& inventory, const std::string& text) {
    Items records;
    for (auto& piece : Split(text, SeparatorString::otherSaveData[0])) {
        GoodsSaveData record;
        // The record is assigned after Parse has returned, so a failed parse leaves it at its
        // defaults.
        bool read = !piece.empty() &&
                    SaveText::Read(inventory.key, piece, [&] { record = GoodsSaveData::Parse(piece); });
        if (read || inventory.isSlots) records.push_back(std::move(record));
    }
    return records;
}

/// `make` gives an item for its record, or none; `save` stores the list after it was read in an old form.
template <class T, class Make, class Save>
Rows<T> Read(const Inventory& inventory, Make&& make, Save&& save) {
    // Items are made from table rows, so the tables must be complete before the first call of
    // `make`.
    DataManager::FinishLoading();
    OldSaves old(inventory.oldKey, inventory.olderKey);
    std::string text = SaveDataManager::GetGameArchiveDic(inventory.key);
    Rows<T> list;
    // The old keys are turned to when the current one holds no text.
    for (const GoodsSaveData& record : text.empty() ? old.Items(inventory.convert) : Parse(inventory, text)) {
        Shared<T> item;
        SaveText::Read(inventory.key, record.ToString(), [&] { item = make(record); });
        // An item that couldn't be made leaves a gap in a slot list and no trace in the others.
        if (item || inventory.isSlots) list.push_back(item);
    }
    // Moves an old save to the new form. The new text is written before the old one is forgotten,
    // so a stop in between loses nothing. With a failed table neither step happens, and the old
    // save is there for the next start.
    if (old.IsLeft() && inventory.CanSave()) {
        // The callbacks pass this list itself, so Save writes it at once even inside a batch; a
        // deferred write would come after the old save was forgotten.
        save(list);
        old.Forget();
    }
    return list;
}

template <class T>
void AddAttributes(const List<Shared<T>>& attributes, GoodsSaveData& record) {
    // Keeps the order of the attributes, on which ReadZecter relies because it goes by position.
    record.Attribute.reserve(attributes.size());
    for (auto& attribute : attributes) record.Attribute.push_back({attribute->ID, attribute->Value});
}

}  // namespace

SaveBatch::~SaveBatch() {
    // Batches may nest; the writes wait until the outermost one closes.
    if (--open_ > 0) return;
    // The map is emptied and the count is 0 before the writes run, so a save made by one of them
    // isn't deferred again. Each write has its own Guard, so that one failure doesn't hold back
    // the rest.
    for (auto& [key, write] : std::exchange(waiting_, {})) Guard("saving", write);
}
bool SaveBatch::Defer(const char* key, Callback<> write) {
    // A later write for the same key replaces the earlier one. Nothing is lost by that, as a write
    // stores the whole list as it stands when the batch ends.
    if (open_ > 0) waiting_[key] = std::move(write);
    return open_ > 0;
}

// ---- cards ------------------------------------------------------------------------------------

static bool FillCard(const Shared<CardData>& card, GoodsSaveData& record) {
    // An empty slot is saved as a default record and not left out, or the cards after it would
    // move up.
    if (!card) return true;
    record.ID = card->id;
    record.Quality = card->Quality;
    AddAttributes(card->Attribute, record);
    return true;
}

// Without a list the manager's own one is saved; the other savers for inventories do the same.
void SaveDatas::SaveEquipCardList(const Rows<CardData>* list) {
    Save(kEquipCards, list, CardDataManager::Instance()->CardEquipList, FillCard);
}
Rows<CardData> SaveDatas::ReadEquipCardList() {
    auto list = Read<CardData>(
        kEquipCards, [&](auto& record) { return ReadCard(record); },
        [&](auto& read) { SaveEquipCardList(&read); });
    // Gives callers at least five places, even when nothing was saved; longer lists aren't cut.
    if (list.size() < kCardSlots) list.resize(kCardSlots);
    return list;
}
void SaveDatas::SaveCardList(const Rows<CardData>* list) {
    Save(kCards, list, CardDataManager::Instance()->CardList, FillCard);
}
Rows<CardData> SaveDatas::ReadCardList() {
    return Read<CardData>(
        kCards, [&](auto& record) { return ReadCard(record); }, [&](auto& read) { SaveCardList(&read); });
}

Shared<CardData> SaveDatas::ReadCard(const GoodsSaveData& data) {
    // -1 marks a record without a card, which Read keeps as an empty slot for the equipped cards
    // and drops for the others.
    if (data.ID == -1) return nullptr;
    Ref<CardDataManager> cards = CardDataManager::Instance();
    // A stored quality above 6 is lowered to 6. The false keeps a loaded card from counting as
    // newly obtained.
    auto card = cards->CreateCard(data.ID, std::min(data.Quality, kFlashCard), false);
    // The saved attributes replace whatever CreateCard may have put there.
    card->Attribute.clear();
    for (size_t i = 0; i < std::min(data.Attribute.size(), kCardAttributes); i++) {
        auto attribute = cards->CreateCardAttribute(data.Attribute[i].ID);
        // An attribute that can't be made is logged and skipped; the card and its other attributes
        // stay.
        if (!attribute) {
            Log::Warning("card " + std::to_string(data.ID) +
                         " has an unknown attribute: " + std::to_string(data.Attribute[i].ID));
            continue;
        }
        // The attribute is declared to be a copy of the row, so setting its value leaves the table
        // as it is.
        attribute->Value = data.Attribute[i].Value;
        card->Attribute.push_back(attribute);
    }
    // If making the skill fails, the card is still loaded, without it.
    if (data.Quality == kFlashCard)
        Guard("a card's skill",
              [&] { card->cardSkill = SkillDataManager::Instance()->CreateSkill(card->Skill); });
    return card;
}

// Gives each hero the cards saved in the shared slots. The save is read again for each hero, so
// the heroes hold separate card objects and a change to one hero's card doesn't reach the others.
void SaveDatas::ClearHeroCardList() {
    for (auto& role : RoleDataManager::Instance()->RoleList) role->Cards = ReadEquipCardList();
}

// ---- equipment --------------------------------------------------------------------------------

void SaveDatas::SaveEquipmentList(const Rows<EquipmentData>* list) {
    Save(kEquipments, list, EquipmentDataManager::Instance()->EquipmentList,
         [](auto& equ, GoodsSaveData& record) {
             // Blank pieces aren't written; ReadEquipment would refuse these ids anyway.
             if (equ->ID <= 0) return false;
             record.ID = equ->ID;
             record.Level = equ->Level;
             // The ids are enough here. The 0 fills the value's place, and ReadEquipment works the
             // value out again through AddAttribute.
             for (int id : equ->changeAttributeID) record.Attribute.push_back({id, 0});
             return true;
         });
}
Rows<EquipmentData> SaveDatas::ReadEquipmentList() {
    MDebug::Log("读取装备列表");
    return Read<EquipmentData>(
        kEquipments, [&](auto& record) { return ReadEquipment(record); },
        [&](auto& read) { SaveEquipmentList(&read); });
}

Shared<EquipmentData> SaveDatas::ReadEquipment(const GoodsSaveData& data) {
    if (data.ID < 1) return nullptr;
    Ref<EquipmentDataManager> equipment = EquipmentDataManager::Instance();
    // A level outside the range moves to the nearer end: 0 becomes 1, and one above
    // kLastPricedLevel becomes kLastPricedLevel.
    const int level = std::clamp(data.Level, 1, EquipmentDataManager::kLastPricedLevel);
    auto equ = equipment->CreateEquipment(data.ID, level, false, 1);
    for (const AttributeSaveData& attribute : data.Attribute) {
        // Noted before the attribute is applied, so that an id whose attribute fails to apply is
        // still part of the piece and is written again at the next save.
        equ->changeAttributeID.push_back(attribute.ID);
        Guard("an extra attribute", [&] { equipment->AddAttribute(equ, attribute.ID, 1, -1); });
    }
    return equ;
}

// ---- runes ------------------------------------------------------------------------------------

void SaveDatas::SaveRuneList(const Rows<RunesData>* list) {
    // BoolValue carries the lock and exp the total experience; ReadRuneList sets both back.
    Save(kRunes, list, RuneDataManager::Instance()->RuneList, [](auto& rune, GoodsSaveData& record) {
        record.ID = rune->ID;
        record.Level = rune->Level;
        record.BoolValue = rune->isLocked;
        record.exp = rune->TotalExp;
        return true;
    });
}
Rows<RunesData> SaveDatas::ReadRuneList() {
    // An ID of 0 is dropped here and -1 in ReadRune. The lock and the experience are set here too,
    // so a rune taken straight from ReadRune has neither from the record.
    auto make = [&](const GoodsSaveData& record) {
        auto rune = record.ID == 0 ? nullptr : ReadRune(record);
        if (!rune) return rune;
        rune->isLocked = record.BoolValue;
        rune->TotalExp = record.exp;
        return rune;
    };
    return Read<RunesData>(kRunes, make, [&](auto& read) { SaveRuneList(&read); });
}
Shared<RunesData> SaveDatas::ReadRune(const GoodsSaveData& data) {
    return data.ID == -1 ? nullptr : RuneDataManager::Instance()->CreateRune(data.ID, data.Level);
}

// ---- zecters ----------------------------------------------------------------------------------

void SaveDatas::SaveZecterList(const Rows<ZectersData>* list) {
    Save(kZecters, list, ZecterDataManager::Instance()->ZecterList, [](auto& zecter, GoodsSaveData& record) {
        // Empty entries are left out, as places don't count in this list.
        if (!zecter) return false;
        record.ID = zecter->ID;
        record.Quality = zecter->Quality;
        record.exp = zecter->TotalExp;
        AddAttributes(zecter->Attribute, record);
        return true;
    });
}
Rows<ZectersData> SaveDatas::ReadZecterList() {
    return Read<ZectersData>(
        kZecters, [&](auto& record) { return ReadZecter(record); },
        [&](auto& read) { SaveZecterList(&read); });
}

// Rebuilds a zecter from its record. The position of an attribute decides how it is restored: the
// first is worked out anew, the others are made from their ids, and the third also takes its saved
// value. CreateZecterSpecified supplies the piece itself, and the experience is set from the
// record.
Shared<ZectersData> SaveDatas::ReadZecter(const GoodsSaveData& data) {
    if (data.ID == -1) return nullptr;
    Ref<ZecterDataManager> zecters = ZecterDataManager::Instance();
    auto zecter = zecters->CreateZecterSpecified(data.ID, data.Quality, false);
    if (!zecter) return nullptr;
    zecter->TotalExp = data.exp;
    for (size_t i = 0; i < data.Attribute.size(); i++) {
        // The saved id and value of the first entry aren't used; the main attribute follows from
        // the zecter itself.
        auto attribute = i == 0 ? zecters->getInitialAttribute(zecter)
                                : zecters->CreateZecterAttribute(data.Attribute[i].ID);
        // A blank attribute fills the gap, so that later entries keep their positions and the
        // count for the increase below stays right.
        if (!attribute) attribute = MakeShared<ZecterAttribute>();  // such as a draw that gave nothing
        if (i == 2) attribute->Value = data.Attribute[i].Value;     // the skill
        // Replaces what CreateZecterSpecified may have put at this position and appends once its
        // list is used up.
        if (i < zecter->Attribute.size())
            zecter->Attribute[i] = attribute;
        else
            zecter->Attribute.push_back(attribute);
        // Each entry after the first raises the main attribute by one Increase. With four saved
        // entries, a start of 100 and an Increase of 5, it ends at 115. Entry 0 must be in place
        // before this, which the order of the loop ensures.
        if (i > 0) zecter->Attribute[0]->Value += zecter->Increase;
    }
    return zecter;
}

// ---- the backpack -----------------------------------------------------------------------------

static bool FillItem(const Shared<ItemData>& item, GoodsSaveData& record) {
    // The id and the amount are the whole record; the rest comes from the table through
    // CreateItem.
    record.ID = item->ItemID;
    record.Num = item->Amount;
    return true;
}
static Shared<ItemData> ReadItem(const GoodsSaveData& record) {
    // If CreateItem gives none, Read leaves the item out, since neither the props nor the
    // fragments have slots.
    auto item = ItemDataManager::Instance()->CreateItem(record.ID);
    if (item) item->Amount = record.Num;
    return item;
}

void SaveDatas::SavePropList(const Rows<ItemData>* list) {
    Save(kProps, list, ItemDataManager::Instance()->PropList, FillItem);
}
Rows<ItemData> SaveDatas::ReadPropList() {
    return Read<ItemData>(kProps, ReadItem, [&](auto& read) { SavePropList(&read); });
}
void SaveDatas::SaveDebrisList(const Rows<ItemData>* list) {
    Save(kDebris, list, ItemDataManager::Instance()->DebrisList, FillItem);
}
Rows<ItemData> SaveDatas::ReadDebriseList() {
    return Read<ItemData>(kDebris, ReadItem, [&](auto& read) { SaveDebrisList(&read); });
}

// ---- gift packs -------------------------------------------------------------------------------

void SaveDatas::SaveGiftList(const Rows<GiftData>* list) {
    // The same rule as Inventory::CanSave: with a failed table the stored packs stay untouched.
    if (DataManager::HasFailed({"Gift"})) return;
    // A pack is saved as its id alone, and two packs of a kind as the same id twice. This doesn't
    // go through Save, so it is written at once even while a batch is open.
    List<int> ids;
    for (auto& gift : list ? *list : GiftDataManager::Instance()->GiftList) ids.push_back(gift->ID);
    SaveDataManager::SaveData(SaveKey::GiftSaving, MyExtendScript::ListToString(ids, "_"));
}

Rows<GiftData> SaveDatas::ReadGiftData() {
    DataManager::FinishLoading();
    OldSaves old("GiftSaving", "9a45ef121fa");
    List<int> ids;
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::GiftSaving);
    // The old list counts when there is no current text, and then the loop below has nothing to
    // add.
    if (text.empty()) ids = old.Ids();
    for (auto& piece : Split(text, '_'))
        if (!piece.empty())
            SaveText::Read(SaveKey::GiftSaving, piece,
                           [&] { ids.push_back(MyExtendScript::AStringToInt(piece)); });
    Rows<GiftData> list;
    // An id for which no pack can be made is left out, while repeated ids each give a pack.
    for (int id : ids)
        if (auto gift = GiftDataManager::Instance()->CreateGiftData(id)) list.push_back(gift);
    // As in Read, the new form is saved before the old one is forgotten, and with a failed table
    // both wait.
    if (old.IsLeft() && !DataManager::HasFailed({"Gift"})) {
        SaveGiftList(&list);
        old.Forget();
    }
    return list;
}

// ---- achievements -----------------------------------------------------------------------------

void SaveDatas::SaveAchievementList(bool) {
    if (DataManager::HasFailed({"Achievement"})) return;
    List<AchievementSaveData> touched;
    // Achievements with no flag set and both counters at 0 are left out, which keeps the text
    // short. ReadAchievementList leaves those without a record as they are.
    for (auto& a : AchievementDataManager::Instance()->getAchievementList())
        if (a->isReached || a->isAwardGet || a->isTeachFinish || a->isShow || a->passedTimes > 0 ||
            a->intensifyTimes > 0)
            touched.push_back({a->ID, a->isReached, a->isAwardGet, a->isTeachFinish, a->isShow,
                               a->passedTimes, a->intensifyTimes});
    SaveDataManager::SaveData(SaveKey::AchievementSaving, SaveText::Joined(touched, ';'));
}

// Puts the saved progress into the table's own achievements and returns that same list, so changes
// made through it reach DataManager. The current key comes first; the old key is read if that is
// empty or its text can't be parsed.
const Rows<Achievement>& SaveDatas::ReadAchievementList() {
    static constexpr const char* kOld = "AchievementSaving";
    DataManager::FinishLoading();
    auto& achievements = DataManager::Instance()->Achievements;
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::AchievementSaving);
    bool damaged = false;  // the old value
    if (!text.empty()) {
        SaveDataManager::SetGameArchiveDic(SaveKey::AchievementSaving, text);
    } else {
        std::string old = Preferences::GetText(kOld);
        // With neither save there is no progress to put in.
        if (old.empty()) return achievements;
        // A failed decryption is remembered, so that the old value isn't deleted further down.
        damaged = !Guard("the old achievements", [&] { text = EncryptionTool::Decrypt(old); });
    }

    // Keyed by the ID as text, the form that ReadData returns in the fallback below.
    std::map<std::string, AchievementSaveData> saved;
    try {
        if (!text.empty())
            for (auto& entry : Split(text, ';')) {
                auto data = AchievementSaveData::Parse(entry);
                // An ID that occurs twice makes the whole text count as unreadable, so no choice
                // between the two records is needed.
                if (!saved.emplace(std::to_string(data.ID), data).second)
                    throw FormatError("an achievement is there twice");
            }
    } catch (const FormatError&) {
        MDebug::Log("catch");
        // The assignment replaces whatever was parsed before the error, so the two sources don't
        // mix. ReadData can also set `damaged`.
        saved = SaveDataManager::ReadData<decltype(saved)>(kOld, {}, &damaged);
    }
    for (auto& achievement : achievements) {
        auto found = saved.find(std::to_string(achievement->ID));
        // Without a record the achievement keeps the values it has.
        if (found == saved.end()) continue;
        const AchievementSaveData& data = found->second;
        achievement->isReached = data.isReached;
        achievement->isAwardGet = data.isAwardGet;
        achievement->isTeachFinish = data.isTeachFinish;
        achievement->isShow = data.isShow;
        achievement->passedTimes = data.passedTimes;
        achievement->intensifyTimes = data.intensifyTimes;
    }
    // The old key goes after the new text has been handed to SaveData, and it stays if its value
    // was damaged or the table failed, as either case would make the new save incomplete.
    if (!damaged && SaveDataManager::HasKey(kOld) && !DataManager::HasFailed({"Achievement"})) {
        SaveAchievementList(true);
        SaveDataManager::DeleteKey(kOld);
    }
    return achievements;
}

// ---- power gems -------------------------------------------------------------------------------

void SaveDatas::SaveSkinPowerGemList(const Rows<SkinPowerGemData>* list) {
    // With a failed table the stored gems are left alone, as for the other lists.
    if (DataManager::HasFailed({"PowerGem"})) return;
    std::string text;
    for (auto& gem : list ? *list : PowerGemDataManager::Instance()->SkinPowerGemList) {
        if (!text.empty()) text += ';';
        text += gem->ToString();
    }
    SaveDataManager::SaveData(PowGemSaving, text);
}

std::string SaveDatas::GemText() {
    // The value from ReadData wins; the archive's text is used when that is empty.
    std::string text = SaveDataManager::ReadData<std::string>(PowGemSaving);
    return text.empty() ? SaveDataManager::GetGameArchiveDic(PowGemSaving) : text;
}

Rows<SkinPowerGemData> SaveDatas::ReadSkinPowerGemList() {
    DataManager::FinishLoading();
    Rows<SkinPowerGemData> list;
    for (auto& piece : Split(GemText(), ';'))
        if (!piece.empty())
            SaveText::Read(PowGemSaving, piece, [&] {
                auto gem = SkinPowerGemData::Parse(piece);
                // Only the ID and the attributes are taken from the parsed gem; ReadGem makes the
                // gem itself anew from the table. A piece that can't be read is left out and the
                // following ones are still tried.
                list.push_back(ReadGem(gem.ID, gem.Attribute));
            });
    return list;
}

Shared<SkinPowerGemData> SaveDatas::ReadGem(int id, const List<AttributeSaveData>& attributes) {
    // CreatePowerGem is declared to give a gem even for an unknown id, so there is no null test,
    // and the saved attributes are kept in that case too.
    auto gem = PowerGemDataManager::Instance()->CreatePowerGem(id);
    gem->Attribute = attributes;
    return gem;
}
