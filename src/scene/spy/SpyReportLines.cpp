/*
 * Turns the events of a duel into lines of text for a scroll list. createList() puts the time of
 * the report first and the events after it, and names this object as the producer, whose
 * createInfoNode() makes the node for an item. There getConcerned() finds the side that an event
 * is about, findTelling() picks a sentence from one of three tables according to the reader, and
 * fill() puts in the names. Report and reader are set in the constructor, and the methods here
 * don't change them.
 */
#include "scene/spy/SpyReportLines.h"

#include "decor/MultipTextbox.h"
#include "engine/base/Values.h"
#include "game/core/Global.h"
#include "game/core/PortClock.h"
#include "game/spy/spySystem.h"
#include "kit/timeKit.h"
#include "sample/Factories.h"
#include "sample/spy/spyTalentBuff.h"
#include "sample/spy/spyTalentSkill.h"

#include <algorithm>

using namespace engine;

namespace {

using Event = spyFightEvent;

// What fills the gaps in a line of the report. Each event concerns one spy, who acts or is hit; "Other" is his opponent.
enum Argument { SpyAndPlayer, OtherSpyAndPlayer, Spy, Effect };

constexpr Color3 white { 255, 255, 255 };
constexpr Color3 yellow { 255, 255, 0 };
constexpr int lineWidth = 520;

Ref<MultipTextbox> createLine(int fontSize = 20)
{
    auto line = MultipTextbox::create();
    line->setAnchorPoint(0, 0);
    line->setWidthLimit(lineWidth);
    line->setFontSize(fontSize);
    line->setDefaultFontColor(white);
    line->setCurrentFontColor(white);
    return line;
}

Ref<Node> createTime(int seconds)
{
    std::tm time = portTime(seconds);
    auto line = createLine();
    // tm_mon counts from 0, so January needs the added 1; tm_mday already counts from 1.
    line->addText(Global::translate("email_time", timeKit::getTimeFormat(time.tm_mon + 1), timeKit::getTimeFormat(time.tm_mday),
        timeKit::getTimeFormat(time.tm_hour), timeKit::getTimeFormat(time.tm_min)));
    return line;
}

// Names the event's talent, or tells the effect of a talent; empty for a usual blow.
std::string effectOf(const Event& event)
{
    const auto* factory = spySystemFactory::instance();
    // Talents are searched first, so a sid that is found there isn't looked up among the buffs.
    if (const auto* talent = factory->getSample<spyTalentSkill>(event.skillSid))
        return Global::translate(talent->getName());
    const auto* state = factory->getSample<spyTalentBuff>(event.skillSid);
    return state ? Global::translate(state->getDes()) : "";
}

// The sentences for these two types have a gap for the effect. Without a text for it,
// createInfoNode() leaves the line out.
bool showsEffect(int type) { return type == Event::SPREAD_START || type == Event::STATE_ADD; }

} // namespace

// How an event is told. If there is a suffix, the HP that are lost or healed stand before it.
struct SpyReportLines::Telling {
    int type;
    const char* text;
    std::vector<Argument> arguments;
    const char* suffix = nullptr;
};

// Used when the event concerns the reader's own spy. For HURT that is the spy who was hit, so the
// names filled in are those of his opponent.
const SpyReportLines::Telling SpyReportLines::ofOwn[] = {
    { Event::SPREAD_START, "spy_fight_type_1", { Effect } },
    { Event::HURT, "spy_fight_type_3", { OtherSpyAndPlayer }, "spy_fight_type_17" },
    { Event::ERUPT, "spy_fight_type_5", { OtherSpyAndPlayer }, "spy_fight_type_18" },
    { Event::EXEMPT, "spy_fight_type_7", { OtherSpyAndPlayer } },
    { Event::DEAD, "spy_fight_type_9", { Spy } },
    { Event::FIGHT_OVER, "spy_fight_type_11", {} },
    { Event::STATE_ADD, "spy_fight_own_state", { Spy, Effect } },
    { Event::ADD_HP, "spy_fight_type_19", { SpyAndPlayer }, "spy_fight_type_20" },
};

// Used when the event concerns the reader's opponent, so HURT names the opponent who was hit. As
// in the other tables, ROUND_OVER has no entry, because createInfoNode() deals with it before the
// search.
const SpyReportLines::Telling SpyReportLines::ofEnemy[] = {
    { Event::SPREAD_START, "spy_fight_type_2", { SpyAndPlayer, Effect } },
    { Event::HURT, "spy_fight_type_4", { SpyAndPlayer }, "spy_fight_type_17" },
    { Event::ERUPT, "spy_fight_type_6", { SpyAndPlayer }, "spy_fight_type_18" },
    { Event::EXEMPT, "spy_fight_type_15", { SpyAndPlayer } },
    { Event::DEAD, "spy_fight_type_10", { SpyAndPlayer } },
    { Event::FIGHT_OVER, "spy_fight_type_12", {} },
    { Event::STATE_ADD, "spy_fight_state", { SpyAndPlayer, Effect } },
    { Event::ADD_HP, "spy_fight_type_19", { SpyAndPlayer }, "spy_fight_type_20" },
};

// A stranger has no side of his own, so a blow names both: first the one who struck, then the one
// who was hit.
const SpyReportLines::Telling SpyReportLines::ofStrangers[] = {
    { Event::SPREAD_START, "spy_fight_type_2", { SpyAndPlayer, Effect } },
    { Event::HURT, "spy_fight_type_13", { OtherSpyAndPlayer, SpyAndPlayer }, "spy_fight_type_17" },
    { Event::ERUPT, "spy_fight_type_14", { OtherSpyAndPlayer, SpyAndPlayer }, "spy_fight_type_18" },
    { Event::EXEMPT, "spy_fight_type_21", { OtherSpyAndPlayer, SpyAndPlayer } },
    { Event::DEAD, "spy_fight_type_10", { SpyAndPlayer } },
    { Event::FIGHT_OVER, "spy_fight_type_16", { SpyAndPlayer } },
    { Event::STATE_ADD, "spy_fight_state", { SpyAndPlayer, Effect } },
    { Event::ADD_HP, "spy_fight_type_19", { SpyAndPlayer }, "spy_fight_type_20" },
};

Ref<BuildScrollView> SpyReportLines::createList(Size size)
{
    // The time is wrapped in an Integer to fit into a list of objects, and createInfoNode() knows
    // it by that type.
    ListItems items { std::vector<Ref<Integer>> { make<Integer>(m_report->getTime()) } };
    for (const auto& event : m_report->getTheFightEventArray())
        items.push_back(event);
    return BuildScrollView::create(size, items, this, 6);
}

// The end of the fight concerns the winning team, SPREAD_START the one who acts, and other events
// their target. If attacker 7 hurts defender 9, the defender is concerned; if 7 starts a spread,
// it is the attacker. Whatever doesn't match the attacker counts as the defender's. The result
// must stay a reference into the report, since callers compare its address.
const spyFightManager::Side& SpyReportLines::getConcerned(const spyFightEvent& event) const
{
    const auto& attacker = m_report->getAttacker();
    bool isAttacker = event.type == Event::FIGHT_OVER
        ? event.winnerTeamId == attacker.teamId
        : (event.type == Event::SPREAD_START ? event.actorUid : event.targetUid) == attacker.uid;
    return isAttacker ? attacker : m_report->getDefender();
}

const SpyReportLines::Telling* SpyReportLines::findTelling(const spyFightEvent& event) const
{
    bool isAttacker = &getConcerned(event) == &m_report->getAttacker();
    auto findIn = [&event](const auto& tellings) -> const Telling* {
        const auto* found = std::ranges::find(tellings, event.type, &Telling::type);
        return found == std::end(tellings) ? nullptr : found;
    };
    if (m_reader == Stranger)
        return findIn(ofStrangers);
    // True when both sides of the comparison agree. For a reader who is the defender, an event
    // about the defender gives false == false, so it is told from ofOwn.
    return isAttacker == (m_reader == Attacker) ? findIn(ofOwn) : findIn(ofEnemy);
}

std::string SpyReportLines::fill(const Telling& telling, const spyFightEvent& event) const
{
    const auto& side = getConcerned(event);
    const auto& other = &side == &m_report->getAttacker() ? m_report->getDefender() : m_report->getAttacker();
    std::vector<std::string> words;
    for (Argument argument : telling.arguments) {
        if (argument == Effect) {
            words.push_back(effectOf(event));
            continue;
        }
        // Spy and Effect each add one word, the other arguments two: the spy's name, then his
        // player's.
        const auto& named = argument == OtherSpyAndPlayer ? other : side;
        words.push_back(named.spyName);
        if (argument != Spy)
            words.push_back(named.name);
    }
    // translate() is given four words each time, so short lists are padded with empty ones: {
    // SpyAndPlayer, Effect } gives three words and one empty. The longest entries, with two pairs
    // of names, just fit; a longer one would lose its last words here.
    constexpr std::size_t most = 4;
    words.resize(most);
    return Global::translate(telling.text, words[0], words[1], words[2], words[3]);
}

Ref<Node> SpyReportLines::createInfoNode(Object* item)
{
    constexpr int gap = 6; // font size of the empty line between two rounds
    if (auto* time = as<Integer>(item))
        return createTime(time->value);
    // Whatever isn't the time must be an event, as createList() ensures; the cast isn't tested.
    const auto& event = *as<spyFightEvent>(item);
    if (event.type == Event::ROUND_OVER) {
        auto spacer = createLine(gap);
        spacer->addText(" ");
        return spacer;
    }
    const Telling* telling = findTelling(event);
    // Null stands for an event that isn't told: its type has no entry, or its effect has no text.
    if (!telling || (showsEffect(event.type) && effectOf(event).empty()))
        return nullptr;
    auto line = createLine();
    // Colours the sentence by the talent's quality. It must come before addText(), because the
    // current colour applies to text that is added afterwards.
    if (const auto* talent = spySystemFactory::instance()->getSample<spyTalentSkill>(event.skillSid))
        line->setCurrentFontColor(spySystem::getTalentSkillColorByQuality(talent->getQuality()));
    line->addText(fill(*telling, event));
    if (!telling->suffix)
        return line;
    bool isGood = m_reader == Stranger ? &getConcerned(event) == &m_report->getDefender() : telling < std::end(ofOwn) && telling >= ofOwn;
    // Healing is yellow whichever side it concerns, so isGood matters only for the other types
    // with a suffix.
    line->setCurrentFontColor(event.type == Event::ADD_HP ? yellow : isGood ? Global::globalGreen : Global::globalRed);
    line->addText(std::to_string(event.hurtValue));
    line->setCurrentFontColor(white);
    line->addText(Global::translate(telling->suffix));
    return line;
}
