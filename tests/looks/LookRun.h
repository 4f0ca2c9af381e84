// Takes the pictures by which the game's looks are judged. They land in build/PRESET/shots/looks/SET/, and
// nine to a sheet in build/PRESET/shots/looks/sheets/.
//
//     test_game --gtest_filter='LongLooks.*/items_new'    one feature for one player
//     LOOK=Backpack test_game ...                         only the pictures with that in their name
//     LOOK_WIDTH=960 test_game ...                        drawn at 4:3 (1680: at 21:9)
#pragma once
#include "support/BattleTest.h"

class LookRun : public BattleTest {
protected:
    void SetUp() override;
    /// Writes the sheets, and fails the test for each text seen meanwhile that reads badly.
    void TearDown() override;

    /// False for a picture that LOOK, a regular expression, leaves out.
    static bool IsWanted(const std::string& name);
    /// Pictures the screen, and fails the test for what doesn't fit at 16:9, 4:3 or 21:9, for text that is
    /// too small or shows an inner name, and for an image that was given no picture.
    virtual void Look(const std::string& name);

    std::string set;  ///< the folder of this test's pictures, and the name of their sheets

private:
    std::vector<std::string> pictures_;
};
