/*
 * Turns an absolute due time into a delay, and hands notices and device queries on to exthelper.
 */
#include "game/core/Notice.h"

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"
#include "extHelper/exthelper.h"

// The delay is worked out once, here: due at 1000 and made at 940, a notice holds 60, and still
// does ten seconds later. So make it just before passing it on.
Notice::Notice(int id, long dueTime, std::string text)
    : id(id)
    , noticeTime(static_cast<int>(dueTime - client::currentTimeSeconds()))
    , text(std::move(text))
{
}

void notice(const Notice& notice)
{
    engine::logInfo("notice %d in %d s: %s", notice.id, notice.noticeTime, notice.text.c_str());
    exthelper::push_message(notice.id, notice.noticeTime, notice.text);
}

void cancelNotice(int id) { exthelper::cancelPushMessage(id); }

void cancelAllNotice()
{
    engine::logInfo("all notices dropped");
    exthelper::cancelAllNotice();
}

std::string getDeviceInfo()
{
    std::string model;
    exthelper::read_decive_type(model);
    return model;
}

std::string getSystemVer()
{
    std::string version;
    exthelper::read_sys_info(version);
    return version;
}
