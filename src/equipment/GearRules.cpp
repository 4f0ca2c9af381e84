/*
 * Books the gold from a sale as a currency exchange.
 */
#include "equipment/GearRules.h"

#include "items/ItemsManager.h"

void GearRules::PayForSale(int gold) {
    ItemsManager::AddItems(Items::Gold, gold, OUTPUTTYPE::CurrencyExchange);
}
