// Reads battles that are written in the data instead of calculated, such as in tutorials, and the waves around ships.

#include "classLoad/ClassLoader.h"
#include "game/battle/FightEvent.h"
#include "game/battle/ShipWaveEffect.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "parser/ChildObjects.h"

namespace {

// Ties attribute names to Fighter's setters. The six attributes are the same fields that
// Fighter::bytesRead takes from a message, so a battle written in the data yields the same kind of
// stacks as one from the server.
struct FighterParser : TableParser<FighterParser, Fighter, ObjParser> {
    static constexpr const char* CLASS_NAME = "fighter";
    static constexpr const char* wrongObject = "FighterParser fighter==null";
    static constexpr Attribute<Fighter> attributes[] = {
        { "uid", into<&Fighter::setUid> },
        { "team", into<&Fighter::setTeam> },
        { "location", into<&Fighter::setLocation> },
        { "shipSid", into<&Fighter::setShipSid> },
        { "num", into<&Fighter::setNum> },
        { "life", into<&Fighter::setLife> },
    };
};

// The dialog and headStyle attributes can come only from the data, since FightEvent::bytesRead
// does not fill them. The winner, officer style, block time and empty location have no attribute
// here and keep their defaults, 0 or -1 for the location.
struct FightEventParser : TableParser<FightEventParser, FightEvent, ObjParser> {
    static constexpr const char* CLASS_NAME = "fightEvent";
    static constexpr const char* wrongObject = "FightEventParser event==null";
    static constexpr Attribute<FightEvent> attributes[] = {
        { "type", into<&FightEvent::setType> },
        { "currentRound", into<&FightEvent::setCurrentRound> },
        { "actorUid", into<&FightEvent::setActorUid> },
        { "skillSid", into<&FightEvent::setSkillSid> },
        { "hurtValue", into<&FightEvent::setHurtValue> },
        { "num", into<&FightEvent::setNum> },
        { "targetUid", into<&FightEvent::setTargetUid> },
        { "dialog", into<&FightEvent::setDialogText> },
        { "dialogShowId", into<&FightEvent::setDialogShowId> },
        { "headStyle", into<&FightEvent::setHeadStyle> },
    };
    // Child elements of an event are parsed straight into the event's own list, which
    // getFighterArray returns by reference. An object of another type gives null in the cast, and
    // its children are skipped.
    void parseChildContent(const XmlElement& element, XmlContext* context, engine::Object* object) override
    {
        if (auto* event = engine::as<FightEvent>(object))
            parseInto(event->getFighterArray(), element, context, event);
    }
};

using Effects = std::vector<ShipWaveEffect::Effect>;

// The list is chosen by a template argument, so that one function serves the upper and lower
// effects and still fits into the attribute table as a plain function. "a,b" appends two effects
// in this order, each with an empty place. The order matters, as readPlaces matches places by
// index.
template <Effects& (ShipWaveEffect::*effects)()> void readAnimations(ShipWaveEffect& wave, const char* text)
{
    for (const std::string& animation : str_kit::split(text, ","))
        (wave.*effects)().push_back({ animation, {} });
}

// Reads the effects' positions, such as "10,20,30,40" for two effects. An effect without a position stays at that of
// the ship.
template <Effects& (ShipWaveEffect::*effects)()> void readPlaces(ShipWaveEffect& wave, const char* text)
{
    std::vector<std::array<int, 2>> places;
    attribute::convert(text, places);
    Effects& all = (wave.*effects)();
    // Stops at the shorter list. With three effects and the text "10,20,30,40", the first gets
    // (10, 20), the second (30, 40), and the third keeps its empty place. Surplus places are
    // ignored.
    for (std::size_t i = 0; i < std::min(all.size(), places.size()); ++i)
        all[i].place = { static_cast<float>(places[i][0]), static_cast<float>(places[i][1]) };
}

struct ShipWaveEffectParser : TableParser<ShipWaveEffectParser, ShipWaveEffect, ObjParser> {
    static constexpr const char* CLASS_NAME = "shipWaveEffect";
    static constexpr const char* wrongObject = "ShipWaveEffectParser effect==null";
    // Each offset row stands behind its effect row, because readPlaces only fills effects that
    // exist already. If the offsets were read first, the list would be empty and the places would
    // be lost.
    static constexpr Attribute<ShipWaveEffect> attributes[] = {
        { "upEffect", readAnimations<&ShipWaveEffect::getUpEffects> },
        { "upOffset", readPlaces<&ShipWaveEffect::getUpEffects> },
        { "downEffect", readAnimations<&ShipWaveEffect::getDownEffects> },
        { "downOffset", readPlaces<&ShipWaveEffect::getDownEffects> },
        { "upRotate", into<&ShipWaveEffect::setUpRotate> },
        { "downRotate", into<&ShipWaveEffect::setDownRotate> },
        { "flipX", into<&ShipWaveEffect::setIsFlipX> },
        { "flipY", into<&ShipWaveEffect::setIsFlipY> },
    };
};

// Nothing else here refers to the parsers. These objects, constructed during static
// initialization, pass on the names under which the parsers are known, so a new parser needs such
// an object too.
Delegating<FighterParser> _FighterParser(FighterParser::CLASS_NAME);
Delegating<FightEventParser> _FightEventParser(FightEventParser::CLASS_NAME);
Delegating<ShipWaveEffectParser> _ShipWaveEffectParser(ShipWaveEffectParser::CLASS_NAME);

} // namespace
