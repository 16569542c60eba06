#pragma once

#include "sample/prop/NormalProp.h"

// A prop that the shop sells to each player only a few times.
class LimiteProp : public engine::Copying<LimiteProp, NormalProp> {
public:
    void bytesRead(client::IoBuffer* buffer) override;

    int getCurrrntCount() const { return m_currrntCount; }
    int getMaxCount() const { return m_limit; }

private:
    int m_currrntCount = 0; // how many of the prop the player has bought
    int m_limit = 0;
};
