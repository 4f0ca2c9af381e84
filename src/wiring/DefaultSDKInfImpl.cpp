/*
 * Answers the SDK's calls into the game: item changes pass to LItemManager, stage questions are
 * settled with PlayerDataManager and UIGameManager, and a purchase is put to the player in a
 * pop-up. A server reply takes the longest path: OnGotServerItemReward walks its elements, and
 * AnalysisString turns each into a special action or into goods, whose count Bounded limits first.
 * Where Deals would change the goods, what it grants is kept in SentGoods::instead, which each
 * reply clears before its first element.
 */
#include "sdk/DefaultSDKInfImpl.h"

#include "chat/MailSystem.h"
#include "data/base/JsonValue.h"
#include "gear/cards/CardDataManager.h"
#include "heroes/RoleDataManager.h"
#include "items/Deals.h"
#include "items/ItemsManager.h"
#include "items/SentGoods.h"
#include "items/VipTowerSys.h"
#include "items/shop/ui/AllValuePromotionManager.h"
#include "recharge/ui/MembersGift.h"
#include "save/PlayerDataManager.h"
#include "sdk/log/LGameEventDispatcher.h"
#include "sdk/log/LLog.h"
#include "sdk/pay/LItemManager.h"
#include "shell/UIGameManager.h"
#include "shell/base/MDebug.h"
#include "shell/base/MyExtendScript.h"

namespace {

/// Whether the SDK's store still has to follow the game.
bool MustSynchronize(bool isBasicDataAlreadyChanged) {
    // With the flag set, the call only logs this error and synchronizes nothing; ChangeItemCount
    // returns true even then.
    if (isBasicDataAlreadyChanged) MDebug::LogError("基础表已经处理完成了，不需要同步基础表");
    return !isBasicDataAlreadyChanged;
}

/// The server may take goods back, but only those that are there.
int Bounded(int id, int count) {
    // Counted items keep a positive count whole, while a negative one stops at what the player
    // holds: -50 with 30 held becomes -30. For other ids a negative count becomes 0.
    if (ItemRange::IsCounted(id)) return count < 0 ? std::max(count, -ItemsManager::GetItems(id)) : count;
    return std::clamp(count, 0, id <= ItemRange::Zecters.last ? SentGoods::kMostPieces : INT32_MAX);
}

}  // namespace

std::string DefaultSDKInfImpl::getPackageData() { return LItemManager::Instance().GetItemDataString(); }

bool DefaultSDKInfImpl::ChangeItemCount(int itemId, int count, bool isBasicDataAlreadyChanged) {
    if (MustSynchronize(isBasicDataAlreadyChanged))
        LItemManager::Instance().SynchronizeItem(itemId, count + 1, 1);
    return true;
}

void DefaultSDKInfImpl::UpgradeItem(int itemId, int changeLevel, bool isBasicDataAlreadyChanged) {
    if (MustSynchronize(isBasicDataAlreadyChanged))
        LItemManager::Instance().SynchronizeItem(itemId, 1, changeLevel);
}

int DefaultSDKInfImpl::GetGameLevel(bool isMaxLevel) {
    // The tutorial is asked about first, so it gives -100 even when the highest level is wanted.
    // Elite stage 7 comes back as 1007, which keeps it apart from story stage 7.
    if (UIGameManager::gameType == GameType::Tutorial) return -100;
    if (isMaxLevel) return PlayerDataManager::Instance()->Player.Scene;
    if (!UIGameManager::isInGame()) return -9999;
    return UIGameManager::CurrentLevel + (UIGameManager::tollgateMode == TOLLGATE_MODE::Elite ? 1000 : 0);
}

void DefaultSDKInfImpl::OpenLevel(int levelCount, LOpenLevelType type) {
    PlayerDataManager& profile = *PlayerDataManager::Instance();
    int last = profile.Player.MaxScene;
    switch (type) {
        case LOpenLevelType::UpTo:
            profile.setCurrentMaxLevel(std::min(levelCount, last));
            break;
        case LOpenLevelType::Further:
            // Comparing with the room left, not with the sum, keeps a huge levelCount from
            // overflowing. With Scene 50 and MaxScene 54, 10 exceeds the 4 left and gives 54,
            // while 3 gives 53.
            profile.setCurrentMaxLevel(
                levelCount > last - profile.Player.Scene ? last : profile.Player.Scene + levelCount);
            break;
        case LOpenLevelType::All:
            profile.setCurrentMaxLevel(last);
            break;
    }
}

void DefaultSDKInfImpl::OnConfirmBuyCurrenty(int itemId, int count, int, float moeny,
                                             Callback<bool> callback) {
    Shared<LItem> item = LItemManager::Instance().GetItem(itemId);
    // An unknown item has no name to ask with, so neither a window nor a callback follows.
    if (!item) return;
    std::string text = item->name + "不足\n是否花费" + NumberText(moeny) + "元购买" + std::to_string(count) +
                       item->name + "?";
    UIGameManager::Instance()->OpenPopWindow(
        text, [callback] { callback(true); }, [callback] { callback(false); });
}

void DefaultSDKInfImpl::OnGotServerItemReward(const std::string& serverData) {
    LLog::d("获取到服务器的奖励信息:" + WithoutSecrets(serverData));
    JsonValue reply = JsonValue::Parse(serverData);
    OUTPUTTYPE type = reply.Has("from") ? OUTPUTTYPE::RedeemCode : OUTPUTTYPE::WebEvent;
    SentGoods::instead.clear();
    // One broken element must not cost the player the rest.
    for (const JsonValue& element : reply["data"].Items())
        Guard("server reward", [&] { AnalysisString(element.Text(), type); });
}

void DefaultSDKInfImpl::RegisterItemCountChanged(Callback<int, int, Shared<LogData>> callback) {
    LGameEventDispatcher::addListener(
        LItemCountChangeEvent::EVENT_TAG,
        MakeShared<Callback<void*, const LGameEvent&>>([callback](void*, const LGameEvent& event) {
            // The cast drops events of another type. Log data is passed as null, so a callback has
            // to allow for that.
            if (auto* change = dynamic_cast<const LItemCountChangeEvent*>(&event))
                callback(change->itemId, change->nums, nullptr);
        }));
}

void DefaultSDKInfImpl::AnalysisString(const std::string& str, OUTPUTTYPE type) {
    List<std::string> fields = Split(str, '_');
    // Padding to three fields keeps the indexes 0 to 2 valid for a short element; further fields
    // are cut off.
    fields.resize(3);
    auto number = [&](int index) { return MyExtendScript::AStringToInt(fields[index]); };
    PlayerDataManager& profile = *PlayerDataManager::Instance();
    int id = number(1);
    // The first match wins, so a leading field of 3 opens the stages whatever the id. Further
    // down, 90021 to 90032 become VIP levels 1 to 12: 90025 forces level 5.
    if (id == 99999 || number(0) == 3)
        profile.setCurrentMaxLevel(profile.Player.MaxScene);
    else if (id == 100021)
        profile.setCurrentMaxLevel(profile.Player.MaxScene, TOLLGATE_MODE::Elite);
    else if (id >= 90021 && id <= 90032)
        VipTowerSys::ForceVipLevel(id - 90020);
    else if (id == 30)
        UIGameManager::Instance()->SetPlayData(number(2), true);
    else if (id == 100012)
        MailSystem::DelteAllMail();
    else if (id == 100025)
        CardDataManager::Instance()->DeleteAllCard();
    else if (id == 90034)
        RoleDataManager::Instance()->RoleActivation(5036, 1, 1);
    else if (id == 90037) {
        MembersGift::SaveBuy();
        UIGameManager::Instance()->AddAllData(1, 300, OUTPUTTYPE::NotSent, 1, true);
    } else if (id == 7010)
        AllValuePromotionManager::BuyGift(9);
    else {
        // Goods that ForPlayer leaves unchanged go straight to AddAllData. Otherwise Grant hands
        // out the replacement, and its first entry is stored under the element's raw text.
        const GoodsInfo sent{id, Bounded(id, number(2)), 1};
        if (Deals::ForPlayer({sent}).front() == sent)
            return UIGameManager::AddAllData(sent.Id(), sent.Num, type, 1, false);
        SentGoods::instead.emplace(str, Deals::Grant({sent}, type).front());
    }
}
