#pragma once

#include "sample/building/Building.h"
#include "sample/building/Produce.h"

#include <vector>

// Makes one resource, minute by minute, without any order.
class ResourceBuilding : public engine::Copying<ResourceBuilding, Building>, public Produce {
public:
    // How much of each resource a building makes in a minute, by its level
    static inline std::vector<int> metal;
    static inline std::vector<int> oil;
    static inline std::vector<int> silicon;
    static inline std::vector<int> uranium;
    static inline std::vector<int> money;

    ResourceBuilding();
    void bytesRead(client::IoBuffer* buffer) override;

    int getResourceProduceRate() const;
    int getNewResourceProduceRate() const;
    int getResourceLimit() const;
    // Adds up what raises the output of all mines of one kind, in percent, less the damage by spies.
    static int getOutputPercent(const Player& player, int kind);
    static int getDamage(const Player& player); // the damage by spies, in percent below 0
    int getNewResourceLimit() const;

    bool checkProduce(Player*, int, int) override { return true; }
    bool startProduce(Player*, const engine::Ref<Product>&) override { return true; }
    bool cancelProduce(Player*, int) override { return false; }
    bool isInProducing() const override { return true; }
    bool produce(Player* player, int now) override;

    std::vector<int>& getResourceLimitArray() { return *m_resourceLimitArray; }
    int getLastProduceTime() const { return m_lastProduceTime; }
    void setLastProduceTime(int lastProduceTime) { m_lastProduceTime = lastProduceTime; }

protected:
    // Adds the amount, but not more than the player can store. False where his stores are full already.
    static bool store(Player* player, int kind, int amount);

private:
    // how much the building can store, by level. A template shares the list with its copies.
    std::shared_ptr<std::vector<int>> m_resourceLimitArray = std::make_shared<std::vector<int>>();
    int m_lastProduceTime = 0;
};
