#pragma once

#include "sample/island/Troop.h"

// Ships of one kind in one of the six slots of a formation.
class Fleet : public engine::Copying<Fleet, Troop> {
public:
    Fleet() = default;
    Fleet(int sid, int num, int index)
        : Copying(sid, num)
        , m_index(index)
    {
    }
    void bytesRead(client::IoBuffer* buffer) override;

    int getIndex() const { return m_index; }
    void setIndex(int index) { m_index = index; }

private:
    int m_index = -1; // the slot in the formation, 0 to 5
};
