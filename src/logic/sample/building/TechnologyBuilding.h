#pragma once

#include "sample/building/QueueBuilding.h"
#include "sample/technology/Technology.h"

#include <map>
#include <vector>

// Researches technologies, and keeps the levels that the player has reached.
class TechnologyBuilding : public engine::Copying<TechnologyBuilding, QueueBuilding> {
public:
    static inline std::vector<int> allTech; // pairs: the level that the building needs, and the sid of a technology
    static std::vector<int>& getAllTechnology() { return allTech; }

    void bytesRead(client::IoBuffer* buffer) override;
    void readDateFromProt(client::IoBuffer* buffer) override;
    bool checkProduce(Player* player, int sid, int count) override;
    // Returns the technology with the player's level. Where he hasn't researched it, returns its template, or null for a
    // sid without a template.
    Technology* getTechnology(int sid) const;

    std::map<int, engine::Ref<Technology>>& getResearchTech() { return m_researchTech; }

protected:
    void deliver(Player* player, const Product& order) override;
    int startAfter(const Product& delivered, int now) const override;
    int cancelEvent() const override { return eventResearchCancelled; }

private:
    std::map<int, engine::Ref<Technology>> m_researchTech; // what the player has researched, by sid
};
