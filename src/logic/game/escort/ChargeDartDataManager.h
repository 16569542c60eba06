#pragma once

#include "common/SeaTerms.h"
#include "game/escort/ChargeDartRecords.h"
#include "game/escort/ChargeDartRules.h"
#include "game/mail/Email.h"
#include "sample/role/PlayerPart.h"

// The player's convoys: how many he has sent and plundered today, when his own arrives, and some of other players.
// ChargeDartHandler asks the server about them, and ChargeDartPort reads the server's news.
class ChargeDartDataManager : public PlayerPart, public ChargeDartRules {
public:
    using State = EscortProgress::State;
    using enum EscortProgress::State;
    static constexpr int mostReports = 30;

    static ChargeDartDataManager& instance() { return ofPlayer<ChargeDartDataManager>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    void bytesReadInfo(client::IoBuffer& buffer);
    void bytesReadChargeDartManList(client::IoBuffer& buffer);
    void bytesReadChargeDartGoodsList(client::IoBuffer& buffer);
    void bytesReadFightReportList(client::IoBuffer& buffer);

    State getCurrentState() const;
    int getChargeDartTime() const { return m_endTime; } // when the player's convoy arrives, by the server's clock
    int getPlundersLeft() const { return plunderLimitCount - m_plunders; }
    int getEscortsLeft() const { return chargeDartLimitCount - m_escorts; }

    // The type of ship that the server has drawn for the next usual escort
    int getGoodsType() const { return m_goodsType; }
    void changeGoodsType(int type);
    int getFlushCount() const { return m_flushes; }
    bool isFreeFlushGoodsType() const { return m_flushes < freeFlushGoodsTypeCount; }
    // Gems for each usual escort that a high escort with this type of ship replaces
    static int getHighPrice(int type);

    const std::vector<engine::Ref<ChargeDartMan>>& getChargeDartManList() const { return m_convoys; }
    const std::vector<engine::Ref<ChargeDartGoods>>& getChargeDartGoodsList() const { return m_goods; }

    // Reports about plunders, the newest first
    std::vector<engine::Ref<Email>>& getFightReportArray() { return m_reports; }
    engine::Ref<Email> getFightReportByEmailID(int id) const;
    bool hasAskedForReports() const { return m_hasAskedForReports; } // whether the server has sent the reports

private:
    int m_plunders = 0;
    int m_escorts = 0;
    State m_state = NoEscort;
    int m_endTime = 0;
    int m_flushes = 0;
    int m_goodsType = 1;
    std::vector<engine::Ref<ChargeDartMan>> m_convoys;
    std::vector<engine::Ref<ChargeDartGoods>> m_goods;
    std::vector<engine::Ref<Email>> m_reports;
    bool m_hasAskedForReports = false;
};
