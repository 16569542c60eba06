#pragma once

#include "sample/island/Fleet.h"
#include "sample/officer/OfficerInfo.h"

#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

// A captain on the ladder of all servers: somebody whom the player can fight there, or who stands in the ranking.
struct CrossServerIntegrateChallenger : engine::Object {
    static constexpr int smallest = 24; // bytes of the shortest record

    void byteRead(client::IoBuffer& buffer);
    // Reads the captain together with his ships and officers.
    void byteReadDetailInfo(client::IoBuffer& buffer);

    int id = 0;
    std::string name;
    std::string server;
    int points = 0;
    int power = 0;
    int level = 0;
    int rank = 0;
    int headSid = 0;
    int frameSid = 0;
    bool isBeaten = false; // whether the player has beaten the captain
    int degree = 0; // the captain's place among the player's opponents, from 1; 0 in the ranking
    std::vector<engine::Ref<Fleet>> fleets;
    std::vector<engine::Ref<OfficerInfo>> officers; // the officers' places count from 0
};

// Something that the ladder's shop sells for tokens
struct IntegrateProp : engine::Object {
    static constexpr int size = 10; // bytes of a record

    void byteRead(client::IoBuffer& buffer);
    int getCurrentCanBeBuyNum() const { return buyLimit - bought; }

    int propSid = 0;
    int price = 0; // in tokens
    int buyLimit = 0;
    int bought = 0;
};
