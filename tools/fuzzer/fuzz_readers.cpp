// libFuzzer round one reader of outside bytes; tools/fuzz runs it. Without arguments it lists the readers.
//     fuzz_readers READER CORPUS_FOLDER [libFuzzer's further folders and -options]
//     fuzz_readers READER FILE         reads just that input
#include <filesystem>
#include <iostream>

#include "engine/core/Log.h"
#include "engine/storage/Files.h"
#include "readers/Readers.h"

extern "C" int LLVMFuzzerRunDriver(int* count, char*** arguments,
                                   int (*read)(const uint8_t* bytes, size_t size));

// ---- Coverage. g++ reports each block that runs by a call which libFuzzer no longer takes, so the linker
// sends it here. Steps from block to block are counted in a section that libFuzzer looks at after each input.

namespace {
constexpr int kStepBits = 16;
__attribute__((used, section("__libfuzzer_extra_counters"), aligned(64))) uint8_t steps[1 << kStepBits];
thread_local bool counting = false;  // other threads would make the counts a matter of chance
thread_local uint32_t lastBlock = 0;
}  // namespace

extern "C" __attribute__((no_sanitize("address", "undefined"))) void __wrap___sanitizer_cov_trace_pc() {
    if (!counting) return;
    constexpr uint32_t kScatter = 0x9E3779B1;
    const auto address = static_cast<uint32_t>(reinterpret_cast<uintptr_t>(__builtin_return_address(0)));
    const uint32_t block = address * kScatter >> (32 - kStepBits);
    uint8_t& count = steps[block ^ lastBlock >> 1];
    count += count < UINT8_MAX;
    lastBlock = block;
}

// libFuzzer learns from the comparisons of whole numbers only.
extern "C" void __sanitizer_cov_trace_cmpf(float, float) {}
extern "C" void __sanitizer_cov_trace_cmpd(double, double) {}

static bool (*reading)(const std::string& input);

static int ReadOne(const uint8_t* bytes, size_t size) {
    const std::string input(bytes, bytes + size);
    lastBlock = 0;
    counting = true;
    reading(input);
    counting = false;
    return 0;
}

int main(int count, char** arguments) {
    engine::Log::Print(static_cast<engine::LogLevel>(3));  // nothing: each damaged record has its line
    for (const OutsideReader& reader : PrepareReaders()) {
        if (count == 1) std::cout << reader.name << "\n";
        if (count < 3 || reader.name != arguments[1]) continue;
        const std::string corpus = arguments[2];
        if (std::filesystem::is_directory(corpus))
            for (size_t i = 0; i < reader.seeds.size(); i++)
                engine::Files::Write(corpus + "/seed-" + std::to_string(i), reader.seeds[i]);
        reading = reader.read;
        arguments[1] = arguments[0];
        count--, arguments++;
        return LLVMFuzzerRunDriver(&count, &arguments, ReadOne);
    }
    if (count == 1) return 0;
    std::cerr << "Usage: fuzz_readers [READER CORPUS_FOLDER|FILE [-OPTION=VALUE...]]\n";
    return 2;
}
