/*
 * Plays WAV data made on the spot and checks what Sounds reports about it. wav() builds the
 * content with append(), file() stores it in the temporary folder, and the tests pass the
 * resulting path to Sounds. That is one object for the whole program, so the fixture silences it
 * after each test. Music plays in real time, which is why some tests have to wait.
 */
#include "engine/sound/Sounds.h"
#include "stage/LogCapture.h"
#include "stage/Patience.h"
#include "stage/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdint>
#include <thread>

using namespace engine;

namespace {

// Adds the low byte first, as WAV files have it: 8000, in hexadecimal 1F40, becomes 40 1F 00 00 in
// 4 bytes. More than 4 would shift beyond the 32 bits of the value.
void append(std::string& text, std::uint32_t value, int bytes)
{
    for (int i = 0; i < bytes; ++i)
        text += static_cast<char>(value >> (8 * i));
}

// The content of a WAV file with one channel of 8 bits.
std::string wav(int samples, int rate = 8000)
{
    std::string text = "RIFF";
    // The size counts what comes after it: 36 more bytes of header and one byte for each sample.
    append(text, static_cast<std::uint32_t>(36 + samples), 4);
    text += "WAVEfmt ";
    append(text, 16, 4);
    append(text, 1, 2);
    append(text, 1, 2);
    append(text, static_cast<std::uint32_t>(rate), 4);
    append(text, static_cast<std::uint32_t>(rate), 4);
    append(text, 1, 2);
    append(text, 8, 2);
    text += "data";
    append(text, static_cast<std::uint32_t>(samples), 4);
    // A square wave, 28 to either side of 128, which is silence in 8-bit samples. A period of 20
    // samples makes 400 Hz at a rate of 8000.
    for (int i = 0; i < samples; ++i)
        text += static_cast<char>(i % 20 < 10 ? 100 : 156);
    return text;
}

void wait(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

} // namespace

class SoundsTest : public testing::Test {
protected:
    ~SoundsTest() override
    {
        // Runs before the members are destroyed, so nothing plays any more when the folder with
        // the files goes.
        sounds.stopMusic();
        sounds.stopEffects();
        sounds.setMusicVolume(1);
    }
    std::string file(const std::string& name, const std::string& content)
    {
        Files::write(folder.path + name, content);
        return folder.path + name;
    }

    TemporaryFolder folder;
    LogCapture log;
    Sounds& sounds = Sounds::instance();
};

TEST_F(SoundsTest, PlaysMusicOfAnyLength)
{
    // 400 samples last 0.05 seconds, 480000 a minute. The long one has to come last, as the checks
    // after the loop pause and resume it.
    for (int samples : { 400, 8000 * 60 }) {
        SCOPED_TRACE(samples);
        // The name says mp3 while the content is WAV, so the content must decide how it is read.
        std::string name = file("music.mp3", wav(samples));
        EXPECT_TRUE(sounds.playMusic(name, true));
        wait(150);
        // The short music would have ended three times over by now, so it is the repeating that
        // keeps it playing.
        EXPECT_TRUE(sounds.isMusicPlaying());
        EXPECT_TRUE(sounds.playMusic(name, false));
        wait(250);
        const bool isLong = samples > 8000;
        // The short music should be over, but a busy machine gets some more time before the check.
        for (Patience patience; !isLong && sounds.isMusicPlaying() && patience.lasts();)
            wait(10);
        EXPECT_EQ(sounds.isMusicPlaying(), isLong);
    }
    sounds.pauseMusic();
    EXPECT_FALSE(sounds.isMusicPlaying());
    sounds.resumeMusic();
    EXPECT_TRUE(sounds.isMusicPlaying());
    sounds.stopMusic();
    EXPECT_FALSE(sounds.isMusicPlaying());
    EXPECT_TRUE(log.lines.empty());
}

TEST_F(SoundsTest, SoundsThatCannotBePlayedCostOneLineEach)
{
    std::string whole = wav(800);
    for (const std::string& content : { std::string(), std::string("no sound"), whole.substr(0, 30) }) {
        SCOPED_TRACE(content.size());
        // The sizes 0, 8 and 30 give each content a name of its own, so its log lines can be
        // counted apart from the others.
        std::string name = file("damaged" + std::to_string(content.size()), content);
        EXPECT_FALSE(sounds.playMusic(name, true));
        EXPECT_FALSE(sounds.isMusicPlaying());
        EXPECT_EQ(log.count(name), 1);
        // Three tries cost one line between them, which makes 2 with the one from the music.
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(sounds.playEffect(name), 0u);
        EXPECT_EQ(log.count(name), 2);
    }
    EXPECT_FALSE(sounds.preloadEffect("missing.wav"));
    EXPECT_EQ(sounds.playEffect("missing.wav"), 0u);
    EXPECT_EQ(log.count("missing.wav"), 1);
}

TEST_F(SoundsTest, PlaysSeveralEffectsAtOnceAndReadsTheirFileOnce)
{
    std::string name = file("effect.mp3", wav(8000));
    unsigned first = sounds.playEffect(name);
    unsigned second = sounds.playEffect(name);
    EXPECT_NE(first, 0u);
    EXPECT_NE(second, 0u);
    EXPECT_NE(first, second);

    // The file is useless from here on, so another effect can come only from memory.
    file("effect.mp3", "damaged");
    EXPECT_NE(sounds.playEffect(name), 0u);
}

TEST_F(SoundsTest, EffectsThatAreNotHeardMakeRoomForOthers)
{
    constexpr int minute = 60 * 8000; // samples, which take 10 MB in memory
    std::string silent = file("silent.wav", wav(minute));
    std::string heard = file("heard.wav", wav(minute));
    EXPECT_TRUE(sounds.preloadEffect(silent));
    EXPECT_NE(sounds.playEffect(heard), 0u);
    // The third sound needs room, and the silent one has to give way because the other is being
    // played.
    EXPECT_TRUE(sounds.preloadEffect(file("third.wav", wav(minute))));
    // With both files spoilt, preloading succeeds just for what is still in memory.
    for (const std::string& name : { silent, heard })
        Files::write(name, "damaged");
    EXPECT_FALSE(sounds.preloadEffect(silent));
    EXPECT_TRUE(sounds.preloadEffect(heard));
}
