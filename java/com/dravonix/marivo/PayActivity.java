package com.dravonix.marivo;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.util.UUID;

/**
 * The store, the player's account with it, and the bulletin. The game calls the methods by these names.
 *
 * <p>The store is for practice: it asks, takes no money and keeps each order until the game server has delivered it.
 */
final class PayActivity {
    private static final String ORDER = "order.";
    private static final int NOT_KEPT = 1;

    private static String bulletin = "";

    static {
        System.loadLibrary("marivo");
    }

    private PayActivity() {
    }

    static native void javaOnShowToolBar();

    static native void javaOnPause();

    static native void javaOnResume();

    static native void loadGame();

    static native void OnLoginOut();

    static native void closeSystemBulletin();

    static native void DoReturnLoginScene();

    static native void OnPayComplat(String signature, String receipt, String order, int error);

    static native void OnSelectPayComplat(int method);

    static native void OnLoginComplate(String user, String token);

    static native void OnModifyComplate(String json);

    /** The store tells no prices, so the game shows its own. */
    static boolean ModifyProductInfos(String ids) {
        return true;
    }

    /** Buys something. The purchase's fields are separated by commas: its number, the product, the price ... */
    static void Pay(String purchase) {
        String question = "Buy " + nameOf(purchase.split(",")) + "? The practice store takes no money.";
        Desktop.runOnMainThread(() -> Desktop.ask(question, () -> {
            String order = UUID.randomUUID().toString();
            try {
                Keychain.set(ORDER + order, purchase);
            } catch (UncheckedIOException failure) {
                System.err.println("The purchase can't be kept: " + failure.getMessage());
                OnPayComplat("", purchase, order, NOT_KEPT);
                return;
            }
            deliver(order, purchase);
        }));
    }

    /** What the question calls the purchase, whose second field is the product, and whose last one is the amount. */
    private static String nameOf(String[] fields) {
        String product = fields.length > 1 ? fields[1] : "this";
        String amount = fields[fields.length - 1];
        if (product.contains(".gem.")) {
            return amount + " gems";
        }
        if (product.contains(".coin")) {
            return amount + " doubloons";
        }
        return product.contains(".card") ? "the month card" : product;
    }

    private static void deliver(String order, String purchase) {
        OnPayComplat("practice", purchase, order, 0);
    }

    static String GetOrdersByCacheWithoutComplate() {
        Keychain.load().forEach((key, purchase) -> {
            if (key.toString().startsWith(ORDER)) {
                Desktop.runOnMainThread(() -> deliver(key.toString().substring(ORDER.length()), purchase.toString()));
            }
        });
        return "";
    }

    static void SetOrderChechState(String order, boolean delivered) {
        if (delivered) {
            Keychain.set(ORDER + order, null);
        }
    }

    /** There is only one way to pay, so the player isn't asked to choose. */
    static void selectPay() {
        Desktop.runOnMainThread(() -> OnSelectPayComplat(0));
    }

    static void addToast(String text) {
        Desktop.show(text);
    }

    static void loadSystemBulletinWebViewWithFrame(String url, float x, float y, float width, float height) {
        bulletin = url;
    }

    /** The bulletin opens in the browser, so the game can close its own frame for it at once. */
    static void showSystemBulletinWebViewWithFrame() throws IOException, InterruptedException {
        Desktop.runOnMainThread(PayActivity::closeSystemBulletin);
        Desktop.open(bulletin);
    }

    static void removeSystemBulletinWebView() {
    }

    static void exit() {
        Desktop.quit();
    }

    static void exitOfLoginError() {
        exit();
    }

    static void exitOfUpdate() {
        exit();
    }

    static void exitOfYYH() {
        exit();
    }

    static void openVideoShared() {
        KamcordTools.showVideo();
    }

    // The game calls these methods for a phone's store account and statistics, which a desktop doesn't have.

    static void Login() {
    }

    static void Logout() {
    }

    static void enterSDKUserCenter() {
    }

    static void guideFinished() {
    }

    static void onLogin(String user) {
    }

    static void loginSuccess() {
    }

    static void OnInitComplate() {
    }

    static boolean isAppsflyerPlayer() {
        return false;
    }
}
