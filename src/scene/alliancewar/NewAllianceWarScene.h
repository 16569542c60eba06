#pragma once

#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"
#include "ui/ScrollViewContentProducer.h"

#include <vector>

namespace engine {
class Label;
}

// The alliances' war from the enrolment to its end, with its rules and prizes.
class NewAllianceWarScene : public SlidingScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    struct Condition;
    struct Offer;

    void createPages();
    void showPage(int page);
    void flushView();
    void showAllianceEnrolment();
    void showPlayerEnrolment();
    void showEnrolment(const std::vector<Condition>& conditions, const Offer& offer);
    void showBattle();
    void showClock();

    int m_dots = 0; // number of dots behind the text that asks the player to wait
};
