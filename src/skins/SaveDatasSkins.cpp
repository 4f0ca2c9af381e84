// What is known of hero forms: owned skins, skin levels, and the progress of each form of hero 5040.
#include "data/DataManager.h"
#include "heroes/RoleDataManager.h"
#include "heroes/rows/HeroIds.h"
#include "save/SaveDataManager.h"
#include "save/SaveDatas.h"
#include "save/base/SaveKey.h"
#include "save/base/SaveText.h"

using Role = SaveDatas::Role;
using Roles = Rows<HeroData>;

static constexpr const char *kSkinLevels = "37", *kSkinInfos = "38";
static constexpr const char *kOldSkins = "SkinSaving", *kNewerOldSkins = "46f52a1h21k2s",
                            *kOldLevels = "b2g4r8j9dfwe4";

/// A list that lacks a form of the table would drop what is stored for that form.
static bool HasEveryForm(const Roles& list) {
    // Without the table the count below means nothing, so a save that asks here leaves the stored
    // text alone.
    if (DataManager::HasFailed({"Hero"})) return false;
    auto isForm = [](auto& row) {
        return row.first >= HeroIds::kFirstHero && row.first <= HeroIds::kLastSkin;
    };
    // Compares counts, not ids: Forms leaves out a form that can't be made, so 9 entries against
    // 10 table rows refuse the save.
    return list.Count() >= std::count_if(DataManager::Roles.begin(), DataManager::Roles.end(), isForm);
}

/// Stores one text for each hero that has one.
template <class F>
static void Save(const char* key, const Roles& list, char separator, F&& textOf) {
    // Tested here too because SaveSkinInfo comes straight here without HasEveryForm.
    if (DataManager::HasFailed({"Hero"})) return;
    std::string text;
    for (const Role& role : list) {
        std::string part = textOf(*role);
        // Skipped before the separator goes in, so the parts a, empty and b join as a;b and leave
        // no empty piece.
        if (part.empty()) continue;
        if (!text.empty()) text += separator;
        text += part;
    }
    SaveDataManager::SaveData(key, text);
}

/// The whole numbers of each piece, where there are at least `count`.
static List<List<int>> Numbers(const char* key, const std::string& text, size_t count) {
    List<List<int>> pieces;
    for (auto& piece : Split(text, ';'))
        if (!piece.empty())
            SaveText::Read(key, piece, [&] {
                auto numbers = MyExtendScript::ToIntArray(piece, '_');
                // Callers index up to count - 1 unchecked. With a count of 2, 7_3 gives {7, 3},
                // while a lone 7 throws before it reaches pieces.
                if (numbers.size() < count) throw FormatError("it is cut short");
                pieces.push_back(std::move(numbers));
            });
    return pieces;
}

/// One entry for each form of the table.
Roles SaveDatas::Forms(const Callback<HeroData&>& set) {
    Roles list;
    // Each id has its own Guard, so one that fails in CreateRole or in set is left out and the
    // rest are still made. The list may thus be shorter than the table, which is why savers ask
    // HasEveryForm.
    for (int id = HeroIds::kFirstHero; id <= HeroIds::kLastSkin; id++)
        Guard("a hero's form", [&] {
            Role role = RoleDataManager::Instance()->CreateRole(id);
            if (!role) return;
            set(*role);
            list.push_back(role);
        });
    return list;
}

// ---- owned skins ------------------------------------------------------------------------------

void SaveDatas::SaveSkinList(const Roles* list) {
    // Null means the manager's list; ReadSkinList passes the one it has just built.
    const Roles& forms = list ? *list : RoleDataManager::Instance()->SkinList;
    if (!HasEveryForm(forms)) return;
    Save(SaveKey::SkinSaving, forms, '_',
         [](const HeroData& form) { return form.isOwn ? std::to_string(form.RoleID) : ""; });
}

Roles SaveDatas::ReadSkinList() {
    // Forms and HasEveryForm both depend on the hero table, so loading must be over first.
    DataManager::FinishLoading();
    std::map<std::string, bool> owned;
    std::string text = SaveDataManager::GetGameArchiveDic(SaveKey::SkinSaving);
    bool damaged = false;
    if (!text.empty()) {
        for (auto& id : Split(text, '_')) owned[id] = true;
    } else {
        // The newer key is tried first; the older one is read when the newer is missing or
        // damaged.
        for (const char* key : {kNewerOldSkins, kOldSkins})
            if (SaveDataManager::HasKey(key)) {
                owned = SaveDataManager::ReadData(key, owned, &damaged);
                if (!damaged) break;
            }
    }
    Roles list = Forms([&](HeroData& form) {
        // Ids up to kLastHero count as owned whatever the save holds.
        form.isOwn = form.RoleID <= SaveKey::kLastHero || owned.count(std::to_string(form.RoleID));
    });
    // SaveSkinList gives up silently on an incomplete list, so the same test comes first here;
    // otherwise the old key would be deleted with nothing written in its place. A damaged read
    // keeps the old key too.
    if (!damaged && SaveDataManager::HasKey(kOldSkins) && HasEveryForm(list)) {
        SaveSkinList(&list);
        SaveDataManager::DeleteKey(kOldSkins);
    }
    return list;
}

// ---- skin levels ------------------------------------------------------------------------------

void SaveDatas::SaveSkinLeveList(const Roles* list) {
    const Roles& forms = list ? *list : RoleDataManager::Instance()->SkinLevelList;
    if (!HasEveryForm(forms)) return;
    Save(kSkinLevels, forms, ';', [](const HeroData& form) {
        return std::to_string(form.RoleID) + "_" + std::to_string(form.SkinLevel);
    });
}

Roles SaveDatas::ReadSkinLevelList() {
    DataManager::FinishLoading();
    std::map<std::string, int> levels;
    auto forms = [&] {
        return Forms([&](HeroData& form) {
            if (auto level = levels.find(std::to_string(form.RoleID)); level != levels.end())
                form.SkinLevel = level->second;
        });
    };
    bool damaged = false;
    // An old save wins over the newer text, which is read when there is no old one or it is
    // damaged. An incomplete list is still returned for this run, but the old key then stays for
    // another try at the next read.
    if (SaveDataManager::HasKey(kOldLevels)) {
        levels = SaveDataManager::ReadData(kOldLevels, levels, &damaged);
        if (!damaged) {
            Roles list = forms();
            if (HasEveryForm(list)) {
                SaveSkinLeveList(&list);
                SaveDataManager::DeleteKey(kOldLevels);
            }
            return list;
        }
    }
    std::string text = SaveDataManager::GetGameArchiveDic(kSkinLevels);
    for (auto& piece : Numbers(kSkinLevels, text, 2))
        levels.emplace(std::to_string(piece[0]), piece[1]);  // the first one counts
    Roles list = forms();
    // Writes a first save from the default levels, but not when an old save was there and couldn't
    // be read.
    if (text.empty() && !damaged) SaveSkinLeveList(&list);
    return list;
}

// ---- the forms of hero 5040 -------------------------------------------------------------------

void SaveDatas::SaveSkinInfo(const Roles* list) {
    Save(kSkinInfos, list ? *list : RoleDataManager::Instance()->SkinInfoLsit, ';', [](const HeroData& form) {
        // ReadSkinInfoList takes these five by position, so a change of order has to be made in
        // both.
        return MyExtendScript::ArrayToString(
            {form.RoleID, form.Level, form.breakExp, form.RoleExp, form.Quality}, "_");
    });
}

Roles SaveDatas::ReadSkinInfoList() {
    Roles list;
    std::string text = SaveDataManager::GetGameArchiveDic(kSkinInfos);
    for (auto& piece : Numbers(kSkinInfos, text, 5)) {
        auto& form = list.emplace_back(MakeShared<HeroData>());
        form->RoleID = piece[0];
        form->Level = piece[1];
        form->breakExp = piece[2];
        form->RoleExp = piece[3];
        form->Quality = piece[4];
    }
    // The hero's present progress is looked up only when nothing is stored; it seeds the one form
    // whose id he wears now.
    Role worn = text.empty() ? RoleDataManager::Instance()->FindRoleInRolelist(skineInfoIds[0]) : nullptr;
    // Ids with a stored entry keep it; the others get a new record, with default progress unless
    // worn matches.
    for (int id : skineInfoIds) {
        if (DataManager::FindRow(list, &HeroData::RoleID, id)) continue;
        auto& form = list.emplace_back(MakeShared<HeroData>());
        form->RoleID = id;
        if (!worn || worn->RoleID != id) continue;
        form->Level = worn->Level;
        form->RoleExp = worn->RoleExp;
        form->Quality = worn->Quality;
    }
    // On the first start the roster has no list yet, so this stores an empty text and the next start asks the
    // hero again.
    if (text.empty()) SaveSkinInfo();
    return list;
}
