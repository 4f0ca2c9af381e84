/*
 * Builds the same diamond packs for two places of sale. Pack takes its flags and time from
 * GiftCenterRecord, while WindowPack keeps a '_' separated list under a separate key, so a
 * purchase in one leaves the other open.
 */
#include "recharge/DoubledDiamonds.h"

#include "recharge/GiftCenterRecord.h"
#include "recharge/Offers.h"
#include "save/MPlayerPrefs.h"
#include "save/base/RecordReader.h"
#include "shell/base/MyExtendScript.h"

using Record = GiftCenterRecord;

static constexpr const char* kWindowFlagsKey = "saveBD";

static List<int> yetBuyDiamond() {
    // The fallback has one entry for each pack, since callers index the list by pack.
    return RecordReader::IntsOf(MPlayerPrefs::GetString(kWindowFlagsKey), '_',
                                List<int>(Record::kRebatePacks));
}

Deal DoubledDiamonds::Pack(int index) {
    Deal deal = Offers::Heap(AllItems::Diamond, diamondCount[index]);
    // Despite its name, isActivityEnd is positive while the offer still runs.
    deal.limit = {[index] { return isActivityEnd() > 0 && !Record::GetRebateBuyState()[index] ? 1 : 0; },
                  [index] { Record::SetRebateBuyState(index); }};
    deal.soldOut = "Activity Ends";
    return deal;
}

Deal DoubledDiamonds::WindowPack(int index) {
    Deal deal = Offers::Heap(AllItems::Diamond, diamondCount[index]);
    deal.limit = {[index] { return 1 - yetBuyDiamond()[index]; },
                  [index] {
                      // Read afresh, so that packs bought since the deal was built keep their
                      // flags.
                      List<int> bought = yetBuyDiamond();
                      bought[index] = 1;
                      MPlayerPrefs::SetString(kWindowFlagsKey, MyExtendScript::ListToString(bought, "_"));
                  }};
    return deal;
}

int DoubledDiamonds::GetRemainMinutes() { return Record::MinutesUntil(Record::GetRebateEndTime()); }
DateTime DoubledDiamonds::GetEndDateTime() { return Record::FirstEnd("4kjhjsyf53d4f13dad1fdf"); }
