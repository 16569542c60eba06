/*
 * Computes MD5 digests, makes and empties folders, reads the clock and looks up IPv4 addresses,
 * without keeping state between calls. FileDownload uses it to prepare its folder and to check
 * what it has fetched. An unreadable file or an unknown name gives an empty string.
 */
#include "game/core/DownloadUtilities.h"

#include "client/ClientHelpers.h"
#include "client/MD5_CTX.h"
#include "engine/base/Log.h"
#include "game/core/BuildSettings.h"

#include <arpa/inet.h>
#include <netdb.h>

#include <array>
#include <chrono>
#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

std::string DownloadUtilities::myGetMd5CodeWithString(const std::string& text)
{
    return client::strlwr(client::md5(text + BuildSettings::get("requestKey")));
}

std::string DownloadUtilities::myGetMd5StringOfFile(const std::string& path)
{
    std::ifstream file(path, std::ios::binary);
    if (!file)
        return {};
    client::MD5_CTX digest;
    std::array<char, 65536> piece;
    // The last read usually comes up short and sets the stream's fail state, so the loop goes by
    // gcount() instead: 100000 bytes arrive as 65536, then 34464, then 0.
    while (file.read(piece.data(), piece.size()), file.gcount() > 0)
        digest.MD5Update({ piece.data(), static_cast<std::size_t>(file.gcount()) });
    return client::strlwr(client::charHex(digest.MD5Final()));
}

int DownloadUtilities::create_multi_dir(const std::string& path)
{
    // "a/b/c.txt" gives "a/b/". Without a slash, npos + 1 wraps to 0, the folder is empty and the
    // call succeeds without making anything.
    std::string folder = path.substr(0, path.rfind('/') + 1);
    std::error_code error;
    if (!folder.empty())
        fs::create_directories(folder, error);
    if (!error)
        return 0;
    engine::logError("mkdir=%s:msg=%s", folder.c_str(), error.message().c_str());
    return -1;
}

std::string DownloadUtilities::makeDirForFilenameIfNeeded(const std::string& path)
{
    create_multi_dir(path);
    return path.substr(0, path.rfind('/') + 1);
}

void DownloadUtilities::remove_dir(const std::string& path)
{
    fs::path folder(path);
    if (!folder.has_filename())
        folder = folder.parent_path(); // drops a slash at the path's end, which would make the path follow a link
    std::error_code error;
    // symlink_status looks at the link itself, so a link to a folder is refused here and its
    // target keeps its content.
    if (!fs::is_directory(fs::symlink_status(folder, error))) {
        engine::logWarning("%s is no folder to empty", path.c_str());
        return;
    }
    for (const auto& entry : fs::directory_iterator(folder, error))
        fs::remove_all(entry.path(), error);
}

double DownloadUtilities::myGetCurrentTimeInSecond()
{
    return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

std::string DownloadUtilities::myGetIPAddressWithDomainName(const std::string& name)
{
    addrinfo hints {};
    // Asking for IPv4 only is what makes the cast to sockaddr_in below valid.
    hints.ai_family = AF_INET;
    addrinfo* found = nullptr;
    if (getaddrinfo(name.c_str(), nullptr, &hints, &found) != 0 || !found)
        return {};
    char text[INET_ADDRSTRLEN] = "";
    inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(found->ai_addr)->sin_addr, text, sizeof text);
    freeaddrinfo(found);
    return text;
}
