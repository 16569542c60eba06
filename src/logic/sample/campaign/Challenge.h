/*
 * Holds one stage: its look, its rewards, its progress and the enemy's troops. ChallengeParser
 * fills it from the static data through the setters, and copyWithZone() then makes copies whose
 * troops can change on their own. bytesRead() replaces the progress afterwards, so it belongs on a
 * stage that has already been set up.
 */
#pragma once

#include "engine/base/Geometry.h"
#include "parser/sample/Sample.h"
#include "sample/campaign/ChallengeTroop.h"

#include <string>
#include <vector>

namespace client {
class IoBuffer;
}

// A stage that an alliance fights together.
class Challenge : public Sample {
public:
    static constexpr int beaten = 0; // a value of m_progress: the stage is beaten, and the player's chest waits for him
    static constexpr int chestTaken = -1;

    // The copy has troops of its own, since fights change them.
    engine::Ref<engine::Object> copyWithZone(engine::Object* target) const override;
    // Takes progress alone from the buffer, as one signed byte: chestTaken is -1, which an
    // unsigned read would turn into 255.
    void bytesRead(client::IoBuffer* buffer) override;

    const std::string& getIcon() const { return m_icon; }
    void setIcon(std::string icon) { m_icon = std::move(icon); }
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    int getStar() const { return m_star; }
    void setStar(int star) { m_star = star; }
    int getProgress() const { return m_progress; }
    void setProgress(int progress) { m_progress = progress; }
    int getAlliancePoint() const { return m_alliancePoint; }
    void setAlliancePoint(int alliancePoint) { m_alliancePoint = alliancePoint; }
    void setMedalNum(int medalNum) { m_medalNum = medalNum; }
    int getLimiteLevel() const { return m_limiteLevel; }
    void setLimiteLevel(int limiteLevel) { m_limiteLevel = limiteLevel; }
    // Returns the list itself, not a copy; readStageTroops() adds the enemy's ships through it.
    std::vector<engine::Ref<ChallengeTroop>>& getTroopArray() { return m_troopArray; }
    engine::Point getPosition() const { return m_position; }
    void setPosition(engine::Point position) { m_position = position; }

private:
    std::string m_icon;
    std::string m_name;
    std::string m_description;
    int m_star = 1;
    int m_progress = 100;
    int m_alliancePoint = 0;
    int m_medalNum = 0;
    int m_limiteLevel = 0;
    std::vector<engine::Ref<ChallengeTroop>> m_troopArray;
    engine::Point m_position;
};
