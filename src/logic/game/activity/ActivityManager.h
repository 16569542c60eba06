#pragma once

#include "game/activity/ActivityRecord.h"
#include "sample/role/PlayerPart.h"

// The records of the activities that are on for the player. The record of an activity that is over stays until the next login.
class ActivityManager : public PlayerPart {
public:
    static constexpr int eventRecords = 1642; // fired when the server has sent the records of some activities anew

    static ActivityManager& instance() { return ofPlayer<ActivityManager>(); }
    // Reads a list of records. A record that the list leaves out stays.
    void bytesRead(client::IoBuffer& buffer) override;
    void readRecord(int type, client::IoBuffer& buffer);

    // The record of class T; null if the server hasn't sent it
    template <class T> static T* find() { return engine::as<T>(find(T::type)); }
    static ActivityRecord* find(int type);
    const std::map<int, engine::Ref<ActivityRecord>>& getTheActivitiesInfoDict() const { return m_records; }

private:
    std::map<int, engine::Ref<ActivityRecord>> m_records;
};
