/*
 * Offers the update files for download. `answer` locks the world, then either describes the list
 * of files, or sends the list or a single file by its path. The list is built anew for each
 * request from the files in memory.
 */
#include "server/net/UpdateService.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/file/PropertyList.h"
#include "server/net/HttpService.h"

namespace practice {

namespace {

constexpr std::string_view filesPath = "/files/";
constexpr const char* listName = "downloadItemTotalInfo.plist";

} // namespace

std::optional<std::string> UpdateService::answer(const std::string& path, const std::string& form)
{
    std::lock_guard lock(m_world.mutex);
    if (fieldOf(form, "port") == "1")
        return describeList();
    if (!path.starts_with(filesPath))
        return {};
    // Decoding comes before the slashes are removed, so encoded ones go, too: "/files//a%20b"
    // gives "/a b" and then "a b". The name is just a key for the lookup in memory.
    std::string name = unescaped(path.substr(filesPath.size()));
    name.erase(0, name.find_first_not_of('/'));
    if (name == listName)
        return writeList();
    const UpdateFolder::File* file = m_world.files.find(name);
    return file ? std::optional(file->content) : std::nullopt;
}

std::string UpdateService::describeList() const
{
    // Digest and size describe the very text that `answer` sends for `listName`, so both have to
    // come from `writeList`.
    std::string list = writeList();
    client::IoBuffer answer;
    for (const std::string& field : { m_world.files.version(), client::strlwr(client::md5(list)), std::to_string(list.size()), m_address,
             m_address, std::string(m_world.isUpdateMandatory ? "1" : "0") })
        answer.writeUtf(field);
    return std::string(answer.unread());
}

std::string UpdateService::writeList() const
{
    engine::Dictionary list;
    int order = 0;
    for (const auto& [name, file] : m_world.files.files()) {
        auto item = engine::make<engine::Dictionary>();
        item->set("id", name);
        item->set("file_name", name);
        item->set("version", m_world.files.version());
        // The folder keeps digests in capital letters, but the list has them in small ones.
        item->set("md5", client::strlwr(file.md5));
        item->set("size", std::to_string(file.content.size()));
        // Counts from 1, in the sorted order of the names.
        item->set("order", std::to_string(++order));
        list.set(name, item);
    }
    return engine::PropertyList::print(list);
}

} // namespace practice
