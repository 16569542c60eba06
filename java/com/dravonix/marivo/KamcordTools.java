package com.dravonix.marivo;

/**
 * The video recorder, of which a desktop has none: the player is told.
 *
 * <p>Whoever wants to see what the game does while it records sets MARIVO_RECORDER in the environment. Then it says that it
 * records, and keeps nothing.
 */
final class KamcordTools {
    private static boolean practises = System.getenv("MARIVO_RECORDER") != null;

    private static boolean records;

    private KamcordTools() {
    }

    static void practise(boolean on) {
        practises = on;
    }

    static void showVideo() {
        Desktop.show(practises ? "Here you could share the video." : "There is no video recorder on this device.");
    }

    static boolean canRecord() {
        return practises;
    }

    static boolean isRecording() {
        return records;
    }

    static void videoRecordStart() {
        records = practises;
        if (!records) {
            showVideo();
        }
    }

    static void videoRecordStop() {
        records = false;
    }

    static void videoRecordPause() {
    }

    static void videoRecordResume() {
    }
}
