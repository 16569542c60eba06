#pragma once

#include "common/ItemSid.h"
#include "sample/Described.h"

#include <string>

// A material of which super chips are made
class OfficerEquipMaterial : public engine::Copying<OfficerEquipMaterial, Described> {
public:
    // An amount of something that super chips cost and mines give: a material, or a prop for the two sids of isProp().
    // Null for a sid that this client doesn't know.
    static engine::Ref<Sample> createAmount(int sid, int count);
    static bool isProp(int sid) { return sid == ItemSid::chipBlank || sid == ItemSid::goldenSolder; }

    const std::string& getDescription1() const { return m_description1; }
    void setDescription1(std::string description1) { m_description1 = std::move(description1); }
    int getCount() const { return m_count; }
    void setCount(int count) { m_count = count; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }

private:
    std::string m_description1;
    int m_count = 0; // pieces of the material: owned, or part of a price
    int m_type = 0;
};
