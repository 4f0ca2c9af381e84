// The file that runs. An update puts another version in its place, and other content beside it.
#pragma once
#include <string>

namespace engine {

class Program {
public:
    /// main() says it; until then nothing is known of an update.
    static void RunsFrom(const std::string& file);
    static const std::string& File();
    /// Another file has taken the program's place, or none is left there.
    static bool IsUpdated();
};

}  // namespace engine
