/*
 * Sends a scouting order for a cell, signed with an MD5 over its own fields, and passes the
 * outcome to listeners or the player.
 */
#include "game/map/ScoutHandler.h"

#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "game/core/DownloadUtilities.h"
#include "game/core/Global.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

namespace {
constexpr int serverPort = 1006;
constexpr int command = 4;
constexpr int actionScout = 2001;
} // namespace

void ScoutHandler::scout(int cell)
{
    client::IoBuffer request;
    request.writeByte(command);
    request.writeInt(cell);
    request.writeInt(scoutCount);
    // The digest covers the three numbers in the order they are written, without separators: cell
    // 1234 at count 0 gives "412340".
    request.writeUtf(DownloadUtilities::myGetMd5CodeWithString(formatText("%d%d%d", command, cell, scoutCount)));
    // All objects share the count. It rises only when order returns true, so otherwise the next
    // order carries the same number.
    if (order(serverPort, request, actionScout))
        ++scoutCount;
}

void ScoutHandler::action(client::ActionEvent& event)
{
    if (event.reply()) {
        pending("Email::bytesReadEmail");
        return Global::globalListenerList->change(this, eventReported);
    }
    // The screen that asks for the verification says so itself.
    if (event.errorMessage() != "need_to_vertify")
        PromptDialogLayer::tell(Global::translate(event.errorMessage()));
}
