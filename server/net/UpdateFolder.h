#pragma once

#include <map>
#include <string>

namespace practice {

// The update files that the server offers, by their path in the game's folder for downloads.
class UpdateFolder {
public:
    struct File {
        std::string content;
        std::string md5; // the file's digest, in capital letters
    };

    // Reads the folder anew. A folder that doesn't exist counts as empty.
    void load(const std::string& folder);
    const std::map<std::string, File>& files() const { return m_files; }
    const File* find(const std::string& name) const;
    // A text that changes whenever a file has changed
    const std::string& version() const { return m_version; }

private:
    std::map<std::string, File> m_files;
    std::string m_version = "1";
};

} // namespace practice
