#pragma once

#include "sample/Described.h"

#include <string>

// What super chips are made of.
class OfficerEquipMaterial : public engine::Copying<OfficerEquipMaterial, Described> {
public:
    // So much of what super chips cost and mines bring: a material or, under two of the sids, a prop. Null for an unknown sid.
    static engine::Ref<Sample> createAmount(int sid, int count);
    static bool isProp(int sid) { return sid == 20 || sid == 21; }

    const std::string& getDescription1() const { return m_description1; }
    void setDescription1(std::string description1) { m_description1 = std::move(description1); }
    int getCount() const { return m_count; }
    void setCount(int count) { m_count = count; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }

private:
    std::string m_description1;
    int m_count = 0; // held, or needed
    int m_type = 0;
};
