/*
 * Fetches a URL into a ".part" file with libcurl, compares its MD5 digest and renames it to the
 * final path. run() drives the steps, and fetch() blocks its thread until the transfer ends.
 * Meanwhile libcurl calls the two callbacks, which store the data, report progress and watch the
 * cancel flag.
 */
#include "game/core/FileDownload.h"

#include "engine/base/Log.h"
#include "game/core/DownloadUtilities.h"

#include <curl/curl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <memory>

using engine::logError;
using engine::logInfo;

namespace {

// What writeReceived needs for one transfer. It owns nothing and lives on fetch's stack until
// curl_easy_perform returns.
struct Target {
    std::FILE* file;
    const FileDownload* download;
};

std::size_t writeReceived(char* bytes, std::size_t size, std::size_t count, void* data)
{
    auto* target = static_cast<Target*>(data);
    // Returning fewer bytes than were handed over makes libcurl stop with CURLE_WRITE_ERROR, which
    // fetch() takes as a full disk.
    std::size_t written = std::fwrite(bytes, 1, size * count, target->file);
    // Passes the size of this piece, not the total so far.
    if (target->download->received)
        target->download->received(written);
    return written;
}

int stopWhenCancelled(void* data, curl_off_t, curl_off_t, curl_off_t, curl_off_t)
{
    // A nonzero result aborts the transfer. The flag is atomic, so another thread may set it; a
    // null pointer means that the download can't be cancelled.
    const auto* cancelled = static_cast<const FileDownload*>(data)->cancelled;
    return cancelled && *cancelled;
}

} // namespace

bool FileDownload::fetch(const std::string& target)
{
    std::unique_ptr<CURL, decltype(&curl_easy_cleanup)> curl(curl_easy_init(), curl_easy_cleanup);
    std::unique_ptr<std::FILE, int (*)(std::FILE*)> file(std::fopen(target.c_str(), "wb"), std::fclose);
    if (!curl || !file) {
        m_isDiskFull = !file && (errno == ENOSPC || errno == ENOENT); // the latter if there was no room for its folder
        logError(curl ? "can not create file %s" : "can not init curl for %s", target.c_str());
        return false;
    }
    Target sink { file.get(), this };
    curl_easy_setopt(curl.get(), CURLOPT_URL, url.c_str());
    curl_easy_setopt(curl.get(), CURLOPT_PROTOCOLS_STR, "http,https");
    if (url.starts_with("http://127.")) // a proxy that the environment names can't reach servers on this device
        curl_easy_setopt(curl.get(), CURLOPT_PROXY, "");
    // Without this, the page that a server sends with a status such as 404 would be stored as the
    // file.
    curl_easy_setopt(curl.get(), CURLOPT_FAILONERROR, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_QUICK_EXIT, 1L); // ends without waiting for a name lookup
    curl_easy_setopt(curl.get(), CURLOPT_CONNECTTIMEOUT, static_cast<long>(silenceLimit));
    // Fewer than 1 byte a second throughout silenceLimit seconds counts as silence; a slow but
    // steady download may take as long as it needs.
    curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_LIMIT, 1L);
    curl_easy_setopt(curl.get(), CURLOPT_LOW_SPEED_TIME, static_cast<long>(silenceLimit));
    curl_easy_setopt(curl.get(), CURLOPT_WRITEFUNCTION, writeReceived);
    curl_easy_setopt(curl.get(), CURLOPT_WRITEDATA, &sink);
    // libcurl calls the progress function only if this is 0, so cancelling depends on it.
    curl_easy_setopt(curl.get(), CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(curl.get(), CURLOPT_XFERINFOFUNCTION, stopWhenCancelled);
    curl_easy_setopt(curl.get(), CURLOPT_XFERINFODATA, this);
    CURLcode result = curl_easy_perform(curl.get());
    if (result != CURLE_OK)
        logError("error when download package: %s: %s", url.c_str(), curl_easy_strerror(result));
    // Buffered bytes may fail to reach the disk only now. They are flushed first, since fsync sees
    // just what the system has received, and both happen before run() renames the file.
    m_isDiskFull = result == CURLE_WRITE_ERROR || (result == CURLE_OK && (std::fflush(file.get()) != 0 || fsync(fileno(file.get())) != 0));
    return result == CURLE_OK && !m_isDiskFull;
}

bool FileDownload::isSound(const std::string& file) const
{
    std::string digest = md5 ? DownloadUtilities::myGetMd5StringOfFile(file) : "";
    if (!md5 || digest == *md5)
        return true;
    logError("download file content is invalid:%s,theOrigMd5String=%s,theDownloadedFileMd5String=%s", path.c_str(), md5->c_str(),
        digest.c_str());
    return false;
}

bool FileDownload::run()
{
    DownloadUtilities::create_multi_dir(path);
    // In the same folder as the target, so that the rename stays within one file system and the
    // final path doesn't show a half-written file.
    std::string beside = path + ".part";
    std::error_code error;
    // The digest is read only after fetch() has returned and thereby closed the file.
    if (!fetch(beside) || !isSound(beside)) {
        std::filesystem::remove(beside, error);
        return false;
    }
    std::filesystem::rename(beside, path, error);
    if (error)
        return false;
    logInfo("finish downloading file %s", path.c_str());
    return true;
}
