#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Finds and reads the program's files, and writes those that it keeps.
//
// Each search path is tried in turn, and then the asset folder itself. A downloaded file (FileLookupHook) is used
// instead of the packaged one. May be called on any thread.
class Files {
public:
    static Files& instance();

    void setAssetFolder(const std::string& folder);
    void setSearchPaths(std::vector<std::string> paths);
    std::vector<std::string> getSearchPaths() const;

    // The path at which the file lies; none if it is missing.
    std::optional<std::string> find(const std::string& name) const;
    bool isDownloaded(const std::string& name) const;
    // The file's name in the assets, whether it was packaged or downloaded. All names that lead to the same file give
    // the same result.
    std::string getAssetName(const std::string& name) const;
    // The file's content; nothing, and a line in the log, if the file is missing.
    std::optional<std::string> read(const std::string& name) const;
    // The file's content, and behind that of a downloaded file the packaged one's, to be used if the download is damaged.
    // Nothing, and a line in the log, if the file is missing.
    std::vector<std::string> readVersions(const std::string& name) const;

    // The folder for the program's own files, ending in "/".
    std::string getWritablePath() const;
    void setWritablePath(const std::string& folder);
    // Writes a new file beside the old one and renames it, so that after a power loss either the old content or the new
    // is there. If writing fails, the log says why, but only once however often it is tried.
    static bool write(const std::string& path, std::string_view content);
    // Waits until a power loss can't undo the last write to this path any more. That takes nearly as long as the write itself.
    static void sync(const std::string& path);
    // Why the last write to this path has failed; empty if it succeeded.
    std::string getWriteFailure(const std::string& path) const;

private:
    struct Place {
        std::string root;
        std::string name;
        bool isDownloaded = false;
    };

    Files();
    std::optional<Place> locate(const std::string& name, bool withDownloads = true) const;
    static std::optional<std::string> readAt(const std::optional<Place>& place, const std::string& name);
    void noteWrite(const std::string& path, const std::string& failure);

    mutable std::mutex m_mutex;
    std::string m_assets;
    std::string m_writable;
    std::vector<std::string> m_searchPaths;
    std::map<std::string, std::string> m_writeFailures;
};

} // namespace engine
