// The gift that a place in a stage may offer, drawn from a stock of its own.
#include "data/DataManager.h"
#include "recharge/rows/ChargingData.h"
#include "shell/TutorialSystem.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/Weights.h"
#include "shell/ui/PanelBase.h"

bool PanelBase::JudgeOpenGift(int mapID, int Point) {
    if (TutorialState::TutorialPlaying) return false;
    // The key joins map and point: map 3 and point 12 look up "3_12". The row must also name the
    // same point.
    auto found =
        DataManager::Instance()->Chargings().Get(std::to_string(mapID) + "_" + std::to_string(Point));
    if (!found || found->Point != Point) return false;
    ChargingData& row = *found;
    List<size_t> inStock;
    // The three lists run in parallel, so only indices present in all of them are considered.
    for (size_t i = 0; i < std::min({row.Num.size(), row.Probability.size(), row.ChargingID.size()}); i++)
        if (row.Num[i] > 0) inStock.push_back(i);
    if (inStock.empty()) return false;
    // Only gifts in stock take part in the draw, each with its own weight.
    const int drawn = Weights::IndexAt(inStock, Random::RangeInclusive(0, 100),
                                       [&](size_t i) { return row.Probability[i]; });
    if (drawn == Weights::kNone) return false;
    // The draw returns a position in `inStock`, not in the row. With stock 0, 2, 1 the list is {1,
    // 2}, so position 0 means gift 1 of the row.
    const size_t index = inStock[drawn];
    row.Num[index]--;
    auto gift = static_cast<PanelName>(row.ChargingID[index]);
    MDebug::Log(gift);
    return row.ChargingID[index] >= 180 && UIGameManager::Instance()->OpenGiftPanel(gift);
}
