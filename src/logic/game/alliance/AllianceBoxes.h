#pragma once

#include "game/reward/Record.h"
#include "sample/AwardObj.h"
#include "sample/role/PlayerPart.h"

#include <functional>
#include <string>
#include <vector>

// The treasure boxes that an alliance's donations fill: which box is open, how often the player may take something out,
// and what he has found so far.
class AllianceBoxes : public PlayerPart {
public:
    static AllianceBoxes& instance() { return ofPlayer<AllianceBoxes>(); }

    void readPeriod(client::IoBuffer& buffer);
    void setAwardNum(int awardNum) { m_awardNum = awardNum; }
    // Reads what the player has just taken out of a box. Only items are added to the records, no resources.
    std::vector<AwardObj> takeOut(client::IoBuffer& buffer);

    bool isFree() const { return m_freeAwardNum > 0; }
    int getAwardNum() const { return m_awardNum; } // how many boxes the player can still open besides the free one
    bool isWaiting() const { return !isClosed() && (isFree() || getAwardNum() > 0); }
    int getOpenBox() const { return m_openBox; } // number of the open box, from 1
    // Seconds until the boxes close; negative during the period's last day, when they are closed and alliances are
    // ranked.
    int getSecondsLeft() const;
    bool isClosed() const { return getSecondsLeft() < 0; }
    int getSecondsToNextBoxes() const;
    std::string getTimeText() const; // tells how long the boxes stay open, or when the next ones come

    using Records = std::vector<engine::Ref<Record>>;
    const Records& getRecords(); // items that the player has lately found in this alliance's boxes, the newest first
    // Keeps the records while the alliance gets a new name, since the device stores them by that name.
    void followNewName(const std::function<void()>& rename);

private:
    void readClaims(client::IoBuffer& buffer);
    void note(const AwardObj& award, int boxNo, bool scorecardUsed);
    static std::string key();
    void save() const;

    int m_boxEndTime = 0; // when the next boxes come, by the server's clock
    int m_freeAwardNum = 0;
    int m_awardNum = 0;
    int m_openBox = 0;
    Records m_records;
    int m_allianceId = 0; // the alliance in which the player found what m_records lists
};
