#pragma once

#include "scene/fleet/FleetSetting.h"

#include <functional>

// Chooses the ships that go with a convoy, or those that attack another player's.
class EscortFightSetting : public FleetSetting {
public:
    enum Kind { Plunder = 1, Escort };
    // Sends the fleets; the screen stays until the server has agreed.
    using Send = std::function<void(const FleetPreset& fleets)>;

    // Gems, if sending takes some
    static engine::Ref<EscortFightSetting> create(Kind kind, const Send& send, int price = 0)
    {
        return engine::createNode<EscortFightSetting>(kind, send, price);
    }
    bool init(Kind kind, const Send& send, int price);
    using FleetSetting::init;
    void change(engine::Object* source, int code) override;

protected:
    const char* titleKey() const override { return "escort_fight_title"; }
    const char* sendKey() const override { return m_kind == Plunder ? "attackGo" : "escortGo"; }
    void go() override { m_send(choicer().getFleets()); }

private:
    Kind m_kind = Escort;
    Send m_send;
};
