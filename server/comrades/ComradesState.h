#pragma once

#include <map>
#include <string>
#include <vector>

namespace practice {

struct Area;
class PlayerState;
extern const Area comradesArea;

// Who has come by the player's invitation, and what that has brought him
struct ComradesState {
    std::vector<int> recruits; // players' ids, in the order in which they came
    int recruiter = 0; // who has invited himself
    std::map<int, int> claimed; // how often, by reward

    std::map<int, int> told; // how often each had been earned when the game last heard of them
    bool hasNewRecruit = false;
    std::string looks; // of all of them, as the game knows them
};

// The invitation tells the recruiter's number, which the newcomer enters as a code. Null where it is nobody's.
const PlayerState* followInvitation(PlayerState& newcomer, const std::string& code);

} // namespace practice
