#pragma once

// Records videos of the game.
class KamcordTools {
public:
    static bool canRecord(); // most devices return false
    static bool isRecording();
    static void videoRecordStart();
    static void videoRecordStop();
    static void videoRecordPause();
    static void videoRecordResume();
    // Shows the last video, so that the player can share it.
    static void openVideoShared();
};
