#include "server/Command.h"

namespace practice {

namespace {

void echo(Visit& visit) { visit.reply.write(visit.request.unread().data(), visit.request.length()); }

void tellAccount(Visit& visit) { visit.reply.writeUtf(visit.account().name); }

} // namespace

const Commands testCommands { { { 9 }, echo }, { { 10 }, tellAccount } };

} // namespace practice
