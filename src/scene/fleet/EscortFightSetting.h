#pragma once

#include "scene/fleet/FleetSetting.h"

#include <functional>

// The screen on which the player chooses ships to escort his own convoy or to plunder another player's.
class EscortFightSetting : public FleetSetting {
public:
    enum Kind { Plunder = 1, Escort };
    // Sends the fleets. The screen stays open until the server has agreed.
    using Send = std::function<void(const FleetPreset& fleets)>;

    // `price` is what sending costs in gems.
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
    void go() override;

private:
    int countLeft() const; // how often the player can still escort or plunder today

    Kind m_kind = Escort;
    Send m_send;
    int m_left = 0; // what countLeft() told when the screen opened
};
