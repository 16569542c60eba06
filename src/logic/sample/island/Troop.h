/*
 * Pairs a sid with a count, which setNum() and bytesRead() keep at 0 or above.
 */
#pragma once

#include "engine/base/Object.h"
#include "parser/sample/BytesReader.h"

// A number of ships of one kind.
class Troop : public engine::Copying<Troop, engine::Object>, public BytesReader {
public:
    static constexpr int ordinaryRepair = 1;
    static constexpr int torpedoRepair = 2;

    Troop() = default;
    Troop(int sid, int num)
        : m_num(num)
        , m_sid(sid)
    {
    }
    // A negative count becomes 0, so setNum(-3) leaves an empty troop.
    void setNum(int num) { m_num = num < 0 ? 0 : num; }
    void bytesRead(client::IoBuffer* buffer) override;

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    int getNum() const { return m_num; }
    int getSid() const { return m_sid; }
    void setSid(int sid) { m_sid = sid; }

private:
    // bytesRead() doesn't touch this, so it stays 0 until setType() is called.
    int m_type = 0; // the kind of repair: 1 ordinary, 2 after torpedoes
    int m_num = 0;
    int m_sid = 0;
};
