/*
 * Feeds the asset builder small source trees and checks what it leaves behind. A test writes files
 * under "in", runs a new Builder over them and looks at the faults and the count it returns or at
 * the files under "out"; data files are decrypted first, as they are stored scrambled. The cases
 * go from sheets and loose pictures over data, formulas and translations to rebuilds, damaged
 * sources and sound.
 */
#include "engine/draw/Image.h"
#include "kit/XOREncrypt.h"
#include "tools/assets/Builder.h"
#include "tools/assets/File.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <array>
#include <unistd.h>

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

class AssetBuilder : public testing::Test {
protected:
    // All tests of a process use the same folder, so what one left behind would be built by the
    // next.
    ~AssetBuilder() override { fs::remove_all(m_folder); }

    void write(const std::string& name, const std::string& content) { assets::writeFile(m_folder / "in" / name, content); }
    void remove(const std::string& name) { fs::remove(m_folder / "in" / name); }
    assets::Builder::Result build() { return assets::Builder(m_folder / "in", m_folder / "out").run(); }
    bool isMade(const std::string& name) { return fs::exists(m_folder / "out" / name); }
    std::string made(const std::string& name) { return assets::readFile(m_folder / "out" / name); }

private:
    // The process number keeps test runs that go on at the same time out of each other's folder.
    fs::path m_folder = fs::temp_directory_path() / ("assets-" + std::to_string(getpid()));
};

TEST_F(AssetBuilder, DrawsASheetWithShapesOfTheKit)
{
    write("kit/kit.svg", R"kit(<svg><defs>
        <linearGradient id="sea"><stop stop-color="#0000ff"/></linearGradient>
        <symbol id="panel">
          <rect width="100%" height="100%" fill="#ff0000"/>
          <rect x="4" y="4" width="calc(100% - 8)" height="calc(100% - 8)" fill="url(#sea)"/>
        </symbol></defs></svg>)kit");
    // A sheet: the outer svg has no size, and each child with an id becomes a picture under that
    // name. The x of 50 has no say in the picture's place in the sheet.
    write("ui/busy.pvr.ccz.svg", R"(<svg>
        <use id="uter ring.png" href="#panel" x="50" width="40" height="20"/>
        <svg id="dot.png" width="9" height="7"><rect width="9" height="7" fill="#00ff00"/></svg></svg>)");
    EXPECT_THAT(build().faults, ElementsAre());

    std::string list = made("ui/busy.plist");
    EXPECT_THAT(list, HasSubstr("<key>uter ring.png</key>"));
    EXPECT_THAT(list, HasSubstr("<string>{{1,1},{40,20}}</string>"));
    EXPECT_THAT(list, HasSubstr("<key>realTextureFileName</key>"));
    EXPECT_THAT(list, HasSubstr("<string>busy.pvr.ccz</string>"));

    engine::Image texture = *engine::Image::decode(made("ui/busy.pvr.ccz"), "busy");
    auto colorAt = [&](int x, int y) {
        const std::uint8_t* pixel = &texture.pixels[4 * (y * texture.width + x)];
        return std::vector<int>(pixel, pixel + 4);
    };
    EXPECT_THAT(colorAt(0, 0), ElementsAre(255, 0, 0, 255)); // the margin around a picture repeats the colour of its edge
    EXPECT_THAT(colorAt(4, 4), ElementsAre(255, 0, 0, 255));
    // The panel's red rim is 4 wide and the picture starts at 1, so blue runs from 1 + 4 = 5 to 36
    // across and to 16 down.
    EXPECT_THAT(colorAt(5, 5), ElementsAre(0, 0, 255, 255));
    EXPECT_THAT(colorAt(36, 16), ElementsAre(0, 0, 255, 255));
    EXPECT_THAT(colorAt(37, 17), ElementsAre(255, 0, 0, 255));
}

TEST_F(AssetBuilder, DrawsALoosePictureUnderTheNameTheGameUses)
{
    // This svg has a size of its own, so it becomes one picture with no plist; the name loses just
    // its ".svg".
    write("ui/sea.jpg.svg", R"(<svg width="6" height="4"><rect width="6" height="4"/></svg>)");
    EXPECT_THAT(build().faults, ElementsAre());
    EXPECT_EQ(engine::Image::decode(made("ui/sea.jpg"), "sea")->width, 6);
    EXPECT_FALSE(isMade("ui/sea.plist"));
}

TEST_F(AssetBuilder, ScramblesDataAndKeepsWhatIsReadAsItStands)
{
    std::string data = R"(<objects><string id="a">Hafen</string></objects>)";
    std::string animation = R"(<animations><animation><name>wave</name></animation></animations>)";
    write("config/port.xml", data);
    write("ui/wave.xml", animation);
    build();
    std::string stored = made("config/port.dat");
    EXPECT_NE(stored, data);
    XOREncrypt::forDataFiles().decrypt(stored);
    EXPECT_EQ(stored, data);
    EXPECT_EQ(made("ui/wave.xml"), animation);
}

TEST_F(AssetBuilder, WorksOutTheFormulasOfData)
{
    // n counts through the range, and "about" and "duration" round: 200 * 1.32 = 264 becomes 265,
    // and 40 * 5 = 200 becomes 210. "each" repeats the element with part running from tier to 2,
    // which gives the places 11, 12 and 22. A semicolon in a formula comes out as a colon: within
    // one round, as in 1:100, or between the rounds if it follows the range, as in 2:4:6.
    write("config/things.xml", R"(<things>
        <mine cost="0,{1..4: about(200 * 1.32 ^ (n - 1))},9" time="{1..5: duration(40 * 5 ^ n)}"/>
        <wall each="tier=1..2 part=tier..2 place=10*tier+part" sid="{place}"><gun troops="{1..2: n, tier / 2}"/></wall>
        <last row="{1..2: n; 100}" levels="{1..3; 2 * n},5"/></things>)");
    EXPECT_THAT(build().faults, ElementsAre());
    std::string data = made("config/things.dat");
    XOREncrypt::forDataFiles().decrypt(data);
    EXPECT_EQ(data,
        R"(<things><mine cost="0,200,265,350,460,9" time="210,900,5400,25200,126000"/>)"
        R"(<wall sid="11"><gun troops="1,0.5,2,0.5"/></wall><wall sid="12"><gun troops="1,0.5,2,0.5"/></wall>)"
        R"(<wall sid="22"><gun troops="1,1,2,1"/></wall><last row="1:100,2:100" levels="2:4:6,5"/></things>)");
}

TEST_F(AssetBuilder, JoinsTheTextsOfALanguage)
{
    // The files of the folder are joined in the order of their names, so common.xml comes first
    // although it is written second. The XML comment is dropped.
    write("config/en/translation/port.xml", R"(<objects><!-- Ships --><string id="quay">Quay &amp; pier</string></objects>)");
    write("config/en/translation/common.xml", R"(<objects><string id="yes">Yes</string></objects>)");
    write("config/de/translation.xml", R"(<objects><string id="yes">Ja</string></objects>)");
    EXPECT_THAT(build().faults, ElementsAre());
    std::string data = made("config/en/translation.dat");
    EXPECT_TRUE(isMade("config/de/translation.dat"));
    EXPECT_FALSE(isMade("config/fr/translation.dat")); // the game itself falls back on English
    XOREncrypt::forDataFiles().decrypt(data);
    EXPECT_EQ(data, R"(<objects><string id="yes">Yes</string><string id="quay">Quay &amp; pier</string></objects>)");

    // map.xml comes after common.xml by name, so it is the one blamed for the second "yes".
    write("config/en/translation/map.xml", R"(<objects>
        <string id="yes">Aye</string></objects>)");
    // Now the file and the folder both claim the same translation.dat.
    write("config/en/translation.xml", "<objects/>");
    EXPECT_THAT(build().faults,
        ElementsAre(HasSubstr("config/en/translation.xml: stands beside a folder"),
            HasSubstr("config/en/translation/map.xml: has a second \"yes\" in line 2")));
}

TEST_F(AssetBuilder, MakesOnlyWhatChanged)
{
    write("ui/a.ccbi", "<node/>");
    write("ui/b.ccbi", "<node/>");
    EXPECT_EQ(build().made, 2);
    EXPECT_EQ(build().made, 0);

    write("ui/a.ccbi", "<node tag='1'/>");
    // A source that goes takes its output with it but isn't counted: made is 1, for a.ccbi alone.
    remove("ui/b.ccbi");
    EXPECT_EQ(build().made, 1);
    EXPECT_EQ(made("ui/a.ccbi"), "<node tag='1'/>");
    EXPECT_FALSE(isMade("ui/b.ccbi"));
}

TEST_F(AssetBuilder, NamesEachDamagedSourceOnceUntilItIsMended)
{
    write("ui/good.ccbi", "<node/>");
    write("ui/cut.ccbi", "<node>\n<sprite");
    write("ui/behind.ccbi", "<node/>\n<sprite/>");
    write("ui/double.ccbi", "<node>\n<sprite tag='1' tag='2'/></node>");
    write("ui/shape.svg", R"(<svg width="9" height="9"><use href="#nowhere"/></svg>)");
    write("ui/size.svg", R"(<svg><rect id="flag.png" fill="red"/></svg>)");
    write("ui/twice.xml", R"(<objects><string id="a"/><string id="a"/></objects>)");
    write("ui/tune.mp3.score", "instrument horn wave sine\nhorn: C4 H4");
    // Makes the same output name as the plain ui/good.ccbi. The fault falls on the drawing, and
    // the plain file is still made.
    write("ui/good.ccbi.svg", R"(<svg width="9" height="9"/>)");
    write("ui/round.svg", R"(<svg width="9" height="9"><defs><symbol id="a"><use href="#a"/></symbol></defs><use href="#a"/></svg>)");
    write("config/en/faq.xml", "<objects>");
    write("config/mine.xml", R"(<mine cost="{1..3: 5 * level}"/>)");
    const auto faults = testing::ElementsAreArray({
        HasSubstr("config/en/faq.xml: not well-formed"),
        HasSubstr("config/mine.xml: { 5 * level} can't be worked out"),
        HasSubstr("ui/behind.ccbi: not well-formed"),
        HasSubstr("ui/cut.ccbi: not well-formed: Error parsing start element tag in line 2"),
        HasSubstr("ui/double.ccbi: not well-formed: has an attribute twice in line 2"),
        HasSubstr("ui/good.ccbi.svg: makes ui/good.ccbi, and so does ui/good.ccbi"),
        HasSubstr("ui/round.svg: uses \"a\" inside itself"),
        HasSubstr("ui/shape.svg: uses \"nowhere\""),
        HasSubstr("ui/size.svg: flag.png needs a width"),
        HasSubstr("ui/tune.mp3.score: line 2: \"H4\" isn't a note"),
        HasSubstr("ui/twice.xml: has a second \"a\" in line 1"),
    });
    EXPECT_THAT(build().faults, faults);
    // A build over unchanged sources has to repeat the faults, so a damaged file can't count as
    // done.
    EXPECT_THAT(build().faults, faults);
    EXPECT_TRUE(isMade("ui/good.ccbi"));
}

TEST_F(AssetBuilder, EndsAtADamagedKit)
{
    write("kit/shapes.svg", "<svg><defs>");
    write("ui/shape.svg", R"(<svg width="9" height="9"/>)");
    // Damage in the kit ends the build with an exception instead of an entry in faults.
    EXPECT_THAT([this] { build(); }, testing::ThrowsMessage<assets::Fault>(HasSubstr("kit/shapes.svg: not well-formed")));
}

TEST_F(AssetBuilder, PlaysAScoreOfItsLength)
{
    write("audio/loop.score", "loop\nstep 0.1\ninstrument bell wave bell decay 2 release 3\nbell: C4+E4 - . G4 -");
    EXPECT_THAT(build().faults, ElementsAre());
    std::string wav = made("audio/loop.wav");
    EXPECT_EQ(wav.substr(0, 4), "RIFF");
    // Five steps of 0.1 seconds at 32000 samples a second are 16000 samples of two bytes, after a
    // header of 44.
    EXPECT_EQ(wav.size(), 44 + 2 * 16000); // half a second: in a loop, what rings on at the end is added to the beginning
}

TEST_F(AssetBuilder, PlaysTheSectionsOfAScoreInTheirOrder)
{
    std::string head = "loop\nstep 0.1\ninstrument drum wave sine pan 0.5\nsection one\ndrum: C4 .\nsection two\ndrum: . . .\n";
    write("audio/good.score", head + "play one two one");
    write("audio/bad.score", head + "play one three");
    EXPECT_THAT(build().faults, ElementsAre(HasSubstr("line 8: no section is called \"three\"")));
    std::string wav = made("audio/good.wav");
    // The order one, two, one gives 2 + 3 + 2 = 7 steps of 3200 samples each.
    ASSERT_EQ(wav.size(), 44 + 2 * 2 * 7 * 3200); // bytes for the left and the right channel
    // Looks at 100 samples of both channels, starting 1700 samples into the step and so past its
    // middle.
    auto isSilent
        = [&wav](int step) { return wav.substr(44 + 4 * 3200 * step + 4 * 1700, 400).find_first_not_of('\0') == std::string::npos; };
    // Step 3 lies within section two, which is all rests; steps 0 and 5 each start section one
    // with its C4.
    EXPECT_THAT((std::array { isSilent(0), isSilent(3), isSilent(5) }), ElementsAre(false, true, false));
}
