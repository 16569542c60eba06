#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "scene/escort/EscortSea.h"

class ChioceShipScene;

// Escorts at sea: the player sends out a convoy of his own and collects its goods, or plunders those of others.
class EscortMaterialScene : public SlidingScreen, public Openable {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void close() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    void flush();
    void flushEscortAndPlunderCnt() const;
    void flushEscortState();
    void tick();
    void startEscortOrGetAward() const;
    void flushEscortShipTarget() const;

    engine::Ref<EscortSea> m_sea;
    int m_state = 0; // the state of the player's convoy that the screen shows
    engine::Weak<ChioceShipScene> m_ships; // the screen on which the player chooses a ship, while it is open
};
