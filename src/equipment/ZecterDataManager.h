// The player's zecters (transformation items), and how new ones are made.
#pragma once
#include "equipment/rows/ZecterAttribute.h"
#include "equipment/rows/ZectersData.h"
#include "shell/base/SingleMono.h"

class ZecterDataManager : public SingleMono<ZecterDataManager> {
public:
    using Zecter = Shared<ZectersData>;
    using Attribute = Shared<ZecterAttribute>;

    List<Zecter> ZecterList;        ///< owned and worn by no hero
    List<Zecter> ZecterExpList{5};  ///< slots for what an improvement consumes
    /// What the skill attribute can hold.
    const List<int> SkillID{178, 179, 180, 181, 182, 183, 184, 185, 186, 187, 188, 189, 190};

    /// A new zecter that is in no list yet; of kind 6501 when the table lacks the id. `isCount`: it counts as
    /// obtained.
    Zecter CreateZecterSpecified(int id, int quality, bool isCount);
    /// The main attribute: the first stat that the kind has.
    Attribute getInitialAttribute(const Zecter& zec);
    /// A random skill, or a random stat.
    Attribute CreateZecterAttribute(bool isSkill);
    /// A copy of the table's row, or none.
    Attribute CreateZecterAttribute(int id);

private:
    void OnCreated() override;
};
