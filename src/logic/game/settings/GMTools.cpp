/*
 * Sends a game master's order as a web form to the host of the last game server, and shows a short
 * message with the outcome. The three public functions differ only in the table and the ban flag
 * that they give to send. The answer arrives later through a callback, after send has returned.
 */
#include "game/settings/GMTools.h"

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"
#include "engine/file/Settings.h"
#include "engine/net/HttpClient.h"
#include "game/core/BuildSettings.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"

#include <strings.h>

namespace {

// The values go into the form as table_type. Silencing and banning a player share Roles, and only
// the field "banned" tells them apart.
enum Table { Roles = 17, Devices = 37 };

// Returns HOST of the last server's address, "tcp://HOST:PORT".
std::string serverHost()
{
    const std::string address = engine::Settings::instance().getText(LoginHandle::LAST_SERVER_ADDRESS);
    constexpr std::string_view scheme = "tcp://";
    const std::size_t begin = address.starts_with(scheme) ? scheme.size() : 0;
    return address.substr(begin, address.find(':', begin) - begin);
}

void tell(bool isBan, bool hasFailed) { toastText(std::string(isBan ? "ban ID " : "shutup ") + (hasFailed ? "fail" : "success")); }

// If no answer comes, the game master isn't told anything, and may try again.
void send(const std::string& playerName, Table table, bool isBan)
{
    constexpr int port = 7163, hours = 24;
    const std::string user = BuildSettings::get("gmUser"), password = BuildSettings::get("gmPassword");
    if (user.empty() || password.empty()) {
        engine::logWarning("There is no game master's name or password in the settings.");
        return tell(isBan, true);
    }
    const std::string url = "http://" + serverHost() + ":" + std::to_string(BuildSettings::getNumber("gmPort", port)) + "/";
    const std::string form = "table_type=" + std::to_string(table) + "&port=1&playerName=" + client::urlEncode(playerName)
        + "&mutime=" + std::to_string(hours) + "&banned=" + (isBan ? "true" : "false") + "&gmusername=" + client::urlEncode(user)
        + "&gmpassword=" + client::urlEncode(password);
    // isBan is captured by value because send's variables are gone when the answer comes. Only the
    // body "fail", in capitals or not, counts as a refusal.
    client::http::NBPost(url, form, [isBan](const engine::HttpResponse& response) {
        if (response.succeeded)
            tell(isBan, strcasecmp(response.body.c_str(), "fail") == 0);
    });
}

} // namespace

void GMTools::shutUp(const std::string& playerName) { send(playerName, Roles, false); }
void GMTools::ban(const std::string& playerName) { send(playerName, Roles, true); }
void GMTools::banDevice(const std::string& playerName) { send(playerName, Devices, true); }
