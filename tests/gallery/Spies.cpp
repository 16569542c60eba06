/*
 * Registers pages that open the game's spy screens, each from a callback handed to asAdmiral. The
 * plain pages turn a spy's sid into its id through idOf and pass that, alone or with a skill
 * number, as the screen's parameter. The others first put data in place: they change the objects
 * held by spySystem or Global::player, build report lists, or write bytes on the practice side and
 * let the game's own reader take them in. In those pages the data must be complete before
 * openScreen is called.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spyInvestigationData.h"
#include "game/spy/spySystem.h"
#include "sample/Factories.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/spy/SpyOrder.h"
#include "server/PlayerState.h"
#include "server/spies/SpiesState.h"
#include "stage/Reports.h"

using namespace engine;

namespace {

constexpr int first = 101; // the sid of the first spy

// The spy is looked up when a page's callback runs, not when the page is registered. The result is
// used at once, so the sid must belong to a spy that spySystem holds.
int idOf(int sid) { return spySystem::instance().getOneSpyBySid(sid)->getTheId(); }
// The temporary Integer lives until openScreen returns, since a temporary lasts to the end of the
// full expression.
void openFor(const char* screen, int sid) { openScreen(screen, make<Integer>(idOf(sid)).get()); }
void openWith(const char* screen, int sid, int skill) { openScreen(screen, make<SpyOrder>(idOf(sid), skill).get()); }

Page office("Spies", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("spyMainScene"); }); });
Page career("Spy's career", [](Layer& stage) { asAdmiral(stage, [](Node&) { openFor("spyInfoDetailScene", first); }); });
Page promotion("Spy's promotion", [](Layer& stage) { asAdmiral(stage, [](Node&) { openFor("spyInfoDetailScene", first + 2); }); });
Page equipment("Spy's equipment", [](Layer& stage) { asAdmiral(stage, [](Node&) { openFor("spyEquipmentScene", first); }); });
Page training("Spy's training", [](Layer& stage) { asAdmiral(stage, [](Node&) { openFor("spyTrainingMainScene", first); }); });
Page firstTraining(
    "Spy's first training", [](Layer& stage) { asAdmiral(stage, [](Node&) { openWith("SpyTrainPromptDialog", first, 1008); }); });
Page price("Spy's price", [](Layer& stage) { asAdmiral(stage, [](Node&) { openWith("SpyPromptDialog", first, 401); }); });
Page skill("Spy's skill", [](Layer& stage) { asAdmiral(stage, [](Node&) { openWith("spyChangeSkillScene", first, 4); }); });
Page work("Work of spies", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        // Two different spies, sids 101 and 102, each use a skill before the screen opens, so that
        // there is something in force to list.
        make<SpyHandler>()->useSpyOneSkill(idOf(first), 401);
        make<SpyHandler>()->useSpyOneSkill(idOf(first + 1), 403);
        openScreen("spyShowBuffScene");
    });
});

// Another player's port as a spy sees it who has left a torpedo there
Page port("A port that spies look at", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        // One reading of the clock serves the owner, the target and the written message, so their
        // times agree with each other.
        int now = client::currentTimeSeconds();
        practice::PlayerState owner = practice::PlayerState::veteran(now);
        owner.advance(now);
        practice::PlayerState target = practice::PlayerState::ofLevel(40, now);
        target.name = "Commodore Thrale";
        // The value is an end time in seconds, here 1 hour, 6 minutes and 40 seconds from now.
        target.services[2031] = now + 4000;
        // The practice state has its own spy ids. They are replaced by the ids that the client's
        // spySystem uses for the same sids, so that the message refers to spies the client knows.
        // Sids 101 and 102 are put at the target and those from 103 on stay idle.
        for (practice::SpyState& spy : owner.part<practice::SpiesState>().hired) {
            spy.id = idOf(spy.sid);
            spy.work = spy.sid < 103 ? practice::SpyState::SPY_STATE_AT_TARGET : practice::SpyState::SPY_STATE_IDLE;
        }
        // Needs at least one hired spy, and the first one must have the Torpedo skill. The skill
        // then ends 500 seconds from now, which is 8 minutes and 20 seconds.
        owner.part<practice::SpiesState>().hired.front().skill(practice::SpyState::Torpedo)->endsAt = now + 500;
        client::IoBuffer buffer;
        practice::writeInvestigation(buffer, owner, target, now);
        // The game's reader takes its data from the buffer just filled, so the write must come
        // first and the screen last.
        spyInvestigationData::instance().bytesReadSpyInvestigationData(&buffer);
        openScreen("spyInvestigationRootScene");
    });
});
// The TargetInfo is passed with nothing set on it.
Page departure("Sending spies",
    [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("spyChoiceForDispatchScene", make<TargetInfo>().get()); }); });

Page reports("Duels of a spy", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        auto list = make<Array>();
        for (int i = 0; i < 7; ++i) {
            auto report = make<spyFightReportInfo>();
            report->id = i;
            // Any remainder but zero counts as true: reports 0, 3 and 6 become defences, and 1, 2,
            // 4 and 5 attacks.
            report->kind = i % 3 ? spyFightReportInfo::Attack : spyFightReportInfo::Defence;
            // Report 1 alone gets the longer name, which shows how a row copes with it.
            report->name = i == 1 ? "Lieutenant-Commander" : "Thrale";
            report->spyName = "Magpie";
            // Each report is 60000 seconds older than the one before, or 16 hours and 40 minutes.
            // Report 6 is thus 100 hours old, so the list spans several days.
            report->time = client::currentRectifiedTimeSeconds() - i * 60000;
            list->add(report);
        }
        openScreen("spyFightreportScene", list.get());
    });
});
// The screen gets an empty array here, not a null parameter.
Page noReports(
    "No duels of a spy", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("spyFightreportScene", make<Array>().get()); }); });
Page ownFight("Duel of a spy", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("spyFightScene", spyReport(3).get()); }); });
Page chatFight(
    "Duel in the chat", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("spyChatFightScene", spyReport(5).get()); }); });

Page search("Search for a player", [](Layer& stage) { asAdmiral(stage, [](Node&) { openWith("SpyPrecisePositionScene", first, 609); }); });
Page found("A player found", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        auto player = make<TargetInfo>();
        player->setName("Commodore Thrale");
        player->setX(212);
        player->setY(87);
        openScreen("SpyPrecisePosResultScene", player.get());
    });
});
Page islands("Islands found by a spy", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        // This must stay a reference: the insert below has to change the spy's own array, and a
        // copy would leave the spy without the new skill.
        auto& skills = spySystem::instance().getOneSpyBySid(first)->getTheSkillArray();
        Ref<spySkill> assault = spySkillFactory::instance()->create<spySkill>(spySkill::Assault);
        assault->setWorkState(1);
        assault->setNextTime(client::currentRectifiedTimeSeconds() + 100);
        // A fresh buffer for each cell keeps one island's bytes apart from the next. What
        // writeFoundIsland writes goes through readIsland, so the game's own parsing is used.
        for (int cell : { 40041, 80077, 125113 }) {
            client::IoBuffer buffer;
            practice::writeFoundIsland(buffer, cell);
            assault->getTheIslandArray().push_back(spySkill::readIsland(buffer));
        }
        // The skill goes in front of those the spy already has, and before the screen that is
        // asked to show it opens.
        skills.insert(skills.begin(), assault);
        openWith("SpyIslandAssaultScene", first, spySkill::Assault);
    });
});
Page damages("Damages by spies", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        // The end time depends on the sid, so the two services run out at different moments: 2031
        // after 4062 seconds and 2044 after 4088.
        for (int sid : { 2031, 2044 }) {
            Ref<Service> service = ServiceFactory::instance()->create<Service>(sid);
            service->setEndTime(client::currentTimeSeconds() + 2 * sid);
            // The service is added to the global player itself, so it stays there after this
            // callback has ended.
            Global::player->getServiceArray().push_back(service);
        }
        openScreen("debuffLayer");
    });
});

} // namespace
