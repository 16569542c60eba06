#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// The crown of the server: who wears it, which ships defend it, and the chests for players who fight for it
class KingOfServerChallengeScene : public PagedScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    void change(engine::Object* source, int code) override;

private:
    void flushPlayerInfoNode();
    void flushFleetNode();
    void flushAwardProcess();
    void flushButtonState();
    void clickChest(int chest) const;
    void challenge();
    static void accelerated();

    engine::Ref<engine::Node> m_content;
};
