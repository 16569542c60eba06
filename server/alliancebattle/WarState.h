#pragma once

#include <array>
#include <string>
#include <vector>

namespace practice {

// Between two alliances
struct WarState {
    enum Phase { Declared = 1, Ready, Fighting }; // as the game calls them
    enum Side { Attacker, Defender }; // who has declared it, and the other one

    int sideOf(int alliance) const { return alliance == alliances[Attacker] ? Attacker : Defender; }
    bool isBetween(int one, int other) const { return alliances == std::array { one, other } || alliances == std::array { other, one }; }

    std::array<int, 2> alliances {}; // ids
    int payer = 0; // of the declaration, who may no longer lead the attacker; 0 in older files
    int phase = Declared;
    int endsAt = 0; // this phase
    int nextAt = 0; // when the server's own members do something in it
    std::array<int, 2> victories {};
    std::array<int, 2> points {};
};

// What one of them reads about it
struct WarReportState {
    enum Type { Victory = 141, Defeat, WonWar, LostWar, Draw = 147 }; // the game has a sentence for each

    bool isOfBattle() const { return type == Victory || type == Defeat; }
    std::string info() const; // the numbers, then that of the battle

    int type = 0;
    int at = 0;
    std::string player; // or his alliance
    std::string enemy;
    std::vector<int> numbers;
    int battle = 0; // under which it can be replayed
    std::string replay;
};

template <class Archive> void fields(WarState& war, Archive field)
{
    field("alliances", war.alliances);
    field("payer", war.payer);
    field("phase", war.phase);
    field("endsAt", war.endsAt);
    field("nextAt", war.nextAt);
    field("victories", war.victories);
    field("points", war.points);
}

template <class Archive> void fields(WarReportState& report, Archive field)
{
    field("type", report.type);
    field("at", report.at);
    field("player", report.player);
    field("enemy", report.enemy);
    field("numbers", report.numbers);
    field("battle", report.battle);
    field("replay", report.replay);
}

} // namespace practice
