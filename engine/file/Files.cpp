/*
 * Finds, reads and writes the program's files. Lookups by name go through locate, which prefers a
 * downloaded file to the packaged one within each search folder; find, read, readVersions and
 * getAssetName build on the place it returns. write fills a neighbouring file and then renames it,
 * and noteWrite keeps the reason of a failure for getWriteFailure. The mutex guards the settings
 * and these reasons, but isn't held while a file is looked up, read or written.
 */
#include "engine/file/Files.h"

#include "engine/base/Log.h"
#include "engine/file/FileLookupHook.h"

#include <fcntl.h>
#include <unistd.h>

#include <cerrno>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <utility>

namespace engine {

namespace fs = std::filesystem;

namespace {

std::string withSlash(std::string folder)
{
    if (!folder.empty() && folder.back() != '/')
        folder += '/';
    return folder;
}

bool isFile(const std::string& path)
{
    // With an error code, a folder that can't be searched gives false instead of an exception.
    std::error_code error;
    return fs::is_regular_file(path, error);
}

std::string defaultWritablePath()
{
    // A variable that is set but empty counts as missing. Without either variable, the path starts
    // at the working directory.
    if (const char* data = std::getenv("XDG_DATA_HOME"); data && *data)
        return withSlash(data) + "marivo/";
    const char* home = std::getenv("HOME");
    return withSlash(home && *home ? home : ".") + ".local/share/marivo/";
}

// Must be called before anything else can change errno.
std::string lastFault() { return std::generic_category().message(errno); }

bool writeWhole(int file, std::string_view content)
{
    // write may take only a part of the content, so the loop goes on with the rest.
    while (!content.empty()) {
        ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0)
            return false;
        content.remove_prefix(static_cast<std::size_t>(written));
    }
    // The content has to be on the disk before write() renames the file; otherwise a power cut
    // could leave the final name with incomplete content.
    return fsync(file) == 0;
}

// Writes a file, in place of any that is there. Returns why this has failed, or an empty text.
std::string writeNew(const std::string& path, std::string_view content)
{
    // O_TRUNC empties what an interrupted write may have left. Only the owner may read and write a
    // file made here.
    int file = ::open(path.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file < 0)
        return lastFault();
    // The reason is fetched before close, which can overwrite errno.
    std::string failure = writeWhole(file, content) ? std::string() : lastFault();
    ::close(file);
    return failure;
}

} // namespace

Files& Files::instance()
{
    static auto* files = new Files; // never deleted, since workers may still read files while the process ends
    return *files;
}

Files::Files()
    : m_writable(defaultWritablePath())
{
}

void Files::setAssetFolder(const std::string& folder)
{
    std::lock_guard lock(m_mutex);
    // A relative folder is tied to the present working directory, so a later change of that
    // directory doesn't matter. An absolute folder replaces it in the joined path.
    m_assets = withSlash(fs::current_path() / folder);
}

void Files::setSearchPaths(std::vector<std::string> paths)
{
    std::lock_guard lock(m_mutex);
    m_searchPaths = std::move(paths);
}

std::vector<std::string> Files::getSearchPaths() const
{
    std::lock_guard lock(m_mutex);
    return m_searchPaths;
}

std::string Files::getWritablePath() const
{
    std::lock_guard lock(m_mutex);
    std::error_code error;
    // A failure is ignored here, and the path is returned even so.
    fs::create_directories(m_writable, error);
    return m_writable;
}

void Files::setWritablePath(const std::string& folder)
{
    std::lock_guard lock(m_mutex);
    m_writable = withSlash(folder);
}

std::optional<std::string> Files::find(const std::string& name) const
{
    auto place = locate(name);
    return place ? std::optional(place->root + place->name) : std::nullopt;
}

bool Files::isDownloaded(const std::string& name) const
{
    auto place = locate(name);
    return place && place->isDownloaded;
}

std::string Files::getAssetName(const std::string& name) const
{
    auto place = locate(name);
    // The name includes the search folder in which the file was found. A name that isn't found is
    // returned unchanged.
    return place ? place->name : name;
}

std::optional<Files::Place> Files::locate(const std::string& name, bool withDownloads) const
{
    if (name.empty())
        return {};
    // An absolute name skips the search folders and doesn't count as downloaded.
    if (name.front() == '/')
        return isFile(name) ? std::optional(Place { "", name }) : std::nullopt;
    std::vector<std::string> folders = getSearchPaths();
    // The empty folder comes last, so that a name is also tried directly below the roots.
    folders.emplace_back();
    std::string assets;
    {
        std::lock_guard lock(m_mutex);
        assets = m_assets;
    }
    std::string downloads;
    if (withDownloads && FileLookupHook::hook)
        downloads = withSlash(FileLookupHook::hook->downloadStoragePath()) + "assets/";
    for (const std::string& folder : folders)
        for (const std::string* root : { &downloads, &assets }) {
            // With the folder "hd", "a.png" becomes "hd/a.png" and is tried in the downloads and
            // then in the assets, before the next folder has its turn. An absolute search folder
            // stands for itself, without a root.
            std::string inFolder = fs::path(folder) / name;
            const bool isAbsolute = inFolder.front() == '/';
            Place place { isAbsolute ? "" : *root, inFolder, root == &downloads && !isAbsolute };
            // An empty downloads root means that there are none or they aren't wanted, so it is
            // skipped. An empty assets root is allowed and leads to the working directory.
            if ((!root->empty() || root == &assets) && isFile(place.root + place.name))
                return place;
        }
    return {};
}

std::optional<std::string> Files::read(const std::string& name) const { return readAt(locate(name), name); }

std::vector<std::string> Files::readVersions(const std::string& name) const
{
    std::vector<std::string> versions;
    std::optional<Place> place = locate(name);
    if (auto content = readAt(place, name))
        versions.push_back(std::move(*content));
    // The downloaded content comes first and the packaged one behind it. The second lookup begins
    // again at the first search folder, so it may find the packaged file in another folder. If
    // that file can't be read, an empty text takes its place.
    if (place && place->isDownloaded)
        if (auto packaged = locate(name, false))
            versions.push_back(readAt(packaged, name).value_or(""));
    return versions;
}

std::optional<std::string> Files::readAt(const std::optional<Place>& place, const std::string& name)
{
    std::ifstream stream(place ? place->root + place->name : "", std::ios::binary | std::ios::ate);
    if (!place || !stream) {
        logError("there is no file %s", name.c_str());
        return {};
    }
    // The stream was opened at its end, so tellg gives the size, or -1 on failure, which counts as
    // 0.
    std::string content(std::max<std::streamoff>(stream.tellg(), 0), '\0');
    stream.seekg(0);
    stream.read(content.data(), static_cast<std::streamsize>(content.size()));
    // Cuts off what couldn't be read, for example if the file has shrunk since its size was taken.
    content.resize(stream.gcount());
    return content;
}

bool Files::write(const std::string& path, std::string_view content)
{
    std::error_code error;
    fs::create_directories(fs::path(path).parent_path(), error);
    // In the same folder, so that rename can replace the old file in one step: a reader finds
    // either the old content or the new one, not a mixture.
    std::string beside = path + ".new";
    std::string failure = writeNew(beside, content);
    if (!failure.empty() && error) // the folder couldn't be created, and `error` tells why
        failure = error.message();
    if (failure.empty() && std::rename(beside.c_str(), path.c_str()) != 0)
        failure = lastFault();
    // After a failure the old file at `path` is still as it was, and only the unfinished one goes.
    if (!failure.empty())
        ::unlink(beside.c_str());
    instance().noteWrite(path, failure);
    return failure.empty();
}

void Files::sync(const std::string& path)
{
    // write() flushes the file's content but not its folder. Until that is done too, a power cut
    // may undo the rename.
    int folder = ::open(fs::path(path).parent_path().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    fsync(folder); // the new file's name stands there
    ::close(folder);
}

void Files::noteWrite(const std::string& path, const std::string& failure)
{
    {
        std::lock_guard lock(m_mutex);
        if (failure.empty()) {
            m_writeFailures.erase(path);
            return;
        }
        // Stores the new reason and compares it with the last one, so a full disk gives one line
        // in the log and not one for each attempt. A success erases the entry, after which the
        // same reason is logged again.
        if (std::exchange(m_writeFailures[path], failure) == failure)
            return;
    }
    logError("%s can't be written: %s", path.c_str(), failure.c_str());
}

std::string Files::getWriteFailure(const std::string& path) const
{
    std::lock_guard lock(m_mutex);
    auto found = m_writeFailures.find(path);
    // Empty if the last write to this path succeeded or none was tried.
    return found == m_writeFailures.end() ? std::string() : found->second;
}

} // namespace engine
