#pragma once

#include "common/SocialTerms.h"
#include "engine/base/Object.h"

#include <string>

namespace client {
class IoBuffer;
}

// What a friend asks for or tells.
class FriendEvent : public engine::Object {
public:
    static constexpr int eventChanged = 2177; // fired when the player's list of friends' events has changed
    static constexpr int eventAdded = 2180;

    using enum FriendEventType::Type;
    using enum HelpType::Type;

    void bytesRead(client::IoBuffer* buffer);
    // Reads a call for help; bytesRead reads all other events.
    void readHelpRequest(client::IoBuffer* buffer);
    bool isUntreated() const;

    int getEventId() const { return m_eventId; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getHeadSid() const { return m_headSid; }
    void setHeadSid(int headSid) { m_headSid = headSid; }
    int getFrameSid() const { return m_frameSid; }
    void setFrameSid(int frameSid) { m_frameSid = frameSid; }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    void setBuildTime(int seconds);
    int getBuildIndex() const { return m_buildIndex; }
    void setBuildIndex(int buildIndex) { m_buildIndex = buildIndex; }
    int getSid() const { return m_sid; }
    void setSid(int sid) { m_sid = sid; }
    int getHelpType() const { return m_helpType; }
    void setHelpType(int helpType) { m_helpType = helpType; }
    int getPlayerId() const { return m_playerId; }
    void setPlayerId(int playerId) { m_playerId = playerId; }
    int getBossId() const { return m_bossId; }
    void setBossId(int bossId) { m_bossId = bossId; }
    int getBossLv() const { return m_bossLv; }
    void setBossLv(int bossLv) { m_bossLv = bossLv; }
    int getBossTime() const { return m_bossTime; }
    void setBossTime(int bossTime) { m_bossTime = bossTime; }

private:
    int m_eventId = 0;
    int m_type = 0; // HelpRequest and Invitation wait for the player's answer
    int m_headSid = 0;
    int m_frameSid = 0;
    std::string m_name;
    static constexpr int endless = 0;
    int m_endTime = endless; // when the friend needs no help any more
    int m_buildIndex = 0;
    int m_sid = 0; // the sid of what the friend builds or makes, and needs help with
    int m_helpType = 0;
    int m_playerId = 0;
    int m_bossId = 0;
    int m_bossLv = 0;
    int m_bossTime = 0; // when it is too late to help with the boss, by the server's clock
};
