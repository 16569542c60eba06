package com.dravonix.marivo;

/**
 * Stands in for a phone's video recorder. A desktop has none, and tells the player so.
 *
 * <p>If MARIVO_RECORDER is set in the environment, this class pretends to record, so that developers can see what the game does
 * then. No video is kept.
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
