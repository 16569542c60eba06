/*
 * Two small commands: port 9 sends the rest of the request's body back, and port 10 answers with
 * the name of the session's account.
 */
#include "server/Area.h"

namespace practice {

namespace {

void echo(CommandRequest& request) { request.reply.write(request.body.unread().data(), request.body.length()); }

void tellAccount(CommandRequest& request) { request.reply.writeUtf(request.account().name); }

} // namespace

extern const Area testArea {
    .name = "test",
    .commands = { { { 9 }, echo }, { { 10 }, tellAccount } },
};

} // namespace practice
