#pragma once

#include "engine/base/Object.h"

#include <string>

// A friend, a player whom the game recommends, or someone on the black list.
class FriendInfo : public engine::Object {
public:
    FriendInfo(int playerId, std::string name, int headSid, int frameSid, bool interaction, bool received)
        : m_playerId(playerId)
        , m_name(std::move(name))
        , m_headSid(headSid)
        , m_frameSid(frameSid)
        , m_isInteraction(interaction)
        , m_isReceived(received)
    {
    }

    int getPlayerId() const { return m_playerId; }
    const std::string& getName() const { return m_name; }
    int getHeadSid() const { return m_headSid; }
    int getFrameSid() const { return m_frameSid; }
    bool getIsInteraction() const { return m_isInteraction; }
    bool getIsReceived() const { return m_isReceived; }

private:
    int m_playerId = 0;
    std::string m_name;
    int m_headSid = 0;
    int m_frameSid = 0;
    bool m_isInteraction = false; // the player can still send this friend a greeting today
    bool m_isReceived = false; // the friend has sent a greeting that the player hasn't taken yet
};
