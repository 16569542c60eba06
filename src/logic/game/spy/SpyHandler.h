#pragma once

#include "dialogs/Asker.h"
#include "engine/scene/Node.h"
#include "game/core/OrderSender.h"

#include <string>
#include <vector>

class spySystem;

// Sends the player's questions and orders about spies, one object for each: make<SpyHandler>()->unlockOneSpy(101).
//
// An answer changes the spySystem, which declares the events that are fired then. A screen that shows the answer opens by
// itself; after a question only if the player is still on the screen that asked. An error is told in a dialog.
class SpyHandler : public engine::Object, public OrderSender {
public:
    void unlockOneSpy(int spySid);
    void lvUpSpyOneEquipment(int spyId, int equipmentSid);
    void buySpyExp(int spyId);
    void oneSpyRank(int spyId);
    void changeSpyOneSkill(int spyId, int quality); // also fills a free slot with a skill
    void requestTraining(int spyId, int trainingSid);
    void requestResetTraining(int spyId);
    void requestSaveFirstTrain(); // only the first training asks the player; this notes that he has agreed

    void useSpyOneSkill(int spyId, int skillSid);
    void useSpyPrecisePosSkill(int spyId, int skillSid, const std::string& name);
    void dispatchSpy(int cell, const std::vector<int>& spyIds);
    void stopPatrolOrInvestigation(int spyId);
    void releaseEnergy();
    void requestSpyWorkState(int spyId); // asks without a busy ring; a failure isn't told
    void deleteFightReport(int reportId);

    void checkOneTarget(int spyId);
    void requestFightReportList(int spyId);
    void requestFightReport(int reportId, int kind);
    void requestChatFightReport(int reportId, int kind);
    void requestSpyAllData();

    void saveGuideStep(int step);

    void action(client::ActionEvent& event) override;

private:
    using Take = void (SpyHandler::*)(spySystem& spies, client::IoBuffer& reply);
    struct Answer;
    static const Answer answers[];

    void takeUnlocked(spySystem& spies, client::IoBuffer& reply);
    void takeEquipment(spySystem& spies, client::IoBuffer& reply);
    void takeExperience(spySystem& spies, client::IoBuffer& reply);
    void takeSkill(spySystem& spies, client::IoBuffer& reply);
    void takeUse(spySystem& spies, client::IoBuffer& reply);
    void takeRank(spySystem& spies, client::IoBuffer& reply);
    void takeDispatch(spySystem& spies, client::IoBuffer& reply);
    void takePort(spySystem& spies, client::IoBuffer& reply);
    void takeReports(spySystem& spies, client::IoBuffer& reply);
    void takeReport(spySystem& spies, client::IoBuffer& reply);
    void takeSharedReport(spySystem& spies, client::IoBuffer& reply);
    void takeDeletion(spySystem& spies, client::IoBuffer& reply);
    void takeReleased(spySystem& spies, client::IoBuffer& reply);
    void takeState(spySystem& spies, client::IoBuffer& reply);
    void takeGuideStep(spySystem& spies, client::IoBuffer& reply);
    void takeTraining(spySystem& spies, client::IoBuffer& reply);
    void takeReset(spySystem& spies, client::IoBuffer& reply);

    Asker m_asker;
    int m_spyId = 0;
};
