/*
 * Turns one entry of the alliance's log into a translated sentence. The event's type gives both
 * the translation key and the way the three texts of the entry are read: a name field may hold a
 * sid, and the info may be plain text, one number or several parts between commas. Simple types
 * hand their texts straight to the translation, while the others go through helpers that split the
 * info or look up a sample's name. Nothing is kept between calls, so the sentence is built anew
 * each time.
 */
#include "game/alliance/AllianceEvent.h"

#include "common/AllianceTerms.h"
#include "common/MapGrid.h"
#include "game/core/Global.h"
#include "kit/Pieces.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/alliance/AllianceWarTechBuildingInfo.h"
#include "sample/campaign/Challenge.h"
#include "sample/island/AllianceIsland.h"
#include "sample/skill/Skill.h"

#include <algorithm>

using namespace engine;

namespace {

// The type goes into the key as decimal text, so type 7 gives "alliance_event_tip_7". A new type
// needs a translation under such a key.
std::string keyOf(const std::string& type) { return "alliance_event_tip_" + type; }
std::string officeName(const std::string& office) { return Global::translate("alliance_military_" + office); }

// Returns exactly as many numbers as are asked for, with 0 for each that the text lacks.
std::vector<int> numbersIn(const std::string& info, std::size_t count)
{
    // The resize comes last because callers index the result without a check. With a count of 4,
    // "7,3" becomes 7, 3, 0, 0, and surplus numbers are dropped.
    std::vector<int> numbers;
    str_kit::setIntArrayContent(numbers, info, ",");
    numbers.resize(count);
    return numbers;
}

std::string challengeSentence(const AllianceEvent& event)
{
    // For this event the passive name is the stage's sid written as text. If no sample has that
    // sid, the sentence is still built, with an empty name and 0 points.
    const auto* challenge = ChallengeFactory::instance()->getSample<Challenge>(numberIn<int>(event.getPassiveName()));
    return Global::translate("alliance_challenge_info", event.getPlayerName(), challenge ? Global::translate(challenge->getName()) : "",
        challenge ? challenge->getAlliancePoint() : 0);
}

// Name of what the alliance has improved: a skill, or a building for its wars
std::string improvedName(int sid)
{
    // Skills are looked up first, so a sid found there never reaches the buildings. A sid that
    // neither factory knows gives an empty name.
    if (const auto* skill = SkillFactory::instance()->getSample<Skill>(sid))
        return Global::translate(skill->getName());
    const auto* building = AllianceWarFactory::instance()->getSample<AllianceWarTechBuildingInfo>(sid);
    return building ? Global::translate(building->getName()) : "";
}

// Tells who has bid for which island in the bidding war.
std::string bidSentence(const AllianceEvent& event)
{
    std::vector<int> bid = numbersIn(event.getInfo(), 2); // the island's sid and the amount
    const auto* island = IslandFactory::instance()->getSample<AllianceIsland>(bid[0]);
    return Global::translate(keyOf("138"), event.getPlayerName(), bid[1], island ? Global::translate(island->getName()) : std::string());
}

// An event has one number for a bounty's kind and quality, and only the kind has a name.
std::string bountySentence(const AllianceEvent& event)
{
    constexpr int kinds = 200;
    // The remainder drops the quality: 403 % 200 is 3, so the name comes from "award_3", just as
    // it does for 203 or 3.
    int kind = numberIn<int>(event.getPassiveName()) % kinds;
    return Global::translate("alliance_event_boss_award", event.getPlayerName(), Global::translate("award_" + std::to_string(kind)),
        str_kit::getTimeString(numberIn<int>(event.getInfo())));
}

// A place on the map that members have noted, and the note's new name if it was renamed
struct Note {
    std::string place;
    std::string newName;
};

bool isNumber(std::string_view text)
{
    // The test for empty text is needed because all_of is true for an empty range. A sign is no
    // digit, so negative numbers are refused too.
    return !text.empty() && std::ranges::all_of(text, [](char c) { return c >= '0' && c <= '9'; });
}

std::string placeText(std::string_view name, int cell)
{
    // Column and row are raised by one for display: a cell in column 12 and row 40 is shown as
    // "Port(13,41)".
    return std::string(name) + "(" + std::to_string(MapGrid::getColByindex(cell) + 1) + ","
        + std::to_string(MapGrid::getRowByindex(cell) + 1) + ")";
}

// Reads "name,cell" or "name,cell,new name". Names can have commas and numbers like "1,500", too, so the greatest
// number is taken for the cell.
Note readNote(std::string_view info, bool isRenamed)
{
    // If no part proves to be a cell, the whole text stands as the place and the new name stays
    // empty.
    Note note { std::string(info), {} };
    int greatest = -1;
    // While end marks the comma behind the number to be tested, the last part of a renamed note is
    // never tested, as it belongs to the new name. Without a new name, the number ends where the
    // text ends.
    std::size_t end = isRenamed ? info.rfind(',') : info.size();
    // The check for 0 keeps end - 1 from wrapping round to npos, which would make rfind search the
    // whole text again.
    while (end != info.npos && end > 0) {
        std::size_t comma = info.rfind(',', end - 1);
        if (comma == info.npos)
            break;
        std::string_view text = info.substr(comma + 1, end - comma - 1);
        // In "Bay 1,500,20500,Port" the scan from the right meets 20500 first and then 500, which
        // is smaller, so the place keeps the name "Bay 1,500" and the new name is "Port". Parts
        // that are not plain digits are passed over.
        if (int cell = numberIn<int>(text); isNumber(text) && cell > greatest) {
            note = { placeText(info.substr(0, comma), cell), std::string(info.substr(std::min(end + 1, info.size()))) };
            greatest = cell;
        }
        // A renamed note goes on with the part to the left. Otherwise the cell can only be the
        // last part, and 0 ends the loop after one round.
        end = isRenamed ? comma : 0;
    }
    return note;
}

std::string changedNoteSentence(const AllianceEvent& event)
{
    const std::string& info = event.getInfo();
    // Both calls of min keep substr within the text. "3,Port,20500,Bay" splits into kind "3" and
    // the rest "Port,20500,Bay"; info without a comma is all kind and leaves an empty rest.
    std::size_t comma = std::min(info.find(','), info.size());
    std::string kind = info.substr(0, comma);
    bool isRenamed = kind == "3";
    Note note = readNote(std::string_view(info).substr(std::min(comma + 1, info.size())), isRenamed);
    std::string key = keyOf("135_" + kind);
    return isRenamed ? Global::translate(key, event.getPlayerName(), note.place, note.newName)
                     : Global::translate(key, event.getPlayerName(), note.place);
}

} // namespace

// Types that the switch doesn't list leave it and get the sentence with the passive name alone.
std::string AllianceEvent::getSentence() const
{
    using enum AllianceEventType::Type;
    std::string key = keyOf(std::to_string(m_type));
    switch (m_type) {
    case Accepted:
        if (m_playerName.empty()) // joined the alliance without any member's consent
            return Global::translate("alliance_event_joined", m_passiveName);
        [[fallthrough]];
    case Removed:
    case CameInvited:
        return Global::translate(key, m_passiveName, m_playerName);
    case Left:
    case DonationsDoubled:
        return Global::translate(key, m_playerName);
    case Founded:
    case EnvelopeSent:
    case Renamed:
        return Global::translate(key, m_playerName, m_info);
    case Appointed:
        return Global::translate(key, m_passiveName, m_playerName, officeName(m_info));
    case StageBeaten:
        return challengeSentence(*this);
    case LevelUp:
        return Global::translate(key, numberIn<int>(m_info));
    case SkillUp:
        // Here the player name holds the sid of the improved skill or building, and the info holds
        // its number for the sentence.
        return Global::translate(key, improvedName(numberIn<int>(m_playerName)), numberIn<int>(m_info));
    case BonusWon:
        return bountySentence(*this);
    case HandedOver:
        return Global::translate(key, m_playerName, m_passiveName, officeName(m_info));
    case Bookmarked:
        return Global::translate(key, readNote(m_info, false).place, m_playerName);
    case BookmarkChanged:
        return changedNoteSentence(*this);
    case IslandBid:
        return bidSentence(*this);
    case NewBanner:
        return Global::translate(key);
    case Victory:
    case Defeat: {
        std::vector<int> of = numbersIn(m_info, 4);
        return Global::translate(key, m_playerName, m_passiveName, of[0], of[1], of[2], of[3]);
    }
    case WonWar:
    case LostWar: {
        std::vector<int> of = numbersIn(m_info, 4);
        // The arguments are ordered otherwise than for Victory and Defeat: each name is followed
        // by its own pair of numbers, so the two groups of cases can't be merged.
        return Global::translate(key, m_playerName, of[0], of[1], m_passiveName, of[2], of[3]);
    }
    case Draw: {
        std::vector<int> of = numbersIn(m_info, 2);
        return Global::translate(key, m_passiveName, of[0], of[1]);
    }
    }
    return Global::translate(key, m_passiveName);
}
