#pragma once

#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "game/battle/FightEvent.h"
#include "support/MoveAdapter.h"

#include <map>
#include <optional>

class Ship;
struct ShipWaveEffect;
class XmlContext;

// A stack of ships in a battle, drawn as one ship with its wake and the number of ships
class BattleShip : public engine::Sprite {
public:
    // Where a stack with this location lies on the side of its team; nothing if the side has no such place.
    static std::optional<engine::Point> placeOf(int team, int location);

    // Returns null if the fighter's side has no place for it.
    static engine::Ref<BattleShip> create(const engine::Ref<Fighter>& fighter, XmlContext& waves)
    {
        return engine::createNode<BattleShip>(fighter, &waves);
    }
    using Sprite::init;
    bool init(const engine::Ref<Fighter>& fighter, XmlContext* waves);

    Fighter& getFighter() const { return *m_fighter; }
    engine::Point getPlace() const { return m_place; }
    const Ship* getTemplate() const;
    engine::Sprite* getHull() const { return m_hull.get(); }
    engine::Label* getCount() const { return m_count.get(); }
    engine::Node* getCountBackground() const { return m_countBackground.get(); }

    // Shows how many ships are left, if that is fewer than the ship shows; else returns false.
    bool showCount(int count);
    // Shows a skill's effect on the ship until removeState(). Returns false if the effect is shown already.
    bool addState(int skillSid, const engine::Ref<engine::Sprite>& state);
    engine::Sprite* getState(int skillSid) const;
    void removeState(int skillSid);

    void setSpriteColorRed() { m_hull->setColor({ 255, 0, 0 }); }
    void setSpriteColorNormal() { m_hull->setColor({}); }
    // Turns the ship into a wreck that burns, smokes and drifts away.
    void showShipRemainSprite();
    // Sinks the ship within moments, after the player has skipped the rest of the battle.
    void sink();

    void update(float seconds) override;

private:
    void sailIn();
    void startDrifting();
    void addWakes(XmlContext& waves, const std::string& style);
    void addSmoke(engine::Point place, engine::Point anchor);

    engine::Ref<Fighter> m_fighter;
    engine::Point m_place;
    engine::Ref<engine::Sprite> m_hull;
    engine::Ref<engine::Label> m_count;
    engine::Ref<engine::Node> m_countBackground;
    std::map<int, engine::Ref<engine::Sprite>> m_states; // effects of skills, by the skill's sid
    std::vector<engine::Ref<engine::Node>> m_wakes;
    std::optional<MoveAdapter> m_drift;
    int m_shownCount = 0;
    bool m_isWreck = false;
};
