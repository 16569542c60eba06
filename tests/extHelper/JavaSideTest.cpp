/*
 * Runs the C++ helpers against the real Java side and checks both directions: what Java does when
 * it is called, and what reaches C++ when Java calls back. The suite starts Java once and puts
 * scripts in place of xdg-open and notify-send; toldTo() then gives the arguments they received.
 * Answers that come later arrive at Listener, whose next() keeps the main thread's calls going
 * until one is there. Folder, keychain, settings and scripts are shared by all tests, so a test
 * that spoils one of them has to put it back.
 */
#include "client/ChangeListener.h"
#include "engine/base/MainThread.h"
#include "engine/file/Settings.h"
#include "engine/host/JavaStart.h"
#include "engine/java/Java.h"
#include "engine/scene/Application.h"
#include "engine/scene/Director.h"
#include "extHelper/JavaClasses.h"
#include "extHelper/KamcordTools.h"
#include "extHelper/PayHelper.h"
#include "extHelper/User.h"
#include "extHelper/exthelper.h"
#include "game/core/Global.h"
#include "game/core/ShareKit.h"
#include "game/login/LoginHandle.h"
#include "game/login/ProtectedSettings.h"
#include "scene/core/LoadResourceScene.h"
#include "stage/Assets.h"
#include "stage/LogCapture.h"
#include "stage/Picture.h"
#include "stage/Pump.h"
#include "stage/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <sys/stat.h>

#include <clocale>
#include <filesystem>

using engine::callJava;
using namespace javaClass;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Holds what text easily loses on its way to Java and back: accents, Chinese, a "%s" that a format
// would take for an argument, and emoji, which take two units in Java's UTF-16 and four bytes in
// UTF-8.
const std::string strange = "Åsa d'Été, 海军上将 100%s ⚓😀👨‍👩‍👧";

// Takes the calls of five interfaces and turns each into a list of strings in heard, so that the
// tests can compare them all in the same way. A new call replaces the one before.
struct Listener : OnPayCompate, OnModifyComplate, OnPaySelected, OnLoginComplate, client::ChangeListener {
    void Invok(PayHelper* sender, PayReturnData* data) override
    {
        EXPECT_EQ(sender, &PayHelper::Services());
        heard = { data->first, data->second, data->third };
    }
    void Invok(PayHelper* sender, engine::Array* data) override
    {
        heard = { sender && data ? "products" : "nothing" };
        for (std::size_t i = 0; data && i < data->size(); ++i)
            heard.push_back(engine::textOf(data->at(i)));
    }
    void SetError(int code, const char* message) override { heard = { "error " + std::to_string(code), message ? message : "no message" }; }
    void onSelect(int method) override { heard = { "method " + std::to_string(method) }; }
    void unSelect() override { }
    void Invork(const char* user, const char* token) override { heard = { user, token }; }
    void change(engine::Object*, int code) override { heard = { "event " + std::to_string(code) }; }

    // Waits until a listener is called, and returns what it was told.
    std::vector<std::string> next()
    {
        pumpUntil([this] { return !heard.empty(); });
        return std::exchange(heard, {});
    }
    std::vector<std::string> heard;
};

// Java can be started only once in a process, so all tests share it. Scripts replace the desktop's programs and write
// down their arguments.
class JavaSideTest : public testing::Test {
protected:
    static void SetUpTestSuite()
    {
        // Google Test sets the suite up again when the tests are repeated in one process, and Java
        // can't be started a second time.
        if (folder)
            return;
        folder = std::make_unique<TemporaryFolder>();
        for (const char* tool : { "xdg-open", "notify-send" })
            writeTool(tool, writeDown);
        // The folder comes first in PATH, so the scripts are found before the desktop's own
        // programs.
        setenv("PATH", (folder->path + ":" + std::getenv("PATH")).c_str(), 1);
        setenv("LC_ALL", "C", 1); // a locale without letters such as those of the folder's name
        engine::Files::instance().setWritablePath(folder->path + "Åland 海");
        ASSERT_TRUE(engine::host::startJava("marivo.jar"));
    }

    // Writes each argument on a line of its own. $0 is the script's path, and the finished file
    // gets its final name by a rename, so toldTo() never reads one that is half written.
    static constexpr const char* writeDown = R"(printf '%s\n' "$@" >"$0.new"; mv "$0.new" "$0.told")";
    static void writeTool(const std::string& name, const std::string& script)
    {
        std::string path = folder->path + name;
        engine::Files::write(path, "#!/bin/sh\n" + script + "\n");
        chmod(path.c_str(), 0700);
    }

    // Waits for the file that the script leaves and removes it after reading, so that the next
    // call waits for new arguments. Gives "nothing" if the program wasn't called in time.
    static std::string toldTo(const std::string& tool)
    {
        std::string path = folder->path + tool + ".told";
        if (!pumpUntil([&] { return std::filesystem::exists(path); }))
            return "nothing";
        std::string told = engine::Files::instance().read(path).value_or("");
        std::filesystem::remove(path);
        return told;
    }

    static inline std::unique_ptr<TemporaryFolder> folder;
    Listener listener;
    LogCapture log;
};

} // namespace

// With a null pointer setlocale only asks for the locale and changes nothing.
TEST_F(JavaSideTest, LeavesTheProgramItsLocale) { EXPECT_STREQ(std::setlocale(LC_ALL, nullptr), "C"); }

TEST_F(JavaSideTest, TheKeychainKeepsEveryTextAndOnlyItsOwnerReadsIt)
{
    // Besides strange, these are a lone emoji of four bytes, the empty text, and one with spaces
    // at both ends, an equals sign, a line break, a hash and a backslash, which a file of keys and
    // values could take for its own marks.
    for (const std::string& text : { strange, std::string("\xF0\x9F\x98\x80"), std::string(), std::string(" a = b\n#c\\ ") }) {
        EXPECT_EQ(exthelper::write_keychain(strange, text), 1);
        // Reading appends to the string it is given, so what was in it has to stay.
        std::string read = "so far: ";
        EXPECT_EQ(exthelper::read_keychain(strange, read), 1);
        EXPECT_EQ(read, "so far: " + text);
    }
    std::string none;
    EXPECT_EQ(exthelper::read_keychain("absent", none), -2);
    struct stat status { };
    for (const char* file : { "keychain", "keychain.copy" }) {
        ASSERT_EQ(stat((engine::Files::instance().getWritablePath() + file).c_str(), &status), 0);
        // The mask keeps the permission bits: reading and writing for the owner, nothing for
        // anyone else. It holds for the copy as well, since that has the same contents.
        EXPECT_EQ(status.st_mode & 0777, 0600u);
    }
}

TEST_F(JavaSideTest, ADamagedKeychainCostsNothing)
{
    const std::string id = exthelper::getImei();
    const std::string file = engine::Files::instance().getWritablePath() + "keychain";
    for (const std::string& damaged :
        { std::string(), std::string("device=1"), std::string(50, '\0'), std::string("a=\\u1\n"), std::string("a=\xff\n") }) {
        SCOPED_TRACE(damaged);
        engine::Files::write(file, damaged);
        // The id must come from the copy, since the file itself no longer holds it. The damaged
        // file is kept beside it under another name.
        EXPECT_EQ(exthelper::getImei(), id);
        EXPECT_EQ(engine::Files::instance().read(file + ".damaged"), damaged);
        // Brings both files into order again before the next kind of damage.
        exthelper::write_keychain("another", "text");
        EXPECT_TRUE(std::filesystem::exists(file));
    }
    std::filesystem::remove(file + ".copy");
    std::filesystem::create_directories(file + ".copy/full"); // no file can take its place
    auto countFiles = [&] { return std::distance(std::filesystem::directory_iterator(std::filesystem::path(file).parent_path()), {}); };
    EXPECT_EQ(exthelper::write_keychain("another", "lost"), -2);
    // Counted after the first failure, so whatever that one leaves behind is allowed. The second
    // must not add another file.
    const auto before = countFiles();
    EXPECT_EQ(exthelper::write_keychain("another", "lost"), -2);
    EXPECT_EQ(countFiles(), before); // or a full disk would get fuller with each try
    std::filesystem::remove_all(file + ".copy");
    // With the obstacle gone, this write makes a good copy again, which the rest of the test
    // depends on.
    exthelper::write_keychain("another", "text");
    std::filesystem::remove(file);
    std::filesystem::create_directory(file); // a folder can't be read as a file; the saved id must survive that
    // While the file can't be read, the answer is empty and not a new id, which would otherwise
    // take the place of the saved one.
    EXPECT_EQ(exthelper::getImei(), "");
    // remove() deletes a folder only if it is empty, so this also shows that nothing was put into
    // it.
    EXPECT_TRUE(std::filesystem::remove(file));
    EXPECT_EQ(exthelper::getImei(), id);
}

TEST_F(JavaSideTest, AnAnnouncedSwitchOfServersForbidsTheOthers)
{
    EXPECT_FALSE(LoginHandle::checkBind("tcp://dawn:1"));
    engine::Settings::instance().setText(LoginHandle::LAST_SERVER_ADDRESS, "tcp://dawn:1");
    // The address is taken from the setting when this is called, so the setting has to be written
    // first. After that checkBind() is true for every other address tried, which means it is held
    // back.
    LoginHandle::noteServerSwitch();
    EXPECT_FALSE(LoginHandle::checkBind("tcp://dawn:1"));
    EXPECT_TRUE(LoginHandle::checkBind("tcp://dusk:1"));
    engine::Settings::instance().remove(LoginHandle::LAST_SERVER_ADDRESS);
    // With the setting gone, this second call takes the announcement back, so that the tests after
    // this one aren't bound to the address.
    LoginHandle::noteServerSwitch();
}

TEST_F(JavaSideTest, PasswordsAreStoredSoThatOnlyThisDeviceReadsThem)
{
    engine::Settings& settings = engine::Settings::instance();
    settings.setText("old", strange); // saved without protection, as by an earlier version
    ProtectedSettings::setText("new", strange);
    for (const char* key : { "old", "new" }) {
        EXPECT_EQ(ProtectedSettings::getText(key), strange);
        // Reading "old" returns the plain text and at the same time replaces it with a sealed one,
        // so the plain text doesn't stay in the settings.
        EXPECT_TRUE(settings.getText(key).starts_with("sealed:"));
    }
    std::string sealed = settings.getText("new");
    // Position 20 lies behind the prefix "sealed:", in the sealed text itself. Choosing between A
    // and B makes sure that the character really changes. The altered text must then give nothing,
    // not a garbled password.
    sealed[20] = sealed[20] == 'A' ? 'B' : 'A';
    settings.setText("new", sealed);
    EXPECT_EQ(ProtectedSettings::getText("new"), "");
    ProtectedSettings::setText("old", "");
    EXPECT_EQ(ProtectedSettings::getText("old"), "");
}

TEST_F(JavaSideTest, TellsWhatTheDeviceIs)
{
    std::string id = exthelper::getImei();
    EXPECT_EQ(id.size(), 36u);
    EXPECT_EQ(exthelper::getImei(), id);
    // All five share one form: they put the answer into the string and return 1, so one loop can
    // check them.
    for (auto ask : { &exthelper::getMobileNetState, &exthelper::read_decive_num, &exthelper::read_decive_type, &exthelper::read_sys_info,
             &exthelper::read_local_language }) {
        std::string answer;
        EXPECT_EQ(ask(answer), 1);
        EXPECT_NE(answer, "");
    }
    EXPECT_EQ(exthelper::getAppName(), "Marivo");
    EXPECT_EQ(exthelper::getPackageName(), "com.dravonix.marivo");
    EXPECT_EQ(exthelper::getVersionName(), "1.0");
    // Both levels are missing before, so the call has to create the parent too.
    exthelper::createFileFolder(folder->path + "a/b");
    EXPECT_TRUE(std::filesystem::is_directory(folder->path + "a/b"));
}

TEST_F(JavaSideTest, OpensAddressesMailsAndNoticesWithTheDesktopsTools)
{
    EXPECT_EQ(exthelper::OpenURL("https://example.org/?a=1&b=2"), 1);
    // The "&" must arrive unharmed, which it wouldn't if a shell read the address on its way.
    EXPECT_EQ(toldTo("xdg-open"), "https://example.org/?a=1&b=2\n");
    EXPECT_EQ(exthelper::OpenURL("file:///etc/passwd"), -1); // refused, since addresses come from servers and mustn't open local files
    EXPECT_EQ(exthelper::SendEmail("", "help@example.org", "é 😀", "a</br>b&c", ""), 1);
    // Whatever has a meaning of its own in a mail address is encoded: "&" as %26, or it would
    // begin another field, and the space as %20. The "</br>" of the body becomes a line break,
    // %0D%0A.
    EXPECT_EQ(toldTo("xdg-open"), "mailto:help%40example.org?subject=%C3%A9%20%F0%9F%98%80&body=a%0D%0Ab%26c\n");
    EXPECT_EQ(exthelper::send_telephone_message("海"), 1);
    EXPECT_EQ(toldTo("xdg-open"), "sms:?body=%E6%B5%B7\n");
    exthelper::addAndroidToast("-" + strange);
    // The "--" ends the options, so a text that starts with "-" isn't read as one of them.
    EXPECT_EQ(toldTo("notify-send"), "--\nMarivo\n-" + strange + "\n");

    EXPECT_EQ(exthelper::push_message(7, 0, "first"), 1);
    EXPECT_THAT(toldTo("notify-send"), HasSubstr("first"));
    // The notices are kept by number and wait for one second. The second one for 7 takes the place
    // of the first, and 8 is cancelled in time, so "second" is the only one left to come.
    exthelper::push_message(7, 1, "replaced");
    exthelper::push_message(8, 1, "cancelled");
    exthelper::push_message(7, 1, "second");
    EXPECT_EQ(exthelper::cancelPushMessage(8), 1);
    EXPECT_THAT(toldTo("notify-send"), HasSubstr("second"));
    exthelper::push_message(9, 1, "cancelled");
    EXPECT_EQ(exthelper::cancelAllNotice(), 1);
    // Waits a little longer than the delay of notice 9, so a missing file means that it was
    // cancelled and not just late.
    std::this_thread::sleep_for(std::chrono::milliseconds(1200));
    EXPECT_FALSE(std::filesystem::exists(folder->path + "notify-send.told"));
}

TEST_F(JavaSideTest, AProblemReportIsAMailToTheFirstAddress)
{
    useBuiltAssets();
    Global::parseContext(false);
    // Addresses are separated by "|", and only the first receives the report. In the mail %40
    // stands for "@", and %0D%0A for the ends of lines.
    Global::initReportAddress("a@example.org|b@example.org");
    Global::sendBugReport();
    std::string mail = toldTo("xdg-open");
    EXPECT_THAT(mail, HasSubstr("mailto:a%40example.org?subject=A%20problem"));
    EXPECT_THAT(mail, HasSubstr("%0D%0AGame%3A%20Marivo%201.0%0D%0A"));
    // With no address given, the report goes to one of the game's own that begins with "support".
    Global::initReportAddress("");
    Global::sendBugReport();
    EXPECT_THAT(toldTo("xdg-open"), HasSubstr("mailto:support%40"));
}

TEST_F(JavaSideTest, TheStoreKeepsAnOrderUntilItIsDelivered)
{
    PayHelper& store = PayHelper::Services();
    // this store accepts the request, but never answers with prices
    EXPECT_EQ(store.RequestModifyProductesInfo({ "org.example.50", "org.example.card5" }, listener), 1);
    EXPECT_EQ(store.selectPay(&listener), 1);
    EXPECT_THAT(listener.next(), ElementsAre("method 0"));

    std::string purchase = "12,org.example.50,0.99,0,?gameid=1," + strange;
    EXPECT_EQ(store.RequestPay(purchase, listener), 1);
    // The answer must not come from within RequestPay(). It is handed over and arrives when next()
    // lets the waiting calls run.
    EXPECT_TRUE(listener.heard.empty());
    auto paid = listener.next();
    ASSERT_THAT(paid, ElementsAre("practice", purchase, testing::Ne("")));
    // The order hasn't been delivered yet, so asking again brings the same three strings, with the
    // same last one. That string is what closes the order two lines below.
    EXPECT_EQ(store.ComplateOrder(), 1);
    EXPECT_EQ(listener.next(), paid);
    EXPECT_EQ(store.SetcheckReceiptComplate(paid[2], true), 1);
    store.ComplateOrder();
    // Runs the waiting calls directly, since next() would wait in vain for an answer that must not
    // come.
    engine::runHandedOverCalls();
    EXPECT_TRUE(listener.heard.empty());

    const std::string copy = engine::Files::instance().getWritablePath() + "keychain.copy";
    std::filesystem::remove(copy);
    // A folder with something in it can't be replaced by a file, so writing fails. A purchase that
    // can't be kept must be reported as an error and not as paid.
    std::filesystem::create_directories(copy + "/full"); // so the order can't be kept
    store.RequestPay(purchase, listener);
    EXPECT_THAT(listener.next(), ElementsAre("error 1", "no message"));
    std::filesystem::remove_all(copy);
}

TEST_F(JavaSideTest, PassesOnWhatJavaCalls)
{
    PayHelper::Services().payListener = &listener;
    PayHelper::Services().productListener = &listener;
    PayHelper::Services().paySelectListener = &listener;
    EXPECT_EQ(User::Login(&listener), "ok");

    // The last argument decides which method of the listener is called: 0 passes the three texts
    // on, and anything else, like the 3 below, becomes an error without a message.
    EXPECT_TRUE(callJava(activity, "OnPayComplat", strange, "y", "z", 0));
    EXPECT_THAT(listener.next(), ElementsAre(strange, "y", "z"));
    callJava(activity, "OnPayComplat", "a", "b", "c", 3);
    EXPECT_THAT(listener.next(), ElementsAre("error 3", "no message"));
    callJava(activity, "OnSelectPayComplat", 1);
    EXPECT_THAT(listener.next(), ElementsAre("method 1"));
    // A user of four bytes is ignored on both ways, while five are enough further down. The length
    // is counted in bytes, not in letters: the two Chinese characters take six and pass.
    callJava(activity, "OnLoginComplate", "abcd", "token");
    exthelper::anyLoginComplete("abcd");
    EXPECT_TRUE(listener.heard.empty());
    callJava(activity, "OnLoginComplate", "海军", strange);
    EXPECT_THAT(listener.next(), ElementsAre("海军", strange));
    exthelper::anyLoginComplete("abcde");
    EXPECT_THAT(listener.next(), ElementsAre("abcde", "0"));

    struct {
        std::string json;
        std::vector<std::string> heard;
    } const answers[] {
        { "{}", { "nothing" } },
        { "not a json", { "nothing" } },
        { "[1, 2, 3, 4]", { "nothing" } },
        { "{\"products\": " + std::string(2000, '['), { "nothing" } },
        { "{\"products\": []}", { "products" } },
        { "{\"products\": 12}", { "products" } },
        { "{\"products\": [{\"name\": \"" + strange + "\", \"price\": 5}, 7]}", { "products", strange, "", "", "", "", "" } },
    };
    for (const auto& answer : answers) {
        callJava(activity, "OnModifyComplate", answer.json);
        EXPECT_EQ(listener.next(), answer.heard) << answer.json;
    }

    for (const char* method : { "javaOnShowToolBar", "javaOnPause", "javaOnResume", "OnLoginOut", "DoReturnLoginScene" })
        EXPECT_TRUE(callJava(activity, method)) << method;
    EXPECT_TRUE(callJava(device, "Init"));
    EXPECT_EQ(log.count("__s_active logout success!"), 1);
}

TEST_F(JavaSideTest, TheBulletinOpensInTheBrowserAndClosesInTheGame)
{
    Global::globalListenerList->addListener(&listener);
    User::loadSystemBulletinWebViewWithFrameInJava("https://example.org/news", 1, 2, 3, 4);
    User::showSystemBulletinWebViewWithFrameInJava();
    EXPECT_EQ(toldTo("xdg-open"), "https://example.org/news\n");
    EXPECT_THAT(listener.next(), ElementsAre("event 2063"));
    User::removeSystemBulletinWebViewInJava();
    // The list is global while the listener belongs to this test, so it has to be taken off before
    // the test ends.
    Global::globalListenerList->removeListener(&listener);
}

TEST_F(JavaSideTest, SocialNetworksKnowTheirUsersAndShare)
{
    constexpr int facebook = 10;
    std::vector<std::string> heard;
    auto answer = [&](int state, int platform, engine::Dictionary* info, engine::Dictionary* error) {
        heard = { std::to_string(state), std::to_string(platform), info ? info->text("id") : "", error ? "error" : "" };
    };
    // Checks first that the answer didn't come during the call itself, then runs the calls that
    // were handed over and takes what they brought.
    auto next = [&] {
        EXPECT_TRUE(heard.empty());
        engine::runHandedOverCalls();
        return std::exchange(heard, {});
    };
    engine::Dictionary keys;
    ShareKit::open("key", false);
    ShareKit::getUserInfo(facebook, answer);
    // Until a platform has been configured, its user is unknown and the answer is an error. Even
    // an empty configuration is enough, and the device's id then serves as the user's.
    EXPECT_THAT(next(), ElementsAre("2", "10", "", "error"));
    ShareKit::setPlatformConfig(facebook, keys);
    ShareKit::getUserInfo(facebook, answer);
    EXPECT_THAT(next(), ElementsAre("1", "10", exthelper::getImei(), ""));

    engine::Dictionary content;
    content.set("content", "Ahoi");
    ShareKit::showShareMenu(content, answer);
    EXPECT_THAT(next(), ElementsAre("1", "0", "", ""));
    EXPECT_EQ(toldTo("xdg-open"), "mailto:?subject=&body=Ahoi\n");
}

TEST_F(JavaSideTest, TellsWhereNoProgramOpensAnAddress)
{
    // From here on the script fails and writes nothing down, so each way of opening an address has
    // to give -2.
    writeTool("xdg-open", "exit 3");
    EXPECT_EQ(exthelper::SendEmail("", "help@example.org", "", "", ""), -2);
    EXPECT_EQ(exthelper::send_telephone_message("Ahoi"), -2);
    EXPECT_EQ(exthelper::OpenURL("https://example.org"), -2);
    engine::Dictionary content;
    // sharing "Ahoi" succeeds, as the text is copied for the player
    for (auto [text, outcome] : { std::pair("", ShareKit::Failure), { "Ahoi", ShareKit::Success } }) {
        int shared = 0;
        content.set("content", text);
        ShareKit::showShareMenu(content, [&](int state, int, engine::Dictionary*, engine::Dictionary*) { shared = state; });
        engine::runHandedOverCalls();
        EXPECT_EQ(shared, outcome) << text;
    }
    // Puts the usual script back, as all tests share the folder and toldTo() would find nothing
    // otherwise.
    writeTool("xdg-open", writeDown);
}

TEST_F(JavaSideTest, JavaOpensTheLoadingScreen)
{
    useBuiltAssets();
    openHiddenWindow({ 640, 960 }); // never closed, since the graphics driver leaks memory when the last window closes
    EXPECT_TRUE(callJava(activity, "loadGame"));
    engine::Director& director = engine::Director::instance();
    // A step without any time is enough to make the new scene the running one.
    director.step(0);
    ASSERT_TRUE(director.getRunningScene());
    EXPECT_TRUE(engine::as<LoadResourceScene>(director.getRunningScene()->getChildren().front()));
    director.end();
}

TEST_F(JavaSideTest, ExitEndsTheGameButNotTheProcess)
{
    openHiddenWindow({ 640, 960 });
    // Leaves the game as soon as it has started, through whichever function the test has put into
    // the member exit. Inside the class that name hides the C function, which would end the whole
    // process.
    struct Game : engine::Application {
        bool applicationDidFinishLaunching() override
        {
            exit();
            return true;
        }
        void (*exit)();
    };
    for (auto exit : { &User::exit, &exthelper::anySwitchAccount, &exthelper::anySDKupdate, &exthelper::anyYYHClose }) {
        Game game;
        // Has to be set before run(), which calls it during the start.
        game.exit = exit;
        EXPECT_EQ(game.run("exit", 64, 64), 0);
    }
}

TEST_F(JavaSideTest, EveryOtherMethodIsThere)
{
    for (auto call : { &exthelper::setQikuServer, &exthelper::setQikuChannel, &exthelper::setQikuRegion, &exthelper::QikuRegister,
             &exthelper::QikuLogin })
        EXPECT_EQ(call(strange), 1);
    EXPECT_EQ(exthelper::QikuCharge(5), 1);
    EXPECT_EQ(exthelper::setPlayerID(5), 1);
    EXPECT_EQ(exthelper::setEditorPos(1, 2, 3, 4), 1);
    EXPECT_EQ(exthelper::saveCertifyInfo("id", "server", 5), 1);
    for (const char* method : { "Login", "Logout", "enterSDKUserCenter", "guideFinished", "loginSuccess", "OnInitComplate" })
        EXPECT_TRUE(callJava(activity, method)) << method;
    EXPECT_TRUE(callJava(activity, "onLogin", strange));
    EXPECT_FALSE(User::isAppsflyerPlayer());
    EXPECT_FALSE(KamcordTools::isRecording());
    for (auto call : { &KamcordTools::openVideoShared, &KamcordTools::videoRecordStart }) {
        call();
        // There is nothing to record with, so both calls tell the player so. Reading the notice in
        // each round makes sure that the second isn't mistaken for the first.
        EXPECT_THAT(toldTo("notify-send"), HasSubstr("no video recorder"));
    }
    KamcordTools::videoRecordPause();
    KamcordTools::videoRecordResume();
    KamcordTools::videoRecordStop();
    // The text is Chinese for "not found". None of the calls above may have logged it.
    EXPECT_EQ(log.count("未找到"), 0);
}

TEST_F(JavaSideTest, AMissingOrFailingMethodGivesNothing)
{
    EXPECT_FALSE(callJava("com/dravonix/marivo/Absent", "exit"));
    // The method is looked up by its name together with the types of the arguments, so an exit
    // that takes a number doesn't exist. Neither of the two missing ones writes to the log.
    EXPECT_FALSE(callJava(activity, "exit", 5));
    EXPECT_TRUE(log.lines.empty());
    // This method exists but throws, as the text is no number. The exception ends at the call: it
    // is logged with the class and method, and the result counts as false.
    EXPECT_FALSE(callJava<int>("java/lang/Integer", "parseInt", strange));
    EXPECT_EQ(log.count("java/lang/Integer.parseInt failed: java.lang.NumberFormatException"), 1);
    // Java has a max for each type of number, so these two work only if the types of the arguments
    // and of the result pick the right one.
    EXPECT_EQ(callJava<double>("java/lang/Math", "max", 1.5, 2.5), 2.5);
    EXPECT_EQ(callJava<float>("java/lang/Math", "max", 1.5f, 2.5f), 2.5f);
}
