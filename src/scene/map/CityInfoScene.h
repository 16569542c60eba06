#pragma once

#include "scene/map/TargetPopup.h"

// Shows what the game knows about an island or a home on the world map, with buttons to scout, attack, mark and more.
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
    void showHolder(); // says that the player's ships are at the island, or else what the island yields
    void alignValues();
    // Whether the player's ships are at the island.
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

// Shows the home of another member of the player's alliance. The player can send a fleet to guard it.
class AllianceCityInfoScene : public CityInfoScene {
public:
    static engine::Ref<AllianceCityInfoScene> create() { return engine::createNode<AllianceCityInfoScene>(); }
    bool init() override;

protected:
    void attack() override { sendFleet(); }
    const char* fleetSetting() const override { return "DoubleCoverFleetSetting"; }
};
