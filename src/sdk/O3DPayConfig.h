// The charge points of the overseas stores, set on an object of the first scene.
#pragma once
#include "sdk/PayItem.h"
#include "shell/Prelude.h"

class O3DPayConfig : public Component {
public:
    std::vector<PayItem> GPPayItems;
    bool isMIPay = false;  ///< the second store's names and prices

    /// None when no charge point has that id.
    static std::shared_ptr<const PayItem> GetPayItem(int chargeId);
    static bool IsMIPay();

private:
    void OnCreated() override;
    inline static std::map<int, std::shared_ptr<const PayItem>> payIndexMaps;
};
