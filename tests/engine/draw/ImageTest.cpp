/*
 * Feeds broken picture data to the decoder. Hopeless data must give no image, a file cut short
 * must give the rows that are there, and both cost a single log line.
 */
#include "engine/draw/Image.h"
#include "engine/file/Files.h"
#include "stage/LogCapture.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <random>

using namespace engine;

TEST(Image, ADamagedPictureCostsOneLogLine)
{
    using namespace std::string_view_literals;
    // The sv suffix keeps the zero bytes, at which a plain C string would end.
    for (std::string_view damaged : { ""sv, "no picture"sv,
             // A PNG file that breaks off within a part which readers may skip.
             "\x89PNG\r\n\x1A\n\0\0\0\rIHDR\0\0\0\x18\0\0\0\x18\x08\x06\0\0\0\xE0w=\xF8\0\0\0\x06"
             "bKGD\0\xFF\0"sv }) {
        LogCapture log;
        EXPECT_FALSE(Image::decode(damaged, "ship.png"));
        EXPECT_EQ(log.count("ship.png"), 1);
    }
}

TEST(Image, APictureThatIsCutShortOrLiesAboutItsLengthEndsWithWhatIsThere)
{
    Image picture = Image::filled(300, 300, 0, 0, 0, 255);
    std::minstd_rand noise; // noise makes a long file, which can be cut
    // Every fourth byte is the alpha value and stays 255.
    for (std::size_t i = 0; i < picture.pixels.size(); ++i)
        picture.pixels[i] = i % 4 == 3 ? 255 : static_cast<std::uint8_t>(noise());
    TemporaryFolder folder;
    ASSERT_TRUE(picture.save(folder.path + "ship.png"));
    const std::string whole = Files::instance().read(folder.path + "ship.png").value_or("");
    ASSERT_EQ(Image::decode(whole, "ship.png")->pixels, picture.pixels);

    std::string cut = whole.substr(0, whole.size() / 2);
    std::string lying = cut;
    // In a PNG file, the four bytes before a part's name are its length, highest byte first. This
    // one claims about 2 GB.
    lying.replace(lying.find("IDAT") - 4, 4, "\x7F\xFF\xFF\xFF");
    // The second value is the number of rows from the top that must have survived, with 300 * 4
    // bytes each.
    for (const auto& [damaged, rows] : { std::pair { cut, 100 }, std::pair { lying, 4 } }) {
        LogCapture log;
        const std::clock_t start = std::clock(); // processor time, so that other programs don't matter
        std::optional<Image> rest = Image::decode(damaged, "ship.png");
        EXPECT_LT(std::clock() - start, CLOCKS_PER_SEC);
        EXPECT_EQ(log.count("ship.png"), 1);
        ASSERT_TRUE(rest);
        EXPECT_TRUE(std::equal(rest->pixels.begin(), rest->pixels.begin() + rows * 300 * 4, picture.pixels.begin()));
        // The last pixel was opaque in the original, so an alpha of 0 shows that its row was never
        // filled.
        EXPECT_EQ(rest->pixels.back(), 0);
    }
}
