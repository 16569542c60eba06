#pragma once

#include "common/SeaTerms.h"
#include "engine/base/Object.h"

namespace client {
class IoBuffer;
}
class AttackEvent;
class Island;

// What a fleet does on the world map.
class PlayerEvent : public engine::Object, public VoyageKind {
public:
    static constexpr int eventAdded = 1113; // fired by changeO with the AttackEvent, or by change where only a name in it is new
    static constexpr int eventRemoved = 1126;

    // Null for a type that this client doesn't know; the buffer then counts as failed.
    static engine::Ref<AttackEvent> bytesReadPlayerEvent(client::IoBuffer* buffer);

    // How much of the fleet's trip or stay is over, in percent.
    virtual int schedule(int now) const = 0;
    // Called each second. The event can remove itself from the island.
    virtual void run(int now, Island* island) = 0;
    virtual void bytesRead(client::IoBuffer* buffer);

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getId() const { return m_id; }
    void setId(int id) { m_id = id; }
    int getEventTime() const { return m_eventTime; }
    void setEventTime(int eventTime) { m_eventTime = eventTime; }
    int getIslandSid() const { return m_islandSid; }
    void setIslandSid(int islandSid) { m_islandSid = islandSid; }

private:
    int m_type = 0;
    int m_id = 0;
    int m_eventTime = 0; // how many seconds are left; for a stay, how many seconds have passed
    int m_islandSid = 0; // the sid of the target; 0 where a player lives there
};
