#pragma once

#include "client/IoBuffer.h"
#include "parser/sample/BytesReader.h"

// A stack of ships in a battle.
class Fighter : public engine::Copying<Fighter, engine::Object>, public BytesReader {
public:
    static engine::Ref<Fighter> bytesReadFighter(client::IoBuffer* buffer)
    {
        auto fighter = engine::make<Fighter>();
        fighter->bytesRead(buffer);
        return fighter;
    }
    void bytesRead(client::IoBuffer* buffer) override
    {
        m_uid = buffer->readInt();
        m_team = buffer->readUnsignedByte();
        m_location = buffer->readUnsignedByte();
        m_shipSid = buffer->readUnsignedShort();
        m_num = buffer->readUnsignedShort();
        m_life = buffer->readInt();
    }

    int getUid() const { return m_uid; }
    void setUid(int uid) { m_uid = uid; }
    int getTeam() const { return m_team; }
    void setTeam(int team) { m_team = team; }
    int getLocation() const { return m_location; }
    void setLocation(int location) { m_location = location; }
    int getShipSid() const { return m_shipSid; }
    void setShipSid(int shipSid) { m_shipSid = shipSid; }
    int getNum() const { return m_num; }
    void setNum(int num) { m_num = num; }
    int getLife() const { return m_life; }
    void setLife(int life) { m_life = life; }

private:
    int m_uid = 0; // number by which the events name this stack
    int m_team = 0; // 0: the attacker's side, 1: the defender's side
    int m_location = 0; // the stack's place on its side of the battle
    int m_shipSid = 0;
    int m_num = 0;
    int m_life = 0;
};
