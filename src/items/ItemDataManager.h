// The backpack: props and hero fragments.
#pragma once
#include "items/ItemData.h"
#include "shell/SingleMono.h"

class ItemDataManager : public SingleMono<ItemDataManager> {
public:
    using Item = std::shared_ptr<ItemData>;

    std::vector<Item> PropList;    ///< what does not stack has an entry for each unit
    std::vector<Item> DebrisList;  ///< hero fragments, one entry for each id

    /// The table's row, to be read only, or none.
    Item getItemInfo(int id);
    /// A copy of it, or none.
    Item CreateItem(int id);

private:
    void OnCreated() override;
};
