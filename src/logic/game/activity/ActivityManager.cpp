/*
 * Keeps one record for each activity type and reads later news into the same object, so a pointer
 * from find() shows the new state too.
 */
#include "game/activity/ActivityManager.h"

#include "classLoad/ClassLoader.h"
#include "client/IoBuffer.h"
#include "kit/FindIn.h"

using namespace engine;

namespace {
Delegating<ActivityManager> activityManager("ActivityManager");
}

void ActivityManager::bytesRead(client::IoBuffer& buffer)
{
    for (int i = buffer.limitCount(buffer.readByte(), 2); i > 0 && !buffer.hasFailed(); --i)
        readRecord(buffer.readShort(), buffer);
}

void ActivityManager::readRecord(int type, client::IoBuffer& buffer)
{
    auto held = m_records.find(type);
    Ref<ActivityRecord> record = held == m_records.end() ? ActivityRecord::create(type) : held->second;
    if (!record)
        return buffer.fail("nothing in this game reads an activity of this type");
    record->bytesRead(&buffer);
    // A new record is stored only after it was read without failure, so find() doesn't return one
    // that broke off halfway.
    if (!buffer.hasFailed())
        m_records[type] = record;
}

ActivityRecord* ActivityManager::find(int type) { return findIn(instance().m_records, type); }
