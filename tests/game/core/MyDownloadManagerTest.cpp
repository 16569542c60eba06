/*
 * Runs whole updates of the download manager against a practice server on this device, which
 * offers the files of a temporary folder. A test puts files there with serve(), starts an update
 * with a new manager, and pumps the main loop until the expected event comes. It then looks at the
 * counted events, the byte totals and what Files finds. Managers of one test share the storage on
 * the disk, so a second update sees what the first one left.
 */
#include "game/core/MyDownloadManager.h"

#include "animatePacker/AnimatePacker.h"
#include "client/ClientHelpers.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/PropertyList.h"
#include "game/core/BuildSettings.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "server/PracticeServer.h"
#include "server/World.h"
#include "server/net/HttpService.h"
#include "stage/GameStage.h"
#include "stage/Pump.h"
#include "stage/TemporaryFolder.h"

#include <boost/asio/io_context.hpp>
#include <dlfcn.h>
#include <netdb.h>

#include <thread>

using engine::Dictionary;
using engine::Files;
using engine::make;
using engine::Ref;

// This is set before main() runs, hence on the main thread. The lookup below compares its own
// thread with it.
static const std::thread::id mainThread = std::this_thread::get_id();

// The system's lookup. It can take half a minute, so nothing may wait for it on the main thread.
extern "C" int getaddrinfo(const char* name, const char* port, const addrinfo* hints, addrinfo** found)
{
    // This definition hides the system's function of the same name, so calling that by name would
    // end up here again. RTLD_NEXT finds the one behind it, and the static keeps it for later
    // calls.
    static const auto find = reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    EXPECT_NE(std::this_thread::get_id(), mainThread);
    return find(name, port, hints, found);
}

namespace {

class MyDownloadManagerTest : public GameStage {
protected:
    MyDownloadManagerTest()
        : served(folder.path + "served/")
        , server({ .files = served })
    {
        // The settings are written once for each test, so the server has to keep its port when
        // serve() restarts it.
        BuildSettings::set("updateHost", "127.0.0.1");
        BuildSettings::set("updatePort", std::to_string(server.updatePort()));
        BuildSettings::set("downloadAddress", "http://127.0.0.1:" + std::to_string(server.updatePort()) + "/files");
    }

    void serve(const std::string& name, const std::string& content)
    {
        // The server is down while the file is written, so no request can meet half of it.
        server.stop();
        Files::write(served + name, content);
        server.start();
    }
    Ref<MyDownloadManager> makeManager()
    {
        auto manager = make<MyDownloadManager>();
        // Without a pause between attempts, tests with failing downloads stay quick.
        manager->retryDelay = 0;
        return manager;
    }
    // Starts an update as the game does, and waits for this event.
    Ref<MyDownloadManager> updateUntil(int event, int network = MyDownloadManager::Wifi)
    {
        // Otherwise an event of an earlier update would end the wait at once.
        events.clear();
        auto manager = makeManager();
        // The network must be known before the answer comes, because it decides whether the
        // manager downloads at once or asks first.
        manager->myNetworkStatusChanged(network);
        manager->myGetTheDownloadInfoFromServer();
        EXPECT_TRUE(pumpUntil([&] { return countEvents(event) > 0; }));
        return manager;
    }

    // The order of these three matters: the server needs the path, and the path needs the folder.
    // They go in reverse, so the server is gone before its files are.
    TemporaryFolder folder;
    std::string served;
    practice::PracticeServer server;
};

TEST_F(MyDownloadManagerTest, FetchesWhatChangedAndNothingElse)
{
    // The space, the accent, the ampersand and the percent sign must survive both the list of
    // files and the address of the download.
    serve("a notice/é & 100%.txt", "first");
    serve("config/prices.txt", "old prices");
    updateUntil(MyDownloadManager::Finished);
    EXPECT_EQ(countEvents(MyDownloadManager::Downloading), 1);
    EXPECT_EQ(countEvents(DataAccessAtReturnHandle::eventEnded), 0); // downloads don't turn the busy ring
    // A new manager has no memory of the first update, so it must learn from the disk that both
    // files are up to date.
    EXPECT_EQ(updateUntil(MyDownloadManager::NothingToDo)->getTotalBytes(), 0);

    serve("config/prices.txt", "new prices!");
    auto manager = updateUntil(MyDownloadManager::Finished);
    // "new prices!" has 11 bytes, so the unchanged notice isn't part of the total.
    EXPECT_EQ(manager->getTotalBytes(), 11);
    // the downloaded file takes precedence over the packaged one
    EXPECT_EQ(Files::instance().read("config/prices.txt"), "new prices!");
    EXPECT_EQ(Files::instance().read("a notice/é & 100%.txt"), "first");
}

TEST_F(MyDownloadManagerTest, AnUpdateMayBringOneFileOfASheetOrAnAnimation)
{
    auto& sheets = engine::SpriteFrameCache::instance();
    sheets.addSheet("common.plist");
    const std::string list = "UIResource/public/common.plist"; // drawn with pictures of any size, once it names none
    serve(list, str_kit::replace(*Files::instance().read(list), "<key>size</key>", "<key>none</key>"));
    for (int width : { 8, 16 }) { // the first round replaces the packaged picture, the second one the downloaded picture
        engine::Image::filled(width, 8, 0, 0, 0, 255).save(folder.path + "new.png");
        serve("UIResource/public/common.png", *Files::instance().read(folder.path + "new.png"));
        updateUntil(MyDownloadManager::Finished);
        EXPECT_EQ(sheets.get("ty_38.png")->getTexture()->getWidth(), width);
    }
    engine::TextureCache::instance().clear();
    sheets.reloadSheets(); // as the next start does while a bulletin is shown, before the downloads are known
    // The packaged picture is wider than both pictures served above, so a width over 16 shows that
    // the download isn't used yet.
    EXPECT_GT(sheets.get("ty_38.png")->getTexture()->getWidth(), 16);
    // Making a manager is enough to bring the downloaded picture back. No update is started, and
    // the manager itself isn't kept.
    makeManager();
    EXPECT_EQ(sheets.get("ty_38.png")->getTexture()->getWidth(), 16);
    const std::string animation = "UIResource/public/lighthouse.xml";
    serve(animation, *Files::instance().read(animation)); // only the animation's file is downloaded, not its sprite sheet
    updateUntil(MyDownloadManager::Finished);
    auto* packer = Singleton<AnimatePacker>::getInstance();
    packer->loadAnimations(animation);
    // The duration shows that the animation has its frames, though its sprite sheet comes from
    // another place than its file.
    EXPECT_GT(engine::as<engine::IntervalAction>(packer->getAnimate("lighthouse"))->getDuration(), 1);
    packer->freeAnimations(animation);
    // The caches are shared by the whole program, and later tests must not get the pictures of
    // this one.
    engine::TextureCache::instance().clear();
    sheets.clear();
}

TEST_F(MyDownloadManagerTest, FetchesSingleFilesOneAfterTheOther)
{
    serve("a.txt", "a");
    serve("b.txt", "b");
    setenv("http_proxy", "http://127.0.0.1:1", 1); // which servers on this device are asked without
    auto manager = makeManager();
    // The second file is asked for without waiting for the first. The test waits for one Finished
    // event and then reads both files, so that event must not come while one is still under way.
    for (const char* name : { "a.txt", "b.txt" })
        manager->downLoadFileUsingNewThreadWithDownloadURL_fileName(BuildSettings::get("downloadAddress"), name);
    ASSERT_TRUE(pumpUntil([&] { return countEvents(MyDownloadManager::Finished) > 0; }));
    unsetenv("http_proxy");
    EXPECT_EQ(Files::instance().read("a.txt").value_or("") + Files::instance().read("b.txt").value_or(""), "ab");
}

TEST_F(MyDownloadManagerTest, FetchesEverythingAnewOnceItsRecordIsGone)
{
    serve("notice.txt", "news");
    auto manager = updateUntil(MyDownloadManager::Finished);
    manager->myDeleteTheDownloadedFileInfo();
    // The same manager is used again, so what it holds in memory has to go as well as its record
    // on the disk.
    manager->myClearTheData();
    events.clear();
    manager->myGetTheDownloadInfoFromServer();
    ASSERT_TRUE(pumpUntil([&] { return countEvents(MyDownloadManager::Finished) > 0; }));
    // These are the four bytes of "news", fetched a second time although nothing changed on the
    // server.
    EXPECT_EQ(manager->getTotalBytes(), 4);
}

TEST_F(MyDownloadManagerTest, FetchesAnewWhatIsGoneOrDamagedSinceAndNothingElse)
{
    for (const char* name : { "cut.txt", "gone.txt", "whole.txt" })
        serve(name, name);
    const std::string assets = updateUntil(MyDownloadManager::Finished)->downloadStoragePath() + "assets/";
    // Two of the seven bytes are left. The record still lists the file as downloaded, so the
    // manager has to look at the file itself.
    Files::write(assets + "cut.txt", "cu");
    std::filesystem::remove(assets + "gone.txt");
    auto manager = updateUntil(MyDownloadManager::Finished);
    // Each file contains its own name: 7 bytes for cut.txt and 8 for gone.txt make 15. The 9 bytes
    // of whole.txt would show up here if it were fetched too.
    EXPECT_EQ(manager->getTotalBytes(), 15);
    EXPECT_EQ(Files::instance().read("cut.txt").value_or("") + Files::instance().read("gone.txt").value_or(""), "cut.txtgone.txt");
    updateUntil(MyDownloadManager::NothingToDo);
}

TEST_F(MyDownloadManagerTest, DoesntWaitWhereTheDiskIsFullAndFetchesAllOnceThereIsRoom)
{
    for (const char* name : { "a.txt", "b.txt", "c.txt" })
        serve(name, name);
    auto manager = makeManager();
    // On a mobile network the manager stops to ask, which leaves time to prepare the full disk
    // before the download begins.
    manager->myNetworkStatusChanged(MyDownloadManager::Mobile);
    const std::string assets = manager->downloadStoragePath() + "assets/";
    const std::string list = assets + "downloadItemTotalInfo.plist";
    manager->myGetTheDownloadInfoFromServer();
    // The list has to be saved once without trouble. The link that spoils its next saving may come
    // only after that.
    ASSERT_TRUE(pumpUntil([&] { return std::filesystem::exists(list); }));
    for (const std::string& file : { list + ".new", assets + "b.txt.part" })
        std::filesystem::create_symlink("/dev/full", file);
    ASSERT_TRUE(pumpUntil([&] { return countEvents(MyDownloadManager::AskToDownload) > 0; }));
    manager->startDownLoadingFileUsingNewThread();
    ASSERT_TRUE(pumpUntil([&] { return countEvents(MyDownloadManager::Finished) > 0; }));
    EXPECT_FALSE(Files::instance().find("b.txt")); // it was tried only once
    EXPECT_TRUE(Files::instance().find("c.txt"));
    // The test doesn't take the links away itself, so this update has to get past what the failed
    // one left.
    manager = updateUntil(MyDownloadManager::Finished);
    for (const char* name : { "a.txt", "b.txt", "c.txt" })
        EXPECT_EQ(Files::instance().read(name), name);
}

TEST_F(MyDownloadManagerTest, TakesTheLoginPageOfAHotelForNoAnswer)
{
    boost::asio::io_context context;
    practice::World world;
    // This server gives the same page for whatever it is asked. Port 0 lets the system choose a
    // free one, so the setting can be changed only afterwards.
    practice::HttpService hotel(context, 0, world, [](const auto&, const auto&) { return "\r\n\r\n\r\n<html>Please log in.</html>"; });
    std::thread thread([&] { context.run(); });
    BuildSettings::set("updatePort", std::to_string(hotel.port()));
    auto manager = makeManager();
    manager->myGetTheDownloadInfoFromServer();
    EXPECT_TRUE(waitFor(Global::translate("getDownloadInfoFail")));
    // The service keeps waiting for requests, so run() has to be stopped first or join() could
    // wait forever.
    context.stop();
    thread.join();
}

TEST_F(MyDownloadManagerTest, AsksBeforeItUsesAMobileNetwork)
{
    serve("notice.txt", "news");
    // A mandatory update asks with another event than an optional one, and both must come before
    // anything is fetched.
    server.setUpdateMandatory(true);
    updateUntil(MyDownloadManager::AskToDownloadAll, MyDownloadManager::Mobile);
    server.setUpdateMandatory(false);
    auto manager = updateUntil(MyDownloadManager::AskToDownload, MyDownloadManager::Mobile);
    EXPECT_FALSE(Files::instance().find("notice.txt"));
    manager->startDownLoadingFileUsingNewThread();
    ASSERT_TRUE(pumpUntil([&] { return countEvents(MyDownloadManager::Finished) > 0; }));
    EXPECT_TRUE(Files::instance().find("notice.txt"));
}

TEST_F(MyDownloadManagerTest, MayGoWhileItsWorkerHasSomethingToTell)
{
    serve("notice.txt", "news");
    auto manager = updateUntil(MyDownloadManager::AskToDownload, MyDownloadManager::Mobile);
    manager->startDownLoadingFileUsingNewThread();
    manager = nullptr; // the destructor waits for the download thread
    // What the worker left for the main thread is run now, after the manager has gone. It must
    // neither touch the manager nor send its event.
    engine::runHandedOverCalls();
    EXPECT_EQ(countEvents(MyDownloadManager::Finished), 0);
}

TEST_F(MyDownloadManagerTest, TellsThatTheClientItselfIsOutdated)
{
    auto addresses = make<Dictionary>();
    addresses->set("cn", "http://shop.example/marivo");
    Dictionary info;
    info.set("update_address", addresses);
    // This file is offered like the others. Once it is on the disk, the update ends with
    // ClientOutdated in place of Finished.
    serve("clientUpdateInfo.plist", engine::PropertyList::print(info));
    serve("notice.txt", "news");
    // The first round downloads the file. The second one finds it on the disk with nothing left to
    // fetch, and must tell the same.
    for (const char* when : { "with the download", "when it is known" }) {
        SCOPED_TRACE(when);
        auto manager = updateUntil(MyDownloadManager::ClientOutdated);
        EXPECT_EQ(manager->getClientUpdateInfo()->get<Dictionary>("update_address")->text("cn"), "http://shop.example/marivo");
        EXPECT_EQ(countEvents(MyDownloadManager::Finished), 0);
    }
}

TEST_F(MyDownloadManagerTest, TriesAgainAndGoesOnWithoutWhatIsMissingDamagedImpossibleOrOutsideItsFolder)
{
    serve("good.txt", "good");
    serve("damaged.txt", "changed on the way");
    serve("huge.txt", "good");
    auto manager = makeManager();
    // One reply gets lost below, and this keeps the wait for it short.
    manager->silenceLimit = 1;
    Dictionary list;
    // One reply is lost and one is cut short, so good.txt must arrive in spite of failed attempts.
    server.misbehaveOverHttp(practice::Fault::LoseReply);
    server.misbehaveOverHttp(practice::Fault::CutReply);
    // The second name isn't on the server, and the fourth leads out of the download folder.
    for (const char* name : { "good.txt", "clientUpdateInfo.plist", "damaged.txt", "../../../good.txt", "huge.txt" }) {
        auto item = make<Dictionary>();
        item->set("file_name", name);
        // Each item has the digest of "good". The content of damaged.txt doesn't match it, while
        // huge.txt would match and fails by its size alone, which is too large for a 64-bit
        // number.
        item->set("md5", client::md5("good"));
        item->set("order", std::to_string(list.entries.size()));
        item->set("size", std::string_view(name) == "huge.txt" ? "99999999999999999999" : "10");
        list.set(name, item);
    }
    // The list is written straight to the storage, so the server's own list, with its correct
    // digests and sizes, plays no part.
    engine::PropertyList::write(manager->downloadStoragePath() + "assets/downloadItemTotalInfo.plist", list);
    manager->checkAndDownLoadFilesIfNeeded(false);
    ASSERT_TRUE(pumpUntil([&] { return countEvents(MyDownloadManager::Finished) > 0; }));
    EXPECT_EQ(Files::instance().read("good.txt"), "good");
    EXPECT_FALSE(Files::instance().find("damaged.txt"));
    EXPECT_FALSE(std::filesystem::exists(folder.path + "good.txt"));
    EXPECT_FALSE(Files::instance().find("huge.txt"));
    // This is three times 10 bytes, so two of the five items add nothing, among them the one with
    // the impossible size.
    EXPECT_EQ(manager->getTotalBytes(), 30);
    // The listed size of good.txt is 10, but what counts here is the 4 bytes that really came.
    EXPECT_EQ(manager->getDownloadedBytes(), 4); // bytes of failed downloads aren't counted
}

} // namespace
