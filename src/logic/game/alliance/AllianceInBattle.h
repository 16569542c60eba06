#pragma once

#include "common/AllianceTerms.h"
#include "engine/base/Object.h"
#include "game/alliance/AllianceBanner.h"

#include <string>

// A war of the player's alliance with another one.
class AllianceInBattle : public engine::Object {
public:
    using enum AllianceWarPhase::Phase;

    void bytesRead(client::IoBuffer* buffer);

    const std::string& getAllianceName() const { return m_allianceName; }
    const AllianceBanner& getBanner() const { return m_banner; }
    int getType() const { return m_type; }
    int getTime() const { return m_time; } // when the war's present state ends, by the server's clock
    bool isUnderWay() const { return m_type == Ready || m_type == Fighting; }

private:
    std::string m_allianceName;
    AllianceBanner m_banner;
    int m_type = 0;
    int m_time = 0;
};
