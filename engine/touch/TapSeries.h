#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <string>

namespace engine {

// The taps of a finger that goes on tapping at one place, because nothing seems to happen, or to be through faster. They may only
// repeat what the first one has done: whatever else has come under the finger meanwhile isn't meant. The series ends once the finger
// rests for longer than a second, or taps elsewhere.
class TapSeries {
public:
    static TapSeries& instance();

    static constexpr double habit = 0.5; // seconds in which a second tap still belongs to a double tap
    static constexpr float samePlace = 30;

    // Notes a touch that ends now, before anybody handles it.
    void add(Point from, Point to);
    void end() { m_lastAt = -rest; }
    // Whether a finger that comes down now has had no time to read what has been at this place since then. After a single tap, half a
    // second is enough, but whoever goes on tapping has to rest first.
    bool isBlindAt(Point place, double since) const;

    // Notes which button the last tap presses.
    void press(Object& button);
    const Weak<Object>& getButton() const { return m_button; }
    // Whether the tap that is being handled may give this order without a question: it is the first one that presses a button, or the
    // first one has given the same order. Any text that tells the order from others will do.
    bool isMeant(const std::string& order);
    // The player has said "yes" to this order of the button, which is pressed again now: once, and to no other order.
    void agree(const std::string& order, Object& button);

private:
    static constexpr double rest = 1.25; // seconds

    double pauseAt(Point place) const; // since the last tap, if that was at this place

    Point m_place;
    double m_firstAt = 0;
    double m_lastAt = -rest;
    int m_taps = 0; // a double tap counts as one
    bool m_isSecond = false; // whether the last tap was the second of a double tap
    int m_presses = 0; // taps that have pressed a button
    Weak<Object> m_button; // that the last one of these has pressed
    std::string m_order; // that the first one has given; empty if it has only opened something
    std::string m_agreed; // the order that the player has just said "yes" to
};

} // namespace engine
