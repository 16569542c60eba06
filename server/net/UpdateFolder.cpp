/*
 * Reads a folder with its subfolders into memory and derives a version from the names and digests,
 * so later lookups don't touch the disk.
 */
#include "server/net/UpdateFolder.h"

#include "client/ClientHelpers.h"

#include <filesystem>
#include <fstream>

namespace practice {

void UpdateFolder::load(const std::string& folder)
{
    m_files.clear();
    std::string state;
    if (std::filesystem::is_directory(folder))
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            if (!entry.is_regular_file())
                continue;
            std::ifstream file(entry.path(), std::ios::binary);
            std::string content { std::istreambuf_iterator<char>(file), {} };
            std::string digest = client::md5(content);
            // Names are relative to the folder and use "/" on each platform. The digest is taken
            // before the content is moved away.
            m_files[entry.path().lexically_relative(folder).generic_string()] = { std::move(content), digest };
        }
    // The map is sorted, so the version doesn't depend on the order in which the system lists
    // files.
    for (const auto& [name, file] : m_files)
        state += name + file.md5;
    m_version = client::md5(state).substr(0, 12);
}

// The pointer is valid until the next `load`, which clears the map.
const UpdateFolder::File* UpdateFolder::find(const std::string& name) const
{
    auto file = m_files.find(name);
    return file == m_files.end() ? nullptr : &file->second;
}

} // namespace practice
