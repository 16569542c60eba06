package com.dravonix.marivo;

import java.io.IOException;
import java.util.concurrent.TimeUnit;

/** What the other classes use to do on a desktop what a phone would do. */
final class Desktop {
    private static final int OPENING_MS = 1000;

    static {
        System.loadLibrary("marivo");
    }

    private Desktop() {
    }

    /** Runs the task in the game's next frame. So an answer reaches the game only after its request has returned. */
    static native void runOnMainThread(Runnable task);

    /** Whether the game's window is in front, so that the player sees there what happens. */
    static native boolean isInFront();

    /** Ends the game as if its window had been closed. */
    static native void quit();

    /** Asks the player a question and runs the task if he says yes. Without a window it runs the task at once. */
    static native void ask(String question, Runnable yes);

    /** Opens an address with the program that the desktop has for it. Fails if there is none. */
    static void open(String address) throws IOException, InterruptedException {
        Process opening = start("xdg-open", address);
        // xdg-open ends soon if it finds no program, and otherwise may run as long as that program.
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
