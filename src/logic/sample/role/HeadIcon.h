/*
 * Holds the picture, description and sort id of one portrait on top of what Sample keeps.
 */
#pragma once

#include "parser/sample/Sample.h"

#include <string>

// A portrait that a player can choose.
class HeadIcon : public engine::Copying<HeadIcon, Sample> {
public:
    static constexpr int usual = 50001;
    // Leaves out the sort id, so two portraits that differ only in it can give the same text.
    std::string toString() const override;

    const std::string& getIcon() const { return m_icon; }
    void setIcon(std::string icon) { m_icon = std::move(icon); }
    const std::string& getDescribe() const { return m_describe; }
    void setDescribe(std::string describe) { m_describe = std::move(describe); }
    int getSortId() const { return m_sortId; }
    void setSortId(int sortId) { m_sortId = sortId; }

private:
    std::string m_icon;
    std::string m_describe;
    int m_sortId = 0;
};
