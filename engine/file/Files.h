#pragma once

#include <map>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Finds and reads the files that the program was given, and keeps those that it writes.
//
// A name is looked for in each search path in turn and then directly in the assets. What the game has
// downloaded (FileLookupHook) wins over what it was packaged with. May be used on any thread.
class Files {
public:
    static Files& instance();

    // Where the packaged files lie.
    void setAssetFolder(const std::string& folder);
    void setSearchPaths(std::vector<std::string> paths);
    std::vector<std::string> getSearchPaths() const;

    // Where the file lies; none where it is missing.
    std::optional<std::string> find(const std::string& name) const;
    // The file's name in the assets, whether it was packaged or downloaded. Every name of one file gives this one.
    std::string getAssetName(const std::string& name) const;
    // Nothing, and a log line, where there is none.
    std::optional<std::string> read(const std::string& name) const;

    // The folder for the program's own files, ending in "/".
    std::string getWritablePath() const;
    void setWritablePath(const std::string& folder);
    // Writes beside and then renames: after a power loss there is the old content or the new. The log tells once why a
    // file can't be written, however often that is tried.
    static bool write(const std::string& path, std::string_view content);
    // Why that has failed the last time; empty where it has not.
    std::string getWriteFailure(const std::string& path) const;

private:
    struct Place {
        std::string root;
        std::string name;
    };

    Files();
    std::optional<Place> locate(const std::string& name) const;
    void noteWrite(const std::string& path, const std::string& failure);

    mutable std::mutex m_mutex;
    std::string m_assets;
    std::string m_writable;
    std::vector<std::string> m_searchPaths;
    std::map<std::string, std::string> m_writeFailures; // by path
};

} // namespace engine
