/*
 * Finds the screens among the game's classes and opens them by name with content to show.
 * prepareForScreens() changes the server's state of a veteran, which has to happen before the game
 * reads it. openByName() then looks the name up in a table that holds either a function that makes
 * the screen's parameter or a request whose answer opens the screen. The table stores functions
 * rather than objects, because many parameters are taken from the logged-in player and his spies,
 * who don't exist yet when the table is built.
 */
#include "stage/Screens.h"

#include "classLoad/ClassLoader.h"
#include "classLoad/ClassNames.h"
#include "client/ClientHelpers.h"
#include "common/CampaignRules.h"
#include "common/FightKind.h"
#include "common/PortSite.h"
#include "common/PromotionKind.h"
#include "game/alliance/AllianceHandler.h"
#include "game/battle/FightManager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "game/escort/ChargeDartRecords.h"
#include "game/map/TargetInfo.h"
#include "game/officer/OfficerAward.h"
#include "game/shop/ChangeNameHandle.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/spy/SpyOrder.h"
#include "server/PlayerState.h"
#include "server/activities/Calendar.h"
#include "server/activities/FirstRanks.h"
#include "server/activities/FirstWeeks.h"
#include "server/activities/GemDays.h"
#include "server/activities/SeaDays.h"
#include "server/alliancebattle/Islands.h"
#include "server/boss/LeviathanState.h"
#include "server/crossserver/CrownState.h"
#include "server/lottery/LotteryState.h"
#include "server/spies/SpiesState.h"
#include "stage/Reports.h"

#include <map>
#include <set>

using namespace engine;

namespace {

// prepareForScreens() gives this island to the veteran's alliance, and the three alliance fleet
// screens get its number as their parameter.
constexpr int heldIsland = 15006; // one of the islands that alliances fight for

// Factories aren't screens. None may be made here, since the game uses the factory that was made last.
bool isFactory(std::string_view name)
{
    // These count as factories too, although their names lack the usual ending.
    static const std::set<std::string_view> others { "BigShipWar", "SpySkill", "allianceWar", "allianceWarNew" };
    return name.ends_with("Factory") || others.contains(name);
}

// The value is a template argument because the table holds plain function pointers, which can't
// carry a value along. The other templates here do the same with a site, a skill or a report.
template <int value> Ref<Object> number() { return make<Integer>(value); }
template <class T> Ref<Object> empty() { return make<T>(); }
Ref<Object> energy() { return make<String>("energy"); }
Ref<Object> anna() { return make<String>("Anna"); }

template <int site> Ref<Object> buildingAt()
{
    // Nothing stands on a free site, such as 20, so the pointer is null there and the type becomes
    // 0.
    const Building* building = Global::player->getIsland()->getBuildingByIndex(site);
    return make<BuildingSite>(site, building ? building->getType() : 0);
}

// Places in the list of spies, 0 and 1. The game's list and the server's list of hired spies are
// both read with them, so the two have to be in the same order.
enum Spy : std::size_t { AtHome, Abroad };
int idOf(Spy spy) { return spySystem::instance().getTheSpyArray().at(spy)->getTheId(); }
Ref<Object> spy() { return make<Integer>(idOf(AtHome)); }
template <int skill> Ref<Object> spyWith() { return make<SpyOrder>(idOf(AtHome), skill); }
Ref<Object> duel() { return spyReport(3); }

Ref<Object> officer() { return OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60001, 3, 20); }
Ref<Object> newOfficer()
{
    // officer() returns a plain Object, as the table needs, so it is cast back for the vector of
    // OfficerInfo.
    return make<OfficerAward>(OfficerAward::Summoned, std::vector { Ref<OfficerInfo>(as<OfficerInfo>(officer())) });
}

Ref<Object> islandOnMap()
{
    auto target = make<TargetInfo>();
    // The neighbour of the player's own island, so that the target is never his own: from 4000 it
    // would be 4001.
    target->setIndex(Global::player->getIsLandIndex() + 1);
    target->setType(1);
    return target;
}

// Wraps a function that returns a Ref<Email>. A Ref<Email> converts to a Ref<Object>, but a
// pointer to a function that returns the one doesn't convert to a pointer to a function that
// returns the other.
template <Ref<Email> (*report)()> Ref<Object> mail() { return report(); }

Ref<Object> letter()
{
    auto mail = make<Email>();
    mail->setType(Email::SystemMail);
    mail->setContent("Ahoy!");
    return mail;
}

// Lets a fleet fight against its equal on the practice server's classes, writes the outcome as a
// reply and has FightManager read it into a replay, so no request is sent.
Ref<Object> battle()
{
    const practice::BattleSide own { "Captain Practice", 24, { fleetOf({ 10005, 10014 }, 30) } };
    client::IoBuffer reply;
    practice::Battle(own, own, 7).write(reply, BattleKind::Campaign);
    auto replay = make<FightReplay>();
    // The reader fills the dictionary through a reference, so it has to exist before the call.
    replay->info = make<Dictionary>();
    FightManager::bytesReadTotalCommonBattleData(&reply, *replay->info, replay->events);
    return replay;
}

// The three questions return at once, and their screens open only when the server has answered.
// This one needs an alliance of that name on the server.
void askForAlliance() { make<AllianceHandler>()->getAllianceInfo("Night Watch"); }
void askForLeviathan() { make<PersonalBossHandler>(PersonalBossDataManager::instance().getBossID())->getTheBossInfo(); }
// Asks through the spy whom prepareForScreens() has placed at Anna's port; the one at home has no
// target there.
void askForPort() { make<SpyHandler>()->checkOneTarget(idOf(Abroad)); }

// An entry sets one of the two. With neither, the name alone is enough to open the screen.
struct Opening {
    Ref<Object> (*parameter)() = nullptr;
    void (*question)() = nullptr; // the server's answer opens the screen
};

// How the game opens the screens that need more than their name
const std::map<std::string_view, Opening> openings {
    { "AEFFleetSetting", { islandOnMap } },
    { "AdvancedBuildingScene", { buildingAt<13> } },
    { "AllianceInfoScene", { .question = askForAlliance } },
    { "ChangeNameScene", { empty<ChangeNameHandle> } },
    { "ChuanWuScene", { buildingAt<PortSite::firstYard> } },
    { "CityDefenceScene", { buildingAt<PortSite::firstYard> } },
    { "CommandCenterScene", { buildingAt<PortSite::commandCentre> } },
    { "CreateBuildingScene", { buildingAt<20> } }, // a free site
    { "DailyLuckLotto_S", { number<1> } },
    { "DoubleCoverFleetSetting", { islandOnMap } },
    { "EliteMonsterChallengeSetting", { islandOnMap } },
    { "FightScene", { battle } },
    { "FleetInfoBorderAlliance", { number<heldIsland> } },
    { "FleetSceneAttackAlliance", { number<heldIsland> } },
    { "FleetSceneGarrisonAlliance", { number<heldIsland> } },
    { "GodownScene", { buildingAt<PortSite::warehouse> } },
    { "KingOfNewServerActivityScene", { number<PromotionKind::FirstFleets> } },
    { "LuckyLottoScene", { number<practice::luckyPrice> } },
    { "NewAllianceWarFightReportBorder", { mail<crossServerMail> } },
    { "NianChallengeSetting", { islandOnMap } },
    { "OfficerAcquireScene", { officer } },
    { "OfficerInfoScene", { officer } },
    { "OfficerPictrueInfoScene", { officer } },
    { "OfficerShowAwardScene", { newOfficer } },
    { "OfficerStoryScene", { officer } },
    { "PersonalBossScene", { .question = askForLeviathan } },
    { "PlayerMessageInfoScene", { anna } },
    { "PropBuildingScene", { buildingAt<PortSite::workshop> } },
    { "ReadChallengeFightReportBorder", { mail<arenaMail> } },
    { "ReadCrossServerFightReportBorder", { mail<crossServerMail> } },
    { "ReadEmailBorder", { letter } },
    { "ReadFightReportBorder", { mail<defenceMail> } },
    { "ReadReturnReport", { mail<returnMail> } },
    { "ReadScoutBorder", { mail<scoutMail> } },
    { "ResourceScene", { buildingAt<15> } },
    { "SendPlayerRealityInfo", { number<0> } },
    { "ShowEscortMaterialAward", { empty<ChargeDartResult> } },
    { "SpyIslandAssaultScene", { spyWith<spySkill::Assault> } },
    { "SpyPrecisePosResultScene", { islandOnMap } },
    { "SpyPrecisePositionScene", { spyWith<spySkill::Pinpoint> } },
    { "SpyPromptDialog", { spyWith<spySkill::Assault> } },
    { "SpyTrainPromptDialog", { spyWith<1008> } },
    { "TearPointScene", { number<CampaignRules::rift> } },
    { "TechnologyScene", { buildingAt<PortSite::research> } },
    { "UpgradeBuildingScene", { buildingAt<PortSite::refitYard> } },
    { "UseHornLayer", { number<1> } },
    { "UsePropBorder", { energy } },
    { "WorldBossChallengeSetting", { islandOnMap } },
    { "spyChangeSkillScene", { spyWith<4> } },
    { "spyChatFightScene", { duel } },
    { "spyChoiceForDispatchScene", { islandOnMap } },
    { "spyEquipmentScene", { spy } },
    { "spyFightScene", { duel } },
    { "spyFightreportScene", { empty<Array> } },
    { "spyInfoDetailScene", { spy } },
    { "spyInvestigationRootScene", { .question = askForPort } },
    { "spyTrainingMainScene", { spy } },
};

} // namespace

const std::vector<std::string>& screensByName()
{
    // Screens of the time before a player is in the game, which are left out of the list.
    static const std::set<std::string_view> ofBeginning { "AccountLoginScene", "BindRoleBorder", "CreateRoleScene", "GuideIntro",
        "RealLoginScene", "ServerList", "ServerListNode" };
    // Filled in the first call and then kept, so the classes are instantiated only once.
    static const std::vector<std::string> all = [] {
        std::vector<std::string> found;
        // The order of the tests matters: newInstance() comes last, so that no factory is ever
        // made. An instance that isn't an Openable gives null in the cast, and its name is
        // dropped.
        for (std::string_view name : classNames())
            if (!ofBeginning.contains(name) && !isFactory(name) && as<Openable>(ClassLoader::findClass(name)->newInstance()))
                found.emplace_back(name);
        return found;
    }();
    return all;
}

// Expects a realm in which Anna exists, and a veteran who belongs to an alliance and has hired at
// least two spies, since the results of these lookups are used without a check.
void prepareForScreens(practice::PlayerState& veteran)
{
    using namespace practice;
    constexpr int anHour = 3600;
    RealmState& realm = *veteran.realm;
    const int time = client::currentTimeSeconds();
    const int today = dayOf(time);
    realm.part<CalendarState>().begunAt = time;
    // The four states have different types, so the loop goes over pointers to their first days and
    // lets them all begin today.
    for (int* firstDay : { &veteran.part<FirstRanksState>().week.firstDay, &veteran.part<GemDaysState>().week.firstDay,
             &veteran.part<SeaDaysState>().week.firstDay, &veteran.part<FirstWeeksState>().firstDay })
        *firstDay = today;
    veteran.past = Past::Captain; // the first weeks bring a veteran nothing any more
    veteran.part<HauntedState>().nextAt = 0;
    const int anna = realm.find("Anna")->id;
    // The same spy whom askForPort() names by her id in the game. She has to be at a target before
    // her screen can be asked for.
    SpyState& spy = veteran.part<SpiesState>().hired.at(Abroad);
    spy.work = SpyState::SPY_STATE_AT_TARGET;
    spy.target = anna;
    // Replaces the whole state, so fields that aren't named here fall back to their defaults. Both
    // times lie 3600 seconds ahead and don't pass while a test runs.
    realm.part<CrownState>() = { .king = anna, .endsAt = time + anHour, .rivalAt = time + anHour };
    settle(realm, heldIsland, realm.part<AlliancesState>().of(veteran.id)->id);
}

void openByName(const std::string& screen)
{
    auto found = openings.find(screen);
    // A name that isn't in the table gets an empty opening and so no parameter.
    const Opening opening = found == openings.end() ? Opening() : found->second;
    // The screen isn't open yet on return; the caller has to let the network run until the answer
    // has come.
    if (opening.question)
        return opening.question();
    // openScreen() gets a bare pointer, so this reference keeps the parameter alive during the
    // call.
    const Ref<Object> parameter = opening.parameter ? opening.parameter() : nullptr;
    openScreen(screen, parameter.get());
}

// A test that goes through screensByName() can leave out the names for which this is false, as
// waiting for them would be in vain.
bool opensForVeteran(const std::string& screen)
{
    static const std::set<std::string_view> closed { "MainScene" }; // PlayerStage keeps it closed
    return !closed.contains(screen);
}
