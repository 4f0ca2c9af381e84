/*
 * Defines DeleteAllCard, whose whole body is the UNBUILT macro with the method's name.
 */
#include "gear/CardDataManager.h"

void CardDataManager::DeleteAllCard() { UNBUILT("CardDataManager.DeleteAllCard"); }
