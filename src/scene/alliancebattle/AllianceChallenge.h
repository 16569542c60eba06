#pragma once

#include "decor/ScrollView.h"
#include "game/alliance/Alliance.h"
#include "game/core/Openable.h"
#include "scene/SlidingScreen.h"

// The map of the stages that the members of an alliance fight down together. A beaten stage has a chest for each member.
class AllianceChallenge : public SlidingScreen, public Openable {
public:
    static engine::Ref<AllianceChallenge> create() { return engine::createNode<AllianceChallenge>(); }
    bool init() override;
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;
    void changeOO(engine::Object* source, int code, engine::Object* object, engine::Object* other) override;

private:
    void choose(bool isAdvanced);
    const Alliance::Challenges& challenges() const; // the stages of the chosen tab
    void createStages();
    void addRoute(engine::Point from, engine::Point to);
    void flash();
    static void openChallenge(int stage);
    static void getAllAwards();

    engine::Ref<ScrollView> m_mapScrollView;
    engine::Ref<engine::Node> m_mapContainer;
    engine::Ref<engine::Node> m_stages; // parent of the stages' nodes, whose tags are the stages' sids
    bool m_isAdvanced = false;
};
