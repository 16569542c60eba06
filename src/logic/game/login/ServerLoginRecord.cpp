/*
 * Keeps the servers of each account in a map and stores the whole map as one text in the settings.
 * init() has to run before the first change, because putUserData() and removeServerByName() write
 * everything back and would replace a stored record that hasn't been read. Names may contain the
 * separators, so flush() escapes each field and readRecords() undoes that after splitting.
 */
#include "game/login/ServerLoginRecord.h"

#include "engine/file/Settings.h"
#include "kit/str_kit.h"

using engine::Settings;

namespace {

constexpr const char* settingsKey = "newloginRecord";
constexpr const char* formerKey = "loginRecord"; // where earlier versions, which knew neither areas nor ids, kept the record
constexpr const char* accountSeparator = "||";
constexpr const char* fieldSeparator = ",";
constexpr const char* separators = ",|";

using Records = std::map<std::string, std::vector<ServerEntry>>;

// Each record is an account, followed by `fieldsOfServer` fields for each of its servers.
void readRecords(Records& records, const std::string& key, std::size_t fieldsOfServer)
{
    std::string text = Settings::instance().getText(key);
    if (text.empty())
        return;
    for (const std::string& part : str_kit::split(text, accountSeparator)) {
        std::vector<std::string> fields = str_kit::split(part, fieldSeparator);
        for (std::string& field : fields)
            field = str_kit::unescape(field, separators);
        std::vector<ServerEntry>& servers = records[fields.front()];
        // A record that is read later replaces the servers of the same account.
        servers.clear();
        // Field 0 is the account. With four fields for a server, nine fields hold two servers, at
        // 1 and 5; an incomplete rest at the end is ignored.
        for (std::size_t i = 1; i + fieldsOfServer <= fields.size(); i += fieldsOfServer) {
            ServerEntry server { fields[i], fields[i + 1] };
            // Records with two fields have only name and address, so area and id keep their
            // unknown values.
            if (fieldsOfServer > 2) {
                server.area = fields[i + 2];
                server.serverId = fields[i + 3];
            }
            servers.push_back(server);
        }
    }
}

} // namespace

ServerLoginRecord& ServerLoginRecord::instance()
{
    static ServerLoginRecord record;
    return record;
}

void ServerLoginRecord::init()
{
    m_records.clear();
    // The former record is read first, so that the newer one wins where both know an account.
    readRecords(m_records, formerKey, 2);
    readRecords(m_records, settingsKey, 4);
    if (Settings::instance().getText(formerKey).empty())
        return;
    Settings::instance().setText(formerKey, "");
    flush();
}

void ServerLoginRecord::putUserData(const std::string& account, const ServerEntry& server)
{
    std::vector<ServerEntry>& servers = m_records[account];
    // Drops the server's earlier entry, even if it has been renamed but kept its id. Without
    // hasId() all servers with an unknown id would count as the same one.
    std::erase_if(servers,
        [&](const ServerEntry& other) { return other.name == server.name || (server.hasId() && other.serverId == server.serverId); });
    servers.insert(servers.begin(), server)->state = ServerEntry::Normal; // nobody knows whether its state still holds later
    flush();
}

const std::vector<ServerEntry>& ServerLoginRecord::getUserData(const std::string& account) const
{
    // Static, because the caller gets a reference that must outlive this call.
    static const std::vector<ServerEntry> none;
    auto found = m_records.find(account);
    return found == m_records.end() ? none : found->second;
}

void ServerLoginRecord::removeServerByName(const std::string& name, const std::string& area)
{
    for (auto& [account, servers] : m_records) {
        auto found = std::ranges::find_if(servers, [&](const ServerEntry& server) {
            // Servers from the former record have no area, so for them the name alone decides.
            return server.name == name && (server.area == area || server.area == ServerEntry::unknownArea);
        });
        if (found != servers.end())
            servers.erase(found);
    }
    flush();
}

void ServerLoginRecord::flush() const
{
    std::string text;
    for (const auto& [account, servers] : m_records) {
        text += str_kit::escape(account, separators);
        // The order of these four fields must match readRecords(). The state isn't stored and is
        // Normal after reading.
        for (const ServerEntry& server : servers)
            for (const std::string& field : { server.name, server.address, server.area, server.serverId })
                text += fieldSeparator + str_kit::escape(field, separators);
        text += accountSeparator;
    }
    Settings::instance().setText(settingsKey, text);
    Settings::instance().flush();
}
