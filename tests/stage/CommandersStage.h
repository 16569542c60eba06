#pragma once

#include "sample/role/Player.h"
#include "server/login/Accounts.h"
#include "stage/Block.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

// A player's game, and its connection to the server
struct ServedCommander : practice::Session {
    void push(int clientPort, const client::IoBuffer& payload) override { pushLater(clientPort, payload); }

    practice::PlayerState* state = nullptr;
    engine::Ref<Player> game;
};

// Several players of one server, without a network: what one orders, the others hear at once.
class CommandersStage : public testing::Test {
protected:
    using Who = std::shared_ptr<ServedCommander>;

    CommandersStage();
    ~CommandersStage() override;

    Who logIn(const std::string& name);
    // As after a new login; then Global::player is this one's.
    void load(const Who& who);
    // What a button of the game does. False where the server refuses.
    bool order(const Who& who, Block& request, int serverPort);
    // What has happened to him, and what others see of it
    void tellAll(const Who& who);
    // What each has been told
    void deliver();

    practice::World world;
    std::vector<Who> commanders;
};
