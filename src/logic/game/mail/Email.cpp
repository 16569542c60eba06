/*
 * Decodes mails and battle reports from the server's bytes into one object, in which m_type
 * decides what is filled. bytesRead() reads the common head and branches by type; report readers
 * go on to a detail reader if the detail was sent along. Other detail readers take a report that
 * comes without this head. Fields are read strictly in the order of the bytes, so a missing or
 * swapped read shifts whatever follows. Battle data goes through readFightDataAboutBattle(), which
 * keeps the raw replay in m_data and has resetAndReadBattlePlayData() build the dictionary and
 * events from it.
 */
#include "game/mail/Email.h"

#include "client/ClientHelpers.h"
#include "client/ReadMoment.h"
#include "common/FightKind.h"
#include "common/MailTerms.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/island/PreviewIsland.h"
#include "sample/island/StayEvent.h"

using namespace engine;
using client::IoBuffer;

namespace {

constexpr const char* systemSender = "scout_content_system_email";

} // namespace

Ref<Email> Email::bytesReadEmail(IoBuffer* buffer, bool withDetail)
{
    auto mail = make<Email>();
    mail->bytesRead(buffer, withDetail);
    return mail;
}

void Email::bytesRead(IoBuffer* buffer, bool withDetail)
{
    // The type comes first because it decides the layout after the send time. Types without a case
    // of their own are read as plain mail.
    m_type = buffer->readUnsignedByte();
    m_id = buffer->readInt();
    m_sendTime = buffer->readInt();
    switch (m_type) {
    case Report:
        return readReport(buffer, withDetail);
    case ArenaReport:
    case PlunderReport:
        return readArenaReport(buffer, withDetail);
    case TorpedoReport:
        return readTorpedoReport(buffer, withDetail);
    default:
        return readMail(buffer);
    }
}

void Email::readMail(IoBuffer* buffer)
{
    m_title = buffer->readUtf();
    m_sender = buffer->readUtf();
    m_receiver = buffer->readUtf();
    m_state = buffer->readByte();
    m_content = buffer->readUtf();
    m_massEmail = buffer->readInt() != 0;
    // System mails end with their awards, war declarations with a time and a reply flag. Other
    // mails have nothing after the mass-mail number.
    if (m_type == SystemMail || m_type == SystemMail2) {
        m_awardState = buffer->readBoolean();
        m_awardObjArray = AwardObj::bytesReadAwards(buffer);
    } else if (m_type == WarDeclaration) {
        m_declareActivityTime = client::readMomentFromNow(*buffer);
        m_replyState = buffer->readBoolean();
    }
}

bool Email::isUnanswered() const
{
    // A declaration stops counting as unanswered once its time has come, even if nobody has
    // replied.
    return m_type == WarDeclaration && !m_replyState && m_declareActivityTime > client::currentRectifiedTimeSeconds();
}

void Email::readReport(IoBuffer* buffer, bool withDetail)
{
    // Reports carry no sender, so the system's name is filled in.
    m_sender = Global::translate(systemSender);
    m_fightReportType = buffer->readUnsignedByte();
    m_state = buffer->readUnsignedByte();
    m_fightType = buffer->readUnsignedByte();
    m_islandSid = buffer->readUnsignedShort();
    m_titleTargetName = buffer->readUtf();
    // The detail is read before the title is made, because it brings the island's sid anew and the
    // title is built from it.
    if (m_fightReportType == Scout) {
        if (withDetail)
            readScoutDetail(buffer);
        m_title = Global::translate("scout_content_scout_title") + Global::translate("email_scout_title", nameOfIsland(m_titleTargetName));
    } else if (m_fightReportType == Return) {
        if (withDetail)
            readReturnDetail(buffer);
        m_title = Global::translate("fight_content_return_title");
    } else {
        // Again the detail goes first: it can replace both the fight type and the island, and
        // titleOfFight() depends on them.
        if (withDetail)
            readFightDetail(buffer);
        m_title = Global::translate("fight_content_fight_title") + titleOfFight();
    }
}

std::string Email::nameOfIsland(const std::string& fallback) const
{
    // A sid without a sample, as for a target that isn't an island, leaves the name that the
    // caller supplies.
    auto* island = IslandFactory::instance()->getSample<PreviewIsland>(m_islandSid);
    return island ? Global::translate(island->getName()) : fallback;
}

bool Email::isAtIsland() const
{
    using enum ReportKind::Value;
    // DefendIsland is left out on purpose of the title: titleOfFight() words it as a defence and
    // names m_titleTargetName, not the island.
    return isOneOf(m_fightType, { AttackIsland, AttackHeldIsland, AttackBoss, AttackNian, AttackEliteMonster });
}

std::string Email::getSharedTitle() const
{
    if (isOfAlliances())
        return "alliance fight report";
    // Joins the text and the fight type's number with splitSymbol, so the number is what follows
    // the last symbol.
    if (m_type == NewAllianceWarReport)
        return Global::translate("new2AllianceWarFightReport", m_attackerName, m_attackerServerName, m_defenderName, m_defenderServerName)
            + splitSymbol + std::to_string(m_fightType);
    auto* island = isAtIsland() ? IslandFactory::instance()->getSample<PreviewIsland>(m_islandSid) : nullptr;
    // An island goes in as the untranslated key of its name, unlike in nameOfIsland(). Without a
    // target the whole title is empty, and the number is left out too.
    const std::string& target = island ? island->getName() : m_titleTargetName;
    return target.empty() ? "" : target + splitSymbol + std::to_string(m_fightType);
}

std::string Email::titleOfFight() const
{
    if (isAtIsland())
        return Global::translate("email_figth_title1", nameOfIsland(m_titleTargetName));
    switch (m_fightType) {
    case ReportKind::AttackHome:
        return Global::translate("email_figth_title1", m_titleTargetName);
    case ReportKind::DefendHome:
    case ReportKind::DefendIsland:
    case ReportKind::ProtectedHome:
    case ReportKind::ProtectOther:
        return Global::translate("email_figth_title2", m_titleTargetName);
    // Other fights add nothing, so their title is just the heading from readReport().
    default:
        return {};
    }
}

void Email::readArenaReport(IoBuffer* buffer, bool withDetail)
{
    static const std::map<int, const char*> titles {
        { ReportKind::Challenge, "fight_content_challenge_player" },
        { ReportKind::Challenged, "fight_content_challenged_by_player" },
        { ReportKind::Raid, "fight_content_plunder_type_21" },
        { ReportKind::Raided, "fight_content_plunder_type_22" },
    };
    m_sender = Global::translate(systemSender);
    m_state = buffer->readUnsignedByte();
    m_fightType = buffer->readUnsignedByte();
    m_titleTargetName = buffer->readUtf();
    bool isPlunder = m_type == PlunderReport;
    // Only a plunder report has its result in the summary. An arena report gets a heading here
    // instead, and its result comes with the detail.
    if (isPlunder)
        m_fightResult = buffer->readBoolean();
    else
        m_title = Global::translate("fight_content_challenge_title");
    // A fight type that isn't in the table adds no sentence to the title.
    if (auto title = titles.find(m_fightType); title != titles.end())
        m_title += Global::translate(title->second, m_titleTargetName);
    if (withDetail)
        isPlunder ? readPlunderFightDetail(buffer, AwardObj::currentVersion) : readChallengeFightDetail(buffer, AwardObj::currentVersion);
}

void Email::readTorpedoReport(IoBuffer* buffer, bool withDetail)
{
    m_sender = Global::translate(systemSender);
    m_fightReportType = buffer->readUnsignedByte();
    m_state = buffer->readUnsignedByte();
    m_titleTargetName = buffer->readUtf();
    if (ReportKind::isTorpedo(m_fightReportType))
        m_title = Global::translate("fight_content_torpedo_title");
    if (m_fightReportType == ReportKind::OwnTorpedo)
        m_title += " (" + m_titleTargetName + ")";
    // The battle data follows at once here, whereas readTorpedoDetail() expects a version in front
    // of it.
    if (withDetail)
        readFightDataAboutBattle(buffer, AwardObj::currentVersion);
}

void Email::readScoutDetail(IoBuffer* buffer)
{
    m_islandSid = buffer->readUnsignedShort();
    m_islandIndex = buffer->readInt();
    // With an island's sid, the bytes hold the defender; with sid 0, they hold the target's name
    // and its resources.
    if (m_islandSid != 0) {
        m_scoutName = nameOfIsland(m_titleTargetName);
        m_defenderName = buffer->readUtf();
        // Production and the alliance flag are sent only if the island has a defender, so reading
        // them for an empty name would shift the rest.
        if (!m_defenderName.empty()) {
            m_production = buffer->readInt();
            m_isAllianceEnemy = buffer->readBoolean();
        }
    } else {
        m_scoutName = buffer->readUtf();
        // The order of the pointers is the order of the bytes, 8 for each resource.
        for (std::int64_t* resource : { &m_metal, &m_oil, &m_silicon, &m_uranium, &m_money })
            *resource = buffer->readLongLong();
    }
    m_scoutArray.clear();
    // A sighting takes 5 bytes: 1 for the position, 2 for the ship's sid and 2 for the number.
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 5); i > 0; --i) {
        Sighting& ships = m_scoutArray.emplace_back();
        ships.position = buffer->readUnsignedByte();
        ships.shipSid = buffer->readUnsignedShort();
        ships.num = buffer->readUnsignedShort();
    }
    m_reinforceName = buffer->readUtf();
    m_defenderAllianName = buffer->readUtf();
    StayEvent::BuffBytesRead(buffer, m_buffIdArray);
    m_islandEndTime = buffer->readInt();
    m_feats = buffer->readShort();
}

void Email::readReturnDetail(IoBuffer* buffer)
{
    m_fightType = buffer->readUnsignedByte();
    m_islandSid = buffer->readUnsignedShort();
    m_islandIndex = buffer->readInt();
    // Just this kind of return names a target; for others the bytes end with the island's index.
    if (m_fightType == ReportKind::ReturnFromProtected)
        m_targetName = buffer->readUtf();
}

void Email::readFightDetail(IoBuffer* buffer)
{
    int version = buffer->readInt();
    m_fightType = buffer->readUnsignedByte();
    // The first byte can be a marker instead of a fight type. Then the true type is in the next
    // byte, and five prosperity values are spread over the detail.
    bool hasProsperity = m_fightType == MailTerms::withProsperity;
    if (hasProsperity)
        m_fightType = buffer->readUnsignedByte();
    // Reads the values if the marker was there and otherwise leaves both the fields and the buffer
    // alone, so one sequence of reads serves both layouts.
    auto readProsperity = [&](std::initializer_list<int*> values) {
        for (int* value : values)
            if (hasProsperity)
                *value = buffer->readInt();
    };
    m_attackerIndex = buffer->readInt();
    m_islandSid = buffer->readUnsignedShort();
    m_targetName = buffer->readUtf();
    m_attackerName = buffer->readUtf();
    m_attackerAllianName = buffer->readUtf();
    readProsperity({ &m_attackerBoom, &m_attackerBoomLimite });
    m_defenderName = buffer->readUtf();
    m_defenderAllianName = buffer->readUtf();
    readProsperity({ &m_defenderBoom, &m_defenderBoomLimite, &m_defenderBoomLose });
    m_reinforceName = buffer->readUtf();
    m_islandIndex = buffer->readInt();
    m_fightResult = buffer->readBoolean();
    m_honorValue = buffer->readShort();
    m_awardInfoArray = AwardObj::bytesReadAwards(buffer, version);
    m_resourceInfoDic.clear();
    for (int i = buffer->limitCount(buffer->readUnsignedByte(), 5); i > 0; --i) {
        // The kind needs its own statement: in an assignment C++ evaluates the right side first,
        // so reading both in one line would take the amount before the kind.
        int kind = buffer->readUnsignedByte();
        m_resourceInfoDic[kind] = buffer->readInt();
    }
    readFightDataAboutBattle(buffer, version);
    // Stands behind the battle data, so that data has to be read to its end first.
    m_feats = buffer->readShort();

    // For bosses and islands of the static data, the server sends the key of a text in place of the name.
    using enum ReportKind::Value;
    bool isOfIsland = isOneOf(m_fightType, { AttackBoss, AttackNian, AttackEliteMonster });
    if (isOfIsland || isOneOf(m_fightType, { AttackIsland, DefendIsland, AttackHeldIsland }))
        m_targetName = Global::translate(m_targetName);
    // Bosses show the island's name as their defender. For DefendIsland and AttackHeldIsland, the
    // defender's name stays as it was sent.
    if (isOfIsland)
        m_defenderName = nameOfIsland(m_defenderName);
    else if (m_fightType == AttackIsland)
        m_defenderName = Global::translate(m_defenderName);
}

void Email::readChallengeFightDetail(IoBuffer* buffer, int version)
{
    // The two ranks are all that sets this layout apart from that of a plunder.
    m_selfRank = buffer->readInt();
    m_targetRank = buffer->readInt();
    readPlunderFightDetail(buffer, version);
}

void Email::readPlunderFightDetail(IoBuffer* buffer, int version)
{
    m_targetName = buffer->readUtf();
    m_fightResult = buffer->readBoolean();
    // The version matters just for the awards; readFightDataAboutBattle() uses its own only for
    // cross-server reports.
    m_awardInfoArray = AwardObj::bytesReadAwards(buffer, version);
    readFightDataAboutBattle(buffer, AwardObj::currentVersion);
}

void Email::readCrossServerFightDetail(IoBuffer* buffer)
{
    // No type is sent in this layout. m_type must already be CrossServerReport, or the battle data
    // below is read in the wrong form.
    m_id = buffer->readInt();
    m_sendTime = buffer->readInt();
    m_attackerName = buffer->readUtf();
    m_attackerServerName = buffer->readUtf();
    m_attackerCountry = buffer->readUtf();
    m_attackLevel = buffer->readUnsignedShort();
    m_defenderName = buffer->readUtf();
    m_defenderServerName = buffer->readUtf();
    m_defenderCountry = buffer->readUtf();
    m_defenceLevel = buffer->readUnsignedShort();
    m_fightResult = buffer->readBoolean();
    m_attackerShipLoseRate = buffer->readFloat();
    m_defenderShipLoseRate = buffer->readFloat();
    readFightDataAboutBattle(buffer, AwardObj::currentVersion);
}

void Email::readAllianceWarFightDetail(IoBuffer* buffer)
{
    // The type must be set before the battle data is read, since an AllianceWarReport also gets
    // both alliances' names into its dictionary.
    m_type = buffer->readUnsignedByte();
    m_fightReportType = buffer->readUnsignedByte();
    m_id = buffer->readInt();
    m_sendTime = buffer->readInt();
    m_attackerName = buffer->readUtf();
    m_attackLevel = buffer->readUnsignedShort();
    m_attackerAllianName = buffer->readUtf();
    m_defenderName = buffer->readUtf();
    m_defenderAllianName = buffer->readUtf();
    m_defenceLevel = buffer->readUnsignedShort();
    m_fightResult = buffer->readBoolean();
    readFightDataAboutBattle(buffer, AwardObj::currentVersion);
}

void Email::readNewAllianceWarFightDetail(IoBuffer* buffer)
{
    // The same facts as in other reports come in an order of their own here, with the rounds in
    // front and the fight type just before the battle data.
    m_rounds = buffer->readInt();
    m_id = buffer->readInt();
    m_type = buffer->readByte();
    m_attackerName = buffer->readUtf();
    m_attackerServerName = buffer->readUtf();
    m_defenderName = buffer->readUtf();
    m_defenderServerName = buffer->readUtf();
    m_sendTime = buffer->readInt();
    m_fightResult = buffer->readBoolean();
    m_fightType = buffer->readByte();
    readFightDataAboutBattle(buffer, AwardObj::currentVersion);
}

void Email::readTorpedoDetail(IoBuffer* buffer)
{
    buffer->readInt(); // skips the version, which makes no difference for torpedo reports
    // There is no separate fight type in these bytes, so the kind of report, which must be known
    // by now, stands in for it.
    m_fightType = m_fightReportType;
    readFightDataAboutBattle(buffer, AwardObj::currentVersion);
}

void Email::readFightDataAboutBattle(IoBuffer* buffer, int version)
{
    // The attacker's losses come first, then the defender's. Both lists are cleared, so reading a
    // report again doesn't double them.
    for (std::vector<ShipChange>* losses : { &m_attackShipInfoArray, &m_defenceShipInfoArray }) {
        losses->clear();
        for (int i = buffer->limitCount(buffer->readUnsignedByte(), 4); i > 0; --i) {
            ShipChange& change = losses->emplace_back();
            change.sid = buffer->readUnsignedShort();
            // Losses are kept as negative changes: 12 lost ships become -12.
            change.num = -buffer->readUnsignedShort();
        }
    }
    if (m_type != CrossServerReport) {
        m_data = buffer->readData();
        resetAndReadBattlePlayData();
        return;
    }
    // A cross-server report says with a flag whether it has a replay. Without one, m_data is null
    // and no events are built.
    m_data = buffer->readBoolean() ? buffer->readData() : nullptr;
    // This dictionary receives the officers that follow the replay. It must be filled before the
    // call below, which carries them over into the final one.
    m_playerInfoArray = make<Dictionary>();
    FightReader::bytesReadPlayerInfoDictAppendedContent(buffer, *m_playerInfoArray, version);
    resetAndReadBattlePlayData();
}

Ref<Dictionary> Email::getCrossServerFightPlayerInfoArray() const
{
    // A cross-server replay holds the events alone, so the names, countries and levels are taken
    // from the report's own fields. The buffs are set as empty lists.
    auto info = make<Dictionary>();
    for (auto [key, text] : { std::pair("attackName", &m_attackerName), std::pair("attackServerName", &m_attackerServerName),
             std::pair("attackerCountry", &m_attackerCountry), std::pair("defenceName", &m_defenderName),
             std::pair("defenceServerName", &m_defenderServerName), std::pair("defenderCountry", &m_defenderCountry) })
        info->set(key, *text);
    for (auto [key, value] :
        { std::pair("theVersion", 0), std::pair("hasBattlePlayData", 1), std::pair("fightType", static_cast<int>(BattleKind::Home)),
            std::pair("attackLevel", m_attackLevel), std::pair("defenceLevel", m_defenceLevel) })
        info->set(key, make<Integer>(value));
    info->set("attackBuff", make<Array>());
    info->set("defenceBuff", make<Array>());
    return info;
}

void Email::resetAndReadBattlePlayData()
{
    auto info = make<Dictionary>();
    m_fightEventArray.clear();
    // Rewinds the replay, so that it can be decoded again from the kept bytes.
    if (m_data)
        m_data->setOffset(0);
    if (m_type == CrossServerReport) {
        if (m_data) {
            info = getCrossServerFightPlayerInfoArray();
            m_fightEventArray = FightReader::bytesReadFightEventArray(m_data.get());
        }
        // Runs even without a replay. The officers are fetched from the old dictionary and put
        // into the new one, where a later rebuild finds them again.
        for (const char* side : { "attackerOfficerInfoArray", "defenderOfficerInfoArray" })
            info->set(side, Ref<Object>(officers(side))); // the officers stand outside the battle's own data
    } else if (m_data) {
        FightReader::bytesReadTotalCommonBattleData(m_data.get(), *info, m_fightEventArray);
    }
    info->set("fightResult", make<Integer>(m_fightResult));
    if (m_type == AllianceWarReport) {
        info->set("AttackerAllianName", m_attackerAllianName);
        info->set("DefenderAllianName", m_defenderAllianName);
    }
    // Whether a replay can be shown depends on the decoded events, not on whether the server has
    // sent data.
    m_hasBattlePlayData = !m_fightEventArray.empty();
    // Comes last, because officers() still reads the old dictionary above.
    m_playerInfoArray = info;
}

// Needs m_playerInfoArray to be set, which readFightDataAboutBattle() does for cross-server
// reports before it has the replay decoded.
Array* Email::officers(const char* side) const { return m_playerInfoArray->get<Array>(side); }
