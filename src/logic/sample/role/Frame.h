/*
 * Holds the values of one portrait frame on top of those that Sample keeps, behind plain getters
 * and setters.
 */
#pragma once

#include "parser/sample/Sample.h"

#include <string>

// A frame around a portrait.
class Frame : public engine::Copying<Frame, Sample> {
public:
    static constexpr int usual = 51001;
    // Shows only the style and the VIP level besides Sample's text; the description and the sort
    // id are left out.
    std::string toString() const override;

    const std::string& getStyle() const { return m_style; }
    void setStyle(std::string style) { m_style = std::move(style); }
    const std::string& getDescribe() const { return m_describe; }
    void setDescribe(std::string describe) { m_describe = std::move(describe); }
    int getOpenVipLevel() const { return m_openVipLevel; }
    void setOpenVipLevel(int openVipLevel) { m_openVipLevel = openVipLevel; }
    int getSortId() const { return m_sortId; }
    void setSortId(int sortId) { m_sortId = sortId; }

private:
    std::string m_style; // a picture's name
    std::string m_describe;
    int m_openVipLevel = 0;
    int m_sortId = 0;
};
