// Packs the tables for the game:  pack_tables SETTINGS.txt FOLDER_OF_XML FOLDER_OF_ASSETS
#include <filesystem>
#include <fstream>
#include <iostream>
#include <pugixml.hpp>
#include <sstream>

#include "data/base/EncryptionTool.h"
#include "data/base/ObjectStream.h"
#include "engine/storage/Files.h"

namespace fs = std::filesystem;

// Turns each .xml file directly inside the second argument's folder into an encrypted .bin file of
// the same stem in the third, exiting with 2 on a wrong argument count and 1 if a file failed to
// parse.
int main(int count, char** arguments) {
    if (count != 4) {
        std::cerr << "pack_tables SETTINGS.txt FOLDER_OF_XML FOLDER_OF_ASSETS\n";
        return 2;
    }
    // Only the folder part of the settings path is passed on: cfg/SETTINGS.txt gives cfg, a bare
    // file name gives an empty string.
    engine::Files::SetPackageFolder(fs::path(arguments[1]).parent_path().string());
    fs::create_directories(arguments[3]);
    bool good = true;
    for (const auto& entry : fs::directory_iterator(arguments[2])) {
        // The match is case-sensitive, so a.XML is skipped.
        if (entry.path().extension() != ".xml") continue;
        pugi::xml_document document;
        auto result = document.load_file(entry.path().c_str());
        if (!result) {
            std::cerr << entry.path().string() << ", byte " << result.offset << ": " << result.description()
                      << "\n";
            // One bad file doesn't stop the rest from being packed; it only changes the exit code.
            good = false;
            continue;
        }
        std::ostringstream text;
        document.save(text, "", pugi::format_raw | pugi::format_no_declaration, pugi::encoding_utf8);
        // Appending keeps inner dots: a.b.xml has the stem a.b and becomes a.b.bin, where
        // replace_extension would give a.bin.
        fs::path asset = fs::path(arguments[3]) / entry.path().stem();
        std::ofstream(asset += ".bin", std::ios::binary)
            << WriteTextStream(EncryptionTool::Encrypt(text.str()));
    }
    return good ? 0 : 1;
}
