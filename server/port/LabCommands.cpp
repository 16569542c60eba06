/*
 * Raises the skills of the laboratory for star stones and resets them for gems. The skills are
 * linked both ways: an upgrade looks at the skills before, a reset at the learned skills that
 * follow. Both work on the player's `labSkills`, from which a reset erases the entry.
 */
#include "common/ItemSid.h"
#include "common/OpeningLevels.h"
#include "server/Area.h"
#include "server/Catalog.h"

namespace practice {

namespace {

constexpr float gemsALevel = 10;

// A skill without star stone costs isn't one of the laboratory's and is refused like an unknown
// sid.
const Template& skillOf(int sid)
{
    const Template* skill = Catalog::shipped().find("skillFactory", sid);
    if (!skill || skill->text("upgradeConsumeArray").empty())
        throw Refusal("not_now");
    return *skill;
}

int levelOf(const PlayerState& player, int sid) { return entryOf(player.labSkills, sid); }

// The learned skills that need this skill, so that the player can't reset it. None if the next skill rests on two
// learned skills.
std::vector<int> heldBy(const PlayerState& player, const Template& skill)
{
    int first = skill.number("nextSkillSid");
    const Template* next = Catalog::shipped().find("skillFactory", first);
    if (next && levelOf(player, next->number("preSkillSid")) > 0 && levelOf(player, next->number("preSkillSid2")) > 0)
        return {};
    std::vector<int> held;
    for (int above : { first, skill.number("nextSkillSid2") })
        if (levelOf(player, above) > 0)
            held.push_back(above);
    return held;
}

void upgrade(CommandRequest& request)
{
    PlayerState& player = request.player();
    int sid = request.body.readUnsignedShort();
    const Template& skill = skillOf(sid);
    int level = levelOf(player, sid);
    int before = skill.number("preSkillSid");
    int other = skill.number("preSkillSid2");
    // A skill before must be at least one level ahead: going from 3 to 4 needs a 4 there. Where
    // there are two, one of them is enough; a skill with none before it is free.
    bool isHeldBack = before && levelOf(player, before) <= level && (!other || levelOf(player, other) <= level);
    if (player.commandLevel() < OpeningLevels::laboratory || level >= skill.number("maxLevel") || level >= player.level || isHeldBack)
        throw Refusal("not_now");
    if (!player.removeProp(ItemSid::starStone, skill.at("upgradeConsumeArray", level)))
        throw Refusal("star stone limit");
    player.labSkills[sid] = level + 1;
    request.reply.writeByte(level + 1);
}

void reset(CommandRequest& request)
{
    PlayerState& player = request.player();
    int sid = request.body.readUnsignedShort();
    const Template& skill = skillOf(sid);
    int level = levelOf(player, sid);
    // A held skill is answered with false and the sids that hold it, not with a refusal.
    if (std::vector<int> held = heldBy(player, skill); !held.empty()) {
        request.reply.writeBoolean(false);
        request.reply.writeShort(static_cast<int>(held.size()));
        for (int above : held)
            request.reply.writeShort(above);
        return;
    }
    // The request names the level it resets, which must match, since price and stones depend on
    // it.
    if (level == 0 || level != request.body.readUnsignedShort())
        throw Refusal("not_now");
    player.payGems(static_cast<int>(static_cast<float>(level) * gemsALevel));
    int stones = 0;
    // Adds up what the upgrades took: level 3 brings back entries 0, 1 and 2, for 30 gems.
    for (int reached = 0; reached < level; ++reached)
        stones += skill.at("upgradeConsumeArray", reached);
    player.addProp(ItemSid::starStone, stones);
    player.labSkills.erase(sid);
    request.reply.writeBoolean(true);
    request.reply.writeByte(0);
}

void tellGemValue(CommandRequest& request) { request.reply.writeFloat(gemsALevel); }

} // namespace

extern const Area labArea {
    .name = "lab",
    .commands = { { { ServerPort::lab, LabRequest::Upgrade }, upgrade }, { { ServerPort::lab, LabRequest::Reset }, reset },
        { { ServerPort::lab, LabRequest::GetGemValue }, tellGemValue } },
};

} // namespace practice
