#pragma once

#include "common/AllianceTerms.h"
#include "game/alliancebattle/IslandItem.h"
#include "sample/building/Produce.h"
#include "sample/island/Fleet.h"

#include <map>
#include <string>
#include <vector>

class Alliance;

// An alliance's forces for the battle over the islands: a pool of ships that its members fill, and two yards that make better
// ships of them.
class AllianceFight {
public:
    static constexpr int eventShips = 1206; // fired when the number of ships has changed, or who holds an island
    static constexpr int eventOrders = 1207;
    static constexpr int eventFightBuffer = 1208;

    using Building = IslandYard::Yard;
    using enum IslandYard::Yard;

    explicit AllianceFight(const Alliance& owner)
        : m_owner(owner)
    {
    }
    AllianceFight(const AllianceFight&) = delete;
    static AllianceFight* own(); // null if the player has no alliance
    static int roomFor(int sid) { return own() ? own()->getRoom(sid) : 0; }

    void bytesRead(client::IoBuffer* buffer);
    // The `replace…` functions each read one part of the data, which the server pushes when only that part has changed.
    void replaceIsland(client::IoBuffer* buffer);
    void replaceShips(client::IoBuffer* buffer);
    void replaceOrders(client::IoBuffer* buffer);
    void replaceFightBuffer(client::IoBuffer* buffer);
    void takeOver(const AllianceFight& before) { m_garrison = before.m_garrison; }
    void readGarrison(client::IoBuffer* buffer); // reads the ships on the island that the alliance holds

    int getAllianceFleetNum(int sid) const;
    void setAllianceFleetNum(int sid, int num); // does nothing if the pool has no such ships
    int getGarrisonShipArrayNum(int sid) const;
    int getRoom(int sid) const; // how many more of these ships the alliance can take

    // The island that the alliance holds; null if it holds none
    const IslandItem* IsAttacked() const;
    const char* whyNoAttack() const; // key of the text with the reason; null if the fleet can sail
    std::string getHolder(int island) const; // name of the alliance; empty if nobody holds the island
    void renameHolder(const std::string& before, const std::string& after);

    Product* getOrder(Building building) const; // null if the building makes nothing
    // Moves the ships of finished orders to the pool.
    void deliver(int now);

    const std::vector<engine::Ref<IslandItem>>& getIslands() const { return m_islands; }
    const std::vector<engine::Ref<Troop>>& getShips() const { return m_ships; }
    const std::vector<engine::Ref<Fleet>>& getGarrison() const { return m_garrison; }
    // Percent added to the attack of the alliance's ships; its own failed attacks lower it, even below 0
    int getFightBuffer() const { return m_fightBuffer; }
    bool getIsAutoFull() const { return m_isAutoFull; } // whether the garrison's losses are replaced from the pool

private:
    void readOrders(client::IoBuffer* buffer);
    Troop* find(int sid) const;

    const Alliance& m_owner;
    std::vector<engine::Ref<IslandItem>> m_islands;
    std::vector<engine::Ref<Troop>> m_ships;
    std::map<int, engine::Ref<Product>> m_orders;
    std::vector<engine::Ref<Fleet>> m_garrison;
    int m_fightBuffer = 0;
    bool m_isAutoFull = false;
};
