/*
 * Checks that a picture keeps its size and pixels on the way through a PNG file, and that its
 * bytes are refused once shortened or altered. One empty Picture serves all the failing reads,
 * because a failed read has to leave its target as it was. The other half enlarges tiny images and
 * compares the blended colours, row by row, with fixed values.
 */
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/render/Doubled.h"
#include "engine/render/Texture.h"
#include "engine/storage/Files.h"

namespace engine {
namespace {

TEST(Pictures, SurviveTheirFileAndRefuseDamage) {
    Picture picture;
    picture.width = 3;
    picture.height = 2;
    for (int i = 0; i < 3 * 2 * 4; ++i) picture.pixels.push_back(static_cast<uint8_t>(i * 10));
    const std::string file =
        std::filesystem::temp_directory_path() / ("picture" + std::to_string(getpid()) + ".png");
    ASSERT_TRUE(WritePicture(file, picture));
    Picture read;
    ASSERT_TRUE(ReadPicture(file, read));
    EXPECT_EQ(read.width, 3);
    EXPECT_EQ(read.height, 2);
    EXPECT_EQ(read.pixels, picture.pixels);

    std::string bytes;
    ASSERT_TRUE(Files::Read(file, bytes));
    std::filesystem::remove(file);
    Picture untouched;
    for (size_t length = 0; length < bytes.size() - 12; length += 5)  // the last 12 bytes hold no pixels
        EXPECT_FALSE(ReadPictureBytes(std::string_view(bytes).substr(0, length), untouched)) << length;
    // Bytes 16 to 19 of a PNG hold the width, highest byte first, so 3 becomes 0x7F000003, or
    // 2130706435.
    bytes[16] = 0x7F;  // says it is two thousand million pixels wide
    EXPECT_FALSE(ReadPictureBytes(bytes, untouched));
    EXPECT_TRUE(untouched.Empty());
    EXPECT_FALSE(ReadPicture(file, untouched));
    EXPECT_FALSE(WritePicture("/no/such/folder/a.png", picture));
}

TEST(Doubled, GoesSmoothlyFromPixelToPixelAndRepeatsTheEdges) {
    const Pixels from{2, 2, {0xFF000000, 0xFF008040, 0xFF000000, 0xFF008040}};
    Pixels to;
    for (const auto& [width, height] : {std::pair(4, 4), std::pair(5, 5)}) {
        MakeDouble(from, width, height, to);
        for (int y = 0; y < height; y++) {
            const std::vector<uint32_t> row(to.all.begin() + y * width, to.all.begin() + (y + 1) * width);
            // The values match reading pixel x at (x + 0.5) / 2 - 0.5, held inside the edges: 0.25
            // of 0x80 is 0x20, 0.75 of it is 0x60. A row of four never reaches the fifth value.
            const std::vector<uint32_t> wanted = {0xFF000000, 0xFF002010, 0xFF006030, 0xFF008040, 0xFF008040};
            EXPECT_TRUE(std::equal(row.begin(), row.end(), wanted.begin())) << "row " << y;
        }
    }
    const Pixels upright{1, 2, {0x00000000, 0x80808080}};
    MakeDouble(upright, 2, 4, to);
    for (int y = 0; y < 4; y++)
        EXPECT_EQ(to.all[y * to.width], (std::array{0u, 0x20202020u, 0x60606060u, 0x80808080u}[y]));
}

}  // namespace
}  // namespace engine
