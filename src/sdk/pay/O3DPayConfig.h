// The charge points of the overseas stores, set on an object of the first scene.
#pragma once
#include "sdk/pay/PayItem.h"
#include "shell/base/Prelude.h"

class O3DPayConfig : public Component {
public:
    List<PayItem> GPPayItems;
    bool isMIPay = false;  ///< the second store's names and prices

    /// None when no charge point has that id.
    static Shared<const PayItem> GetPayItem(int chargeId);
    static bool IsMIPay();

private:
    void OnCreated() override;
    inline static std::map<int, Shared<const PayItem>> payIndexMaps;
};
