#pragma once

// Records what is played as a video.
class KamcordTools {
public:
    static bool canRecord(); // false on most devices
    static bool isRecording();
    static void videoRecordStart();
    static void videoRecordStop();
    static void videoRecordPause();
    static void videoRecordResume();
    // Shows the last video, to be shared.
    static void openVideoShared();
};
