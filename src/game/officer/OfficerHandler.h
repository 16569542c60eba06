#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"
#include "game/officer/OfficerAward.h"

#include <string>
#include <vector>

class OfficerSystem;
class OfficerShopProp;

// Orders about the player's officers. One object each: make<OfficerHandler>()->readBook(101).
//
// The answer changes the OfficerSystem, fires the events that stand there, and opens the award show where there is
// something to show. An error is told in a dialog.
class OfficerHandler : public engine::Object, public OrderSender {
public:
    struct Place {
        int id; // of the officer
        int location; // from 1
    };
    enum Portion { OnePortion = 1, WholePool };

    // Recruiting
    void sendGetOfficerChipRequestToServer(bool isHigh, int count);
    void sendSummonOfficerRequestToServer(int chipSid);
    void sendGetOfficerBox(int boxSid);
    void getSearchLimitCnt();
    void buy(const OfficerShopProp& good);
    void flashShopProp();

    // The fleet: all who have a place. After a refusal the old places hold.
    void sendSetOfficerLocationRequestToServer(const std::vector<Place>& places);

    // Growth
    void sendGiveOfficerExpRequestToServerWithOffierId_expType(int id, Portion portion);
    void sendPromoteOfficerRankRequestToServerWithOffierId(int id);
    void officerAwakeUp(int id);
    void readBook(int shelfSid);
    void writeBook(int id); // makes the officer a book
    void sendDisbandOfficersRequestToServerWithOffierIdArray(const std::vector<int>& ids);

    // Formations
    void officerFormationActivate(int formationSid);
    void officerFormationUpgrade(int formationSid, const std::vector<int>& ids); // who are used up

    // Super chips and their mines
    void officerEquipLvUp(int id, int chipSid);
    void startMine(int mineSid);
    void endMine(int mineSid);
    void gemMine(int mineSid);

    // The tutorial
    void finishOfficerGuide(int step, bool isFinished);
    void skipOfficerGuide(int lastStep, const std::string& currentId);

    void action(client::ActionEvent& event) override;

private:
    class Request;
    using Take = void (OfficerHandler::*)(OfficerSystem& system, client::IoBuffer& reply);
    static const Take answers[]; // by command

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

    std::vector<int> m_usedUp; // officers who are gone if the server agrees
    int m_officer = 0; // the one to promote
    int m_guideStep = 0;
};
