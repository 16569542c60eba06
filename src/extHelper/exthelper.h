#pragma once

#include <string>

// What only the device can do. Where its Java side lacks a method or fails, texts come back empty and a status is -2
// instead of 1; an out text is added to.
class exthelper {
public:
    // Survives an uninstalled game, and only this application reads it.
    static int write_keychain(const std::string& key, const std::string& value);
    static int read_keychain(const std::string& key, std::string& out);

    // These two give "null" for an unknown or empty text.
    static int getMobileNetState(std::string& out); // "wifi" or "mobile"
    static int read_decive_num(std::string& out);
    static std::string getImei(); // the same id
    static int read_decive_type(std::string& out);
    static int read_sys_info(std::string& out);
    static int read_local_language(std::string& out);

    static std::string getVersionName();
    static std::string getAppName();
    static std::string getPackageName();

    static int send_telephone_message(const std::string& text);
    static int SendEmail(const std::string& a, const std::string& b, const std::string& c, const std::string& d, const std::string& e);
    // Whether it belongs to the browser or the store. Servers send addresses, which mustn't open anything else.
    static bool isPublicAddress(const std::string& url);
    // An address of anything else is refused with -1.
    static int OpenURL(const std::string& url);

    // A notice in so many seconds; one of the same id is replaced.
    static int push_message(int id, int time, const std::string& text);
    static int cancelPushMessage(int id);
    static int cancelAllNotice();
    static void addAndroidToast(const std::string& text);

    static int setPlayerID(int id);
    static int setEditorPos(int a, int b, int c, int d);
    static void createFileFolder(const std::string& path);
    static int saveCertifyInfo(const std::string& a, const std::string& b, int n);

    // The channels through which the game is sold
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
