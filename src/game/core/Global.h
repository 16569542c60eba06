#pragma once

#include "client/ChangeListenerList.h"
#include "engine/base/Format.h"
#include "engine/base/Geometry.h"
#include "engine/base/Values.h"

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

// The state of the whole process, and helpers that every screen calls. Everything here belongs to the main
// thread, except dealWithPushMessage.
class Global {
public:
    static constexpr int eventPushMessage = 1319;

    // Once, when the start-up configuration is read.
    static void initGame();
    static void initConnect();
    static void registerPorts(); // for what the game server answers and pushes

    // The start-up configuration and the texts of the current language. False where it lacks something that the
    // game can't do without.
    static bool parseContext(bool languageChanged);
    // All static data files.
    static void parseContextOnce(bool languageChanged);
    // Open screens keep their texts.
    static void setLanguage(const std::string& folder);

    // The text of the current language, else the English one, else the key.
    static std::string translate(std::string_view key);
    // The same with its placeholders filled in: translate("build_finish", player, building).
    template <class First, class... Rest> static std::string translate(std::string_view key, const First& first, const Rest&... rest)
    {
        return engine::formatText(translate(key), first, rest...);
    }
    static bool checkTranslate(std::string_view key);

    static std::string getFlg(const std::string& countryCode);
    // An index outside the list gives the last element; an empty list gives null.
    static engine::Object* objectAtIndex(const engine::Array* list, int index);
    template <class T> static const T* objectAtIndex(const std::vector<T>& list, int index)
    {
        if (list.empty())
            return nullptr;
        return &list[std::min(static_cast<std::size_t>(static_cast<unsigned>(index)), list.size() - 1)];
    }
    // Numbers: the last one past the end, 0 of an empty list
    template <class T> static T valueAtIndex(const std::vector<T>& list, int index)
    {
        const T* found = objectAtIndex(list, index);
        return found ? *found : T();
    }
    // The same for lists that begin with level 1. Level 0 has 0.
    template <class T> static T valueForLevel(const std::vector<T>& list, int level)
    {
        return level < 1 ? T() : valueAtIndex(list, level - 1);
    }
    // Costs: 0 outside the list
    template <class T> static T costAtIndex(const std::vector<T>& list, int index)
    {
        return index < 0 || index >= static_cast<int>(list.size()) ? T() : list[static_cast<std::size_t>(index)];
    }
    // The base times the whole hundreds of percent that a bonus gives. Without a table it is the player's.
    static int adjustValue(const AttrAdjustment* table, int kind, int base) { return adjustValue(table, 0, kind, base); }
    static int adjustValue(const AttrAdjustment* table, int kind, int subKind, int base);
    // A random role name; empty where the name parts are missing.
    static std::string randomName(bool useNmSet);
    static void readPlayersInfo(client::IoBuffer* buffer);
    static int getTimeGap();
    static int setTimeGap(int seconds); // returns them
    // The time of day that players see
    static int getSystemTime() { return systemTime; }
    static int setSystemTime(int seconds) { return systemTime = seconds; }
    static void increaseSystemTime(int seconds) { systemTime += seconds; }
    static std::string myGetClientVersion();
    static bool checkGameVersion();
    static bool isLoggedIn();
    // A message from the platform is waiting. May be called on any thread.
    static void dealWithPushMessage();
    static bool checkIfNeedToAutoLoginDueToUnfinishedIAP();

    // Notices on the device. The player switches each kind on or off; noticeAll does what that asks for. Each of the
    // others schedules its kind anew, where it is switched on.
    static void noticeAll(int kind, bool on);
    static void buildNotice(const std::vector<engine::Ref<Building>>& buildings);
    static void produceNotice(Building* building); // for all that is in its queue
    static void cancelBuildNotice(Building* building);
    static void cancelProduceNotice(Building* building, int position);
    static void energyNotice(Player* player);
    static void onlineRewardsNotice(Player* player);
    static void protectNotice(Player* player);
    static void pushReinforcements(Player* player);
    static void fleetStaysNotice(Player* player);
    static void canceFleetStaysNotice(Player* player);
    static void noticeEnergyReward(); // lunch and dinner

    // Opens a mail to the support with what it wants to know. The addresses are separated by "|".
    static void sendBugReport();
    static void initReportAddress(const std::string& addresses);

    // The price in gems of a speed-up by so many minutes.
    static int gemConsume(int minutes) { return 2 * minutes; }

    // "Don't ask again", one bit a kind of purchase; currentIndex is the kind. See PromptDialogLayer::askUnlessOff.
    static bool checkNeedPrompt();
    static void setNeedPrompt(int index, bool skip);
    static void setIslandStata(bool on);
    // The settings key of something that belongs to one role on one server.
    static std::string roleKey(std::string_view suffix);
    static std::string roleKey(std::string_view suffix, const std::string& role);

    // Versions and addresses
    static inline int Version = 11; // of the client's data
    static inline int serverVersion = 11; // that the server expects
    static inline std::string UserProtorcolVersion = "1.5";
    static inline std::string productPlatformId = "cn";
    static inline std::string clientResourceVersion; // what the update service calls this build
    static inline std::string theUpdateClientUrl;
    static inline std::string theGameCenterAddress;
    static inline std::string theBulletingAddress;

    // Switches of the build
    static inline bool optimizationDebug = true; // full screens hide the main screen below them
    static inline bool useNewAllianceWar = true;
    static inline bool useDebugSetting = false;

    // Language folders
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

    // Colours and fonts
    static constexpr engine::Color3 globalRed { 255, 30, 30 };
    static constexpr engine::Color3 globalGreen { 30, 220, 30 };
    static constexpr engine::Color3 globalBlue { 123, 255, 255 };
    static constexpr engine::Color3 globalOrange { 255, 147, 0 };
    static constexpr engine::Color3 globalPink { 240, 100, 190 };
    static constexpr engine::Color3 globalDark { 128, 128, 128 };
    static constexpr engine::Color3 globalRank1Color { 255, 101, 33 };
    static constexpr engine::Color3 globalRank2Color { 243, 73, 255 };
    static constexpr engine::Color3 globalRank3Color { 37, 251, 255 };
    static constexpr const char* globalDefaultFont = "Helvetica";
    static constexpr const char* globalDefaultFontBold = "Helvetica-Bold";

    // Objects
    static engine::Ref<Player> player; // who is logged in, else null
    static std::vector<engine::Ref<TempPlayer>> playersInfo;
    static client::ChangeListenerList* const globalListenerList; // the global event bus
    static XmlContext* const context;
    static engine::Ref<client::TcpConnectProducer> connect; // to the game server; null until the login has made it
    static DataAccessAtReturnHandle* const handle; // the game's requests
    static GameDataPushHandle* const gameDataPushHandle;
    static inline std::string OS_UDID;
    static inline std::string OS_IDFA;
    static constexpr const char* OS_UDID_VALUE = "os_udid_value";
    static inline std::vector<std::string> reportAddress;
    static std::map<std::string, std::vector<std::string>, std::less<>> libDic; // name parts
    static inline int systemTime = 0;

    // What screens tell each other
    static inline int flag = 0; // purchase kinds that aren't asked about any more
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
