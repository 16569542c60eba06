#pragma once

#include "engine/base/Object.h"
#include "game/core/OrderSender.h"

class Building;

// One change of one building: begin it, build it up, give that up, pull it down, finish it for gems, convert it.
class BuildHandler : public engine::Object, public OrderSender {
public:
    static constexpr int eventGuide = 1119; // with the site, while the tutorial runs
    static constexpr int eventHelpAsked = 1249;
    static constexpr int eventConverted = 2954;
    static constexpr int eventReplaced = 2065; // by the server
    static constexpr int eventHelped = 2181; // by a friend
    static constexpr int eventQueueFull = 1184; // a higher VIP level makes it longer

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
    // Says why not, where it can't grow.
    bool checkImmediateUpgrade() const;
    void immediateUpgradeBuild();
    void helpBuild();
    void covertBuild(int target);

    void action(client::ActionEvent& event) override;

    // Tells why an order was refused.
    static void tellRefusal(const std::string& reason);
    static void tellHelpAsked();

private:
    void send(client::IoBuffer& payload, int action);
    void finish(client::IoBuffer& answer);
    void convert(client::IoBuffer& answer);

    int m_sid;
    int m_index; // the site
};
