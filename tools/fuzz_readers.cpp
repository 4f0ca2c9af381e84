// Feeds damaged input to the readers of outside data until the time is over:  fuzz_readers SECONDS [READER]
// Meant for the build with sanitizers. A reader may refuse input by throwing; anything else is a fault, and the input
// that caused it then stands in fuzz-READER.bin.
#include <chrono>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <random>

#include "data/LoadDatas.h"
#include "data/ObjectStream.h"
#include "data/SimpleMyJson.h"
#include "data/SimpleMyJsonBinary.h"
#include "engine/storage/Files.h"
#include "heroes/HeroData.h"
#include "items/ItemData.h"
#include "save/EncryptionTool.h"

namespace {

using namespace KXOrvelPlugin;

struct Reader {
    const char* name;
    std::vector<std::string> seeds;
    void (*read)(const std::string& input);
};

void Write(const std::string& file, const std::string& bytes) { std::ofstream(file, std::ios::binary) << bytes; }

void ReadTables(const std::string& asset) {
    Write(Files::PackageFolder() + "/Items.bin", asset);
    Write(Files::PackageFolder() + "/Hero.bin", asset);
    LoadDatas::LoadData<ItemData>("Items", "Item");
    LoadDatas::LoadDataToDic<HeroData>("Hero", "Hero");
}

const char* const kTable =
    "<R><Item ItemID='5' ItemName='a&amp;b' SceneID='1,2'/><Hero RoleID='1' skins='1,2' HP='0.5'/></R>";
const char* const kJson = R"({"a":[1,-2.5e3,true,null,"x\u0041\"\\"],"b":{"c":"d"},"accounts":[{"name":"Kestor"}]})";

std::vector<Reader> Readers() {
    std::string packed;
    SimpleMyJsonBinary::Write(packed, SimpleMyJson::Parse(kJson));
    return {
        {"asset", {WriteTextStream(EncryptionTool::Encrypt(kTable))}, &ReadTables},
        {"table",
         {kTable},
         [](const std::string& input) { ReadTables(WriteTextStream(EncryptionTool::Encrypt(input))); }},
        {"json",
         {kJson, "[[[]],{\"k\":\"v\"},-1]"},
         [](const std::string& input) {
             if (auto node = SimpleMyJson::Parse(input)) node->ToString();
         }},
        {"packed",
         {packed},
         [](const std::string& input) {
             std::string_view stream = input;
             SimpleMyJsonBinary::Read(stream)->ToString();
         }},
    };
}

std::string Damage(std::string input, std::mt19937& random) {
    auto below = [&](size_t count) { return std::uniform_int_distribution<size_t>(0, count ? count - 1 : 0)(random); };
    for (size_t times = 1 + below(6); times > 0; times--) {
        size_t at = below(input.size() + 1), length = below(8) + 1;
        switch (below(6)) {
            case 0:
                if (at < input.size()) input[at] = static_cast<char>(below(256));
                break;
            case 1: input.insert(at, 1, "\"{}[],:\\<>&='/0.-\n"[below(18)]); break;
            case 2: input.erase(std::min(at, input.size()), length); break;
            case 3: input.insert(at, input.substr(below(input.size() + 1), length * 4)); break;
            case 4:
                if (at < input.size()) input[at] = static_cast<char>(input[at] ^ (1 << below(8)));
                break;
            case 5:
                if (below(8) == 0) input.resize(at);
                break;
        }
    }
    return input;
}

}  // namespace

int main(int count, char** arguments) {
    if (count < 2) {
        std::cerr << "fuzz_readers SECONDS [READER]\n";
        return 2;
    }
    Log::Print(LogLevel::Error);
    char folder[] = "/tmp/fuzz-XXXXXX";
    Files::SetPackageFolder(mkdtemp(folder));
    Write(Files::PackageFolder() + "/settings.txt", "encryptKey = fuzz\n");
    for (const Reader& reader : Readers()) {
        if (count > 2 && reader.name != std::string(arguments[2])) continue;
        std::mt19937 random(1);
        std::vector<std::string> pool = reader.seeds;
        std::string file = std::string("fuzz-") + reader.name + ".bin";
        int runs = 0, accepted = 0;
        auto end = std::chrono::steady_clock::now() + std::chrono::seconds(std::atoi(arguments[1]));
        for (; std::chrono::steady_clock::now() < end; runs++) {
            std::string input = Damage(pool[random() % pool.size()], random);
            Write(file, input);
            try {
                reader.read(input);
                accepted++;
                // What is still accepted is a good start for more damage.
                if (input.size() < 4000) pool.size() < 500 ? pool.push_back(input) : void(pool[random() % 500] = input);
            } catch (const std::exception&) {
            }
        }
        std::remove(file.c_str());
        std::cout << reader.name << ": " << runs << " inputs, " << accepted << " of them accepted\n";
    }
    std::filesystem::remove_all(folder);
}
