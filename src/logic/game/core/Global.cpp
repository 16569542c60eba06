/*
 * Holds the process-wide state and the helpers around it. parseContext() reads the configuration
 * and texts into the context, from which translate() and the version numbers are served;
 * parseContextOnce() then reads the static data that those texts list. Choices that must outlast
 * the process go to the device's settings, in part under keys made by roleKey(). Other code learns
 * of changes through the event bus.
 */
#include "game/core/Global.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "common/GemsAMinute.h"
#include "decor/TextInputBox.h"
#include "decor/TransMaker.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Translation.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "engine/host/Device.h"
#include "game/campaign/StorySceneRules.h"
#include "game/core/BuildSettings.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/GameDataPushHandle.h"
#include "game/core/MailSender.h"
#include "game/core/Notice.h"
#include "game/core/OSUidKit.h"
#include "game/core/Tell.h"
#include "game/core/TempPlayer.h"
#include "game/login/Certify.h"
#include "game/login/LoginHandle.h"
#include "kit/random_kit.h"
#include "kit/str_kit.h"
#include "parser/XmlContext.h"
#include "sample/campaign/Chapter.h"
#include "sample/campaign/RuinsChapter.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"

#include <cstdlib>

using namespace engine;

// These objects are never deleted, since others may still use them while the process ends.
client::ChangeListenerList* const Global::globalListenerList = &client::eventBus();
XmlContext* const Global::context = new XmlContext;
DataAccessAtReturnHandle* const Global::handle = new DataAccessAtReturnHandle;
GameDataPushHandle* const Global::gameDataPushHandle = new GameDataPushHandle;
Ref<client::TcpConnectProducer> Global::connect;
Ref<Player> Global::player;
std::vector<Ref<TempPlayer>> Global::playersInfo;
std::map<std::string, std::vector<std::string>, std::less<>> Global::libDic;

namespace {

constexpr const char* textFiles[] = { "translation.xml", "config_translation.xml" };

// The fallback serves only if the id is missing; a text that doesn't begin with a number gives 0.
int configuredNumber(const char* id, int fallback)
{
    const std::string* text = Global::context->getText(id);
    return text ? std::atoi(text->c_str()) : fallback;
}

// The English texts, which replace those that the player's language lacks.
Ref<XmlContext> englishTexts()
{
    auto texts = make<XmlContext>();
    // If the player's language is English, the context already holds these files, so they aren't
    // read a second time.
    for (const char* file : textFiles)
        if (const std::string english = std::string(Global::EN) + file; TransMaker::languageFile(file) != english)
            texts->parse(english);
    return texts;
}

std::string nameOfPlayer() { return Global::player ? Global::player->getName() : std::string(); }

// The support's address for this player: the last address is for players who have bought much, the others share the
// rest of the players.
const std::string& reportAddressOf(const Player* player)
{
    constexpr int vipLevelWithAddress = 6;
    const std::vector<std::string>& addresses = Global::reportAddress;
    // With a single address the modulo below would divide by zero. The list must not be empty
    // here, which sendBugReport checks.
    if (!player || addresses.size() == 1)
        return addresses.front();
    if (player->getUser_state() >= vipLevelWithAddress)
        return addresses.back();
    // With four addresses, the player with id 10 gets number 10 % 3 = 1, the second. A player thus
    // keeps the same address as long as the list stays the same.
    return addresses[static_cast<std::size_t>(player->getId()) % (addresses.size() - 1)];
}

} // namespace

bool Global::parseContext(bool)
{
    // Comes before any parsing, since the files are looked up along these paths.
    Files::instance().setSearchPaths(
        { TransMaker::getResourcePathByDevice(), "UIResource/public", "UIResource/particlePlist", "UIResource/flashSwf", "audio" });
    context->clear();
    context->setParentContext(nullptr);
    context->parse("config/start.xml");
    for (const char* file : textFiles)
        context->parse(TransMaker::languageFile(file));
    context->setParentContext(englishTexts());
    engine::translator = &Global::translate;
    TextInputBox::tellFull = [](int mostCharacters) { toast("text_box_full", mostCharacters); };
    // If start.xml lacks a number, the current value stays.
    Version = configuredNumber("globalVersion", Version);
    serverVersion = configuredNumber("globalServerVersion", serverVersion);
    bool complete = true;
    // Must run before "gameCenter" is set below; after that the id would be found even if
    // start.xml lacks it.
    for (const char* id : { "globalVersion", "globalServerVersion", "gameCenter" })
        if (!context->getText(id)) {
            logError("config/start.xml doesn't say %s", id);
            complete = false;
        }
    theGameCenterAddress = BuildSettings::get("gameCenter", translate("gameCenter"));
    // Writes the chosen address back, so that translate("gameCenter") and theGameCenterAddress
    // agree.
    context->set("gameCenter", make<String>(theGameCenterAddress), false);
    client::OSUidKit::instance().setKeyUrl(theGameCenterAddress);
    logInfo(
        "start.xml info:Global::Version:%d , Global::serverVersion:%d,中心地址=%s", Version, serverVersion, theGameCenterAddress.c_str());
    return complete;
}

void Global::parseContextOnce(bool)
{
    // Reading the data appends to these lists, so they are emptied first.
    for (std::vector<int>* list : { &Chapter::chapterList, &RuinsChapter::ruinsChapterList, &EquipmentChapterSceneRules::chapterArray,
             &OfficerChallengeRules::chapterArray })
        list->clear();
    // This context is needed only while the files are read and goes away with the function. The
    // list of files is itself a text, so parseContext must have run before.
    auto files = make<XmlContext>();
    for (const std::string& path : str_kit::split(translate("sampleConfig"), ",")) {
        logInfo("path=%s", path.c_str());
        files->parse(path);
    }
}

void Global::setLanguage(const std::string& folder)
{
    // The choice is stored before anything is read again. parseContextOnce comes last, because it
    // takes its list of files from the texts that parseContext has just loaded.
    Settings::instance().setText(TransMaker::languageKey, folder);
    Settings::instance().flush();
    parseContext(true);
    parseContextOnce(true);
}

std::string Global::translate(std::string_view key)
{
    // The context turns to its parent, the English texts, for a key that it lacks.
    const std::string* text = context->getText(key);
    return text ? *text : std::string(key);
}

bool Global::checkTranslate(std::string_view key) { return context->getText(key) != nullptr; }

std::string Global::getFlg(const std::string& countryCode)
{
    // Read at the first call and kept for the rest of the process, so a change of language doesn't
    // reload it.
    static const Ref<XmlContext> flags = [] {
        auto pictures = make<XmlContext>();
        pictures->parse("config/playerInfoScene.xml");
        return pictures;
    }();
    const std::string* picture = flags->getText(countryCode);
    return picture ? *picture : "mini-zh-cn.png";
}

Object* Global::objectAtIndex(const Array* list, int index)
{
    // The template turns the index into an unsigned number, so -1 becomes huge and gives the last
    // element, just like an index past the end.
    const Ref<Object>* found = list ? objectAtIndex(list->items, index) : nullptr;
    return found ? found->get() : nullptr;
}

int Global::adjustValue(const AttrAdjustment* table, int kind, int subKind, int base)
{
    if (!table)
        table = player->getAttrAdjustment();
    const AdjustmentData* data = table->getAdjustmentValue(kind, subKind);
    // The division is between whole numbers and comes first: for a base of 40, 250 % gives 40 * 2
    // = 80 and 199 % gives 40. Without an entry for the kind, the base is returned as it is.
    return data ? base * (data->percent / 100) : base;
}

std::string Global::randomName(bool useNmSet)
{
    // Colons separate the patterns, and commas the kinds of parts within one. "FH,TY,NM" joins one
    // random part of each of these three kinds, in this order.
    std::string patterns = useNmSet ? "XS,NM:NM,FH:NM,TY:TY,NM:TY,XS:FH,TY,NM" : "XS,VM:VM,FH:VM,TY:TY,VM:TY,XS:FH,TY,VM";
    auto oneOf = [](const std::vector<std::string>& list) {
        return list.empty() ? "" : list[static_cast<std::size_t>(randomBelow(static_cast<int>(list.size())))];
    };
    std::string name;
    for (const std::string& key : str_kit::split(oneOf(str_kit::split(patterns, ":")), ","))
        name += oneOf(libDic[key]);
    return name;
}

void Global::readPlayersInfo(client::IoBuffer* buffer)
{
    // The new list replaces the old one, so roles from an earlier answer don't remain.
    playersInfo.clear();
    int count = buffer->readUnsignedByte();
    logInfo("获取到的角色数量=%d", count);
    // The loop runs on limitCount's result, not on the number that the message claims. Roles that
    // come back null are left out, so the list may be shorter than the count.
    for (int i = buffer->limitCount(count, 4); i > 0; --i)
        if (Ref<TempPlayer> role = TempPlayer::bytesread(buffer))
            playersInfo.push_back(role);
}

int Global::getTimeGap() { return client::getTimeGap(); }

int Global::setTimeGap(int seconds)
{
    // The gap is kept by the client library, not in this class; getTimeGap reads it from there.
    client::setTimeGap(seconds);
    return seconds;
}

std::string Global::myGetClientVersion() { return exthelper::getVersionName(); }

bool Global::checkGameVersion()
{
    logInfo(" serverVersion=%d   Version=%d", serverVersion, Version);
    // Newer data than the server expects is accepted too: 12 against 11 passes, 10 against 11
    // doesn't.
    return Version >= serverVersion;
}

void Global::dealWithPushMessage()
{
    // Set before the event is fired, so that listeners find it true. It is atomic because this may
    // run on any thread, while the listeners are called on the main thread.
    hasNewPushToDealWith = true;
    globalListenerList->changeOnMainThread(nullptr, eventPushMessage);
}

bool Global::checkIfNeedToAutoLoginDueToUnfinishedIAP()
{
    constexpr const char* key = "ResumeTransactionTimeKey";
    // The setting counts the automatic logins that are left: a stored 2 gives true twice, then
    // false.
    int left = Settings::instance().getInteger(key);
    if (left <= 0)
        return false;
    Settings::instance().setInteger(key, left - 1);
    // Written out at once, so that an attempt counts even if the process ends during the login.
    Settings::instance().flush();
    return true;
}

std::string Global::roleKey(std::string_view suffix) { return roleKey(suffix, nameOfPlayer()); }

std::string Global::roleKey(std::string_view suffix, const std::string& role)
{
    // Server "s3", role "Ann" and suffix "islandTips" give "s3AnnislandTips". Before the login the
    // role's name is empty, so such a key belongs to the server alone.
    return Settings::instance().getText(LoginHandle::LAST_SERVER_KEY) + role + std::string(suffix);
}

void Global::initReportAddress(const std::string& addresses)
{
    reportAddress = str_kit::split(addresses, "|");
    std::erase(reportAddress, ""); // the service may send an empty text: sendBugReport then uses the usual address
}

void Global::sendBugReport()
{
    // Without addresses from the service, the build's setting names the text that holds the usual
    // address.
    std::string to = reportAddress.empty() ? translate(BuildSettings::get("supportAddress")) : reportAddressOf(player.get());
    // The texts mark a line break with "#n", the mail with "</br>". The copy for the clipboard
    // further down turns the latter into real line breaks.
    std::string format = str_kit::replace(translate("bugReport"), "#n", "</br>");
    const Settings& settings = Settings::instance();
    std::string account = settings.getText(LoginHandle::LAST_ID);
    if (account == client::Certify::DEFAULT_ID)
        account = translate("gust");
    // The values fill the placeholders of "bugReport" in this order, so the text must keep to it
    // in each language.
    std::string body = formatText(format, exthelper::getAppName(), exthelper::getVersionName(),
        settings.getText(LoginHandle::LAST_SERVER_KEY), account, getDeviceInfo(), OS_UDID, getSystemVer(), nameOfPlayer());
    if (MailSender::sendMail(to, translate("bugReportSubject"), body, nullptr))
        return;
    // If no mail could be opened, the player gets the report on the clipboard and is told where to
    // send it.
    host::Device::copy(str_kit::replace(body, "</br>", "\n"));
    PromptDialogLayer::tell(translate("noMailProgram", to));
}

int Global::gemConsume(int minutes) { return gemsAMinute * minutes; }

// currentIndex is -1 until a kind is chosen, and shifting by a number outside 0 to 31 would be
// undefined, so the range is tested first. A flag of 5, binary 101, gives true for the kinds 0 and
// 2 and false for 1.
bool Global::checkNeedPrompt() { return currentIndex >= 0 && currentIndex < 32 && (static_cast<unsigned>(flag) >> currentIndex & 1) != 0; }

void Global::setNeedPrompt(int index, bool skip)
{
    if (!check(index >= 0 && index < 32, "there is no such kind of purchase"))
        return;
    // Unsigned, so that bit 31 can be used as well. From a flag of 5, skipping kind 1 gives 7, and
    // asking again about kind 2 gives 1.
    unsigned bit = 1u << index;
    flag = static_cast<int>(skip ? static_cast<unsigned>(flag) | bit : static_cast<unsigned>(flag) & ~bit);
    logInfo("%d----", flag);
    // The bits of all kinds are saved together as one number, under the current role's key, so the
    // role must be logged in by now.
    Settings::instance().setInteger(roleKey("prompt_keys"), flag);
    Settings::instance().flush();
}

void Global::setIslandStata(bool on)
{
    // Changes the stored setting only; the field islandTip keeps its value.
    Settings::instance().setBool(roleKey("islandTips"), on);
    Settings::instance().flush();
}
