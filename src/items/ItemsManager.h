// Everything that the player owns or pays passes here. Currencies are kept here, other items in the backpack.
#pragma once
#include "hub/OUTPUTTYPE.h"
#include "items/Items.h"
#include "shell/base/Prelude.h"

class ItemsManager : public Component {
public:
    using Call = Callback<>;
    static Ref<ItemsManager> Instances();
    /// After every change.
    inline static Event<> onAddItems;

    int GetItems(int itemID);
    int GetItems(Items item) { return GetItems(static_cast<int>(item)); }
    /// Negative numbers take away. The new count; a currency ends at the largest int.
    int AddItems(int itemID, int Num, OUTPUTTYPE type = OUTPUTTYPE::不发送);
    int AddItems(Items item, int Num, OUTPUTTYPE type = OUTPUTTYPE::不发送) {
        return AddItems(static_cast<int>(item), Num, type);
    }
    int SetItems(Items item, int Num);
    /// Pays the absolute number. When there is too little, `PayFail` runs, or the player is shown where to
    /// get more.
    bool UseItem(Items item, int Num, Call PaySuccess, Call PayFail, bool send);
    /// The same with the reason, what was paid for and its level in the log.
    bool UseItem(Items item, int Num, Call PaySuccess, Call PayFail, int Type, int forItemID, int Level,
                 bool send);
    void JudgePanel(int item);

    static void ResetData();
    static void SaveCurrency();
    static void ReadData();
    static void SaveConsumeData(int id, int count);
    static int GetTodayConsumeDiamond();
    /// Daily reset: diamonds spent today.
    static void ClearData();

private:
    void OnCreated() override;
    bool Pay(Items item, int Num, const Call& PaySuccess, const Call& PayFail, const char* shortage, int Type,
             int forItemID, int Level);
};
