/*
 * Brings the download folder up to date with an update service and tells listeners how it goes.
 * The host is looked up in a worker; ask() and answered() then run on the main thread and lead to
 * checkAndDownLoadFilesIfNeeded(), which compares the service's list with m_record. A thread
 * running work() fetches what differs: first the list alone, then, after a new check, the files it
 * names. The thread gets its own items and reports through runOnMainThread(), so m_record and
 * m_downloadList are changed on the main thread only.
 */
#include "game/core/MyDownloadManager.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/ZOrder.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Worker.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/draw/TextureCache.h"
#include "engine/file/Files.h"
#include "engine/file/PropertyList.h"
#include "engine/file/Settings.h"
#include "extHelper/exthelper.h"
#include "game/core/BuildSettings.h"
#include "game/core/FileDownload.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"

#include <algorithm>
#include <filesystem>

using namespace engine;

namespace {

constexpr const char* listId = "download_item_total_info";
constexpr const char* listFile = "downloadItemTotalInfo.plist";
constexpr const char* recordFile = "downloadedItemInfo.plist";
constexpr const char* clientUpdateFile = "clientUpdateInfo.plist";
constexpr const char* versionKey = "theClientVersionNumberKey";
// A long long can hold the sum of more than nine million files of this size.
constexpr double largestFile = 1e12; // in bytes; a limit that keeps the sum of all sizes from overflowing
constexpr int attempts = 3;
// An MD5 digest has 16 bytes, each written as two hex digits.
constexpr std::size_t digestLength = 32;

// Encodes a file's name, with its folders, as the end of a URL.
std::string inAddress(const std::string& name)
{
    // The encoded form "img%2Fa+b.png" becomes "img/a%20b.png": folders stay folders, and a plus
    // would not mean a space in a path.
    return str_kit::replace(str_kit::replace(client::urlEncode(name), "%2F", "/"), "+", "%20");
}

} // namespace

MyDownloadManager* MyDownloadManager::sharedDownloadManager()
{
    static auto manager = make<MyDownloadManager>(); // destroyed at the program's end, so that the download thread stops
    return manager.get();
}

MyDownloadManager::MyDownloadManager()
    : m_storage(myGetTheDownloadStroragePathWithVersion(Global::Version))
    , m_defaultUrl(BuildSettings::get("downloadAddress"))
{
    logInfo(" 下载地址为:%s", Global::clientResourceVersion.c_str());
    // Set before the sheets are reloaded, so that the reload can already find downloaded files.
    FileLookupHook::hook = this;
    // What the loading screen and a bulletin have shown so far was still packaged.
    TextureCache::instance().clear();
    SpriteFrameCache::instance().reloadSheets();
    std::string network;
    exthelper::getMobileNetState(network);
    // Any answer but "mobile", even an empty one, counts as Wifi, where downloads start without a
    // question.
    myNetworkStatusChanged(network == "mobile" ? Mobile : Wifi);
    checkAndDeleteTheDownloadedFileFolderIfNeeded();
    m_record = readRecord();
}

MyDownloadManager::~MyDownloadManager()
{
    // Set before join(), which would otherwise wait until the thread has worked through its whole
    // list.
    m_stopping = true;
    if (m_worker.joinable())
        m_worker.join();
    if (FileLookupHook::hook == this)
        FileLookupHook::hook = nullptr;
}

void MyDownloadManager::tell(Event event) { Global::globalListenerList->changeOnMainThread(this, event); }

std::string MyDownloadManager::myGetTheDownloadStroragePathWithVersion(int version)
{
    // Version 12 gives "downloadedRes_12", version 0 gives "downloadedRes".
    std::string folder = version > 0 ? "downloadedRes_" + std::to_string(version) : "downloadedRes";
    return Files::instance().getWritablePath() + folder + "/";
}

// A new client version deletes what the former version has downloaded.
void MyDownloadManager::checkAndDeleteTheDownloadedFileFolderIfNeeded()
{
    Settings& settings = Settings::instance();
    int former = settings.getInteger(versionKey);
    if (former == Global::Version)
        return;
    logInfo(" theClientVersionNumber不等于curVersionNumber");
    myDeleteTheDownloadedFileFolder(former);
    // Stored after the deletion, so that a start cut short in between deletes again next time.
    settings.setInteger(versionKey, Global::Version);
    settings.flush();
}

void MyDownloadManager::myDeleteTheDownloadedFileFolder(int version)
{
    std::string folder = myGetTheDownloadStroragePathWithVersion(version);
    if (std::filesystem::exists(folder))
        remove_dir(folder);
}

// Removes the two lists but not the downloaded files. m_record keeps its entries until
// myClearTheData() reads it anew; from then on the files count as out of date.
void MyDownloadManager::myDeleteTheDownloadedFileInfo() const
{
    std::error_code error; // ignored, as the files may be missing
    for (const char* name : { recordFile, listFile })
        std::filesystem::remove(assetsPath() + name, error);
}

void MyDownloadManager::myClearTheData()
{
    m_downloadList.clear();
    m_record = readRecord();
}

// Never returns null: a missing or unreadable list gives an empty dictionary, so callers need no
// check.
Ref<Dictionary> MyDownloadManager::readList(const std::string& name) const
{
    std::string path = assetsPath() + name;
    Ref<Dictionary> list = std::filesystem::exists(path) ? PropertyList::readDictionary(path) : nullptr;
    return list ? list : make<Dictionary>();
}

// Reads which files have been downloaded. Leaves out missing and damaged ones, so that they are downloaded again. The
// update service's list is always kept: the game has changed it since the download, so its digest no longer fits.
Ref<Dictionary> MyDownloadManager::readRecord() const
{
    Ref<Dictionary> record = readList(recordFile);
    // Reads each recorded file in full for its digest, so this takes longer the more has been
    // downloaded.
    std::erase_if(record->entries, [this](const auto& entry) {
        const auto& [id, value] = entry;
        auto* item = as<Dictionary>(value);
        return id != listId && (!item || myGetMd5StringOfFile(assetsPath() + item->text("file_name")) != client::strlwr(item->text("md5")));
    });
    return record;
}

std::string MyDownloadManager::myGetTheLocalDownloadFileInfoVersion() const
{
    Ref<Dictionary> list = readList(listFile);
    auto* own = list->get<Dictionary>(listId);
    return own ? own->text("version", "1.0") : "1.0";
}

void MyDownloadManager::myGetTheDownloadInfoFromServer()
{
    static auto* worker = new Worker; // never deleted, since the process may end during a lookup
    // Where no name server answers, this takes some 20 s, in which the screen would stand still.
    worker->add([host = BuildSettings::get("updateHost"), ask = Callback<std::string>(this, &MyDownloadManager::ask)]() mutable {
        // ask() uses game state and therefore runs on the main thread again, once the lookup is
        // over.
        runOnMainThread([ask = std::move(ask), address = myGetIPAddressWithDomainName(host)] { ask(address); });
    });
}

void MyDownloadManager::ask(std::string address)
{
    // A failed lookup gives an empty address.
    if (address.empty())
        address = BuildSettings::get("updateFallbackAddress");
    std::string url = "http://" + address + ":" + std::to_string(BuildSettings::getNumber("updatePort", 8170)) + "/";
    std::string body = "port=1&version=" + Global::clientResourceVersion + "&res_version=" + myGetTheLocalDownloadFileInfoVersion();
    logInfo(" msg=%s", body.c_str());
    client::http::NBPost(url, body, { this, &MyDownloadManager::answered });
}

void MyDownloadManager::answered(const HttpResponse& response)
{
    // A failed response gives an empty buffer. The fields have to be read in the order of the
    // names bound below, and an answer that is too short shows in hasFailed().
    client::IoBuffer answer(response.succeeded ? std::string_view(response.body) : std::string_view());
    std::string fields[6];
    if (response.succeeded)
        for (std::string& field : fields)
            field = answer.readUtf();
    const auto& [version, md5, size, listUrl, defaultUrl, mandatory] = fields;
    // The digest is "0" if the service knows nothing. If it is no digest at all, another server has answered, such as that
    // of a hotel, which sends its login page.
    if (!response.succeeded || answer.hasFailed() || md5.size() != digestLength) {
        askAgain();
        return;
    }
    m_mandatory = std::atoi(mandatory.c_str()) != 0;
    m_defaultUrl = defaultUrl;
    mySetDownloadInfoDict(version, md5, size, listUrl + "/");
    checkAndDownLoadFilesIfNeeded(true);
}

// Nothing is retried by itself: the button starts over with the lookup of the host.
void MyDownloadManager::askAgain()
{
    DialogButton again { Global::translate("reConnect"), { this, &MyDownloadManager::myGetTheDownloadInfoFromServer }, nullptr };
    auto dialog = PromptDialogLayer::create({}, Global::translate("getDownloadInfoFail"), again);
    dialog->showSingleButton();
    dialog->setSingleClickable(false);
    dialog->show(ZOrder::panes);
}

void MyDownloadManager::mySetDownloadInfoDict(
    const std::string& version, const std::string& md5, const std::string& size, const std::string& url)
{
    Ref<Dictionary> list = readList(listFile);
    auto* own = list->get<Dictionary>(listId);
    // With the same version the full list stays. If 1.5 follows 1.4, a list with the single entry
    // for itself replaces it, so the next check fetches only the new list.
    if (own && own->text("version") == version)
        return;
    auto entry = make<Dictionary>();
    const std::pair<const char*, std::string> fields[] = { { "id", listId }, { "file_name", listFile }, { "version", version },
        { "md5", client::strlwr(md5) }, { "size", size }, { "download_url", url }, { "order", "0" } };
    for (const auto& [key, value] : fields)
        entry->set(key, value);
    list = make<Dictionary>();
    list->set(listId, entry);
    PropertyList::write(assetsPath() + listFile, *list);
}

std::vector<MyDownloadManager::Item> MyDownloadManager::sortedItems() const
{
    std::vector<Item> items;
    Ref<Dictionary> list = readList(listFile);
    for (const auto& [id, value] : list->entries) {
        auto* entry = as<Dictionary>(value);
        if (!entry)
            continue;
        double size = entry->number("size");
        // Written as a negation, so that a size that is not a number is refused too.
        if (!(size >= 0 && size <= largestFile)) {
            logError("the update service offers a file of an impossible size: %s", id.c_str());
            continue;
        }
        std::string url = entry->text("download_url");
        Item item { id, entry->text("file_name"), client::strlwr(entry->text("md5")), url.empty() ? m_defaultUrl : url,
            static_cast<long long>(size), entry->number("order"), Ref<Dictionary>(entry) };
        if (!client::staysInFolder(item.fileName)) {
            logError("the update service offers a file outside the downloads: %s", item.fileName.c_str());
            continue;
        }
        if (item.fileName == clientUpdateFile)
            item.order = 0.1; // downloaded second, after the service's list
        items.push_back(std::move(item));
    }
    // Stable, so files with equal order keep the dictionary's sequence.
    std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) { return a.order < b.order; });
    return items;
}

// Looks at the record and not at the file, whose digest readRecord() has checked. An item without
// a digest never counts as up to date.
bool MyDownloadManager::isUpToDate(const Item& item) const
{
    auto* known = m_record->get<Dictionary>(item.id);
    return known && item.md5 != "" && client::strlwr(known->text("md5")) == item.md5;
}

void MyDownloadManager::checkAndDownLoadFilesIfNeeded(bool asks)
{
    // The thread stays joinable until workerEnded() has joined it, even if its work is done.
    if (m_worker.joinable()) { // the download thread stops, and workerEnded() calls this again
        m_startsAgain = true;
        m_stopping = true;
        return;
    }
    m_downloadList.clear();
    m_totalBytes = 0;
    m_downloadedBytes = m_startedBytes = 0;
    m_clientOutdated = false;
    bool listFirst = false; // whether the update service's list itself is out of date
    for (const Item& item : sortedItems()) {
        bool upToDate = isUpToDate(item);
        // Once this file is present and current, the listeners hear ClientOutdated and no further
        // file is fetched.
        if (item.fileName == clientUpdateFile && upToDate) {
            checkAndShowTheClientNeedUpdateViewIfNeeded();
            return;
        }
        if (upToDate)
            continue;
        listFirst = listFirst || item.id == listId;
        m_totalBytes += item.size;
        m_downloadList.push_back(item);
    }
    if (m_downloadList.empty()) {
        tell(NothingToDo);
    } else if (listFirst) {
        // No question and no Downloading event here: which other files are needed, and their
        // sizes, is known only from the new list.
        startDownLoadingFileUsingNewThread();
    } else if (asks && m_networkState != Wifi) {
        // m_downloadList stays filled meanwhile, so startDownLoadingFileUsingNewThread() can go on
        // from here.
        tell(m_mandatory ? AskToDownloadAll : AskToDownload);
    } else {
        startDownLoadingFileUsingNewThread();
        tell(Downloading);
    }
}

void MyDownloadManager::startDownLoadingFileUsingNewThread()
{
    if (m_worker.joinable())
        return;
    m_stopping = false;
    // The items move into the thread and leave m_downloadList empty. Files added later wait there
    // for the next thread.
    m_worker = std::thread(&MyDownloadManager::work, this, std::exchange(m_downloadList, {}));
}

void MyDownloadManager::downLoadFileUsingNewThreadWithDownloadURL_fileName(const std::string& url, const std::string& fileName)
{
    Item item;
    item.fileName = fileName;
    item.url = url;
    m_downloadList.push_back(item);
    startDownLoadingFileUsingNewThread(); // if the thread is busy, workerEnded() starts it again for this file
}

void MyDownloadManager::work(std::vector<Item> items)
{
    for (const Item& item : items) {
        // Counted before the first attempt, so the sum includes the file being fetched now.
        m_startedBytes += item.size;
        bool done = false, hasRoom = true;
        for (int attempt = 0; attempt < attempts && !done && hasRoom && !m_stopping; ++attempt) {
            done = download(item, hasRoom);
            // Waits in steps of 50 ms, so that a stop is noticed soon; a delay of 2000 would take
            // 40 steps. A full disk ends the attempts without a wait.
            for (int waited = 0; !done && hasRoom && waited < retryDelay && !m_stopping; waited += 50)
                std::this_thread::sleep_for(std::chrono::milliseconds(50));
        }
        if (m_stopping)
            break;
        if (!done)
            continue; // the game tries this file again at its next start
        runOnMainThread([done = Callback<const Item&>(this, &MyDownloadManager::itemDone), item] { done(item); });
        // The remaining items depend on these two: a new list replaces them, and an outdated
        // client does not need them.
        if (item.id == listId || item.fileName == clientUpdateFile)
            break;
    }
    // Posted last, since workerEnded() reads m_startsAgain and m_clientOutdated, which itemDone()
    // may set.
    runOnMainThread(Callback<>(this, &MyDownloadManager::workerEnded));
}

bool MyDownloadManager::download(const Item& item, bool& hasRoom)
{
    FileDownload file;
    file.url = item.url + "/" + inAddress(item.fileName);
    file.path = assetsPath() + item.fileName;
    file.md5 = item.md5;
    file.silenceLimit = silenceLimit;
    long long received = 0;
    file.received = [&](std::size_t bytes) {
        received += static_cast<long long>(bytes);
        m_downloadedBytes += static_cast<long long>(bytes);
    };
    // Lets a stop end the transfer itself, not just the wait between attempts.
    file.cancelled = &m_stopping;
    bool done = file.run();
    // If 300 bytes arrive before a failure, 300 are taken off again, so that the next attempt does
    // not count them twice.
    if (!done)
        m_downloadedBytes -= received;
    hasRoom = !file.isDiskFull();
    return done;
}

void MyDownloadManager::itemDone(const Item& item)
{
    TextureCache::instance().remove(item.fileName); // the old picture, so that the new one is loaded
    // A file requested by URL and name has no entry and stays out of the record.
    if (!item.entry)
        return;
    if (item.id == listId) {
        m_startsAgain = true;
        Ref<Dictionary> list = readList(listFile);
        // The download has overwritten the file that held the list's own entry. It is put back
        // because the next request takes the version from it.
        list->set(listId, item.entry);
        if (!PropertyList::write(assetsPath() + listFile, *list)) // the next start replaces this list, so it must fetch it anew
            return;
    }
    m_record->set(item.id, item.entry);
    // Written after each file, so that an interruption costs only the files not yet done.
    PropertyList::write(assetsPath() + recordFile, *m_record);
    if (item.fileName == clientUpdateFile)
        checkAndShowTheClientNeedUpdateViewIfNeeded();
}

void MyDownloadManager::workerEnded()
{
    // Has to come first: the calls below start a new thread only if this one is no longer
    // joinable.
    m_worker.join();
    if (std::exchange(m_startsAgain, false)) {
        checkAndDownLoadFilesIfNeeded(true);
    } else if (m_clientOutdated) {
        return;
    } else if (!m_downloadList.empty()) {
        startDownLoadingFileUsingNewThread();
    } else {
        // Done before Finished is told, so that listeners already find the new sheets.
        SpriteFrameCache::instance().reloadSheets();
        tell(Finished);
    }
}

void MyDownloadManager::checkAndShowTheClientNeedUpdateViewIfNeeded()
{
    // Keeps workerEnded() from fetching more files or telling Finished after this event.
    m_clientOutdated = true;
    m_clientUpdateInfo = readList(clientUpdateFile);
    tell(ClientOutdated);
}
