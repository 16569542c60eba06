#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {

// The taps of a finger that goes on tapping at one place, because nothing seems to happen, or to be through faster. All of them
// are meant for the button that the first one has hit, also if another one has come there meanwhile. The series ends once the
// finger rests for about a second, or taps elsewhere.
class TapSeries {
public:
    static TapSeries& instance();

    static constexpr double habit = 0.5; // seconds in which a second tap still belongs to a double tap
    static constexpr float samePlace = 30;

    // Notes a touch that ends now, before anybody handles it.
    void add(Point from, Point to);
    void end() { m_lastAt = never; }

    // Notes that a question opens, or that one shows again which another has covered.
    void noteQuestion();
    // Whether a finger that comes down now only goes on tapping where a question has come under it. Whoever has read the question
    // pauses before he answers: longer than between his taps before.
    bool isBlindAnswer(Point place) const;

    // Called before and after a tap activates a button. A new button that looks like the first one counts as the same, for instance
    // that of a list's next row. Taps that have activated nothing don't count.
    void beginActivation(Object& button, const std::string& look);
    void endActivation();
    Ref<Object> activatedButton() const { return m_activated.lock(); }
    // Note the price that the activation pays, or the id of the item or building that it is for. If the first tap was about another
    // one, or a price that was lower by a quarter or more, the player can't have read it.
    void notePrice(std::int64_t price);
    void noteItem(int id);

    // Whether the running activation comes from a tap that was meant for another button, price or item. It must not pay, nor give away
    // what doesn't come back.
    static inline bool isAstray = false;

private:
    static constexpr double never = -1;
    static constexpr double longestPause = 1.25;

    double pauseAt(Point place) const; // since the last tap, if that was at this place
    // Whether a tap after this pause goes on with those before: it comes after a usual pause, or hardly later than they did.
    bool isInRhythm(double pause, double usual) const;
    std::int64_t firstSubject(std::int64_t subject);

    Point m_place;
    double m_firstAt = never;
    double m_lastAt = never;
    double m_pause = 0; // between the last two taps
    double m_questionAt = never;
    bool m_isFurther = false; // whether the last tap continues the series
    Weak<Object> m_activated; // the button, while its activation runs
    Weak<Object> m_button; // that the first tap has hit
    std::optional<std::string> m_look; // of this button, if there was one
    std::optional<std::int64_t> m_subject; // the first tap's price or item
};

} // namespace engine
