#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

// Finds files by name and reads them.
class Files {
public:
    static Files& instance();

    // Folders in which names are looked up, the first one first; then the name counts as it stands.
    void setSearchPaths(std::vector<std::string> folders) { m_searchPaths = std::move(folders); }
    const std::vector<std::string>& getSearchPaths() const { return m_searchPaths; }

    // Where the file lies; none where it is missing.
    std::optional<std::string> find(const std::string& name) const;
    // The whole content; none where the file is missing.
    std::optional<std::string> read(const std::string& name) const;

private:
    std::vector<std::string> m_searchPaths;
};

} // namespace engine
