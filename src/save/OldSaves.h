// Inventories as versions before the numbered keys kept them: enciphered JSON under one of two names.
#pragma once
#include "save/SaveDataManager.h"
#include "save/base/GoodsSaveData.h"
#include "shell/base/Prelude.h"

struct GoodsSaveSampleData;

class OldSaves {
public:
    /// Makes an item from its compact form; throws FormatError.
    using Convert = GoodsSaveData (*)(const GoodsSaveSampleData&);

    OldSaves(const char* first, const char* second) : keys_{first, second} {}

    /// The items under the first name that can be read. `convert`: under the second they may have the compact
    /// form.
    List<GoodsSaveData> Items(Convert convert);
    /// The same for a plain list of ids.
    List<int> Ids();
    /// Whether a name is left that Forget may delete. Names whose value could not be read stay.
    bool IsLeft() const;
    void Forget();

    // The compact forms.
    static GoodsSaveData Equipment(const GoodsSaveSampleData& sample);
    static GoodsSaveData Rune(const GoodsSaveSampleData& sample);
    static GoodsSaveData Zecter(const GoodsSaveSampleData& sample);
    static GoodsSaveData Card(const GoodsSaveSampleData& sample);

private:
    template <class T>
    bool Read(const char* key, List<T>& list);

    List<const char*> keys_;
};
