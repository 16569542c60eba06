#pragma once

#include "common/FightStep.h"
#include "common/SpyTerms.h"
#include "engine/base/Object.h"

#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

// A duel in the list of a spy's reports
struct spyFightReportInfo : engine::Object {
    using enum SpyReportKind::Kind;

    static engine::Ref<spyFightReportInfo> bytesReadSpyFightReportInfo(client::IoBuffer* buffer);
    static const char* titleOf(int kind); // a text key; empty for an unknown kind

    int id = 0;
    int kind = 0;
    std::string name; // name of the player who owns the other spy
    int time = 0; // when the duel was fought, by the server's clock
    std::string spyName; // the other player's spy
};

// A step of a duel: what happens, and to whom
struct spyFightEvent : engine::Object {
    using enum FightStep::Type;
    static constexpr int STATE_REMOVE = STATE_ACTIVE_REMOVE, STATE_TIMEOUT = STATE_TIMEOUT_REMOVE, DELAY = DELAY_EVENT;

    int type = 0;
    int actorUid = 0;
    int skillSid = 0; // sid of the talent that is used, or of its effect
    int hurtValue = 0; // lost HP; for ADD_HP, healed HP
    int targetUid = 0;
    int winnerTeamId = 0;
};

// The report of a duel between two spies
class spyFightManager : public engine::Object {
public:
    struct Side {
        std::string name; // the player's name, not the spy's
        int teamId = 0;
        std::string spyName;
        int spyId = 0;
        int uid = 0; // stands for this spy in the events
    };

    void bytesReadSpyBattleData(client::IoBuffer* buffer); // reads a report that begins with its kind

    int getReportId() const { return m_id; }
    int getReportType() const { return m_kind; }
    int getTime() const { return m_time; } // when the duel was fought, by the server's clock
    const Side& getAttacker() const { return m_attacker; }
    const Side& getDefender() const { return m_defender; }
    const std::vector<engine::Ref<spyFightEvent>>& getTheFightEventArray() const { return m_events; }

private:
    static Side readSide(client::IoBuffer& buffer);
    engine::Ref<spyFightEvent> readEvent(client::IoBuffer& buffer);
    void readFighters(client::IoBuffer& buffer);

    int m_id = 0;
    int m_kind = 0;
    int m_time = 0;
    Side m_attacker;
    Side m_defender;
    std::vector<engine::Ref<spyFightEvent>> m_events;
};
