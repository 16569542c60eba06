#pragma once

#include "sample/prop/NormalProp.h"

// What the shop sells in a limited number.
class LimiteProp : public engine::Copying<LimiteProp, NormalProp> {
public:
    void bytesRead(client::IoBuffer* buffer) override;

    int getCurrrntCount() const { return m_currrntCount; }
    int getMaxCount() const { return m_limit; }

private:
    int m_currrntCount = 0; // bought so far
    int m_limit = 0; // that may be bought
};
