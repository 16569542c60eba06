package com.dravonix.marivo;

/** The video recorder, of which a desktop has none: the player is told. */
final class KamcordTools {
    private KamcordTools() {
    }

    static void reportMissing() {
        Desktop.show("There is no video recorder on this device.");
    }

    static boolean isRecording() {
        return false;
    }

    static void videoRecordStart() {
        reportMissing();
    }

    static void videoRecordStop() {
    }

    static void videoRecordPause() {
    }

    static void videoRecordResume() {
    }
}
