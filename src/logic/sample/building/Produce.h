#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace client {
class IoBuffer;
}
class Player;

// An order in a building: a number of ships or props, or a research
class Product : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);
    // Whether this is the order that the player was asked about, though news or a new login may have replaced its
    // object. An order behind that one has a later end.
    bool isStill(const Product& asked) const;

    int sid = 0;
    int count = 0;
    int produceTime = 0; // how many seconds the whole order takes
    int finishTime = 0; // when the order ends, if it is the first one of its queue; 0: at once
};

// A building that makes something over time. The first order of its queue runs, the others wait.
class Produce {
public:
    static constexpr int eventDelivered = 1005;
    static constexpr int eventResearchCancelled = 1010;
    static constexpr int eventRunning = 1011; // fired when an order has been added or begins
    static constexpr int eventCancelled = 1012;
    static constexpr int eventTick = 1013; // fired each second, with the running order

    static inline std::vector<int> produceQueue; // how many orders a building can have, by VIP level

    virtual ~Produce() = default;
    std::vector<engine::Ref<Product>>& getProduceQueue() { return m_produceQueue; }
    static int getProduceQueueMax(Player* player);

    virtual bool checkProduce(Player* player, int sid, int count) = 0;
    // Adds an order that the server has accepted.
    virtual bool startProduce(Player* player, const engine::Ref<Product>& order) = 0;
    // Moves the running order on; a resource building adds a minute's output instead. True if something was delivered.
    virtual bool produce(Player* player, int now) = 0;
    virtual bool cancelProduce(Player* player, int index) = 0;
    virtual bool isInProducing() const { return !m_produceQueue.empty(); }
    bool produceFinishRightNow(Player* player);

    // The pairs hold a needed level and a sid. Returns all sids.
    static std::vector<int> getProduceSidArrayByLevel(const std::vector<int>& pairs);
    // Returns the sids up to this level. The pairs are sorted by level.
    static std::vector<int> getTechnologySidArrayByLevel(int level, const std::vector<int>& pairs);

protected:
    void readQueue(client::IoBuffer* buffer);

    std::vector<engine::Ref<Product>> m_produceQueue;
};
