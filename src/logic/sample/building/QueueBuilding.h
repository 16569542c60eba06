#pragma once

#include "sample/building/Building.h"
#include "sample/building/Produce.h"

// A building with a queue of orders: a yard, a workshop, the research building.
class QueueBuilding : public Building, public Produce {
public:
    bool isRemove() const override { return Building::isRemove() && !isInProducing(); }
    bool startProduce(Player* player, const engine::Ref<Product>& order) override;
    bool produce(Player* player, int now) override;
    bool cancelProduce(Player* player, int index) override;

protected:
    // Gives the player what a finished order has made.
    virtual void deliver(Player* player, const Product& order) = 0;
    // Tells when the order behind a delivered one begins.
    virtual int startAfter(const Product& delivered, int now) const = 0;
    virtual int cancelEvent() const { return Produce::eventCancelled; }

private:
    void beginFirst(int start);
};
