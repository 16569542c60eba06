#pragma once

#include "game/alliancewar/AllianceWarResource.h"
#include "game/core/ForePort.h"
#include "sample/alliance/AllianceWarTechBuildingInfo.h"
#include "sample/role/PlayerPart.h"

// What the player's alliance has for its wars: material, with which members come by points, and buildings. A load brings the
// first; the buildings' levels are asked for.
class AllianceWar : public PlayerPart, public AllianceWarRules {
public:
    static constexpr int eventDonated = 1; // or tried to
    static constexpr int eventExchanged = 1748;
    static constexpr int eventPoints = 1749; // the alliance's or the player's
    static constexpr int eventShop = 1750;
    static constexpr int eventRanks = 1751;
    static constexpr int eventBuildings = 1753;
    static constexpr int eventImproved = 1754; // changeO, with a Bool: whether the building has risen
    static constexpr int eventNotImproved = 1755;

    using Buildings = std::vector<engine::Ref<AllianceWarTechBuildingInfo>>;

    static AllianceWar& instance() { return ofPlayer<AllianceWar>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    void bytesReadAllianceWarTechBuildingInfoArray(client::IoBuffer* buffer);

    bool hasRecord() const { return m_hasAlliance; } // else all of it is empty
    AllianceWarResource& getResource() { return m_resource; }
    const AllianceWarResource& getResource() const { return m_resource; }
    const Buildings& getTheTechBuildingInfoArray() const { return m_buildings; } // as they are shown
    AllianceWarTechBuildingInfo* getOneTechBuildingInfoWithSid(int sid) const;
    // The first one of a day is free, and the player hasn't been refused.
    bool isDonationWaiting() const { return m_hasAlliance && !m_isRefused && m_resource.getDonateCount() == 0; }
    void setRefused() { m_isRefused = true; }

private:
    void createAllianceWarTechBuildingInfoArrayLocally();

    AllianceWarResource m_resource;
    Buildings m_buildings;
    bool m_hasAlliance = false;
    bool m_isRefused = false;
};

extern const ForePort::Pushes allianceWarPushes;
