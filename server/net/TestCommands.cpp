#include "server/Area.h"

namespace practice {

namespace {

void echo(Visit& visit) { visit.reply.write(visit.request.unread().data(), visit.request.length()); }

void tellAccount(Visit& visit) { visit.reply.writeUtf(visit.account().name); }

} // namespace

extern const Area testArea {
    .name = "test",
    .commands = { { { 9 }, echo }, { { 10 }, tellAccount } },
};

} // namespace practice
