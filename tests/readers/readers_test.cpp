/*
 * Feeds every reader its seeds, which it must take, and then the inputs saved under its name,
 * which it may refuse but must not throw on.
 */
#include "readers/Readers.h"
#include "engine/storage/Files.h"
#include "support/GameTest.h"

namespace {

using engine::Files;

struct OutsideReaders : GameTest {};

TEST_F(OutsideReaders, TakeTheirSeedsAndStandWhatOnceBrokeThem) {
    engine::Log::Print(static_cast<engine::LogLevel>(3));  // nothing: each damaged record has its line
    for (const OutsideReader& reader : PrepareReaders()) {
        SCOPED_TRACE(reader.name);
        for (const std::string& seed : reader.seeds) {
            // Emptied for each seed, so that a failure prints the errors of that seed alone.
            ClearLog();
            EXPECT_TRUE(reader.read(seed)) << seed << "\n" << Errors();
        }
        const std::string found = ContentFolder() + "/../tests/readers/found/" + reader.name + "/";
        for (const std::string& name : Files::List(found)) {
            std::string input;
            ASSERT_TRUE(Files::Read(found + name, input));
            EXPECT_NO_THROW(reader.read(input)) << name;
        }
    }
}

}  // namespace
