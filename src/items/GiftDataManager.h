// The gift packs that the player holds unopened.
#pragma once
#include "items/rows/GiftData.h"
#include "shell/base/SingleMono.h"

class GiftDataManager : public SingleMono<GiftDataManager> {
public:
    using Gift = Shared<GiftData>;

    List<Gift> GiftList;  ///< rows of the table; a pack owned twice is here twice

    /// The table's row, or none. Both are the same.
    Gift getGiftData(int id);
    Gift CreateGiftData(int id) { return getGiftData(id); }

private:
    void OnCreated() override;
};
