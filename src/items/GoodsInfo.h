#pragma once
#include <string>

#include "items/AllItems.h"

/// One good of a reward, a cost or a preview. It grants nothing by itself.
struct GoodsInfo {
    AllItems Type = AllItems::Other;
    int Quality = 0;  ///< or stars, where the kind has them
    int Num = 0;

    GoodsInfo() = default;
    /// The count comes before the quality.
    GoodsInfo(AnyItem type, int num, int quality)
        : Type(static_cast<AllItems>(type.id)), Quality(quality), Num(num) {}

    int Id() const { return IdOf(Type); }
    std::string TypeName() const;
    std::string IconName() const;
    bool operator==(const GoodsInfo&) const = default;
};
