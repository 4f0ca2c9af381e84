// Reading the tables and JSON documents.
#include <nettle/base64.h>
#include <nettle/cbc.h>
#include <nettle/des.h>

#include <nlohmann/json.hpp>
#include <pugixml.hpp>

#include "bench/Compare.h"
#include "data/DataManager.h"
#include "data/base/ObjectStream.h"
#include "data/base/SimpleMyJson.h"
#include "engine/platform/Device.h"
#include "engine/storage/Files.h"
#include "support/Folders.h"

namespace {

// Measures the reading of the game's tables and the reading and writing of JSON, each against the
// bare libraries. Decipher does by hand what a table needs: it takes the text out of the file,
// decodes base64, decrypts DES in CBC mode and parses the XML. For JSON, Document makes one text
// that both sides share. The last initializer sets the package folder before main starts, and
// Decipher needs it to find its files.
const char* const kTables[] = {"Enemy",
                               "Hero",
                               "Skill",
                               "Star",
                               "SkinLevel",
                               "Items",
                               "Equipments",
                               "Rune",
                               "Zecter",
                               "Card",
                               "Strengthening",
                               "CardAttribute",
                               "ZecterAttribute",
                               "Achievement",
                               "Shop",
                               "Gift",
                               "Map",
                               "Buffer",
                               "SceneBox",
                               "HeroLevelUp",
                               "UserLevelUp",
                               "Dialogue",
                               "GroupPrefix",
                               "GroupMsg",
                               "GroupRedPacket",
                               "GroupTask",
                               "GrouptaskReward",
                               "GroupShop",
                               "PowerGem",
                               "PowerGemAttribute",
                               "Vip",
                               "BuildBreak",
                               "BuildLevel",
                               "BuildEffect"};

void Decipher(benchmark::State& state) {
    for (auto _ : state) {
        for (const char* name : kTables) {
            std::string file;
            Files::Read(Files::PackageFolder() + "/" + name + ".bin", file);
            std::string_view text = ReadTextStream(file);
            // An upper bound: 100 characters give at most 75 bytes. The decoder then sets length
            // to what it really wrote, which is less when the text ends in padding.
            std::string bytes(BASE64_DECODE_LENGTH(text.size()), '\0');
            auto* data = reinterpret_cast<uint8_t*>(bytes.data());
            size_t length = bytes.size();
            base64_decode_ctx base64;
            base64_decode_init(&base64);
            base64_decode_update(&base64, &length, data, text.size(), text.data());
            // The array serves as key and then as the starting block of the chain, which
            // cbc_decrypt overwrites, so it has to be filled anew for each table.
            uint8_t key[8] = {'U', 0, 'z', 0, 'd', 0, 'k', 0};
            des_ctx cipher;
            des_set_key(&cipher, key);
            // Decrypts in place, which the library allows; length must be a multiple of 8, the DES
            // block.
            cbc_decrypt(&cipher, reinterpret_cast<nettle_cipher_func*>(des_decrypt), 8, key, length, data,
                        data);
            pugi::xml_document document;
            // The last byte tells how many bytes of padding to drop: 5 leaves length - 5. The
            // parser works inside bytes, which therefore has to outlive document, as the order of
            // the declarations ensures.
            document.load_buffer_inplace(data, length - data[length - 1], pugi::parse_default,
                                         pugi::encoding_utf16_le);
            benchmark::DoNotOptimize(document.first_child());
        }
    }
}

Compare tables(
    "reading all 35 start-up tables", "only deciphering and parsing them, with the libraries", AtMost(1.5),
    [](benchmark::State& state) {
        for (auto _ : state) {
            DataManager::FinishLoading();
            if (!DataManager::LoadOver) state.SkipWithError("a table is missing");
            // Clearing the world is not part of the reading, so the clock stands still for it.
            state.PauseTiming();
            World::Clear();
            state.ResumeTiming();
        }
    },
    Decipher);

/// About 1 MB, like the service's replies: objects with names, numbers and short lists.
const std::string& Document() {
    static const std::string text = [] {
        nlohmann::json all = nlohmann::json::array();
        // A brace list made only of pairs led by a string becomes an object, other lists an array,
        // so last is an object and heroes an array. The quotes and Chinese characters make both
        // readers handle escapes and letters of several bytes.
        for (int i = 0; all.size() < 5500; i++)
            all.push_back({{"uid", "player" + std::to_string(i)},
                           {"name", "Lumaron \"" + std::to_string(i * 7) + "\" 卢玛隆"},
                           {"level", i % 99},
                           {"power", i * 131},
                           {"rate", i * 0.37},
                           {"online", i % 3 == 0},
                           {"guild", nullptr},
                           {"heroes", {5001 + i % 60, 5002, 5003}},
                           {"last", {{"stage", "1-" + std::to_string(i % 9)}, {"stars", 3}}}});
        return all.dump();
    }();
    return text;
}

Compare readJson(
    "reading 1 MB of JSON", "nlohmann-json", AtMost(1),
    [](benchmark::State& state) {
        for (auto _ : state) benchmark::DoNotOptimize(KXOrvelPlugin::SimpleMyJson::Parse(Document()));
    },
    [](benchmark::State& state) {
        for (auto _ : state) benchmark::DoNotOptimize(nlohmann::json::parse(Document()));
    });

Compare writeJson(
    "writing 1 MB of JSON", "nlohmann-json", AtMost(1),
    [](benchmark::State& state) {
        // Parsed outside the loop, so that only the writing is timed.
        auto document = KXOrvelPlugin::SimpleMyJson::Parse(Document());
        for (auto _ : state) benchmark::DoNotOptimize(document->ToString());
    },
    [](benchmark::State& state) {
        auto document = nlohmann::json::parse(Document());
        for (auto _ : state) benchmark::DoNotOptimize(document.dump());
    });

const bool ready = [] {
    Files::SetPackageFolder(BuildFolder() + "/package");
    Device::KeepFreedMemory();  // as the game does
    return true;
}();

}  // namespace
