#pragma once

#include "engine/base/Object.h"

#include <vector>

namespace client {
class IoBuffer;
}
class Player;

// An order of a building: so many ships or props, or one research.
class Product : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer);
    // News and new logins replace the running order. What follows it ends later.
    bool isStill(const Product& asked) const;

    int sid = 0;
    int count = 0;
    int produceTime = 0; // seconds for all of it
    int finishTime = 0; // counts for the first order of a queue only; 0: at once
};

// What makes something over time. The first order of the queue runs, the others wait.
class Produce {
public:
    static constexpr int eventDelivered = 1005;
    static constexpr int eventResearchCancelled = 1010;
    static constexpr int eventRunning = 1011; // an order came, or begins
    static constexpr int eventCancelled = 1012;
    static constexpr int eventTick = 1013; // each second, with the running order

    static inline std::vector<int> produceQueue; // the most orders of one building, by VIP level

    virtual ~Produce() = default;
    std::vector<engine::Ref<Product>>& getProduceQueue() { return m_produceQueue; }
    static int getProduceQueueMax(Player* player);

    virtual bool checkProduce(Player* player, int sid, int count) = 0;
    // Takes an order that the server has accepted.
    virtual bool startProduce(Player* player, const engine::Ref<Product>& order) = 0;
    // One step. True where it brought something.
    virtual bool produce(Player* player, int now) = 0;
    virtual bool cancelProduce(Player* player, int index) = 0;
    virtual bool isInProducing() const { return !m_produceQueue.empty(); }
    // The running order is done now.
    bool produceFinishRightNow(Player* player);

    // Of pairs of the level needed and a sid: every sid.
    static std::vector<int> getProduceSidArrayByLevel(const std::vector<int>& pairs);
    // Those up to the level, as long as the levels rise.
    static std::vector<int> getTechnologySidArrayByLevel(int level, const std::vector<int>& pairs);

protected:
    void readQueue(client::IoBuffer* buffer);

    std::vector<engine::Ref<Product>> m_produceQueue;
};
