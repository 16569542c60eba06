/*
 * Adds four values to a preview island, each set from outside through its setter; this class's own
 * part of bytesRead leaves them as they are.
 */
#pragma once

#include "sample/island/PreviewIsland.h"

#include <string>

// An island that alliances fight for.
class AllianceIsland : public engine::Copying<AllianceIsland, PreviewIsland> {
public:
    // Reads the base part first, then reads past the two-byte bonus sids, so that the next reader
    // of the buffer starts at the right place.
    void bytesRead(client::IoBuffer* buffer) override;

    int getBuffSid() const { return m_buffSid; }
    void setBuffSid(int buffSid) { m_buffSid = buffSid; }
    int getUpPoint() const { return m_upPoint; }
    void setUpPoint(int upPoint) { m_upPoint = upPoint; }
    int getBeginAuction() const { return m_beginAuction; }
    void setBeginAuction(int beginAuction) { m_beginAuction = beginAuction; }
    const std::string& getDescribe() const { return m_describe; }
    void setDescribe(std::string describe) { m_describe = std::move(describe); }

private:
    int m_buffSid = 0;
    int m_upPoint = 0;
    int m_beginAuction = 0;
    std::string m_describe;
};
