/*
 * Starts programs beside the test and runs single tests of this same binary in a new process. The
 * constructor forks and executes, Collect is the one place that takes the exit status, and
 * IsRunning, Wait and Stop all go through it. StartPart passes a folder and variables in the
 * environment, where PartText and PartNumber read them on the other side.
 */
#include "support/Processes.h"

#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"

namespace {

// The code by which shells, too, report a command that could not be found.
constexpr int kCannotStart = 127;

// An old line of the same name is removed before the new one is added, so the name never stands
// there twice.
std::vector<std::string> EnvironmentWith(const std::vector<Variable>& variables) {
    std::vector<std::string> lines;
    for (char** line = environ; *line; line++) lines.emplace_back(*line);
    for (const auto& [name, value] : variables) {
        const std::string start = name + "=";
        std::erase_if(lines, [&](const std::string& line) { return line.starts_with(start); });
        if (!value.empty()) lines.push_back(start + value);
    }
    return lines;
}

// The pointers lead into `texts`, which must stay alive and unchanged while they are used. The
// null at the end is what execve needs to find the end of the list.
std::vector<char*> Pointers(std::vector<std::string>& texts) {
    std::vector<char*> pointers;
    for (std::string& text : texts) pointers.push_back(text.data());
    pointers.push_back(nullptr);
    return pointers;
}

std::string TextOf(int file) {
    std::string text;
    char block[4096];
    // The child shares the file's position with this process, so a plain read would move the place
    // where it writes. pread takes its own offset, here the length read so far. For a file of -1
    // it fails and the text stays empty.
    for (ssize_t size; (size = pread(file, block, sizeof block, static_cast<off_t>(text.size()))) > 0;)
        text.append(block, static_cast<size_t>(size));
    return text;
}

// Needed because a filter that fits no test makes a run pass by default, so a misspelt name would
// look like success.
bool HasTest(const std::string& name) {
    const testing::UnitTest& all = *testing::UnitTest::GetInstance();
    for (int s = 0; s < all.total_test_suite_count(); s++) {
        const testing::TestSuite& suite = *all.GetTestSuite(s);
        for (int t = 0; t < suite.total_test_count(); t++)
            if (name == std::string(suite.name()) + "." + suite.GetTestInfo(t)->name()) return true;
    }
    return false;
}

}  // namespace

Process::Process(std::vector<std::string> command, const std::vector<Variable>& variables, Output output) {
    std::vector<std::string> environment = EnvironmentWith(variables);
    // Prepared before the fork, so the child need not allocate memory, which could hang if another
    // thread held the lock at that moment.
    const std::vector<char*> words = Pointers(command), lines = Pointers(environment);
    if (output == Output::Kept) {
        // The flag closes this descriptor at execve; the copies that dup2 makes don't inherit it
        // and stay open as the child's output.
        out_ = memfd_create("out", MFD_CLOEXEC);
        errors_ = memfd_create("errors", MFD_CLOEXEC);
    }
    // Puts out what the test has written so far, so that it stands before the child's output when
    // both write to the same place.
    std::fflush(nullptr);
    id_ = fork();
    EXPECT_GE(id_, 0) << "no new process for " << command[0];
    if (id_ != 0) return;
    // This setting lasts through execve, so the program is killed even when the test's process
    // dies without running destructors.
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    if (output == Output::Kept) {
        dup2(out_, STDOUT_FILENO);
        dup2(errors_, STDERR_FILENO);
    }
    execve(words[0], words.data(), lines.data());
    // Reached only if execve fails. It leaves without the exit handlers and destructors, which
    // belong to the test's process.
    _exit(kCannotStart);
}

Process::~Process() {
    Stop(SIGKILL);
    for (int file : {out_, errors_})
        if (file >= 0) close(file);
}

void Process::Collect(int options) {
    int status = 0;
    // With WNOHANG waitpid gives 0 while the child still runs, and nothing changes. Interrupted
    // calls are repeated.
    if (id_ <= 0 || TEMP_FAILURE_RETRY(waitpid(id_, &status, options)) != id_) return;
    // Cleared once the child is collected, since the system may give its number to another
    // process.
    id_ = 0;
    code_ = WIFEXITED(status) ? WEXITSTATUS(status) : kKilled;
}

bool Process::IsRunning() {
    Collect(WNOHANG);
    return id_ > 0;
}

int Process::Wait() {
    Collect(0);
    return code_;
}

int Process::Stop(int signal) {
    // The check also matters because kill with 0 would signal the test's whole process group.
    if (id_ > 0) kill(id_, signal);
    return Wait();
}

std::string Process::Out() const { return TextOf(out_); }
std::string Process::Errors() const { return TextOf(errors_); }

Process StartPart(const std::string& test, const std::string& folder, std::vector<Variable> variables,
                  Process::Output output) {
    EXPECT_TRUE(HasTest(test)) << "there is no test " << test;
    engine::Preferences::Flush();
    engine::Files::MakeFolder(folder);
    variables.emplace_back(kPartFolder, folder);
    return Process({std::filesystem::read_symlink("/proc/self/exe"), "--gtest_brief=1",
                    "--gtest_also_run_disabled_tests", "--gtest_filter=" + test},
                   variables, output);
}

testing::AssertionResult RunPart(const std::string& test, const std::string& folder,
                                 const std::vector<Variable>& variables) {
    const int code = StartPart(test, folder, variables, Process::Output::Shown).Wait();
    if (code == 0) return testing::AssertionSuccess();
    testing::AssertionResult failure = testing::AssertionFailure() << test << " ended with code " << code;
    for (const auto& [name, value] : variables) failure << ", " << name << "=" << value;
    return failure;
}

std::string PartText(const char* name) {
    const char* text = std::getenv(name);
    if (!text)
        throw std::runtime_error(std::string("this is a part of another test, which gives it ") + name);
    return text;
}

int PartNumber(const char* name) { return std::stoi(PartText(name)); }
