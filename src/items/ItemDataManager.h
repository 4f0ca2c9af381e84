// The backpack: props and hero fragments.
#pragma once
#include "items/rows/ItemData.h"
#include "shell/base/SingleMono.h"

class ItemDataManager : public SingleMono<ItemDataManager> {
public:
    using Item = Shared<ItemData>;

    List<Item> PropList;    ///< what does not stack has an entry for each unit
    List<Item> DebrisList;  ///< hero fragments, one entry for each id

    /// The table's row, to be read only, or none.
    Item getItemInfo(int id);
    /// A copy of it, or none.
    Item CreateItem(int id);

private:
    void OnCreated() override;
};
