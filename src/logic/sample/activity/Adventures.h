#pragma once

#include "parser/sample/Sample.h"

#include <string>

// How one kind of square on the treasure island looks.
class Adventures : public engine::Copying<Adventures, Sample> {
public:
    const std::string& getAcross() const { return m_across; }
    void setAcross(std::string across) { m_across = std::move(across); }
    const std::string& getStand() const { return m_stand; }
    void setStand(std::string stand) { m_stand = std::move(stand); }
    const std::string& getIcon() const { return m_icon; }
    void setIcon(std::string icon) { m_icon = std::move(icon); }
    bool getHaveBg() const { return m_haveBg; }
    void setHaveBg(bool haveBg) { m_haveBg = haveBg; }
    float getfscale() const { return m_fscale; }
    void setfscale(float fscale) { m_fscale = fscale; }

private:
    std::string m_across; // the square's picture if it is a corner of the board, or on its left or right side
    std::string m_stand; // the square's picture on the upper and lower side of the board
    std::string m_icon;
    bool m_haveBg = false; // a light shines behind the icon
    float m_fscale = 1;
};
