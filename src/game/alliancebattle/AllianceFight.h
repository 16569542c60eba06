#pragma once

#include "game/alliancebattle/IslandItem.h"
#include "sample/building/Produce.h"
#include "sample/island/Fleet.h"

#include <map>
#include <string>
#include <vector>

class Alliance;

// What an alliance has for the battle over the islands: a pool of ships that its members fill, and two buildings that make
// better ones of them.
class AllianceFight {
public:
    static constexpr int eventShips = 1206; // or islands
    static constexpr int eventOrders = 1207;
    static constexpr int eventFightBuffer = 1208;
    static constexpr int mostShips = 60000; // of one kind

    enum Building { Refit = 1, Advance = 2 };

    explicit AllianceFight(const Alliance& owner)
        : m_owner(owner)
    {
    }
    AllianceFight(const AllianceFight&) = delete;
    static AllianceFight* own(); // of the player's alliance; null where he has none
    static int roomFor(int sid) { return own() ? own()->getRoom(sid) : 0; } // in the pool of the player's alliance

    void bytesRead(client::IoBuffer* buffer);
    // Parts of it that the server also tells alone
    void replaceIsland(client::IoBuffer* buffer);
    void replaceShips(client::IoBuffer* buffer);
    void replaceOrders(client::IoBuffer* buffer);
    void replaceFightBuffer(client::IoBuffer* buffer);
    void takeOver(const AllianceFight& before) { m_garrison = before.m_garrison; }
    void readGarrison(client::IoBuffer* buffer); // of the island that the alliance holds

    int getAllianceFleetNum(int sid) const;
    void setAllianceFleetNum(int sid, int num); // of a kind that the pool has
    int getGarrisonShipArrayNum(int sid) const;
    int getRoom(int sid) const; // for more ships of this kind

    // The island that the alliance holds; null without one
    const IslandItem* IsAttacked() const;
    const char* whyNoAttack() const; // the key of the text that says so; null where its fleet can sail
    std::string getHolder(int island) const; // empty while it is free, or the server hasn't named it
    void renameHolder(const std::string& before, const std::string& after);

    Product* getOrder(Building building) const; // null where it makes nothing
    // Brings the ships of orders that are done to the pool.
    void deliver(int now);

    const std::vector<engine::Ref<IslandItem>>& getIslands() const { return m_islands; }
    const std::vector<engine::Ref<Troop>>& getShips() const { return m_ships; }
    const std::vector<engine::Ref<Fleet>>& getGarrison() const { return m_garrison; }
    int getFightBuffer() const { return m_fightBuffer; } // percent more or less strength
    bool getIsAutoFull() const { return m_isAutoFull; } // the garrison is filled up from the pool

private:
    void readOrders(client::IoBuffer* buffer);
    Troop* find(int sid) const;

    const Alliance& m_owner;
    std::vector<engine::Ref<IslandItem>> m_islands;
    std::vector<engine::Ref<Troop>> m_ships;
    std::map<int, engine::Ref<Product>> m_orders; // by building
    std::vector<engine::Ref<Fleet>> m_garrison;
    int m_fightBuffer = 0;
    bool m_isAutoFull = false;
};
