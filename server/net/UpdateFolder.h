#pragma once

#include <map>
#include <string>

namespace practice {

// The files that updates bring, by their path in the game's downloads.
class UpdateFolder {
public:
    struct File {
        std::string content;
        std::string md5; // in capitals
    };

    // Reads the folder again; an absent one is empty.
    void load(const std::string& folder);
    const std::map<std::string, File>& files() const { return m_files; }
    const File* find(const std::string& name) const;
    // Another text whenever a file has changed.
    const std::string& version() const { return m_version; }

private:
    std::map<std::string, File> m_files;
    std::string m_version = "1";
};

} // namespace practice
