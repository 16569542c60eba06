#include "engine/file/Files.h"

#include <filesystem>
#include <fstream>
#include <iterator>

namespace engine {

namespace {
bool isFile(const std::string& path)
{
    std::error_code error;
    return std::filesystem::is_regular_file(path, error);
}
} // namespace

Files& Files::instance()
{
    static auto* files = new Files;
    return *files;
}

std::optional<std::string> Files::find(const std::string& name) const
{
    if (!name.starts_with('/'))
        for (const std::string& folder : m_searchPaths)
            if (std::string path = folder + "/" + name; isFile(path))
                return path;
    return isFile(name) ? std::optional(name) : std::nullopt;
}

std::optional<std::string> Files::read(const std::string& name) const
{
    auto path = find(name);
    if (!path)
        return {};
    std::ifstream stream(*path, std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(stream), {});
}

} // namespace engine
