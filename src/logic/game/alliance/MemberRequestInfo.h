/*
 * Keeps one request to join, filled from the buffer; only the name can change afterwards.
 */
#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// A player who asks to join the player's alliance
class MemberRequestInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_requestId = buffer->readInt();
        m_name = buffer->readUtf();
        m_level = buffer->readUnsignedByte();
        m_power = buffer->readInt();
    }

    // A push that renames the asking player finds the request by this id, while a push that
    // withdraws a request names the player instead.
    int getRequestId() const { return m_requestId; }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int getLevel() const { return m_level; }
    int getPower() const { return m_power; }

private:
    int m_requestId = 0;
    std::string m_name;
    int m_level = 0;
    int m_power = 0;
};
