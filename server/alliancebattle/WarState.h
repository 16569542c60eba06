#pragma once

#include "common/AllianceTerms.h"

#include <array>
#include <string>
#include <vector>

namespace practice {

struct WarState {
    using enum AllianceWarPhase::Phase;
    enum Side { Attacker, Defender }; // the attacker has declared the war

    int sideOf(int alliance) const { return alliance == alliances[Attacker] ? Attacker : Defender; }
    bool isBetween(int one, int other) const { return alliances == std::array { one, other } || alliances == std::array { other, one }; }

    std::array<int, 2> alliances {}; // ids, the attacker's first
    int payer = 0; // id of the player who paid for the declaration, even if he leads the attacker no more; 0 in older files
    int phase = Declared;
    int endsAt = 0; // when the war's phase ends
    int nextAt = 0; // when the server has to do something in this war
    std::array<int, 2> victories {};
    std::array<int, 2> points {};
};

// What one of the two alliances reads about a battle or the end of a war
struct WarReportState {
    using enum AllianceEventType::Type;

    bool isOfBattle() const { return type == Victory || type == Defeat; }
    std::string info() const; // the report's numbers and the battle's id, with commas between them

    int type = 0;
    int at = 0;
    std::string player; // the member who fought, or his alliance at the end of a war
    std::string enemy;
    std::vector<int> numbers;
    int battle = 0; // id by which the game asks for the replay; 0 if there was no battle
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
