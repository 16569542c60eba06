/*
 * Answers a client's form by its type: 4 brings a new random id and 13 the bulletin.
 */
#include "server/GameCentre.h"

#include "client/IoBuffer.h"
#include "server/HttpService.h"
#include "server/World.h"

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

namespace practice {

namespace {

constexpr int noBulletin = 0;
constexpr int showBulletin = 100;

// The address follows only after showBulletin, so a reader must look at the number first.
void tellBulletin(const std::string& address, client::IoBuffer& answer)
{
    answer.writeInt(address.empty() ? noBulletin : showBulletin);
    if (!address.empty())
        answer.writeUtf(address);
}

} // namespace

// An unknown type gives no value at all, which a caller can tell from an answer.
std::optional<std::string> answerGameCentre(World& world, const std::string& form)
{
    std::lock_guard lock(world.mutex);
    client::IoBuffer answer;
    std::string type = fieldOf(form, "type");
    if (type == "4")
        answer.writeUtf(to_string(boost::uuids::random_generator()()));
    else if (type == "13")
        tellBulletin(world.bulletin, answer);
    else
        return {};
    return std::string(answer.unread());
}

} // namespace practice
