#pragma once
#include <string>

#include "data/base/IntList.h"

/// The values of ItemData::ItemType that rules tell apart.
namespace ItemKind {
constexpr int Restorer = 1, ExpChip = 2, AdvanceScroll = 4, Fragment = 5, UniversalFragment = 6,
              GrowthCapsule = 9, HeroSelector = 10, FusionCapsule = 11, SpeedUp = 15;
}

/// An item of the table, or one entry of the backpack with its amount.
struct ItemData {
    int ItemID = 0;
    int ItemType = 0;  ///< an ItemKind
    std::string ItemName, ItemIcon, Describe;
    int CanBeUsed = 0;
    int PileAmount = 0;  ///< below 2: does not stack
    int ForHero = 0, NeedQuality = 0, ToQuality = 0, SellPrice = 0;
    int Value = 0;  ///< experience, energy or minutes, by kind
    int ForRoleID = 0, GiftID = 0;
    IntList SceneID;  ///< where it is found: stage and mode ids, -1 the fragment month card, -2 a special way
    int Quality = 0, Amount = 0;

    bool Stacks() const { return PileAmount >= 2; }
    bool IsCapsule() const {
        return ItemType == ItemKind::GrowthCapsule || ItemType == ItemKind::FusionCapsule;
    }
    /// By its kind, or by its name in a Chinese table.
    bool IsExpChip() const {
        return ItemType == ItemKind::ExpChip || ItemName.find("经验芯片") != std::string::npos;
    }
    bool IsRestorer() const { return ItemType == ItemKind::Restorer || ItemName.ends_with("体力回复器"); }
};
