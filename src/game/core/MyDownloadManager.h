#pragma once

#include "engine/base/Values.h"
#include "engine/file/FileLookupHook.h"
#include "engine/net/HttpClient.h"
#include "game/core/DownloadUtilities.h"

#include <atomic>
#include <optional>
#include <string>
#include <thread>
#include <vector>

// Keeps the game's files up to date without a new package: asks the update service what changed, fetches
// it on a worker into a folder of this client version, and tells the loading screen how far it is. The
// downloaded files win over the packaged ones.
//
// The main thread owns everything here. The worker gets a copy of its list and reports each file back.
class MyDownloadManager : public engine::Object, public engine::FileLookupHook, public DownloadUtilities {
public:
    // Fired on the global event bus.
    enum Event {
        Downloading = 1308,
        Finished = 1309,
        NothingToDo = 1310,
        ClientOutdated = 1312,
        AskToDownload = 1313,
        AskToDownloadAll = 1314
    };
    enum NetworkState { Wifi = 1, Mobile = 2 };

    static MyDownloadManager* sharedDownloadManager();
    MyDownloadManager();
    ~MyDownloadManager() override;

    void myGetTheDownloadInfoFromServer();
    // Compares the service's list with what is here. On a mobile network the player can be asked first.
    void checkAndDownLoadFilesIfNeeded(bool asks);
    // What the last comparison found.
    void startDownLoadingFileUsingNewThread();
    // Fetches a file that is in no list, from the address of its folder.
    void downLoadFileUsingNewThreadWithDownloadURL_fileName(const std::string& url, const std::string& fileName);

    double getTotalBytes() const { return static_cast<double>(m_totalBytes); }
    double getDownloadedBytes() const { return static_cast<double>(std::min(m_downloadedBytes.load(), m_startedBytes.load())); }
    const engine::Dictionary* getClientUpdateInfo() const { return m_clientUpdateInfo.get(); }
    std::string myGetTheLocalDownloadFileInfoVersion() const;
    void myNetworkStatusChanged(int state) { m_networkState = state; }

    // Ends in "/".
    std::string downloadStoragePath() override { return m_storage; }
    static std::string myGetTheDownloadStroragePathWithVersion(int version);
    // What that version has downloaded.
    static void myDeleteTheDownloadedFileFolder(int version);
    // Forgets on the disk what has been downloaded, so that the next start fetches it all anew...
    void myDeleteTheDownloadedFileInfo() const;
    // ... or reads from the disk again what that is.
    void myClearTheData();

    // Tests don't want to wait.
    int retryDelay = 10000; // milliseconds between attempts
    int silenceLimit = 30; // seconds

private:
    struct Item {
        std::string id;
        std::string fileName;
        std::optional<std::string> md5; // of a file in a list; one that is empty never passes
        std::string url;
        long long size = 0;
        double order = 0;
        engine::Ref<engine::Dictionary> entry;
    };

    void answered(const engine::HttpResponse& response);
    void askAgain();
    void checkAndDeleteTheDownloadedFileFolderIfNeeded();
    void mySetDownloadInfoDict(const std::string& version, const std::string& md5, const std::string& size, const std::string& url);
    void checkAndShowTheClientNeedUpdateViewIfNeeded();
    std::string assetsPath() const { return m_storage + "assets/"; }
    engine::Ref<engine::Dictionary> readList(const std::string& name) const;
    engine::Ref<engine::Dictionary> readRecord() const;
    std::vector<Item> sortedItems() const;
    bool isUpToDate(const Item& item) const;
    void tell(Event event);

    // On the worker
    void work(std::vector<Item> items);
    bool download(const Item& item);
    // What the worker reports
    void itemDone(const Item& item);
    void workerEnded();

    std::string m_storage;
    std::string m_defaultUrl;
    engine::Ref<engine::Dictionary> m_record; // of every file that has been downloaded and checked
    engine::Ref<engine::Dictionary> m_clientUpdateInfo;
    std::vector<Item> m_downloadList;
    long long m_totalBytes = 0;
    int m_networkState = Wifi;
    bool m_mandatory = false;
    bool m_startsAgain = false; // there is a newer list
    bool m_clientOutdated = false;

    std::thread m_worker;
    std::atomic<bool> m_stopping { false };
    std::atomic<long long> m_downloadedBytes { 0 };
    std::atomic<long long> m_startedBytes { 0 }; // of the files that have been begun
};
