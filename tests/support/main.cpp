// The game's statics last as long as the program, so each test gets a process of its own. One that is chosen
// alone runs right here.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <map>
#include <memory>
#include <thread>

#include "engine/core/Strings.h"
#include "support/Processes.h"

namespace {

// Asked of the system, since arguments[0] may be relative or a bare name found by PATH, with which
// a child could not be started.
const std::string kProgram = std::filesystem::read_symlink("/proc/self/exe");

/// All that the filter lets through.
std::vector<std::string> ChosenTests() {
    Process list({kProgram, "--gtest_list_tests", "--gtest_filter=" + GTEST_FLAG_GET(filter)});
    // The child only lists: its main returns at the check of list_tests.
    list.Wait();
    std::vector<std::string> tests;
    std::string suite;
    for (const std::string& line : engine::Split(list.Out(), '\n')) {
        const std::string name = line.substr(0, line.find("  #"));  // a parameter's value follows
        if (name.empty() || name.starts_with("Running main")) continue;
        // A suite stands at the margin with its dot, its tests two spaces in: "Title." and "
        // RedeemsACode" make "Title.RedeemsACode".
        if (name.starts_with("  "))
            tests.push_back(suite + name.substr(2));
        else
            suite = name;
    }
    // The list has disabled tests in it too. Each would cost a process that runs nothing and
    // passes.
    if (!GTEST_FLAG_GET(also_run_disabled_tests))
        std::erase_if(tests,
                      [](const std::string& test) { return test.find("DISABLED_") != std::string::npos; });
    return tests;
}

/// Side by side, as many as JOBS or the processor has room for. The number of failures.
int RunEachAlone(const std::vector<std::string>& tests, const std::vector<std::string>& flags) {
    const char* jobs = std::getenv("JOBS");
    // Never 0, which a JOBS that is no number would give: the loop below could then start nothing
    // and would not end.
    const size_t most =
        std::max(1u, jobs ? static_cast<unsigned>(std::atoi(jobs)) : std::thread::hardware_concurrency());
    std::map<std::string, std::unique_ptr<Process>> running;
    int failed = 0;
    for (size_t next = 0; next < tests.size() || !running.empty();) {
        if (next < tests.size() && running.size() < most) {
            const std::string& test = tests[next++];
            std::vector<std::string> command{kProgram};
            command.insert(command.end(), flags.begin(), flags.end());
            command.push_back("--gtest_filter=" + test);
            running[test] = std::make_unique<Process>(std::move(command));
            continue;
        }
        // Whoever has ended is reported, so the lines come in the order of finishing.
        const auto ended = std::ranges::find_if(running, [](auto& one) { return !one.second->IsRunning(); });
        if (ended == running.end()) {
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
            continue;
        }
        // Both refer into the map, so the entry is erased last.
        auto& [test, process] = *ended;
        const bool passed = process->Wait() == 0;
        if (!passed) std::printf("%s%s", process->Out().c_str(), process->Errors().c_str());
        std::printf("%s %s\n", passed ? "passed" : "FAILED", test.c_str());
        std::fflush(stdout);
        failed += !passed;
        running.erase(ended);
    }
    std::printf("%zu passed, %d failed\n", tests.size() - static_cast<size_t>(failed), failed);
    return failed;
}

}  // namespace

int main(int count, char** arguments) {
    // Copied before InitGoogleTest takes its own flags out of the arguments. The children get them
    // all, and the filter that RunEachAlone appends overrides an earlier one.
    std::vector<std::string> flags(arguments + 1, arguments + count);
    testing::InitGoogleTest(&count, arguments);
    if (GTEST_FLAG_GET(list_tests)) return RUN_ALL_TESTS();
    // A plain name is one test. The children come through here as well, and so start no others.
    const bool isOne = GTEST_FLAG_GET(filter).find_first_of("*?:-") == std::string::npos;
    if (isOne) return RUN_ALL_TESTS();
    const std::vector<std::string> tests = ChosenTests();
    if (tests.size() == 1) {
        GTEST_FLAG_SET(filter, tests[0]);
        return RUN_ALL_TESTS();
    }
    return RunEachAlone(tests, flags) == 0 ? 0 : 1;
}
