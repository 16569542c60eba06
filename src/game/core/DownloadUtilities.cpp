/*
 * Digests, emptying of folders and a host lookup. A file that can't be opened or a name that can't
 * be resolved gives an empty string.
 */
#include "game/core/DownloadUtilities.h"

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"
#include "game/core/BuildSettings.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <filesystem>
#include <fstream>
#include <iterator>

namespace fs = std::filesystem;

namespace DownloadUtilities {

// The key goes behind the text before hashing: "a" with the key "k" gives the digest of "ak".
std::string myGetMd5CodeWithString(const std::string& text) { return client::strlwr(client::md5(text + BuildSettings::get("requestKey"))); }

std::string myGetMd5StringOfFile(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file)
        return {};
    // Takes the whole file into memory before hashing it.
    return client::strlwr(client::md5(std::string(std::istreambuf_iterator<char>(file), {})));
}

void remove_dir(const std::string& path)
{
    fs::path folder(path);
    // "a/b/" has no file name, so its parent path "a/b" is taken.
    if (!folder.has_filename())
        folder = folder.parent_path(); // a final slash would follow a link
    std::error_code error;
    // symlink_status looks at the link itself, so a link to a folder is refused like a missing
    // path.
    if (!fs::is_directory(fs::symlink_status(folder, error))) {
        engine::logWarning("%s is no folder to empty", path.c_str());
        return;
    }
    for (const auto& entry : fs::directory_iterator(folder, error))
        fs::remove_all(entry.path(), error);
}

std::string myGetIPAddressWithDomainName(const std::string& name)
{
    addrinfo hints {};
    hints.ai_family = AF_INET;
    addrinfo* found = nullptr;
    if (getaddrinfo(name.c_str(), nullptr, &hints, &found) != 0 || !found)
        return {};
    char text[INET_ADDRSTRLEN] = "";
    // Only the first address is used; the cast holds because the hints ask for IPv4 alone.
    inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr, text, sizeof text);
    freeaddrinfo(found);
    return text;
}

} // namespace DownloadUtilities
