#pragma once

#include "sample/island/Fleet.h"

#include <vector>

// The ships with which an alliance holds an island
struct Garrison {
    void bytesRead(client::IoBuffer* buffer);

    int fightBuffer = 0; // percent added to the attack of the alliance's ships; its own failed attacks lower it, even below 0
    std::vector<engine::Ref<Fleet>> fleets;
    bool isAutoFull = false; // whether losses are replaced from the alliance's pool
};
