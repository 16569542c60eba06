#pragma once

#include "game/reward/Record.h"
#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

#include <functional>
#include <string>
#include <vector>

// The treasure boxes that donations fill: which one is open, how often the player may take from it, and what he has
// found so far.
class AllianceBoxes : public PlayerPart {
public:
    static AllianceBoxes& instance() { return ofPlayer<AllianceBoxes>(); }

    void readPeriod(client::IoBuffer& buffer);
    void setAwardNum(int awardNum) { m_awardNum = awardNum; }
    // What the player has just found. It is noted.
    std::vector<AwardObj> takeOut(client::IoBuffer& buffer);

    bool isFree() const { return m_freeAwardNum > 0; }
    int getAwardNum() const { return m_awardNum; } // how often he may take
    bool isWaiting() const { return !isClosed() && (isFree() || getAwardNum() > 0); }
    int getOpenBox() const { return m_openBox; } // from 1
    // Until the boxes close. On the period's last day they are, and alliances are ranked.
    int getSecondsLeft() const;
    bool isClosed() const { return getSecondsLeft() < 0; }
    int getSecondsToNextBoxes() const;

    using Records = std::vector<engine::Ref<Record>>;
    const Records& getRecords(); // the newest first, of this alliance
    // The device keeps them by the alliance's name.
    void followNewName(const std::function<void()>& rename);

private:
    void readClaims(client::IoBuffer& buffer);
    void note(const AwardObj& award, int boxNo, bool scorecardUsed);
    static std::string key();
    void save() const;

    int m_boxEndTime = 0; // by the server's clock
    int m_freeAwardNum = 0;
    int m_awardNum = 0;
    int m_openBox = 0;
    Records m_records;
    int m_allianceId = 0; // that the records belong to
};
