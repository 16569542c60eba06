package com.dravonix.marivo;

import java.io.IOException;
import java.util.concurrent.TimeUnit;

/** The desktop's tools, with which the other classes do what a phone would. */
final class Desktop {
    private static final int OPENING_MS = 1000;

    static {
        System.loadLibrary("marivo");
    }

    private Desktop() {
    }

    /** Runs the task in the game's next frame. Answers to the game come this way, after the request has returned. */
    static native void runOnMainThread(Runnable task);

    /** Whether the player has the game in front of him, and sees there what happens. */
    static native boolean isInFront();

    /** Ends the game as closing its window does. */
    static native void quit();

    /** Asks the player. His yes runs the task; where there is no window to ask in, he says so at once. */
    static native void ask(String question, Runnable yes);

    /** Opens an address with the program that is meant for it, and fails where there is none. */
    static void open(String address) throws IOException, InterruptedException {
        Process opening = start("xdg-open", address);
        // Without a program it ends soon. With one it may last as long as that program.
        if (opening.waitFor(OPENING_MS, TimeUnit.MILLISECONDS) && opening.exitValue() != 0) {
            throw new IOException("no program opens " + address.substring(0, address.indexOf(':') + 1));
        }
    }

    static void show(String text) {
        try {
            start("notify-send", "--", extHelper.getAppName(), text);
        } catch (IOException failure) {
            System.err.println("There is no notify-send here for " + text);
        }
    }

    private static Process start(String... command) throws IOException {
        return new ProcessBuilder(command)
                .redirectOutput(ProcessBuilder.Redirect.DISCARD)
                .redirectError(ProcessBuilder.Redirect.DISCARD)
                .start();
    }
}
