#pragma once

#include "common/OfficerRules.h"
#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/officer/OfficerAward.h"

#include <string>
#include <vector>

class OfficerSystem;
class OfficerShopProp;

// Sends orders about the player's officers. Make a new handler for each order: make<OfficerHandler>()->readBook(101). When the server
// answers, the handler changes the OfficerSystem and fires one of its events. Most orders that bring something also show it in
// OfficerShowAwardScene. If an order fails, a dialog tells the reason.
class OfficerHandler : public engine::Object, public OrderSender {
public:
    struct Place {
        int id;
        int location; // the officer's place in the fleet, 1 to 6
    };
    using Portion = MeritPortion::Portion;
    using enum MeritPortion::Portion;

    void sendGetOfficerChipRequestToServer(bool isHigh, int count);
    void sendSummonOfficerRequestToServer(int chipSid);
    void sendGetOfficerBox(int boxSid);
    void getSearchLimitCnt();
    void buy(const OfficerShopProp& good);
    void flashShopProp();

    // Sends the places of all officers in the fleet. If the server refuses them, the old places stay.
    void sendSetOfficerLocationRequestToServer(const std::vector<Place>& places);

    void sendGiveOfficerExpRequestToServerWithOffierId_expType(int id, Portion portion);
    void sendPromoteOfficerRankRequestToServerWithOffierId(int id);
    void officerAwakeUp(int id);
    void readBook(int shelfSid);
    void writeBook(int id); // the officer begins again at level 1, and his merits return to the pool
    void sendDisbandOfficersRequestToServerWithOffierIdArray(const std::vector<int>& ids);

    void officerFormationActivate(int formationSid);
    // Raises the formation's level. The officers with these ids leave the player for it.
    void officerFormationUpgrade(int formationSid, const std::vector<int>& ids);

    void officerEquipLvUp(int id, int chipSid);
    void startMine(int mineSid);
    void endMine(int mineSid);
    void gemMine(int mineSid);

    void finishOfficerGuide(int step, bool isFinished);
    void skipOfficerGuide(int lastStep, const std::string& currentId);

    void action(client::ActionEvent& event) override;

private:
    using Take = void (OfficerHandler::*)(OfficerSystem& system, client::IoBuffer& reply);
    static const Take answers[]; // the functions that read the server's answers, by the request's command

    void takeLowSearch(OfficerSystem& system, client::IoBuffer& reply);
    void takeHighSearch(OfficerSystem& system, client::IoBuffer& reply);
    void takeSummoned(OfficerSystem& system, client::IoBuffer& reply);
    void takePlaces(OfficerSystem& system, client::IoBuffer& reply);
    void takeTraining(OfficerSystem& system, client::IoBuffer& reply);
    void takePromotion(OfficerSystem& system, client::IoBuffer& reply);
    void takeReading(OfficerSystem& system, client::IoBuffer& reply);
    void takeBook(OfficerSystem& system, client::IoBuffer& reply);
    void takeDismissal(OfficerSystem& system, client::IoBuffer& reply);
    void takeGuideStep(OfficerSystem& system, client::IoBuffer& reply);
    void takeGuideSkip(OfficerSystem& system, client::IoBuffer& reply);
    void takePurchase(OfficerSystem& system, client::IoBuffer& reply);
    void takeGoods(OfficerSystem& system, client::IoBuffer& reply);
    void takeSearchLimits(OfficerSystem& system, client::IoBuffer& reply);
    void takeMineStart(OfficerSystem& system, client::IoBuffer& reply);
    void takeMineEnd(OfficerSystem& system, client::IoBuffer& reply);
    void takeDeepDig(OfficerSystem& system, client::IoBuffer& reply);
    void takeSuperChip(OfficerSystem& system, client::IoBuffer& reply);
    void takeAwakened(OfficerSystem& system, client::IoBuffer& reply);
    void takeActivation(OfficerSystem& system, client::IoBuffer& reply);
    void takeUpgrade(OfficerSystem& system, client::IoBuffer& reply);
    void takeBox(OfficerSystem& system, client::IoBuffer& reply);

    void removeUsedUp(OfficerSystem& system) const;

    std::vector<int> m_usedUp; // ids of the officers who leave the player if the server carries out the order
    int m_officer = 0; // id of the officer to promote
    int m_guideStep = 0;
};
