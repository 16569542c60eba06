#pragma once

#include "client/ChangeListenerList.h"
#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Values.h"
#include "engine/text/Fonts.h"

#include <atomic>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace client {
class IoBuffer;
class TcpConnectProducer;
} // namespace client
class Building;
class DataAccessAtReturnHandle;
class AttrAdjustment;
class GameDataPushHandle;
class Player;
class TempPlayer;
class XmlContext;

// The state of the whole process, and helpers that every screen calls. Only the main thread may use them, except
// dealWithPushMessage.
class Global {
public:
    static constexpr int eventPushMessage = 1319;

    // Called once, after the start-up configuration has been read.
    static void initGame();
    static void initConnect();
    static void registerPorts(); // registers the handlers of what the game server sends

    // Reads the start-up configuration and the texts of the player's language. Returns false if the configuration lacks
    // a value that the game needs.
    static bool parseContext(bool languageChanged);
    // Reads all files of static data.
    static void parseContextOnce(bool languageChanged);
    // Saves the language and reads its texts. Screens that are open keep their old texts.
    static void setLanguage(const std::string& folder);

    // The text in the player's language; if it is missing, the English text, or else the key itself.
    static std::string translate(std::string_view key);
    // Fills the values into the text's placeholders, as in translate("build_finish", player, building).
    template <class First, class... Rest> static std::string translate(std::string_view key, const First& first, const Rest&... rest)
    {
        return engine::formatText(translate(key), first, rest...);
    }
    static bool checkTranslate(std::string_view key);

    static std::string getFlg(const std::string& countryCode);
    // An index outside the list gives its last element. An empty list gives null.
    static engine::Object* objectAtIndex(const engine::Array* list, int index);
    template <class T> static const T* objectAtIndex(const std::vector<T>& list, int index)
    {
        if (list.empty())
            return nullptr;
        return &list[std::min(static_cast<std::size_t>(static_cast<unsigned>(index)), list.size() - 1)];
    }
    // For lists of numbers: an index outside the list gives the last number, an empty list 0.
    template <class T> static T valueAtIndex(const std::vector<T>& list, int index)
    {
        const T* found = objectAtIndex(list, index);
        return found ? *found : T();
    }
    // For lists that begin with level 1. Level 0 gives 0, a level past the end the last number.
    template <class T> static T valueForLevel(const std::vector<T>& list, int level)
    {
        return level < 1 ? T() : valueAtIndex(list, level - 1);
    }
    // For lists of costs: an index outside the list gives 0.
    template <class T> static T costAtIndex(const std::vector<T>& list, int index)
    {
        return index < 0 || index >= static_cast<int>(list.size()) ? T() : list[static_cast<std::size_t>(index)];
    }
    // Multiplies the base by the whole hundreds of a bonus's percentage: 250 % doubles it, 50 % gives 0. Without a table,
    // the player's own bonuses are used.
    static int adjustValue(const AttrAdjustment* table, int kind, int base) { return adjustValue(table, 0, kind, base); }
    static int adjustValue(const AttrAdjustment* table, int kind, int subKind, int base);
    // A random name for a new role; empty if the data has no parts of names.
    static std::string randomName(bool useNmSet);
    static void readPlayersInfo(client::IoBuffer* buffer);
    static int getTimeGap();
    static int setTimeGap(int seconds); // sets the gap, and returns it
    // The server's time in the players' time zone, in seconds since 1970.
    static int getSystemTime() { return systemTime; }
    static int setSystemTime(int seconds) { return systemTime = seconds; }
    static void increaseSystemTime(int seconds) { systemTime += seconds; }
    static std::string myGetClientVersion();
    static bool checkGameVersion();
    static bool isLoggedIn();
    // While this is false, the connection keeps one request for later. What the game asks without the player waits until it
    // is true, so that this place is free for his orders.
    static bool isConnected();
    // Any thread may call this, to tell the game that the platform has a message for it.
    static void dealWithPushMessage();
    static bool checkIfNeedToAutoLoginDueToUnfinishedIAP();

    // Notices that the device shows while the game is closed. After the player has switched a kind on or off, noticeAll
    // schedules or cancels its notices; for meals, noticeEnergyReward does.
    static void noticeAll(int kind, bool on);
    static void buildNotice(const std::vector<engine::Ref<Building>>& buildings);
    static void produceNotice(Building* building); // schedules a notice for each order in the building's queue
    static void cancelBuildNotice(Building* building);
    static void cancelProduceNotice(Building* building, int position);
    static void energyNotice(Player* player);
    static void onlineRewardsNotice(Player* player);
    static void protectNotice(Player* player);
    static void pushReinforcements(Player* player);
    static void fleetStaysNotice(Player* player);
    static void canceFleetStaysNotice(Player* player);
    static void noticeEnergyReward(); // schedules notices for lunch and dinner, when players can fetch energy

    // Opens an e-mail to the support, with details of the device and the account. initReportAddress gets the addresses,
    // separated by "|".
    static void sendBugReport();
    static void initReportAddress(const std::string& addresses);

    // The price, in gems, of shortening a wait by so many minutes.
    static int gemConsume(int minutes);

    // Whether the player has chosen "don't ask again" for the kind of purchase in currentIndex.
    // PromptDialogLayer::askUnlessOff uses it.
    static bool checkNeedPrompt();
    static void setNeedPrompt(int index, bool skip);
    static void setIslandStata(bool on);
    // A key for the device's settings that is different for each role and each server.
    static std::string roleKey(std::string_view suffix);
    static std::string roleKey(std::string_view suffix, const std::string& role);

    static inline int Version = 11; // version of this client's data
    static inline int serverVersion = 11; // version of the data that the server expects
    static inline std::string UserProtorcolVersion = "1.5";
    static inline std::string productPlatformId = "cn";
    static inline std::string clientResourceVersion; // this build's version, as the update service names it
    static inline std::string theUpdateClientUrl;
    static inline std::string theGameCenterAddress;
    static inline std::string theBulletingAddress;

    static inline bool optimizationDebug = true; // whether full screens hide the main screen below them, to save drawing time
    static inline bool useNewAllianceWar = true;
    static inline bool useDebugSetting = false;

    static constexpr const char* CN_S = "config/hans/";
    static constexpr const char* CN_T = "config/hant/";
    static constexpr const char* FR = "config/fr/";
    static constexpr const char* EN = "config/en/";
    static constexpr const char* DE = "config/de/";
    static constexpr const char* KR = "config/kr/";
    static constexpr const char* RU = "config/ru/";
    static constexpr const char* JP = "config/jp/";
    static constexpr const char* TH = "config/th/";
    static constexpr const char* VN = "config/vn/";
    static constexpr const char* AE = "config/ae/";
    static constexpr const char* TR = "config/tur/";
    static constexpr const char* ES = "config/esp/";
    static constexpr const char* PT = "config/pt/";
    static constexpr const char* IT = "config/it/";
    static constexpr const char* NL = "config/nl/";
    static constexpr const char* ID = "config/id/";

    static constexpr engine::Color3 globalRed { 255, 30, 30 };
    static constexpr engine::Color3 globalGreen { 30, 220, 30 };
    static constexpr engine::Color3 globalBlue { 123, 255, 255 };
    static constexpr engine::Color3 globalOrange { 255, 147, 0 };
    static constexpr engine::Color3 globalPink { 240, 100, 190 };
    static constexpr engine::Color3 globalDark { 128, 128, 128 };
    static constexpr engine::Color3 globalRank1Color { 255, 101, 33 };
    static constexpr engine::Color3 globalRank2Color { 243, 73, 255 };
    static constexpr engine::Color3 globalRank3Color { 37, 251, 255 };
    static constexpr const char* globalDefaultFont = engine::defaultFont;
    static constexpr const char* globalDefaultFontBold = engine::defaultFontBold;

    static engine::Ref<Player> player; // the player who is logged in; null before the login
    static std::vector<engine::Ref<TempPlayer>> playersInfo;
    static client::ChangeListenerList* const globalListenerList; // client::eventBus(), on which any code can fire events and listen
    static XmlContext* const context;
    static engine::Ref<client::TcpConnectProducer> connect; // connection to the game server; null while there is none
    static DataAccessAtReturnHandle* const handle; // sends the game's requests, with the busy ring
    static GameDataPushHandle* const gameDataPushHandle;
    static inline std::string OS_UDID;
    static inline std::string OS_IDFA;
    static constexpr const char* OS_UDID_VALUE = "os_udid_value";
    static inline std::vector<std::string> reportAddress;
    static std::map<std::string, std::vector<std::string>, std::less<>> libDic; // parts of random names, by kind
    static inline int systemTime = 0;

    static inline int flag = 0; // one bit for each kind of purchase that the game no longer asks about
    static inline int currentIndex = -1;
    static inline bool islandTip = false;
    static inline int bindType = 0;
    static inline int recommendType = 0;
    static inline std::string bindReasonText;
    static inline std::string recommendText;
    static inline std::string linkUtf;
    static inline bool isAuthLogin = false;
    static inline int tittleSystemEnterPromptType = -1;
    static inline int tittleSystemEnterPromptSid = -1;
    static inline int pictureSid = 52101;
    static inline int colorSid = 52201;
    static inline int modelSid = 52001;
    static inline bool guideFristOpenRef = false;
    static inline bool hasGotBulletinViewSettingFromServer = false;
    static inline bool needToShowBulletinView = false;
    static inline bool hasCreatedMainScene = false;
    static inline bool updatePowerFlag = false;
    static inline std::atomic<bool> hasNewPushToDealWith = false;
    static inline bool isFighting = false;
};
