// What a skin's rarity and level add to its hero's HP, attack and defences; and who wears it.
#pragma once
#include "shell/base/SingleMono.h"

struct HeroData;
struct SkinLevelData;

class SkinDataManager : public SingleMono<SkinDataManager> {
public:
    // Bonus by rarity.
    float ordinary = 0, excellence = 0.08f, epic = 0.1f, legend = 0.12f;

    int getSkinRarity(int skinID);
    int getSkinLevel(int skinID);
    /// The row for the skin's rarity and this level; none with a log line.
    Shared<SkinLevelData> FindSkin(int skinID, int skinLevel);
    /// A fraction: 0.255 adds 25.5 percent.
    float getSkinFulllAttributeBonus(int skinID);
    float getSkinFullAttributeBonusWithLevel(int skinID, int level);
    float getSkinValue(int skinID, int skinLevel);  ///< the level's part of it
    float getSkinRarityValue(int skinID);           ///< the rarity's part

    /// Dresses the roster's hero in the form at that place, in the team too. Answers its new record.
    static Shared<HeroData> Wear(Shared<HeroData> hero, int place);
};
