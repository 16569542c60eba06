/*
 * Starts and ends video recording through the options screen and through VideoTimeNode, with the
 * Java recorder switched to a practice mode. That mode decides whether the game offers recording
 * at all, so each test sets it before it opens the options.
 */
#include "client/ClientHelpers.h"
#include "engine/host/JavaStart.h"
#include "engine/java/Java.h"
#include "extHelper/JavaClasses.h"
#include "extHelper/KamcordTools.h"
#include "scene/settings/OptListScene.h"
#include "scene/settings/VideoTimeNode.h"
#include "stage/PlayerStage.h"

using testing::Contains;
using testing::Not;

namespace {

class RecordingTest : public PlayerStage {
protected:
    // Java can only start once in a process.
    static void SetUpTestSuite()
    {
        // If an earlier suite has started Java, the call succeeds and startJava is skipped.
        ASSERT_TRUE(engine::callJava(javaClass::recorder, "practise", false) || engine::host::startJava("marivo.jar"));
    }
    static void practise(bool isOn) { engine::callJava(javaClass::recorder, "practise", isOn); }

    // The mode lives in Java and outlasts the test, so it is switched off for the next one.
    ~RecordingTest() override { practise(false); }
    void openOptions()
    {
        OptListScene::create()->show(100);
        settle();
    }
};

} // namespace

TEST_F(RecordingTest, TheClockRunsOverAllScreensUntilATapOnItEndsTheVideo)
{
    practise(true);
    openOptions();
    choose("Record a video");
    EXPECT_TRUE(KamcordTools::isRecording());
    EXPECT_THAT(texts(), Contains("Recording..."));
    client::advanceClock(75'000);
    pass(1.1f);
    constexpr float besideTheIcon = 60, fromTop = 45;
    // The height is taken from the top edge, as y grows upwards.
    tap({ besideTheIcon, director.getDesignSize().height - fromTop });
    settle();
    EXPECT_FALSE(KamcordTools::isRecording());
    EXPECT_THAT(texts(), Contains("Record a video"));
    EXPECT_THAT(texts(), Not(Contains("Recording...")));
}

TEST_F(RecordingTest, WhoComesBackToTheGameHasStoppedAndWhereNothingRecordsNothingShows)
{
    practise(true);
    VideoTimeNode::startRecord();
    VideoTimeNode::stopRecordonResume();
    EXPECT_FALSE(KamcordTools::isRecording());
    practise(false);
    openOptions();
    EXPECT_THAT(texts(), Not(Contains("Record a video")));
    // Without a recorder, even a direct start must leave the game not recording.
    VideoTimeNode::startRecord();
    EXPECT_FALSE(KamcordTools::isRecording());
}
