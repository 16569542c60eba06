/*
 * Keeps the player's title records up to date from server data and from the clock. A login record
 * replaces the whole list, while a push changes or adds one title and announces a win. Which title
 * counts as worn follows from m_usingSid and from whether the title can be used, so markWorn runs
 * after either has changed. Notices that arrive before the main scene exists are left in Global
 * for later.
 */
#include "game/social/TittleSystemManager.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/social/SocialRules.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

Delegating<TittleSystemManager> tittleSystemManager("TittleSystemManager");

// Bytes of one title in the login record: sid 2, seconds 4, progress 4 and the usable flag 1. It
// has to change together with readInto.
constexpr int recordSize = 11;

// Tells the player that he has won a title; if he isn't in the game yet, the main screen does so once it opens.
void announce(const Ref<TittleInfo>& title)
{
    if (!Global::hasCreatedMainScene) {
        Global::tittleSystemEnterPromptSid = title->getSid();
        return;
    }
    fire(TittleSystemManager::eventWon);
    openScreen("TittleSystemPrompt", title.get());
}

void takeNotice(Player&, IoBuffer& buffer)
{
    int notice = buffer.readUnsignedByte();
    // Only this notice carries a second field, the sid worn from now on. setUsingSid leaves
    // m_ended alone, so getEnded can still find the title that was worn before.
    if (notice == TittleSystemManager::Ended)
        TittleSystemManager::instance().setUsingSid(buffer.readUnsignedShort());
    else if (notice != TittleSystemManager::OtherEnded)
        return;
    if (Global::hasCreatedMainScene)
        openScreen("TittleSystemPrompt", make<Integer>(notice).get());
    else
        Global::tittleSystemEnterPromptType = notice;
}

} // namespace

void TittleSystemManager::bytesRead(IoBuffer& buffer)
{
    m_usingSid = buffer.readUnsignedShort();
    m_titles.clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), recordSize); i > 0; --i) {
        auto title = TittleSystemFactory::instance()->create<TittleInfo>(buffer.readUnsignedShort());
        if (title)
            m_titles.push_back(title);
        else // the static data lacks the title, so its record is read and dropped
            title = make<TittleInfo>();
        readInto(*title, buffer);
    }
    markWorn();
}

void TittleSystemManager::readInto(TittleInfo& title, IoBuffer& buffer) const
{
    int seconds = buffer.readInt();
    // The server sends the seconds left, but the title stores the moment of its end, which
    // endTitles compares with the clock. 0 stays 0 and means no end, since endTitles passes over
    // it.
    title.setTime(seconds ? client::timeIn(seconds, client::currentRectifiedTimeSeconds()) : 0);
    title.setCurrentProgresses(buffer.readInt());
    title.setIsCanUse(buffer.readBoolean());
}

void TittleSystemManager::bytesReadOneTittleInfo(IoBuffer& buffer)
{
    int sid = buffer.readUnsignedShort();
    Ref<TittleInfo> title(getOneTittleBySid(sid));
    if (!title) {
        title = TittleSystemFactory::instance()->create<TittleInfo>(sid);
        if (!title)
            return;
        m_titles.push_back(title);
    }
    // Taken before readInto overwrites the flag, because a win or an end shows only as a change
    // from the old value.
    bool couldBeUsed = title->getIsCanUse();
    readInto(*title, buffer);
    markWorn();
    if (title->getIsCanUse() && !couldBeUsed)
        announce(title);
    if (couldBeUsed && !title->getIsCanUse())
        noteEnd(*title);
    fire(eventChanged);
}

TittleSystemManager::Titles TittleSystemManager::getAllTittleInfoArray() const
{
    Titles shown;
    for (int sid : TittleSystemRules::showTittleSidArray) {
        Ref<TittleInfo> title(getOneTittleBySid(sid));
        if (!title) {
            title = TittleSystemFactory::instance()->create<TittleInfo>(sid);
            // A title without a record is listed only if its static data wants it shown. It isn't
            // added to m_titles, so it stays a mere sample for the screen.
            if (!title || !title->getIsNeedShow())
                continue;
        }
        shown.push_back(title);
    }
    return sorted(shown);
}

TittleSystemManager::Titles TittleSystemManager::sorted(Titles titles)
{
    auto order = [](const Ref<TittleInfo>& title) { return title->getIsUsing() ? 0 : title->getIsCanUse() ? 1 : 2; };
    // The sort is stable, so titles of equal rank keep their order: ranks 2, 1, 0, 1 become 0, 1,
    // 1, 2 with the two won titles as they were.
    std::ranges::stable_sort(titles, {}, order);
    return titles;
}

TittleInfo* TittleSystemManager::getOneTittleBySid(int sid) const { return findIn(m_titles, sid, &TittleInfo::getSid); }

void TittleSystemManager::setUsingSid(int sid)
{
    m_usingSid = sid;
    markWorn();
    fire(eventWorn);
}

void TittleSystemManager::markWorn()
{
    for (const Ref<TittleInfo>& title : m_titles)
        title->setIsUsing(title->getIsCanUse() && title->getSid() == m_usingSid);
}

int TittleSystemManager::endTitles()
{
    constexpr int over = -1;
    int count = 0;
    for (const Ref<TittleInfo>& title : m_titles)
        if (title->getTime() > 0 && title->getTime() < client::currentRectifiedTimeSeconds()) {
            // A negative time fails the test above, so later calls don't count the same title
            // again.
            title->setTime(over);
            title->setIsCanUse(false);
            noteEnd(*title);
            ++count;
        }
    if (count > 0) {
        // m_usingSid still names the ended title here, but markWorn shows it as not worn since it
        // can't be used any more.
        markWorn();
        fire(eventChanged);
    }
    return count;
}

const ForePort::Pushes titlePushes {
    { NewsPush::Title, [](Player&, IoBuffer& buffer) { TittleSystemManager::instance().bytesReadOneTittleInfo(buffer); } },
    { NewsPush::TitleNotice, takeNotice },
};
