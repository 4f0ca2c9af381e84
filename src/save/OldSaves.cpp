/*
 * Reads inventories from two older keys into today's item form. Items and Ids try the keys in
 * order and stop at the first one that reads without damage. Under the second key, Items can also
 * expand compact samples through a converter such as Equipment or Rune.
 */
#include "save/OldSaves.h"

#include "save/base/GoodsSaveSampleData.h"
#include "save/base/SaveText.h"

template <class T>
bool OldSaves::Read(const char* key, List<T>& list) {
    if (!SaveDataManager::HasKey(key)) return false;
    bool damaged = false;
    list = SaveDataManager::ReadData<List<T>>(key, {}, &damaged);
    // Dropping a damaged key hides it from IsLeft and Forget, so its data stays stored. The
    // comparison is by pointer, which works because `key` was copied from keys_.
    if (damaged) std::erase(keys_, key);
    return !damaged;
}

List<GoodsSaveData> OldSaves::Items(Convert convert) {
    List<GoodsSaveData> items;
    // Loops over a copy, since Read may erase from keys_ and invalidate its iterators.
    for (const char* key : std::vector(keys_)) {
        List<GoodsSaveSampleData> samples;
        // After the first key was dropped as damaged, back() is still the second.
        if (convert && key == keys_.back() && SaveDataManager::HasKey(key)) {
            if (!Read(key, samples)) continue;
            // Full items have none of the compact form's members.
            if (std::any_of(samples.begin(), samples.end(),
                            [](auto& sample) { return !sample.bD.empty(); })) {
                for (auto& sample : samples)
                    SaveText::Read(key, sample.bD + " " + sample.aS,
                                   [&] { items.push_back(convert(sample)); });
                return items;
            }
        }
        // The second key also gets here when no sample has a bD; its value is then read again as
        // full items.
        if (Read(key, items)) return items;
    }
    return items;
}

List<int> OldSaves::Ids() {
    List<int> ids;
    for (const char* key : std::vector(keys_))
        if (Read(key, ids)) break;
    return ids;
}

bool OldSaves::IsLeft() const {
    return std::any_of(keys_.begin(), keys_.end(),
                       [](const char* key) { return SaveDataManager::HasKey(key); });
}
// Call it after Items or Ids, because only reading takes the damaged keys off the list.
void OldSaves::Forget() {
    for (const char* key : keys_) SaveDataManager::DeleteKey(key);
}

// ---- the compact forms ------------------------------------------------------------------------

static List<std::string> Numbers(const GoodsSaveSampleData& sample, size_t count) {
    // Guarantees at least `count` parts, so the converters can index that many without checks of
    // their own.
    auto numbers = Split(sample.bD, '_');
    if (numbers.size() < count) throw FormatError("it is cut short");
    return numbers;
}

GoodsSaveData OldSaves::Equipment(const GoodsSaveSampleData& sample) {
    auto numbers = Numbers(sample, 2);
    GoodsSaveData item;
    item.ID = MyExtendScript::AStringToInt(numbers[0]);
    item.Level = MyExtendScript::AStringToInt(numbers[1]);
    // The compact form has only the attributes' ids here, so each value starts at 0: "5;9" gives
    // {5, 0} and {9, 0}.
    for (int id : MyExtendScript::ToIntArray(sample.aS, ';')) item.Attribute.push_back({id, 0});
    return item;
}

GoodsSaveData OldSaves::Rune(const GoodsSaveSampleData& sample) {
    auto numbers = Numbers(sample, 3);
    GoodsSaveData item;
    item.ID = MyExtendScript::AStringToInt(numbers[0]);
    item.Level = MyExtendScript::AStringToInt(numbers[1]);
    item.BoolValue = SaveText::Flag(numbers[2]);
    // The fourth number is optional; without it exp keeps its default.
    if (numbers.size() > 3) item.exp = MyExtendScript::AStringToInt(numbers[3]);
    return item;
}

GoodsSaveData OldSaves::Zecter(const GoodsSaveSampleData& sample) {
    auto numbers = Numbers(sample, 3);
    GoodsSaveData item;
    item.ID = MyExtendScript::AStringToInt(numbers[0]);
    // The second number is the quality here, not the level as in Equipment and Rune.
    item.Quality = MyExtendScript::AStringToInt(numbers[1]);
    item.exp = MyExtendScript::AStringToInt(numbers[2]);
    SaveText::ReadAll(sample.aS, ';', item.Attribute);
    return item;
}

GoodsSaveData OldSaves::Card(const GoodsSaveSampleData& sample) {
    GoodsSaveData item = GoodsSaveData::Parse(sample.bD);  // the same numbers as today
    SaveText::ReadAll(sample.aS, ';', item.Attribute);
    return item;
}
