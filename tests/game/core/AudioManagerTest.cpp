/*
 * Drives the AudioManager through changes of music and short effects, and reads from the log which
 * music files were started. Music tests let the stage pass time, because a change of track waits
 * for a second. The test of repeated effects needs the real clock and sleeps instead. The manager
 * is one object for all tests, so the fixture stops the music and switches everything on again at
 * the end.
 */
#include "game/core/AudioManager.h"

#include "engine/sound/Sounds.h"
#include "stage/GameStage.h"
#include "stage/LogCapture.h"

#include <thread>

class AudioManagerTest : public GameStage {
protected:
    ~AudioManagerTest() override
    {
        audio->stopMusic();
        audio->setMusicEnabled(true);
        audio->setEffectEnabled(true);
    }
    // Counts the starts of one file. The slash before the name keeps a file whose name merely ends
    // the same way from being counted.
    int countStarts(const std::string& file) const
    {
        return static_cast<int>(std::count_if(log.lines.begin(), log.lines.end(),
            [&](const std::string& line) { return line.find("backGroundMusic=") != std::string::npos && line.ends_with("/" + file); }));
    }

    AudioManager* audio = AudioManager::instance();
    engine::Sounds& sounds = engine::Sounds::instance();
    LogCapture log;
};

TEST_F(AudioManagerTest, MusicChangesAfterASecondToTheLatestTrack)
{
    audio->playMusic("backGround", true);
    EXPECT_EQ(countStarts("port.wav"), 1);
    EXPECT_TRUE(sounds.isMusicPlaying());
    // Asking for the track that is already playing must not start it again.
    audio->playMusic("backGround", false);
    pass(2);
    EXPECT_EQ(countStarts("port.wav"), 1);

    audio->playMusic("backGround2", true);
    pass(0.5f);
    // Comes while the change to another track is still waiting and takes its place, but does not
    // start the second anew: 0.5 + 0.6 = 1.1 seconds after the first request, the anthem is
    // playing.
    audio->playMusic("anthem.wav", true);
    EXPECT_EQ(log.count("backGroundMusic="), 1);
    pass(0.6f);
    EXPECT_EQ(countStarts("voyage.wav"), 0);
    EXPECT_EQ(countStarts("anthem.wav"), 1);
    audio->playMusic("backGround2", true);
    pass(2);
    EXPECT_EQ(countStarts("voyage.wav"), 1);
    // One start each for port, anthem and voyage, and none for the request that was overtaken.
    EXPECT_EQ(log.count("backGroundMusic="), 3);
}

// Switching music off also cancels the change that is waiting, and a track asked for while it is
// off is not made up for later.
TEST_F(AudioManagerTest, NothingPlaysAfterAStopDuringAChange)
{
    audio->playMusic("backGround", true);
    audio->playMusic("backGround2", true);
    audio->setMusicEnabled(false);
    audio->playMusic("backGround3", true);
    pass(2);
    EXPECT_FALSE(sounds.isMusicPlaying());
    audio->setMusicEnabled(true);
    pass(2);
    EXPECT_FALSE(sounds.isMusicPlaying());
    EXPECT_EQ(log.count("backGroundMusic="), 1);
}

TEST_F(AudioManagerTest, PlaysEffectsByIdAndByFileUnlessSwitchedOff)
{
    EXPECT_NE(audio->playEffect("delete_email"), 0u);
    EXPECT_NE(audio->playEffect("audio/attack_alert.mp3"), 0u);
    EXPECT_NE(audio->playBuildingAudio(3), 0u);
    // A button without a sound of its own still makes one, while playEffect with null, below,
    // plays nothing and gives 0.
    EXPECT_NE(audio->playButtonEffect(nullptr), 0u);
    EXPECT_TRUE(log.lines.empty());
    EXPECT_EQ(audio->playEffect(nullptr), 0u);
    EXPECT_EQ(audio->playBuildingAudio(77), 0u);
    EXPECT_EQ(log.count("指定音效不存在   type=build_audio_77"), 1);
    audio->setEffectEnabled(false);
    EXPECT_EQ(audio->playEffect("delete_email"), 0u);
}

TEST_F(AudioManagerTest, AnEffectThatBeginsTwiceInTheSameMomentIsHeardOnce)
{
    constexpr std::chrono::milliseconds sameMoment(50), longer(80);
    unsigned first = 0, second = 0, other = 0, later = 0;
    std::chrono::steady_clock::time_point begin;
    do { // On a busy machine, the calls can take longer than the same moment, or than the effects. Then the loop tries again.
        std::this_thread::sleep_for(longer);
        begin = std::chrono::steady_clock::now();
        first = audio->playEffect("battle_hurt.mp3");
        second = audio->playEffect("battle_hurt.mp3");
        // Another file at the same moment must get its own number, so the check goes by file and
        // not by time alone.
        other = audio->playEffect("battle_death.mp3");
        std::this_thread::sleep_for(longer);
        later = audio->playEffect("battle_hurt.mp3");
    } while (std::chrono::steady_clock::now() - begin > sameMoment + longer);
    // The round counts if it took at most 50 + 80 = 130 milliseconds. The sleep inside takes at
    // least 80, which leaves at most 50 for the calls, so the first two were surely within the
    // same moment.
    EXPECT_NE(first, 0u);
    EXPECT_EQ(second, first);
    EXPECT_NE(other, first);
    EXPECT_NE(later, first);
}
