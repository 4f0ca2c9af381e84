/*
 * Holds what rewarded videos pay and two small states: whether today's gift was taken, and whether
 * a revival still owes its video. Gifts are drawn at random from fixed pools, while the supports
 * for currencies stand in a table that is searched by place or by currency. Showing the owed video
 * is left to VideoPlayManager.
 */
#include "recharge/VideoRewards.h"

#include "items/DailyCount.h"
#include "shell/base/MDebug.h"

using enum AllItems;
using Place = VideoPosEnum;
using AndroidPlace = VideoPosEnumAndroid;

static DailyCount IsPlay("adsp");

int DailyVideoGift::GetPlayStatus() { return IsPlay; }
void DailyVideoGift::SaveData(int yetPlay) { IsPlay = yetPlay; }

bool RevivalOnCredit::PlayOwedVideo(Callback<> watched) {
    // Clears the debt before the video starts, so it is gone even if the player skips it, and a
    // second call returns false.
    if (!std::exchange(IsPlayRelive, false)) return false;
    VideoPlayManager::PlayVideo(Place::Revive, std::move(watched));
    return true;
}

bool RevivalOnCredit::PlayOwedVideo(const std::string& line) {
    // Has to look at the flag first, since the call below clears it.
    if (IsPlayRelive) MDebug::Log(line);
    return PlayOwedVideo([line] { MDebug::Log(line + "成功"); });
}

template <class T>
static T OneOf(const List<T>& pool) {
    // The pool must not be empty. Range has to exclude its upper end: for three entries the index
    // runs from 0 to 2.
    return pool[Random::Range(0, pool.Count())];
}

static List<GoodsInfo> DrawRewards(GoodsInfo third) {
    static const List<GoodsInfo> GiftReward{{EquipmentPack1, 1, 0}, {ZecterPack1, 1, 0}, {CardPack1, 1, 0}};
    static const List<GoodsInfo> CurrencyReward{{Diamond, 8, 0}, {Gold, 5000, 0}};
    const GoodsInfo pack = OneOf(GiftReward);
    // Pack and currency are drawn independently, so three packs and two currencies make six sets
    // for the same third item.
    return {pack, OneOf(CurrencyReward), third};
}

List<GoodsInfo> VideoRewards::DrawDailyGift() { return DrawRewards({UniversalFragment, 2, 0}); }

List<GoodsInfo> VideoRewards::DrawFromTheLight() {
    // Listed one by one because the ids have gaps: 2006, 2014 and 2018 are not drawn.
    static const List<int> kFragments{2001, 2002, 2003, 2004, 2005, 2007, 2008, 2009, 2010, 2011, 2012,
                                      2013, 2015, 2016, 2017, 2019, 2020, 2021, 2022, 2023, 2024};
    return DrawRewards({OneOf(kFragments), 2, 0});
}

// Each amount stands in the reward and again in the words, so change both together. Honor has no
// Android placement, which makes its remaining views -1 there.
static const VideoRewards::Support kSupports[] = {
    {Place::DiamondSupport,
     AndroidPlace::DiamondSupport,
     {Diamond, 20, 1},
     "Watch the video and get 20 diamonds for immediate support"},
    {Place::GoldSupport,
     AndroidPlace::GoldSupport,
     {Gold, 10000, 1},
     "Watch the video and get 10,000 coins for immediate support"},
    {Place::HonorSupport,
     {},
     {HonorCurrency, 100, 1},
     "Watch the video and get 100 honor coins for immediate support"}};

const VideoRewards::Support* VideoRewards::SupportAt(VideoPosEnum place) {
    for (auto& support : kSupports)
        if (support.place == place) return &support;
    return nullptr;
}

const VideoRewards::Support* VideoRewards::SupportFor(AnyItem currency) {
    for (auto& support : kSupports)
        if (currency == support.reward.Type) return &support;
    return nullptr;
}
