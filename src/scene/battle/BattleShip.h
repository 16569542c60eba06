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

// A stack of ships on the stage of a battle: one hull with its wake, and how many there are.
class BattleShip : public engine::Sprite {
public:
    static constexpr int boss = 256; // a type of ships
    // Where a side's ships lie; nothing where it has no such place.
    static std::optional<engine::Point> placeOf(int team, int location);

    // Null where there is no place for it.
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

    // A number that comes too late, since a lower one shows already, is left out.
    bool showCount(int count);
    // What a skill does to the ship for a while. A second one of the same skill isn't added.
    bool addState(int skillSid, const engine::Ref<engine::Sprite>& state);
    engine::Sprite* getState(int skillSid) const;
    void removeState(int skillSid);

    void setSpriteColorRed() { m_hull->setColor({ 255, 0, 0 }); }
    void setSpriteColorNormal() { m_hull->setColor({}); }
    // From now on it burns, smokes and drifts away.
    void showShipRemainSprite();
    // After a skip: it goes down within moments.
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
    std::map<int, engine::Ref<engine::Sprite>> m_states; // by skill
    std::vector<engine::Ref<engine::Node>> m_wakes;
    std::optional<MoveAdapter> m_drift;
    int m_shownCount = 0;
    bool m_isWreck = false;
};
