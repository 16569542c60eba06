#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// Shows a player without an alliance all alliances, those that have invited him, and how to found one. The screen
// closes once he has an alliance.
class AllianceListScene : public PagedScreen, public Openable {
public:
    static constexpr int foundingPage = ThirdPage;

    static engine::Ref<AllianceListScene> create(); // the screen shows all alliances
    bool init() override;
    // Opens on the page whose number is the parameter: openScreen("AllianceListScene", make<Integer>(2).get()) shows
    // how to found an alliance. Without a parameter, new invitations show first.
    void open(engine::Object* parameter) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void showMark();
};
