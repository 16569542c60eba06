#pragma once

#include "engine/base/Geometry.h"
#include "parser/sample/Sample.h"

#include <string>
#include <vector>

// How the great skill of an officer looks in a battle. The data has it under the sid of the skill.
class FightBigSkillAni : public engine::Copying<FightBigSkillAni, Sample> {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getHalfStyle() const { return m_halfStyle; }
    void setHalfStyle(std::string halfStyle) { m_halfStyle = std::move(halfStyle); }
    const std::string& getBlackStyle() const { return m_blackStyle; }
    void setBlackStyle(std::string blackStyle) { m_blackStyle = std::move(blackStyle); }
    const std::string& getParticleUp() const { return m_particleUp; }
    void setParticleUp(std::string particleUp) { m_particleUp = std::move(particleUp); }
    const std::string& getParticleDown() const { return m_particleDown; }
    void setParticleDown(std::string particleDown) { m_particleDown = std::move(particleDown); }
    engine::Color3 getColor() const { return m_color; }
    // The channels are red, green and blue. Any other number of channels leaves the colour white.
    void setColor(const std::vector<int>& channels)
    {
        if (channels.size() == 3)
            m_color = { static_cast<std::uint8_t>(channels[0]), static_cast<std::uint8_t>(channels[1]),
                static_cast<std::uint8_t>(channels[2]) };
    }
    int getOfficerSid() const { return m_officerSid; }
    void setOfficerSid(int officerSid) { m_officerSid = officerSid; }

private:
    std::string m_name; // the text key of the skill's name
    std::string m_halfStyle; // the officer's portrait
    std::string m_blackStyle; // the banner behind the portrait
    std::string m_particleUp; // this and the next one are particle files
    std::string m_particleDown;
    engine::Color3 m_color; // tints the half of the sea where the skill works
    int m_officerSid = 0;
};
