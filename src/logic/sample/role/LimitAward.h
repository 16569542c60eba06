#pragma once

#include "parser/sample/Sample.h"

// A reward that waits for a limited time.
class LimitAward : public engine::Copying<LimitAward, Sample> {
public:
    void bytesRead(client::IoBuffer* buffer) override;

    int getIndex() const { return m_index; }
    int getTime() const { return m_time; }
    int getPropSid() const { return m_propSid; }

private:
    int m_index = 0; // the server's number for this reward
    int m_time = 0; // when the reward expires
    int m_propSid = 0;
};
