#pragma once

#include "parser/sample/Sample.h"

#include <cstdint>
#include <vector>

// The base of Player: his name, and the experience that each level takes.
class Role : public Sample {
public:
    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }

    // The experience needed to leave each level; the first entry is level 1.
    static std::vector<std::int64_t>& getExpArray() { return roleExpArray; }

    // Reads a sid, copies the template with this sid, and lets the copy read the rest. Null where there is no such
    // template; the buffer then counts as failed.
    static engine::Ref<Role> bytesReadRole(client::IoBuffer* buffer);

    engine::Ref<engine::Object> copyWithZone(engine::Object* target) const override;
    std::string toString() const override;

private:
    static inline std::vector<std::int64_t> roleExpArray;

    std::string m_name;
};
