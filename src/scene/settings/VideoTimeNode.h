#pragma once

#include "engine/scene/Node.h"

namespace engine {
class Label;
}

// Shows above all else how long the screen has been recorded. A tap ends the recording, and opens the video so that the
// player can share it.
class VideoTimeNode : public engine::Node {
public:
    static constexpr int eventStarted = 1333;
    static constexpr int eventStopped = 1334;

    // Shows nothing if the device can't record.
    static void startRecord();
    static void stopRecord();
    // Ends the recording without opening the video, when the player comes back to the game.
    static void stopRecordonResume();

    bool init() override;

private:
    static void timeEnd();
    void tick();

    engine::Ref<engine::Label> m_time;
    int m_startTime = 0;
};
