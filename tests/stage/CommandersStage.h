#pragma once

#include "sample/role/Player.h"
#include "server/login/Accounts.h"
#include "stage/Block.h"

#include <gtest/gtest.h>

#include <memory>
#include <string>
#include <vector>

// One player's game and his connection to the server
struct ServedCommander : practice::Session {
    void push(int clientPort, const client::IoBuffer& payload) override { pushLater(clientPort, payload); }

    practice::PlayerState* state = nullptr;
    engine::Ref<Player> game;
};

// Several players of one server, without a network: what one of them orders, the others hear at once.
class CommandersStage : public testing::Test {
protected:
    using Who = std::shared_ptr<ServedCommander>;

    CommandersStage();
    ~CommandersStage() override;

    Who logIn(const std::string& name);
    // Reads the player as after a new login. Global::player then is this one.
    void load(const Who& who);
    // Sends the order that a button of the game would send. Returns false if the server refuses it.
    bool order(const Who& who, Block& request, int serverPort);
    // Tells the player what has happened to him, and the others what they see of it
    void tellAll(const Who& who);
    // Lets each player's game read the news that it was sent
    void deliver();

    practice::World world;
    std::vector<Who> commanders;
};
