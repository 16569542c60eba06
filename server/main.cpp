// The practice server as a program of its own. It ends together with the program that has started it.
//
//   practice-server [--game 8610] [--centre 8600] [--updates 8170] [--files FOLDER] [--players FOLDER]
//
// The second game server has the port after the first one's. There is a game master if the environment has his password in
// MARIVO_GAME_MASTER_PASSWORD.

#include "server/PlayerState.h"
#include "server/PracticeServer.h"
#include "server/login/Accounts.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <exception>
#include <sys/prctl.h>
#include <sys/resource.h>

namespace {

std::array<int, practice::realmCount> portsFrom(int first) { return { first, first ? first + 1 : 0 }; }

// A neighbour whom a player can beat on his first evening
practice::PlayerState skipper(int now)
{
    practice::PlayerState player = practice::PlayerState::newcomer(now);
    player.past = practice::Past::Skipper;
    player.isCreated = true;
    player.level = 4;
    player.ships = { { 10001, 8 } };
    player.buildings = { { 0, { 7, 3 } }, { 10, { 6, 2 } }, { 15, { 1, 2 } }, { 16, { 2, 2 } }, { 17, { 3, 1 } } };
    player.fightScore = player.strength();
    return player;
}

// A neighbour whom only a veteran should attack
template <int level> practice::PlayerState seasoned(int now)
{
    practice::PlayerState player = practice::PlayerState::ofLevel(level, now);
    player.past = practice::Past::Settled;
    return player;
}

// Each connection counts as an open file, and usually a program may have only a thousand. With more players, nobody would
// get in, and the players couldn't be saved.
void raiseFileLimit()
{
    rlimit files {};
    if (getrlimit(RLIMIT_NOFILE, &files) != 0)
        return;
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

} // namespace

int main(int argc, char** argv)
{
    practice::Options options { { 8610, 8611 }, 8600, 8170 };
    options.hasStrangers = true;
    for (int i = 1; i < argc; i += 2) {
        const char* value = i + 1 < argc ? argv[i + 1] : "";
        if (!std::strcmp(argv[i], "--game"))
            options.gamePorts = portsFrom(std::atoi(value));
        else if (!std::strcmp(argv[i], "--centre"))
            options.centrePort = std::atoi(value);
        else if (!std::strcmp(argv[i], "--updates"))
            options.updatePort = std::atoi(value);
        else if (!std::strcmp(argv[i], "--files"))
            options.files = value;
        else if (!std::strcmp(argv[i], "--players"))
            options.players = value;
        else {
            std::fprintf(stderr, "usage: %s [--game PORT] [--centre PORT] [--updates PORT] [--files FOLDER] [--players FOLDER]\n", argv[0]);
            return 2;
        }
    }
    // Blocks these signals before the server's thread starts, so that only sigwait() below gets them.
    sigset_t ends;
    sigemptyset(&ends);
    for (int signal : { SIGTERM, SIGINT, SIGHUP })
        sigaddset(&ends, signal);
    sigprocmask(SIG_BLOCK, &ends, nullptr);
    prctl(PR_SET_PDEATHSIG, SIGTERM);
    raiseFileLimit();
    try {
        practice::PracticeServer server(options);
        server.setTeaching(true);
        server.addAccount("newcomer", "newcomer", {});
        server.addNeighbour("practice", { "Captain Practice", "Ensign Practice" }, practice::PlayerState::settled);
        server.addNeighbour("skipper", { "Skipper Wren" }, skipper); // as the third player, he lives in sight of the first newcomer
        server.addNeighbour("admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        server.addNeighbour("captain", { "Captain Young" }, practice::PlayerState::captain);
        server.addNeighbour("suspect", { "Captain Suspect" }, practice::PlayerState::settled);
        server.addNeighbour("commodore", { "Commodore Thrale" }, seasoned<60>);
        server.addNeighbour("warden", { "Warden Holt" }, seasoned<75>);
        if (const char* password = std::getenv("MARIVO_GAME_MASTER_PASSWORD"); password && *password) {
            // The game master comes last, so that the others have the same homes with and without him.
            server.addNeighbour(practice::gameMasterLogin, { "Harbour Watch" }, practice::PlayerState::settled);
            server.appointGameMaster(practice::gameMasterLogin, password);
        }
        server.suspect("suspect");
        server.edit("admiral", [](practice::PlayerState& player) { player.weather = 1; }); // it rains over the admiral's port
        server.edit("suspect", [](practice::PlayerState& player) { player.weather = 2; }); // it snows over the suspect's port
        std::printf("The practice server listens on %s.\n", server.gameAddress().c_str());
        std::fflush(stdout);
        int signal = 0;
        sigwait(&ends, &signal);
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "The practice server can't start: %s\n", fault.what());
        return 1;
    }
    return 0;
}
