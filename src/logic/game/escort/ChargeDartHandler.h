#pragma once

#include "common/Requests.h"
#include "dialogs/Asker.h"
#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// Sends one request about convoys: make<ChargeDartHandler>()->getDartAward(). The answer changes the ChargeDartDataManager,
// and an event tells the screens.
class ChargeDartHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventGoodsType = 2284; // fired when the server has drawn another type of ship for the next escort
    static constexpr int eventConvoys = 2285;
    static constexpr int eventTarget = 2286; // fired with changeO and the ChargeDartTargetInfo
    static constexpr int eventFleets = 2287; // fired with changeO and an Array of the Fleets of another player's convoy
    // The player's escort or plunder has begun, or the convoy that he wanted to plunder is gone
    static constexpr int eventUnderWay = 2288;
    static constexpr int eventGoods = 2290; // fired with changeI: whether the types of ships were asked for a high escort
    static constexpr int eventReports = 2291;
    static constexpr int eventConvoysUnknown = 10410; // fired when the server hasn't told which other convoys are at sea

    void getGoodsTypeFromServer(); // draws another type of ship for the next escort
    void flushChargeDartManList() { askAbout(EscortRequest::GetConvoys, 0); }
    void getFleetInfo(int playerId) { askAbout(EscortRequest::GetFleets, playerId); }
    void getTargetInfo(int playerId) { askAbout(EscortRequest::GetOwner, playerId); }
    // The battle's replay starts when the server has answered.
    void plunder(int playerId, int marker, const FleetPreset& fleets);
    void chargeDart(const FleetPreset& fleets, bool isHigh, int type);
    void getDartAward();
    void getGoodsListFromServer(bool forHighEscort);
    void getFigthReportList();

    void action(client::ActionEvent& event) override;

private:
    void askAbout(int command, int value);
    void takePlunder(client::IoBuffer& reply);

    Asker m_asker;
    bool m_isHigh = false;
};
