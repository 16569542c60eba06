package com.dravonix.marivo;

import java.io.IOException;
import java.net.URLEncoder;
import java.nio.charset.StandardCharsets;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.HashMap;
import java.util.Locale;
import java.util.Map;
import java.util.UUID;
import java.util.concurrent.Future;
import java.util.concurrent.ScheduledThreadPoolExecutor;
import java.util.concurrent.TimeUnit;

/** The device's services. The game calls the methods by these names. */
final class extHelper {
    private static final String DEVICE_ID = "device";

    /** Notices that will be shown later, by id. They are lost when the game ends. */
    private static final Map<Integer, Future<?>> notices = new HashMap<>();
    private static final ScheduledThreadPoolExecutor clock = new ScheduledThreadPoolExecutor(1, task -> {
        Thread thread = new Thread(task, "notices");
        thread.setDaemon(true);
        return thread;
    });

    static {
        System.loadLibrary("marivo");
    }

    private extHelper() {
    }

    static native void Init();

    static int Write(String key, String value) {
        Keychain.set(key, value);
        return 1;
    }

    static String Read(String key) {
        return Keychain.load().getProperty(key);
    }

    static String getMobileNetState() {
        return "wifi";
    }

    /** A random id for this game. The machine's own id would also identify the player in other programs. */
    static String ReadDeciveID() {
        if (Read(DEVICE_ID) == null) {
            Write(DEVICE_ID, UUID.randomUUID().toString());
        }
        return Read(DEVICE_ID);
    }

    static String DeciveMODEL() {
        return "Desktop " + System.getProperty("os.arch");
    }

    static String SysInfo() {
        return System.getProperty("os.name") + " " + System.getProperty("os.version");
    }

    static String LocalLanguage() {
        return Locale.getDefault().toLanguageTag();
    }

    static String getVersionName() {
        return "1.0";
    }

    static String getAppName() {
        return "Marivo";
    }

    static String getPackageName() {
        return extHelper.class.getPackageName();
    }

    static void SendTelephoneMessage(String unused, String text) throws IOException, InterruptedException {
        Desktop.open("sms:?body=" + encode(text));
    }

    /** Opens the mail program with a new mail. The attachment is left out, since a mailto address can't have one. */
    static void SendEmail(String unused, String to, String subject, String body, String attachment)
            throws IOException, InterruptedException {
        String text = body.replace("</br>", "\r\n");
        Desktop.open("mailto:" + encode(to) + "?subject=" + encode(subject) + "&body=" + encode(text));
    }

    private static String encode(String text) {
        return URLEncoder.encode(text, StandardCharsets.UTF_8).replace("+", "%20");
    }

    static void OpenURL(String url) throws IOException, InterruptedException {
        Desktop.open(url);
    }

    static synchronized void notice(String title, String text, int seconds, int id) {
        cancelNotice(id);
        notices.put(id, clock.schedule(() -> announce(text), seconds, TimeUnit.SECONDS));
    }

    private static void announce(String text) {
        if (!Desktop.isInFront()) {
            Desktop.show(text);
        }
    }

    static synchronized void cancelNotice(int id) {
        Future<?> waiting = notices.remove(id);
        if (waiting != null) {
            waiting.cancel(false);
        }
    }

    static synchronized void cancelAllNotice() {
        notices.values().forEach(waiting -> waiting.cancel(false));
        notices.clear();
    }

    static void createFileFolder(String path) throws IOException {
        Files.createDirectories(Path.of(path));
    }

    // The game reports these values for phone services, which a desktop doesn't have.

    static void setPlayerID(int id) {
    }

    static void SetEditorPos(int x, int y, int width, int height) {
    }

    static void saveCertifyInfo(String deviceId, String server, int number) {
    }

    static void setQikuServer(String server) {
    }

    static void setQikuChannel(String channel) {
    }

    static void setQikuRegion(String region) {
    }

    static void QikuRegister(String user) {
    }

    static void QikuLogin(String role) {
    }

    static void QikuCharge(int amount) {
    }
}
