#pragma once

#include "scene/map/TargetPopup.h"

// What is known of an island on the world map, and what the player can do there.
class CityInfoScene : public TargetPopup {
public:
    static engine::Ref<CityInfoScene> create() { return engine::createNode<CityInfoScene>(); }
    bool init() override;
    void setTargetInfo(const engine::Ref<TargetInfo>& target);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

protected:
    void showState() override;
    virtual void attack();

private:
    void showPlayer();
    void showIsland();
    void showHolder(); // of an island: the player's ships, or whoever else
    void alignValues();
    // Whether the player's ships gather there
    bool checkOwned() const;
    void scout();
    void sureScout();
    int scoutCost() const;
    void openEmail();
    void openCollect();
    void enterPort();
    void dispatchSpy();
    void tellWhyNoSpyGoes();
};

// The same for an island of the player's own alliance: a fleet protects it.
class AllianceCityInfoScene : public CityInfoScene {
public:
    static engine::Ref<AllianceCityInfoScene> create() { return engine::createNode<AllianceCityInfoScene>(); }
    bool init() override;

protected:
    void attack() override { sendFleet(); }
    const char* fleetSetting() const override { return "DoubleCoverFleetSetting"; }
};
