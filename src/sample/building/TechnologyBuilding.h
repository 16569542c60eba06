#pragma once

#include "sample/building/QueueBuilding.h"
#include "sample/technology/Technology.h"

#include <map>
#include <vector>

// Researches technologies, and keeps what has been researched.
class TechnologyBuilding : public engine::Copying<TechnologyBuilding, QueueBuilding> {
public:
    static inline std::vector<int> allTech; // pairs of the building's level needed and a sid
    static std::vector<int>& getAllTechnology() { return allTech; }

    void bytesRead(client::IoBuffer* buffer) override;
    void readDateFromProt(client::IoBuffer* buffer) override;
    bool checkProduce(Player* player, int sid, int count) override;
    // The player's own with its level, else the template; null where there is none.
    Technology* getTechnology(int sid) const;

    std::map<int, engine::Ref<Technology>>& getResearchTech() { return m_researchTech; }

protected:
    void deliver(Player* player, const Product& order) override;
    int startAfter(const Product& delivered, int now) const override;
    int cancelEvent() const override { return eventResearchCancelled; }

private:
    std::map<int, engine::Ref<Technology>> m_researchTech; // what the player has researched, by sid
};
