/*
 * Answers forms by their field "type". `answer` locks the world and picks a helper, which fills an
 * `IoBuffer` and returns its bytes as a string. The helpers for servers first find the region with
 * `areaOf`, then let `writeServer` write each chosen realm.
 */
#include "server/net/GameCentre.h"

#include "client/IoBuffer.h"
#include "server/World.h"
#include "server/net/HttpService.h"

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

#include <algorithm>
#include <random>
#include <string_view>

namespace practice {

using client::IoBuffer;

namespace {

constexpr int noBulletin = 0;
constexpr int showBulletin = 100;
constexpr int kindList = 1;
constexpr int kindBest = 2;
constexpr int kindAreas = 3;
constexpr int stateBest = 2;
constexpr const char* supportAddresses = "support@marivo.example|help@marivo.example";

std::string textOf(const IoBuffer& answer) { return std::string(answer.unread()); }

// The region that the client asks for; the first region where there is no such region.
std::string_view areaOf(const std::string& form)
{
    std::string wanted = fieldOf(form, "local");
    auto area = std::ranges::find_if(regions, [&](const Region& area) { return area.code == wanted; });
    // The result refers to the table of regions, not to the local `wanted`, so it stays valid
    // after the return.
    return area == regions.end() ? regions.front().code : area->code;
}

std::string listAreas()
{
    IoBuffer answer;
    answer.writeByte(kindAreas);
    // The number of regions goes first, then flag, name and code of each, in this order.
    answer.writeByte(static_cast<int>(regions.size()));
    for (const Region& area : regions)
        for (const char* text : { area.flag, area.name, area.code })
            answer.writeUtf(text);
    answer.writeInt(0);
    return textOf(answer);
}

std::string giveDeviceId()
{
    IoBuffer answer;
    answer.writeUtf(to_string(boost::uuids::random_generator()()));
    return textOf(answer);
}

// Answers with the number of a new order in the store.
std::string giveSerial()
{
    IoBuffer answer;
    // The shift clears the top bit, so the number fits into an int and is never negative:
    // 4294967295 becomes 2147483647.
    answer.writeInt(static_cast<int>(std::random_device {}() >> 1));
    return textOf(answer);
}

std::string tellSupport()
{
    IoBuffer answer;
    answer.writeUtf(supportAddresses);
    return textOf(answer);
}

} // namespace

void GameCentre::writeServer(std::size_t realm, IoBuffer& answer) const
{
    // The index counts through `realms`, which may have more entries than there are ports. The
    // ports are 0 until `setPorts` has been called.
    int port = realm < m_ports.size() ? m_ports[realm] : 1; // nobody listens on the port of the last server, which is under maintenance
    answer.writeUtf("127.0.0.1:" + std::to_string(port));
    answer.writeUtf(realms[realm].name);
    answer.writeByte(realms[realm].state);
    answer.writeUtf(realms[realm].id);
}

std::string GameCentre::listServers(const std::string& form) const
{
    std::string_view area = areaOf(form);
    IoBuffer answer;
    answer.writeByte(kindList);
    // This count has to match the entries that the loop writes, so both compare the area in the
    // same way.
    answer.writeByte(static_cast<int>(std::ranges::count(realms, area, &Realm::area)));
    // The loop runs over indexes because `writeServer` needs the realm's number to find its port.
    for (std::size_t realm = 0; realm < realms.size(); ++realm)
        if (realms[realm].area == area)
            writeServer(realm, answer);
    return textOf(answer);
}

std::string GameCentre::nameBestServer(const std::string& form) const
{
    std::string_view area = areaOf(form);
    // Each region needs a realm with the state `stateBest`. Without one, the search would give the
    // end of `realms`, and `writeServer` would index past the table. Where several match, the
    // first one counts.
    auto best = std::ranges::find_if(realms, [area](const Realm& realm) { return realm.area == area && realm.state == stateBest; });
    IoBuffer answer;
    answer.writeByte(kindBest);
    writeServer(static_cast<std::size_t>(best - realms.begin()), answer);
    return textOf(answer);
}

std::string GameCentre::tellBulletin() const
{
    IoBuffer answer;
    // Without a bulletin the answer is just the number 0. Otherwise it is 100, followed by the
    // text.
    answer.writeInt(m_world.bulletin.empty() ? noBulletin : showBulletin);
    if (!m_world.bulletin.empty())
        answer.writeUtf(m_world.bulletin);
    return textOf(answer);
}

std::optional<std::string> GameCentre::answer(const std::string& form)
{
    // The helpers take no lock themselves, so this one has to last until the answer is complete.
    std::lock_guard lock(m_world.mutex);
    std::string type = fieldOf(form, "type");
    if (type == "1")
        return listServers(form);
    if (type == "2")
        return nameBestServer(form);
    if (type == "3")
        return listAreas();
    if (type == "4")
        return giveDeviceId();
    if (type == "5")
        return tellSupport();
    if (type == "10")
        return giveSerial();
    if (type == "13")
        return tellBulletin();
    // An unknown or missing type gives no answer at all, which callers can tell from an empty
    // text.
    return {};
}

} // namespace practice
