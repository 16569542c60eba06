#pragma once

#include "sample/Sample.h"

#include <string>

// What super chips are made of.
class OfficerEquipMaterial : public engine::Copying<OfficerEquipMaterial, Sample> {
public:
    // So much of what super chips cost and mines bring: a material or, under two of the sids, a prop. Null for an unknown sid.
    static engine::Ref<Sample> createAmount(int sid, int count);
    static bool isProp(int sid) { return sid == 20 || sid == 21; }

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    const std::string& getIcon() const { return m_icon; }
    void setIcon(std::string icon) { m_icon = std::move(icon); }
    const std::string& getDescription() const { return m_description; }
    void setDescription(std::string description) { m_description = std::move(description); }
    const std::string& getDescription1() const { return m_description1; }
    void setDescription1(std::string description1) { m_description1 = std::move(description1); }
    int getCount() const { return m_count; }
    void setCount(int count) { m_count = count; }
    int getType() const { return m_type; }
    void setType(int type) { m_type = type; }

private:
    std::string m_name;
    std::string m_icon;
    std::string m_description;
    std::string m_description1;
    int m_count = 0; // held, or needed
    int m_type = 0;
};
