/*
 * Reads and writes whole files as plain bytes, and throws a Fault if that fails.
 */
#include "tools/assets/File.h"

#include <fstream>
#include <sstream>

namespace assets {

std::string readFile(const std::filesystem::path& path)
{
    std::ifstream stream(path, std::ios::binary);
    std::ostringstream content;
    content << stream.rdbuf();
    // Asks the file's stream, not content, which also reports a failure when the file is merely
    // empty.
    if (!stream)
        throw Fault("can't be read");
    return std::move(content).str();
}

void writeFile(const std::filesystem::path& path, const std::string& content)
{
    std::filesystem::create_directories(path.parent_path());
    std::ofstream stream(path, std::ios::binary);
    stream << content;
    // Flushing brings out errors such as a full disk while they can still be thrown.
    if (!stream.flush())
        throw Fault("can't write " + path.string());
}

} // namespace assets
