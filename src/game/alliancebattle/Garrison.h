#pragma once

#include "sample/island/Fleet.h"

#include <vector>

// The ships with which an alliance holds an island
struct Garrison {
    void bytesRead(client::IoBuffer* buffer);

    int fightBuffer = 0; // percent more or less strength
    std::vector<engine::Ref<Fleet>> fleets;
    bool isAutoFull = false; // it is filled up from the pool
};
