// The player's runes.
#pragma once
#include "gear/rows/RunesData.h"
#include "shell/base/SingleMono.h"

class RuneDataManager : public SingleMono<RuneDataManager> {
public:
    using Rune = Shared<RunesData>;

    List<Rune> RuneList;  ///< the bag

    /// The table's row, to be read only, or a blank one.
    Rune getRuneData(int id);
    /// A new rune that is in no list yet; a blank one when the table lacks the id.
    Rune CreateRune(int id, int level);

private:
    void OnCreated() override;
};
