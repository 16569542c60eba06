/*
 * Answers command 9 by sending the request's unread bytes back unchanged.
 */
#include "server/Command.h"

namespace practice {

namespace {

void echo(Visit& visit) { visit.reply.write(visit.request.unread().data(), visit.request.length()); }

} // namespace

const Commands testCommands { { 9, echo } };

} // namespace practice
