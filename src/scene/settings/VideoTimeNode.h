#pragma once

#include "engine/scene/Node.h"

namespace engine {
class Label;
}

// Above all that shows while the screen is recorded: since when. A tap ends the recording, and shows the video to be shared.
class VideoTimeNode : public engine::Node {
public:
    static constexpr int eventStarted = 1333;
    static constexpr int eventStopped = 1334;

    // Nothing shows where the device doesn't record.
    static void startRecord();
    static void stopRecord();
    // Without showing the video: the player has been away.
    static void stopRecordonResume();

    bool init() override;

private:
    static void timeEnd();
    void tick();

    engine::Ref<engine::Label> m_time;
    int m_startTime = 0;
};
