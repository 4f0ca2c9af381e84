// Runs all comparisons and prints them as one table. Exit code 1 when a limit is missed.
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <ctime>
#include <map>
#include <vector>

#include "bench/Compare.h"
#include "engine/core/Log.h"

// Collects the comparisons that Compare objects enter before main starts, measures them and prints
// one table. An entry holds either a function that returns its finished ratio or two pieces of
// benchmark code. The first kind runs in forked children and comes before the second, since a fork
// copies only the calling thread. The library then runs the pairs, and Keeper gathers their times
// under the names by which the table looks them up.
struct Entry {
    std::string what, against;
    RatioLimit limit;
    Compare::Code ours, other;
    std::function<double()> measure;
    double ratio = 0;
};
// Made on first use, because Compare objects in other sources are built in no fixed order before
// main; a plain global might not exist yet.
static std::vector<Entry>& Entries() {
    static std::vector<Entry> all;
    return all;
}
Compare::Compare(std::string what, std::string against, RatioLimit limit, Code ours, Code other) {
    Entries().push_back({what, against, limit, ours, other, {}});
}
Compare::Compare(std::string what, std::string against, RatioLimit limit, std::function<double()> measure) {
    Entries().push_back({what, against, limit, {}, {}, measure});
}

// std::clock adds up the processor time of all threads, so sleeping costs nothing here while work
// on helper threads counts.
double ProcessorSeconds(const std::function<void()>& call) {
    const std::clock_t start = std::clock();
    call();
    return static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC;
}

double Quickest(int runs, const std::function<void()>& call) {
    double least = ProcessorSeconds(call);
    while (--runs > 0) least = std::min(least, ProcessorSeconds(call));
    return least;
}

double OwnSeconds(const std::function<void()>& call) {
    const auto now = [] {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    const double start = now();
    call();
    return now() - start;
}

// The two sides alternate, so a slow spell of the machine hits both. The least time of each side
// is compared, even if the two come from different turns.
double RatioByTurns(const std::function<double()>& ours, const std::function<double()>& other,
                    const std::function<void()>& atEnd) {
    constexpr int kTurns = 11;
    std::vector<double> first, second;
    for (int turn = 0; turn < kTurns; turn++) {
        first.push_back(ours());
        second.push_back(other());
    }
    if (atEnd) atEnd();
    return *std::ranges::min_element(first) / *std::ranges::min_element(second);
}

class Keeper : public benchmark::ConsoleReporter {
public:
    std::map<std::string, std::vector<double>> times;
    void ReportRuns(const std::vector<Run>& runs) override {
        // Repetitions also bring aggregates such as mean and median, which must stay out of the
        // times.
        for (auto& run : runs)
            if (run.run_type == Run::RT_Iteration)
                times[run.run_name.function_name].push_back(run.GetAdjustedCPUTime());
        if (verbose) ConsoleReporter::ReportRuns(runs);
    }
    // A false answer would make the library skip the benchmarks, so the quiet mode answers true
    // without printing the context.
    bool ReportContext(const Context& context) override {
        return !verbose || ConsoleReporter::ReportContext(context);
    }
    /// The quickest run is the one that other programs disturbed least.
    double Best(const std::string& name) {
        return *std::min_element(times.at(name).begin(), times.at(name).end());
    }
    bool verbose = false;
};

std::vector<double> Apart(const std::function<std::vector<double>()>& measure) {
    int ends[2];
    std::vector<double> found;
    if (pipe(ends) != 0) return found;
    // Text still in the buffers would be copied into the child and printed twice.
    std::fflush(nullptr);
    const pid_t child = fork();
    if (child == 0) {
        close(ends[0]);
        const std::vector<double> numbers = measure();
        std::FILE* out = fdopen(ends[1], "w");
        std::fwrite(numbers.data(), sizeof(double), numbers.size(), out);
        std::exit(std::fclose(out) != 0);
    }
    // The reading below ends only when no process holds the writing end any more, so the parent
    // gives up its own.
    close(ends[1]);
    std::FILE* in = fdopen(ends[0], "r");
    for (double number; std::fread(&number, sizeof number, 1, in) == 1;) found.push_back(number);
    std::fclose(in);
    // Waiting comes after the reading: a child with more numbers than the pipe holds would
    // otherwise block for ever.
    waitpid(child, nullptr, 0);
    return found;
}

int main(int argc, char** argv) {
    engine::Log::Print(engine::LogLevel::Error);
    std::string only;
    Keeper keeper;
    for (int i = 1; i < argc; i++) {
        if (std::string(argv[i]) == "--verbose")
            keeper.verbose = true;
        else
            only = argv[i];
    }
    std::vector<Entry> chosen;
    // Without a name on the command line the search text is empty and is found in each entry, so
    // all run.
    for (auto& e : Entries())
        if (e.what.find(only) != std::string::npos) chosen.push_back(e);
    for (auto& e : chosen)
        if (e.measure) {  // while this process has only one thread
            const std::vector<double> found = Apart([&] { return std::vector{e.measure()}; });
            // NAN fails both comparisons with the limit, so a child that ends without a number
            // counts as missed.
            e.ratio = found.empty() ? NAN : found[0];
        }
    for (auto& e : chosen)
        if (e.ours)
            for (auto& [name, code] :
                 {std::pair(e.what + " / ours", e.ours), std::pair(e.what + " / other", e.other)})
                benchmark::RegisterBenchmark(name.c_str(), code)->Repetitions(15)->MinTime(0.05);
    // By turns, so that a busy machine slows both alike.
    char name[] = "benchmarks", turns[] = "--benchmark_enable_random_interleaving";
    char* args[] = {name, turns, nullptr};
    int count = 2;
    benchmark::Initialize(&count, args);
    benchmark::RunSpecifiedBenchmarks(&keeper);

    int missed = 0;
    std::printf("%-52s %-50s %9s %9s\n", "what", "against", "ratio", "to reach");
    for (auto& e : chosen) {
        double ratio =
            e.measure ? e.ratio : keeper.Best(e.what + " / ours") / keeper.Best(e.what + " / other");
        bool good = e.limit.atMost ? ratio <= e.limit.value : ratio >= e.limit.value;
        missed += !good;
        std::printf("%-52s %-50s %9.3g %s %7.3g%s\n", e.what.c_str(), e.against.c_str(), ratio,
                    e.limit.atMost ? "<=" : ">=", e.limit.value, good ? "" : "   MISSED");
    }
    return missed ? 1 : 0;
}
