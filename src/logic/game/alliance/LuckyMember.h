#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// What a member has found in a red envelope.
class LuckyMember : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_name = buffer->readUtf();
        m_gemNum = buffer->readUnsignedShort();
    }

    const std::string& getName() const { return m_name; }
    int getGemNum() const { return m_gemNum; }
    int getRank() const { return m_rank; } // the member's place in the envelope's list, which is sorted by gems; the screen sets it
    void setRank(int rank) { m_rank = rank; }

private:
    std::string m_name;
    int m_gemNum = 0;
    int m_rank = 0;
};
