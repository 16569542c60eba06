#pragma once

#include "sample/role/PlayerPart.h"

// What the game keeps for the task screen while that screen is closed
class TaskSceneRules : public PlayerPart {
public:
    static TaskSceneRules& instance() { return ofPlayer<TaskSceneRules>(); }
    void bytesRead(client::IoBuffer& buffer) override;

    int m_iNextFlushTime = 0; // when the player can renew the orders of the day without gems
};
