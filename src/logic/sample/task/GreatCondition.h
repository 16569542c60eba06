#pragma once

#include "engine/text/Label.h"
#include "parser/sample/Sample.h"

#include <string>

// An aim in a battle of the great channel.
class GreatCondition : public Sample {
public:
    // Nobody copies conditions: the game uses the templates.
    engine::Ref<engine::Object> copyWithZone(engine::Object*) const override { return nullptr; }
    engine::Ref<engine::Label> readDescription(engine::Size size) const;

    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }
    void setPropSid(int propSid) { m_propSid = propSid; }
    void setParamCount(int paramCount) { m_paramCount = paramCount; }
    void setCount(int count) { m_count = count; }
    void setLocal(int local) { m_local = local; }
    void setDescription(std::string description) { m_description = std::move(description); }

private:
    int m_type = 0;
    int m_propSid = 0;
    int m_paramCount = 0;
    int m_count = 0;
    int m_local = 0;
    std::string m_description; // the key of a text
};
