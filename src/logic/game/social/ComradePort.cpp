/*
 * Reads what the server pushes into the shared ComradeRecruitment and then fires the event that
 * fits. The leading byte tells whether comrades alone follow or the reward groups too; other
 * values are only logged.
 */
#include "game/social/ComradePort.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/ComradeRecruitment.h"

void ComradePort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    // Without a player the push is dropped unread.
    if (!Global::player)
        return;
    int type = buffer.readUnsignedByte();
    engine::logInfo("ComradeRecruitment::transmit      type=%d", type);
    auto& recruitment = ComradeRecruitment::instance();
    if (type == ComradePush::Comrades) {
        recruitment.bytesReadComradesInfo(buffer);
        fire(ComradeRecruitment::eventComrades, &recruitment);
    } else if (type == ComradePush::Everything) {
        recruitment.bytesRead(buffer);
        fire(ComradeRecruitment::eventAll, &recruitment);
    }
}
