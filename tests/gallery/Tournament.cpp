/*
 * Shows the tournament screens and popups at chosen moments of a tournament. Each page is made by
 * after(), which first calls goTo to bring the tournament to a given minute and then runs one of
 * the show functions. goTo plays the tournament on practice state and passes it as bytes to
 * CrossServerTournament, the singleton from which the popups take their challengers and fights.
 * Opening a popup without goTo would leave it with whatever that singleton last read.
 */
#include "server/tournament/Tournament.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "gallery/GamePage.h"
#include "game/core/Openable.h"
#include "game/crossserver/CrossServerTournament.h"
#include "scene/crossserver/CrossServerBetPopup.h"
#include "scene/crossserver/CrossServerPairingPopup.h"
#include "scene/crossserver/PopularityRankInfoScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"

using namespace engine;

namespace {

// Reads the tournament as it is so many minutes after its beginning
void goTo(int minute)
{
    int now = client::currentTimeSeconds();
    practice::PlayerState admiral = practice::PlayerState::veteran(now);
    // A reference to the realm the admiral points to, so that writeTournament, which is given the
    // admiral, sees the changes made here.
    practice::RealmState& realm = *admiral.realm;
    // The start is set back in time instead of waiting: for minute 15 it lies 900 seconds ago.
    // advanceTournament then catches up to now, and so must come before the writing.
    practice::beginTournaments(realm, now - minute * 60);
    realm.clock = now;
    practice::advanceTournament(realm, now);
    client::IoBuffer buffer;
    practice::writeTournament(admiral, buffer);
    CrossServerTournament::instance().readTournament(buffer);
}

std::function<void(Layer&)> after(int minute, void (*show)())
{
    // The minute and the function are captured by value, since the page is filled long after
    // after() has returned.
    return [=](Layer& stage) {
        asAdmiral(stage, [=](Node&) {
            goTo(minute);
            show();
        });
    };
}

void showScreen() { openScreen("CrossServerWarScene"); }
// Needs at least one challenger, since front() of an empty list is undefined. The same holds for
// the battle groups and fight reports in showPairing, which is why its page uses a later minute.
void showBet() { CrossServerBetPopup::create(CrossServerTournament::instance().getChallengersArray().front())->show(); }
void showPairing()
{
    CrossServerPairingPopup::create(
        CrossServerTournament::instance().getBattleGroups(1, 0).front().fightReports.front(), "crossServerWar_top_1")
        ->show();
}

void showRewards() { openScreen("CrossServerAwardScene"); }
void showFavourites() { openScreen("CrossServerWarPopularityRankScene"); }
void showFavourite()
{
    // This reply is written by hand, without the practice state. The order and width of the fields
    // must stay as they are, because the buffer carries bare values that are told apart by
    // position.
    client::IoBuffer reply;
    reply.writeShort(1);
    reply.writeUtf("Commodore Corrigan");
    reply.writeInt(1200);
    reply.writeInt(28400);
    for (const char* text : { "Black Reef", "JP", "" })
        reply.writeUtf(text);
    reply.writeByte(1);
    reply.writeShort(16);
    PopularityRankInfoScene::create(reply)->show();
}

Page fleets("Tournament fleets", after(2, showScreen));
Page last64("Tournament last 64", after(15, showScreen));
Page lastEight("Tournament last eight", after(24, showScreen));
Page final("Tournament final", after(30, showScreen));
Page rewards("Tournament rewards", after(30, showRewards));
Page favourites("Tournament favourites", after(11, showFavourites));
Page favourite("Tournament favourite", after(11, showFavourite));
Page bet("Tournament bet", after(11, showBet));
Page pairing("Tournament pairing", after(15, showPairing));

} // namespace
