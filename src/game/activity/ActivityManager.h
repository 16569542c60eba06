#pragma once

#include "game/activity/ActivityRecord.h"
#include "sample/role/PlayerPart.h"

// The records of the activities that are on for the player. One whose time is over stays until the next login.
class ActivityManager : public PlayerPart {
public:
    static constexpr int eventRecords = 1642; // some were read anew

    static ActivityManager& instance() { return ofPlayer<ActivityManager>(); }
    // What a later list leaves out stays.
    void bytesRead(client::IoBuffer& buffer) override;
    void readRecord(int type, client::IoBuffer& buffer);

    // Null while there is none. By type, they may also be those of a class that the caller doesn't know.
    template <class T> static T* find() { return engine::as<T>(find(T::type)); }
    static ActivityRecord* find(int type);
    const std::map<int, engine::Ref<ActivityRecord>>& getTheActivitiesInfoDict() const { return m_records; }

private:
    std::map<int, engine::Ref<ActivityRecord>> m_records;
};
