/*
 * Turns the chat lines that the server sends into messages whose content can be shown or looked
 * up. bytesReadMessage reads the fields that all lines have, then readDetails reads what the kind
 * of line adds. The kind alone tells which fields follow, so the reads must keep their order and
 * skipped fields must still be read. Shared reports and ships get a title made from their raw
 * text, while an officer or a piece of equipment leaves its sid as content.
 */
#include "game/chat/Message.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/mail/Email.h"
#include "kit/OneLine.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <cstdlib>
#include <tuple>

using namespace engine;
using client::IoBuffer;

namespace {

// The title of a shared report by the kind of battle: a prefix, then a text with the name of the opponent or place
constexpr struct ReportTitle {
    int kind;
    const char* prefix;
    // An empty key differs from null: it leaves the name out, so that only the prefix is shown.
    const char* text; // key of a text with a place for the name; null where the name stands alone
    bool isKey = false; // the name is the key of a text, as that of an island is
} reportTitles[] = {
    { 1, "fight_content_fight_title", "email_figth_title1", true },
    { 5, "fight_content_fight_title", "email_figth_title1", true },
    { 2, "fight_content_fight_title", "email_figth_title1" },
    { 3, "fight_content_fight_title", "email_figth_title2" },
    { 4, "fight_content_fight_title", "email_figth_title2" },
    { 8, "fight_content_fight_title", "email_figth_title2" },
    { 9, "fight_content_fight_title", "email_figth_title2" },
    { 11, "fight_content_challenge_title", "fight_content_challenge_player" },
    { 12, "fight_content_challenge_title", "fight_content_challenged_by_player" },
    { 13, "fight_content_fight_title", "fight_content_challenge_player", true },
    { 17, "fight_content_fight_title", "fight_content_challenge_player", true },
    { 28, "fight_content_fight_title", "fight_content_challenge_player", true },
    { 18, "", nullptr, true },
    { 19, "", nullptr, true },
    { 21, "", "escort_result_share_1" },
    { 22, "", "escort_result_share_2" },
    { 25, "spy_torpedo_share_tittle", "" },
    { 26, "spy_torpedo_share_tittle", "" },
    { 27, "", nullptr },
};

std::string translated(const std::string& key) { return key.empty() ? key : Global::translate(key); }

// Names can have spaces, so the kind of battle stands behind the last space.
std::string titleOfReport(const std::string& shared)
{
    // Stands in for kinds that the table doesn't have: the prefix alone, without the name.
    constexpr ReportTitle other { 0, "fight_content_fight_title", "" };
    // "Red Fox 11" gives kind 11 and the name "Red Fox", so the challenge prefix and a text with
    // that name. Without a separator the kind is 0 and the whole text is taken as the name.
    std::size_t end = shared.rfind(Email::splitSymbol);
    int kind = end == std::string::npos ? 0 : std::atoi(shared.c_str() + end + 1);
    const auto* found = std::ranges::find(reportTitles, kind, &ReportTitle::kind);
    const ReportTitle& title = found == std::end(reportTitles) ? other : *found;
    std::string name = shared.substr(0, end);
    if (title.isKey)
        name = translated(name);
    // Null gives the bare name, a key gives its text with the name put in, and an empty key gives
    // nothing.
    std::string rest = !title.text ? name : *title.text ? Global::translate(title.text, name) : "";
    return translated(title.prefix) + rest;
}

std::string titleOfShip(const std::string& shared)
{
    // atoi stops at the first character that isn't a digit, so whatever follows the sid is ignored
    // here.
    const auto* ship = PropFactory::instance()->getSample<Ship>(std::atoi(shared.c_str()));
    return check(ship, "ship Sid is unavisible!") ? Global::translate("ship_info_content", Global::translate(ship->getName())) : "";
}

std::string readParts(IoBuffer& buffer)
{
    std::string text;
    for (int left = buffer.limitCount(buffer.readUnsignedByte(), 2); left > 0; --left) {
        text += buffer.readUtf();
        if (buffer.readBoolean())
            text += "\n";
    }
    return text;
}

} // namespace

Ref<Message> Message::bytesReadMessage(IoBuffer& buffer)
{
    auto message = make<Message>();
    message->type = buffer.readUnsignedByte();
    message->time = buffer.readInt();
    message->content = buffer.readUtf();
    message->readDetails(buffer);
    // This must follow readDetails, which reads the source that isOwn compares. Once stored, the
    // line remains the player's own even if his name changes.
    message->m_wasOwn = message->isOwn();
    return message;
}

Ref<Message> Message::createSystemLine(const std::string& text)
{
    // The source stays empty, so isOwn is false for such a line.
    auto message = make<Message>();
    message->type = MessageKind::OfSystem;
    message->time = client::currentRectifiedTimeSeconds();
    message->content = text;
    return message;
}

void Message::readDetails(IoBuffer& buffer)
{
    const MessageKind& kind = this->kind();
    // The parts replace the content read before. This stands ahead of the return below, so that a
    // system line made of parts gets its text.
    if (kind.content == MessageKind::SystemParts)
        content = readParts(buffer);
    // A system line has no speaker, so the fields below aren't in the buffer.
    if (kind.isOfSystem())
        return;
    for (int unseen = 0; unseen < 3; ++unseen) // skips head, frame and VIP level, which no line shows
        buffer.readUnsignedShort();
    if (kind.channel == MessageKind::Nowhere)
        return;
    source = buffer.readUtf();
    // System lines have returned above, so the breaks that readParts puts into them are kept.
    content = onOneLine(content);
    switch (kind.content) {
    case MessageKind::Achievement:
        content = std::to_string(buffer.readUnsignedShort());
        break;
    case MessageKind::Equipment:
        content = std::to_string(buffer.readUnsignedShort());
        level = buffer.readUnsignedShort();
        break;
    case MessageKind::Officer:
        readOfficer(buffer);
        break;
    case MessageKind::Ship:
        // The raw text must be saved first, because the title takes its place in content.
        shipText = content;
        content = titleOfShip(shipText);
        break;
    case MessageKind::Report:
    case MessageKind::SpyReport:
    case MessageKind::WarReport:
        emailId = buffer.readInt();
        // A spy report keeps its raw text, while the other two kinds show a title instead.
        if (kind.content != MessageKind::SpyReport)
            content = titleOfReport(content);
        // Only this kind sends two more numbers. Reading them for another report would shift the
        // target that may follow.
        if (kind.content == MessageKind::WarReport) {
            rounds = buffer.readInt();
            crossAllianceId = buffer.readInt();
        }
        break;
    default:
        break;
    }
    if (kind.hasTarget())
        target = buffer.readUtf();
    if (kind.hasRank())
        buffer.readUnsignedByte(); // skips the speaker's rank, which no line shows
}

void Message::readOfficer(IoBuffer& buffer)
{
    int sid = buffer.readUnsignedShort();
    int rank = buffer.readUnsignedByte();
    int officersLevel = buffer.readUnsignedShort();
    content = std::to_string(sid);
    officer = OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(sid, rank, officersLevel);
    officer->bytesReadEquip(&buffer);
    // The officer is made and his equipment read even for an unknown sid, since further fields can
    // follow in the buffer. Only then is he dropped, so officer can be null while content still
    // holds the sid.
    if (!OfficerFactory::instance()->getSample<OfficerInfo>(sid))
        officer = nullptr;
}

// The test for an empty source keeps a line without a speaker from matching an empty name.
bool Message::isOwn() const { return m_wasOwn || (Global::player && !source.empty() && source == Global::player->getName()); }

bool Message::isSame(const Message& other) const
{
    // tie compares the fields in place without copying them. Fields that aren't listed, such as
    // level and officer, don't make two lines differ.
    auto whole = [](const Message& line) { return std::tie(line.time, line.type, line.source, line.target, line.content, line.emailId); };
    return whole(*this) == whole(other);
}
