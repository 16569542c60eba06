#pragma once

#include "game/alliance/AllianceRules.h"

#include "engine/scene/Node.h"

#include <cstdint>
#include <functional>

// One kind of resource that the player can donate: the day's next step, and its price in the resource or in gems.
class DonationRow : public engine::Node {
public:
    static constexpr float height = 112;

    static engine::Ref<DonationRow> create(int kind, std::function<void(bool withGems)> donate)
    {
        return engine::createNode<DonationRow>(kind, std::move(donate));
    }
    using Node::init;
    bool init(int kind, std::function<void(bool withGems)> donate);

    // The step is null if the player can donate no more today.
    void show(const Donate* step, bool isOpen);
    // The price of a step now, which double donation raises.
    static int getNowDonateResource(const Donate& step);
    static int getNowDonateGem(const Donate& step);

private:
    void showPayment(int button, int price, std::int64_t stock, const Donate* step, bool isOpen) const;

    int m_kind = 0;
    engine::Ref<engine::Node> m_root;
};
