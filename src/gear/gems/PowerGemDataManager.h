// The power gems that sit in no skin, and how new ones are made.
#pragma once
#include "gear/gems/PowerGemAttributeType.h"
#include "heroes/rows/SkinPowerGemData.h"
#include "shell/base/SingleMono.h"

struct PowerGemAttributeXML;
struct PowerGemData;

class PowerGemDataManager : public SingleMono<PowerGemDataManager> {
public:
    using Gem = Shared<SkinPowerGemData>;

    List<Gem> SkinPowerGemList;  ///< whoever changes it directly saves it

    void Init();
    /// The next start begins without gems.
    void ResetSaveList();

    // ---- the tables' rows, or none
    Shared<PowerGemData> FindPowerGem(int id);
    Shared<PowerGemAttributeXML> FindPowerGemAttribute(int id);
    /// The ids of all kinds of gem of a level.
    List<int> GetSameLevelID(int level);
    /// The attribute ids of a kind.
    List<int> FindPowGemAttributeWithType(PowerGemAttributeType type);

    // ---- making; the new gem is in no list yet
    /// Without attributes; all is 0 when the table lacks the id.
    Gem CreatePowerGem(int id);
    /// With its main attribute, and a further one for each rarity above 1.
    Gem CreateNewPowerGem(int ID);
    /// With a value from the attribute's range; false when the table lacks the id.
    bool AddExtraAttribute(const Gem& gem, int id);
    /// A value with one decimal.
    static float Roll(float least, float most);
    /// A value with one decimal between the two of "min,max".
    float getRandomMainAttribute(const std::string& AttributeProb);

    void AddPowerGemToPackage(const Gem& data);
    void RemovePowerGems(Gem data);
    /// Gold, by level and rarity.
    int GetPowerGemSellPrice(const Gem& powergem);
    int GetPowerGemSellPrice(const List<Gem>& gems);
    /// Those that are still loose.
    void Sell(List<Gem> gems);
    std::string PowerGemRarityName(int rarity);
    std::string powGemAttributeName(int id);
    /// The sum of the gem's attributes of a kind.
    float FindTotalPowerGemAttributeValue(const Gem& data, PowerGemAttributeType type);
    /// Best first: by the kind's sum, then by level and rarity; a `rightIndex` other than 0 puts rarity
    /// before level.
    List<Gem> JointsortPowerGemList(List<Gem> list, PowerGemAttributeType type, int rightIndex);

    // Ten gems and one gem of level 1, only while test buttons are allowed.
    void TestCreatePowerGem() { GiveTestGems(10); }
    void TestCreateTwoPowerGem() { GiveTestGems(1); }

private:
    void OnCreated() override { Init(); }
    void GiveTestGems(int count);
};
