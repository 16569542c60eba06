#include "server/GameCentre.h"

#include "client/IoBuffer.h"
#include "server/HttpService.h"

#include <boost/uuid/random_generator.hpp>
#include <boost/uuid/uuid_io.hpp>

namespace practice {

namespace {

constexpr int noBulletin = 0;

} // namespace

std::optional<std::string> answerGameCentre(const std::string&, const std::string& form)
{
    client::IoBuffer answer;
    std::string type = fieldOf(form, "type");
    if (type == "4")
        answer.writeUtf(to_string(boost::uuids::random_generator()()));
    else if (type == "13")
        answer.writeInt(noBulletin);
    else
        return {};
    return std::string(answer.unread());
}

} // namespace practice
