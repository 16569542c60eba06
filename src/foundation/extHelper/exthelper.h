#pragma once

#include <string>

// Functions of the device, which its Java side provides. If a method is missing or fails, texts are empty and the
// status is -2 instead of 1. Results are appended to "out".
class exthelper {
public:
    // Saves a text that only this user of the device can read, and that stays when the game is removed.
    static int write_keychain(const std::string& key, const std::string& value);
    static int read_keychain(const std::string& key, std::string& out);

    // getMobileNetState and read_decive_num append "null" if the answer is unknown or empty.
    static int getMobileNetState(std::string& out); // "wifi" or "mobile"
    static int read_decive_num(std::string& out);
    static std::string getImei(); // the device's id, which read_decive_num appends, too
    static int read_decive_type(std::string& out);
    static int read_sys_info(std::string& out);
    static int read_local_language(std::string& out);

    static std::string getVersionName();
    static std::string getAppName();
    static std::string getPackageName();

    static int send_telephone_message(const std::string& text);
    static int SendEmail(const std::string& a, const std::string& b, const std::string& c, const std::string& d, const std::string& e);
    // Whether the address belongs to the web or the app store. Addresses come from servers, and mustn't open anything
    // else on the device.
    static bool isPublicAddress(const std::string& url);
    // Opens an address of the web or the app store. Returns -1 for any other.
    static int OpenURL(const std::string& url);

    // Shows a notice after so many seconds. It replaces an earlier notice with the same id.
    static int push_message(int id, int time, const std::string& text);
    static int cancelPushMessage(int id);
    static int cancelAllNotice();
    static void addAndroidToast(const std::string& text);

    static int setPlayerID(int id);
    static int setEditorPos(int a, int b, int c, int d);
    static void createFileFolder(const std::string& path);
    static int saveCertifyInfo(const std::string& a, const std::string& b, int n);

    // Calls to the shops that distribute the game, such as Qiku
    static int setQikuServer(const std::string& text);
    static int setQikuChannel(const std::string& text);
    static int setQikuRegion(const std::string& text);
    static int QikuRegister(const std::string& text);
    static int QikuLogin(const std::string& roleName);
    static int QikuCharge(int amount);
    static void anySwitchAccount();
    static void anySDKupdate();
    static void anyYYHClose();
    static void anyLoginComplete(const std::string& user);
};
