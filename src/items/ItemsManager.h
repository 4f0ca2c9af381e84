// Every grant and every payment of an item passes here. Currencies are kept here, other items in the
// backpack.
#pragma once
#include <map>

#include "items/AllItems.h"
#include "sdk/log/LogData.h"
#include "shell/OUTPUTTYPE.h"
#include "shell/base/Prelude.h"

/// All state is class-wide, so ItemsManager::GetItems(...) and Instances()->GetItems(...) are the same.
class ItemsManager : public Component {
public:
    static Ref<ItemsManager> Instances();

    static int GetItems(AnyItem item);
    /// A number below 1 takes away, without a look at the stock of a currency. Answers the new count.
    static int AddItems(AnyItem item, int Num, OUTPUTTYPE type = OUTPUTTYPE::NotSent,
                        bool fromEndlessMode = false);
    static void AddItems(const List<Items>& items, const List<int>& num, OUTPUTTYPE type);
    /// The same, but the records are written with their send flag off.
    static int AddItemsInCache(AnyItem item, int Num, OUTPUTTYPE type = OUTPUTTYPE::NotSent,
                               bool fromEndlessMode = false);
    /// Currencies only.
    static int SetItems(AnyItem item, int Num);

    /// Pays the absolute number. When there is too little, `PayFail` runs or, without one, the player is
    /// shown where to get more.
    static bool UseItem(AnyItem item, int Num, Callback<> PaySuccess = {}, Callback<> PayFail = {},
                        bool send = true);
    /// The same, with the reason, what was paid for and its level afterwards in the log.
    static bool UseItem(AnyItem item, int Num, Callback<> PaySuccess, Callback<> PayFail, LPayReason Type,
                        AnyItem forItemID, int Level, bool send);
    /// Pays all or nothing.
    static bool UseItems(const List<int>& items, const List<int>& num, Callback<> PaySuccess,
                         Callback<> PayFail, LPayReason Type, AnyItem forItemID, int Level, bool send);
    static bool UseItems(const List<Items>& items, const List<int>& num, Callback<> PaySuccess,
                         Callback<> PayFail, LPayReason Type, AnyItem forItemID, int Level, bool send);
    /// Opens the place where the item is got.
    static void JudgePanel(AnyItem item);

    /// Loads the currencies.
    static void ResetData();
    /// A first run's currencies, or those of an old save.
    static void ReadItemsValue();
    static void SaveCurrency(bool send = true);
    static void SaveItems(AnyItem, bool send) { SaveCurrency(send); }
    /// Loads what was spent, today and ever.
    static void ReadData();
    static void ReadConsumeData();
    static void SaveConsumeData(int id, int count, bool send);
    static int GetTodayConsumeDiamond();
    static void SaveTodayConsumeDiamond(int delta);
    /// Daily reset.
    static void ClearData();

    inline static int64_t consumeCoin = 0;
    inline static int consumeDia = 0, consumePlasma = 0, consumeHonorCurrency = 0;

private:
    struct Purpose {
        LPayReason reason;
        int forItemID, level;
    };
    void OnCreated() override;
    static int Change(int id, int Num, OUTPUTTYPE type, bool send);
    static void Pay(int id, int Num, const Callback<>& PaySuccess, Purpose purpose, bool send);

    inline static Ref<ItemsManager> self;
    inline static std::map<int, int> ItemsDic;
    inline static int totalDiamond = -1;  ///< spent today; -1 until it is read
    inline static bool consumeRead = false;
};
