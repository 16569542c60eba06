package com.dravonix.marivo;

import java.io.IOException;
import java.util.List;

/** The desktop's tools, with which the other classes do what a phone would. */
final class Desktop {
    static {
        System.loadLibrary("marivo");
    }

    private Desktop() {
    }

    /** Runs the task in the game's next frame. Answers to the game come this way, after the request has returned. */
    static native void runOnMainThread(Runnable task);

    /** Ends the game as closing its window does. */
    static native void quit();

    /** Asks the player. His yes runs the task; where there is no window to ask in, he says so at once. */
    static native void ask(String question, Runnable yes);

    /** Opens an address with the program that is meant for it. */
    static void open(String address) {
        run("xdg-open", address);
    }

    static void show(String text) {
        run("notify-send", "--", extHelper.getAppName(), text);
    }

    private static void run(String... command) {
        try {
            new ProcessBuilder(command)
                    .redirectOutput(ProcessBuilder.Redirect.DISCARD)
                    .redirectError(ProcessBuilder.Redirect.DISCARD)
                    .start();
        } catch (IOException failure) {
            System.err.println("There is no " + command[0] + " here for " + List.of(command).subList(1, command.length));
        }
    }
}
