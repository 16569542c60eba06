#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"

// For who has no alliance: all that there are, those that have invited him, and how to found one. It closes once he has one.
class AllianceListScene : public PagedScreen, public Openable {
public:
    static constexpr int foundingPage = ThirdPage;

    static engine::Ref<AllianceListScene> create() { return engine::createNode<AllianceListScene>(); }
    bool init() override;
    // On a page, whose number is the parameter: openScreen("AllianceListScene", make<Integer>(2).get()) founds one. Without,
    // new invitations come first.
    void open(engine::Object* parameter) override;
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    void showMark();
};
