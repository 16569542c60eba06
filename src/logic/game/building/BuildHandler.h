#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class Building;

// Sends an order about one building: begin, upgrade, cancel, pull down, finish for gems, convert, ask friends for help.
class BuildHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventGuide = 1119; // a building was begun during the tutorial; fired with its site
    static constexpr int eventHelpAsked = 1249;
    static constexpr int eventConverted = 2954;
    static constexpr int eventReplaced = 2065; // fired when the server has sent a building's new state
    static constexpr int eventHelped = 2181; // fired when a friend has helped with a building
    static constexpr int eventQueueFull = 1184; // fired when a queue is full that a higher VIP level would make longer

    BuildHandler(int sid, int index)
        : m_sid(sid)
        , m_index(index)
    {
    }
    void startBuild();
    void upgradeBuild();
    void cancelBuild();
    void removeBuild();
    void accelerateBuild();
    // Whether the levels of the building and the command centre allow an upgrade at once, for gems. If not, tells the player so.
    bool checkImmediateUpgrade() const;
    void immediateUpgradeBuild();
    void helpBuild();
    void covertBuild(int target);

    void action(client::ActionEvent& event) override;

    // Tells the player why the server has refused an order.
    static void tellRefusal(const std::string& reason);
    static void tellHelpAsked();

private:
    void finish(client::IoBuffer& answer);
    void convert(client::IoBuffer& answer);

    int m_sid;
    int m_index; // the building's site
};
