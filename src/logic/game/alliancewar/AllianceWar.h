#pragma once

#include "game/alliancewar/AllianceWarResource.h"
#include "game/core/ForePort.h"
#include "sample/alliance/AllianceWarTechBuildingInfo.h"
#include "sample/role/PlayerPart.h"

// What the player's alliance has for its wars: material, which members give for points, and buildings. The login brings the
// material; the levels of the buildings have to be asked for.
class AllianceWar : public PlayerPart, public AllianceWarRules {
public:
    static constexpr int eventDonated = 1; // fired when the player's donation was taken or refused, or no answer has come
    static constexpr int eventExchanged = 1748;
    static constexpr int eventPoints = 1749; // fired when the points of the alliance or of the player have changed
    static constexpr int eventShop = 1750;
    static constexpr int eventRanks = 1751;
    static constexpr int eventBuildings = 1753;
    static constexpr int eventImproved = 1754; // comes by changeO with a Bool: whether the building has reached a new level
    static constexpr int eventNotImproved = 1755;

    using Buildings = std::vector<engine::Ref<AllianceWarTechBuildingInfo>>;

    static AllianceWar& instance() { return ofPlayer<AllianceWar>(); }

    void bytesRead(client::IoBuffer& buffer) override;
    void takeOver(const PlayerPart& before) override;
    void bytesReadAllianceWarTechBuildingInfoArray(client::IoBuffer* buffer);

    bool hasRecord() const { return m_hasAlliance; } // false if the player has no alliance; all other data is empty then
    AllianceWarResource& getResource() { return m_resource; }
    const AllianceWarResource& getResource() const { return m_resource; }
    const Buildings& getTheTechBuildingInfoArray() const { return m_buildings; } // in the order in which the screen shows them
    AllianceWarTechBuildingInfo* getOneTechBuildingInfoWithSid(int sid) const;
    // Whether the day's first donation, which is free, can still be made. After a refusal it no longer waits.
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
