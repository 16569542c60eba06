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

// Keeps the game's files up to date without a new package: asks the update service what has changed, and downloads it
// into a folder of this client version. Files in there take precedence over packaged ones. The loading screen hears of
// the progress by events.
//
// Everything here belongs to the main thread. The download thread works on a copy of the list and reports each finished
// file.
class MyDownloadManager : public engine::Object, public engine::FileLookupHook, public DownloadUtilities {
public:
    // Events on the global event bus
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
    // Compares the update service's list with the files on the device and downloads what is out of date. With "asks",
    // the player is asked first if the device is on a mobile network.
    void checkAndDownLoadFilesIfNeeded(bool asks);
    // Downloads the files that the last comparison found, on a thread of its own.
    void startDownLoadingFileUsingNewThread();
    // Downloads a file that isn't in the update service's list. The URL is that of the file's folder.
    void downLoadFileUsingNewThreadWithDownloadURL_fileName(const std::string& url, const std::string& fileName);

    double getTotalBytes() const { return static_cast<double>(m_totalBytes); }
    double getDownloadedBytes() const { return static_cast<double>(std::min(m_downloadedBytes.load(), m_startedBytes.load())); }
    const engine::Dictionary* getClientUpdateInfo() const { return m_clientUpdateInfo.get(); }
    std::string myGetTheLocalDownloadFileInfoVersion() const;
    void myNetworkStatusChanged(int state) { m_networkState = state; }

    std::string downloadStoragePath() override { return m_storage; }
    static std::string myGetTheDownloadStroragePathWithVersion(int version);
    static void myDeleteTheDownloadedFileFolder(int version);
    // Deletes the record of finished downloads from the disk, so that the next start downloads everything again.
    void myDeleteTheDownloadedFileInfo() const;
    // Empties the download list and reads the record of finished downloads from the disk again.
    void myClearTheData();

    int retryDelay = 10000; // milliseconds between attempts to download a file
    int silenceLimit = 30; // seconds without new data after which an attempt fails

private:
    struct Item {
        std::string id;
        std::string fileName;
        std::optional<std::string> md5; // missing for a file that isn't in the list, whose content isn't checked
        std::string url;
        long long size = 0;
        double order = 0;
        engine::Ref<engine::Dictionary> entry;
    };

    void ask(std::string address);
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

    // The download thread runs these two functions.
    void work(std::vector<Item> items);
    bool download(const Item& item, bool& hasRoom);
    // Called on the main thread when the download thread has finished a file.
    void itemDone(const Item& item);
    void workerEnded();

    std::string m_storage;
    std::string m_defaultUrl;
    engine::Ref<engine::Dictionary> m_record; // all files that have been downloaded and checked
    engine::Ref<engine::Dictionary> m_clientUpdateInfo;
    std::vector<Item> m_downloadList;
    long long m_totalBytes = 0;
    int m_networkState = Wifi;
    bool m_mandatory = false;
    bool m_startsAgain = false; // compare again when the download thread has ended, since there is a newer list
    bool m_clientOutdated = false;

    std::thread m_worker;
    std::atomic<bool> m_stopping { false };
    std::atomic<long long> m_downloadedBytes { 0 };
    std::atomic<long long> m_startedBytes { 0 }; // total size of the files whose download has begun
};
