/*
 * Turns each push on the alliance's port into a change of the player's alliance. The first byte is
 * the type: a welcome goes to join, as the player has no alliance yet, and other types are looked
 * up in a table of handlers that run only if he has one. A handler reads the rest of the buffer in
 * the order it was written, changes the alliance or the player, and in many cases fires an event
 * or shows a toast. Losing the alliance goes through AllianceMembership, like joining it.
 */
#include "game/alliance/AlliancePort.h"

#include "common/Pushes.h"
#include "engine/base/Log.h"
#include "engine/base/Values.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/map/BookMarkHandler.h"
#include "sample/role/Player.h"

#include <map>

using namespace engine;
using client::IoBuffer;

namespace {

// Makes a new record and lets it read itself, for any type with a default constructor and a
// bytesRead that takes a pointer.
template <class T> Ref<T> read(IoBuffer& buffer)
{
    auto record = make<T>();
    record->bytesRead(&buffer);
    return record;
}

void join(Player&, IoBuffer& buffer)
{
    AllianceMembership::instance().joinAlliance(&buffer);
    // After a failed read joinAlliance has changed nothing, so there may be no own alliance whose
    // name could be shown.
    if (!buffer.hasFailed())
        toast("alliance_scene_join_success", Alliance::own()->getName());
}

// The same push serves for the player himself and for others. Another name only shortens the
// member list, while his own name ends his membership.
void removeMember(Player& player, Alliance& alliance, IoBuffer& buffer)
{
    std::string name = buffer.readUtf();
    if (name != player.getName())
        return alliance.removeMember(name);
    toast("alliance_scene_force_quit", alliance.getName());
    AllianceMembership::instance().quitAlliance();
}

void dissolve(Player&, Alliance&, IoBuffer&)
{
    toast("alliance_scene_dismiss_sucess");
    AllianceMembership::instance().quitAlliance();
}

void addMember(Player&, Alliance& alliance, IoBuffer& buffer)
{
    Ref<MemberInfo> member = read<MemberInfo>(buffer);
    alliance.addMember(member);
    // The new member may have been among those asking to join. The request is found by name,
    // because the member's record carries no request id.
    alliance.removeRequest(member->getMemberName());
}

void changeTexts(Player&, Alliance& alliance, IoBuffer& buffer)
{
    // The first text is read in a statement of its own because C++ doesn't fix the order in which
    // arguments are evaluated. With both reads inside the call, the two texts could be swapped.
    std::string info = buffer.readUtf();
    alliance.setTexts(info, buffer.readUtf());
}

void changeLevel(Player&, Alliance& alliance, IoBuffer& buffer)
{
    alliance.setExp(buffer.readInt());
    alliance.setLevel(buffer.readUnsignedByte());
    // Fired once, after both experience and level are set, so that listeners find the two
    // matching.
    fire(Alliance::eventGrowth);
}

void changeSkill(Player& player, Alliance& alliance, IoBuffer& buffer)
{
    Ref<AllianceSkill> skill = alliance.getAllianceSkill(buffer.readUnsignedShort());
    // Without a skill the rest of the push stays unread, and neither the adjustment nor the
    // screens are touched.
    if (!check(skill, "an alliance skill without a template"))
        return;
    skill->setExp(buffer.readInt());
    skill->setLevel(buffer.readUnsignedByte());
    alliance.addSkill(skill);
    // A skill's level has changed, so the player's adjustment is reset, as it is on joining and
    // quitting.
    player.resetAdjustment();
    fire(Alliance::eventGrowth);
}

void changeOffice(Player& player, Alliance& alliance, IoBuffer& buffer)
{
    std::string name = buffer.readUtf();
    int office = buffer.readUnsignedByte();
    alliance.setMemberMilitaryRank(name, office);
    // Only the player whose office changed sees the toast, but the event below is fired whoever it
    // was.
    if (name == player.getName())
        toast("alliance_military_tip", Global::translate("alliance_military_" + std::to_string(office)));
    fire(BookMarkHandler::eventAllianceList); // offices decide who may change the alliance's bookmarks
}

void comeOnline(Player&, Alliance& alliance, IoBuffer& buffer)
{
    if (MemberInfo* member = alliance.getMember(buffer.readUtf())) {
        // The login time counts whole days since the last login, so 0 stands for a member who is
        // here today. An unknown name changes nothing and fires nothing.
        member->setLoginTime(0);
        fire(Alliance::eventMemberOnline, member->getMemberName());
    }
}

void changeDonations(Player&, Alliance& alliance, IoBuffer& buffer)
{
    if (MemberInfo* member = alliance.getMember(buffer.readUtf())) {
        // Reads just the four donation figures, which follow the name; level, power and office
        // stay as they are.
        member->readDonations(&buffer);
        fire(Alliance::eventMemberDonated, member->getMemberName());
    }
}

void changeChallenge(Player&, Alliance& alliance, IoBuffer& buffer)
{
    // The progress is read only if the challenge is found. The event is fired in either case.
    if (Challenge* challenge = alliance.getChallenge(buffer.readUnsignedShort()))
        challenge->setProgress(buffer.readByte());
    fire(Alliance::eventChallenges);
}

void renameRequest(Player&, Alliance& alliance, IoBuffer& buffer)
{
    // The id has to leave the buffer before the name, so it is not read inside the call.
    int id = buffer.readInt();
    alliance.renameRequest(id, buffer.readUtf());
}

void changeJoinRules(Player&, Alliance& alliance, IoBuffer& buffer)
{
    JoinRules rules;
    rules.bytesRead(&buffer);
    alliance.setJoinRules(rules);
}

void addEnemies(Player& player, Alliance& alliance, IoBuffer& buffer)
{
    // Each turn reads one enemy from the buffer: a count of 3 runs with i at 3, 2 and 1. A count
    // of zero or less adds none, and the event is still fired.
    for (int i = buffer.limitCount(buffer.readByte()); i > 0; --i)
        alliance.addEnemyAlliance(&buffer);
    Global::globalListenerList->changeI(nullptr, Alliance::eventEnemyAdded, player.getIsLandIndex());
}

// The push tells of peace with the enemy, or that the enemy alliance was dissolved.
void removeEnemy(Player& player, Alliance& alliance, IoBuffer& buffer)
{
    alliance.removeEnemyAlliance(buffer.readInt());
    Global::globalListenerList->changeI(nullptr, Alliance::eventEnemyRemoved, player.getIsLandIndex());
}

void changeDoubleDonation(Player&, Alliance& alliance, IoBuffer& buffer)
{
    alliance.getDoubleDonation().bytesRead(&buffer);
    // Opening or ending the doubling changes prices and rewards at once, so several kinds of
    // listeners are told of this one change.
    for (int code : { Alliance::eventDoubleDonation, Alliance::eventGrowth, Alliance::eventDonationLook, Alliance::eventDonationPrice })
        fire(code);
}

void addBookMark(Player& player, Alliance&, IoBuffer& buffer)
{
    BookMark::List& list = player.getAllianBookMarkArray();
    Ref<BookMark> bookMark = BookMark::BytesReadBookMark(&buffer);
    // The size is taken before push_back: with three bookmarks at 0, 1 and 2, the new one gets
    // location 3.
    bookMark->setLocation(static_cast<int>(list.size())); // the others keep theirs: the player may have an order of them yet to save
    list.push_back(bookMark);
    fire(BookMarkHandler::eventAllianceList);
}

void changeBookMarks(Player& player, Alliance&, IoBuffer& buffer)
{
    BookMark::List& list = player.getAllianBookMarkArray();
    BookMark::resortBookMarkArrayByLocation(list);
    // The number of changes is an argument, so it is read before readChanges starts on the changes
    // themselves.
    BookMark::readChanges(list, &buffer, buffer.readUnsignedByte());
    toast("alliance_book_mark_flushed");
    fire(BookMarkHandler::eventAllianceList);
}

// Pushes for members only. A player without an alliance ignores them.
using Push = void (*)(Player& player, Alliance& alliance, IoBuffer& buffer);
// Handlers get the buffer with the type byte already read, and an alliance that exists. Welcome is
// missing here because transmit handles it before it asks for an alliance. A type without an entry
// is ignored.
const std::map<int, Push> pushes {
    { AlliancePush::Expelled, removeMember },
    { AlliancePush::NewMember, addMember },
    { AlliancePush::Texts, changeTexts },
    { AlliancePush::Level, changeLevel },
    { AlliancePush::MemberLeft, [](Player&, Alliance& alliance, IoBuffer& buffer) { alliance.removeMember(buffer.readUtf()); } },
    { AlliancePush::Skill, changeSkill },
    { AlliancePush::Office, changeOffice },
    { AlliancePush::NewRequest,
        [](Player&, Alliance& alliance, IoBuffer& buffer) { alliance.addRequest(read<MemberRequestInfo>(buffer)); } },
    { AlliancePush::RequestGone, [](Player&, Alliance& alliance, IoBuffer& buffer) { alliance.removeRequest(buffer.readUtf()); } },
    { AlliancePush::Dissolved, dissolve },
    { AlliancePush::NoRequests, [](Player&, Alliance& alliance, IoBuffer&) { alliance.clearRequests(); } },
    { AlliancePush::MemberOnline, comeOnline },
    { AlliancePush::StageProgress, changeChallenge },
    { AlliancePush::Donations, changeDonations },
    { AlliancePush::RequestRenamed, renameRequest },
    { AlliancePush::JoinRules, changeJoinRules },
    { AlliancePush::Wars, [](Player&, Alliance& alliance, IoBuffer& buffer) { alliance.readWars(&buffer); } },
    { AlliancePush::Envelopes,
        [](Player&, Alliance& alliance, IoBuffer& buffer) {
            alliance.getPaychecksManager().bytesRead(&buffer);
            fire(Alliance::eventPaychecks);
        } },
    { AlliancePush::NewEnemies, addEnemies },
    { AlliancePush::Doubling, changeDoubleDonation },
    { AlliancePush::NewBookmark, addBookMark },
    { AlliancePush::ChangedBookmarks, changeBookMarks },
    { AlliancePush::Peace, removeEnemy },
};

} // namespace

void AlliancePort::transmit(client::Connect&, IoBuffer& buffer)
{
    // Holds the player for the whole push, even if a handler leads to Global::player being
    // replaced.
    Ref<Player> player = Global::player;
    if (!player)
        return;
    int type = buffer.readUnsignedByte();
    if (type == AlliancePush::Welcome)
        return join(*player, buffer);
    auto push = pushes.find(type);
    // This reference keeps the alliance alive while its handler runs. removeMember and dissolve
    // make AllianceMembership drop its own reference, and the handler still has the alliance as an
    // argument.
    Ref<Alliance> alliance(Alliance::own());
    if (alliance && push != pushes.end())
        push->second(*player, *alliance, buffer);
}
