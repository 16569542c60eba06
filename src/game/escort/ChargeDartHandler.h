#pragma once

#include "game/core/OrderSender.h"
#include "sample/island/ChoiceFleet.h"

// One request about convoys: make<ChargeDartHandler>()->getDartAward(). What comes back goes to the ChargeDartDataManager, and
// an event tells the screens.
class ChargeDartHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventGoodsType = 2284; // another type of ship was drawn
    static constexpr int eventConvoys = 2285;
    static constexpr int eventTarget = 2286; // changeO, with the ChargeDartTargetInfo
    static constexpr int eventFleets = 2287; // changeO, with an Array of another player's Fleets
    static constexpr int eventUnderWay = 2288; // an escort, or a fight for one; or the target has got away
    static constexpr int eventGoods = 2290; // changeI: whether a high escort has asked for the types of ships
    static constexpr int eventReports = 2291;
    static constexpr int eventConvoysUnknown = 10410; // the server didn't tell which others are at sea

    void getGoodsTypeFromServer(); // draws another type of ship
    void flushChargeDartManList() { askAbout(Convoys, 0); }
    void getFleetInfo(int playerId) { askAbout(Fleets, playerId); }
    void getTargetInfo(int playerId) { askAbout(Target, playerId); }
    // The replay starts when the answer has come.
    void plunder(int playerId, int marker, const FleetPreset& fleets);
    void chargeDart(const FleetPreset& fleets, bool isHigh, int type);
    void getDartAward();
    void getGoodsListFromServer(bool forHighEscort);
    void getFigthReportList();

    void action(client::ActionEvent& event) override;

private:
    enum Command { GoodsType = 1, Convoys, Fleets, Target, Plunder, Escort, Award, Goods, Reports = 21 };

    void askAbout(Command command, int value);
    void takePlunder(client::IoBuffer& reply);

    bool m_isHigh = false;
};
