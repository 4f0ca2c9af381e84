// Other processes, for tests of the real program and of what outlives a restart.
//
//     TEST_F(Gifts, ComeOnceADay) {
//         for (int day : {3, 3, 4}) ASSERT_TRUE(RunPart("Gifts.DISABLED_OneVisit", data, {{"DAY", day}}));
//     }
//     TEST_F(Gifts, DISABLED_OneVisit) {  // the fixture has opened the folder that it was given
//         Date(2025, 3, PartNumber("DAY"));
//         ...
//         World::ReportQuit();
//     }
#pragma once
#include <gtest/gtest.h>
#include <sys/types.h>

#include <cstdlib>
#include <string>
#include <vector>

/// An environment variable for another process. An empty text takes it away.
struct Variable {
    Variable(std::string name, std::string value) : name(std::move(name)), value(std::move(value)) {}
    Variable(std::string name, int value) : name(std::move(name)), value(std::to_string(value)) {}
    std::string name, value;
};

/// A program that runs beside the test, and is killed with this object or with the test's process.
class Process {
public:
    enum class Output { Kept, Shown };  ///< for Out and Errors, or as if the test had written it
    static constexpr int kKilled = -1;  ///< the code of one that a signal ended

    /// The command is the program's path and its arguments; no shell reads it.
    explicit Process(std::vector<std::string> command, const std::vector<Variable>& variables = {},
                     Output output = Output::Kept);
    Process(const Process&) = delete;
    Process& operator=(const Process&) = delete;
    ~Process();

    bool IsRunning();
    int Wait();            ///< until it ends; its exit code
    int Stop(int signal);  ///< sends the signal, then waits
    /// What it has written so far.
    std::string Out() const;
    std::string Errors() const;

private:
    void Collect(int options);
    pid_t id_ = 0;
    int code_ = kKilled, out_ = -1, errors_ = -1;
};

/// Starts a DISABLED_ test, by its full name, in a new process. Nothing is carried over but the variables and
/// `folder`, which is that test's `data` and is still there after it. Preferences are flushed first.
Process StartPart(const std::string& test, const std::string& folder, std::vector<Variable> variables = {},
                  Process::Output output = Process::Output::Kept);
/// The same up to its end, with its output shown; whether it passed.
testing::AssertionResult RunPart(const std::string& test, const std::string& folder,
                                 const std::vector<Variable>& variables = {});

// ---- inside such a part
inline constexpr const char* kPartFolder = "PART_FOLDER";
inline bool IsPart() { return std::getenv(kPartFolder); }
/// A variable that it was given; throws when there is none.
std::string PartText(const char* name);
int PartNumber(const char* name);
