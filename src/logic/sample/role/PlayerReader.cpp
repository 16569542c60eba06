/*
 * Fills a Player from the binary record that the server sends, by running a table of small steps
 * in order over one buffer. The values carry no names in the buffer, so the order of the table and
 * the bytes that each step takes are the format. Player::bytesRead makes the player current before
 * the first step, puts the former one back if a step fails, and gets to DeliveryWatch and the
 * events only after the last. Longer values have methods of their own, many of which go through
 * readList. readActive, readFriends, readGreatMultFleetIso and byteReadGMSetting stand outside the
 * table and get their buffer from a caller.
 */
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "client/ReadCounted.h"
#include "client/StandingClock.h"
#include "common/EquipmentRules.h"
#include "engine/base/Log.h"
#include "game/activity/GrowUpActivity.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/building/DeliveryWatch.h"
#include "sample/campaign/Accumulation.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/island/ChoiceFleet.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/prop/LimiteProp.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/role/BookMark.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/LimitAward.h"
#include "sample/role/Player.h"
#include "sample/role/VipRestrictedToBuy.h"
#include "sample/service/ChapterService.h"
#include "sample/service/Service.h"
#include "sample/skill/Skill.h"
#include "sample/task/Achievement.h"
#include "sample/task/ActivationTask.h"
#include "sample/task/Task.h"

using namespace engine;
using client::IoBuffer;
using client::readCounted;

namespace {

constexpr int firstSlotTag = 4;

int fromNow(IoBuffer* buffer) { return client::timeIn(buffer->readInt()); }

// Replaces the list with count records, each taken by read. smallestRecord is the least number of
// bytes that one record can have, for example 3 for an unsigned short and a byte. read has to take
// its whole record off the buffer even if it returns null, because the next record begins where it
// stops.
template <class T, class Read> void readList(std::vector<T>& list, IoBuffer* buffer, int count, int smallestRecord, Read read)
{
    list.clear();
    list.reserve(static_cast<std::size_t>(buffer->limitCount(count, smallestRecord)));
    readCounted(buffer, count, smallestRecord, [&] {
        // An empty item, such as a null Ref for a sid that could not be created, is left out. The
        // list can therefore be shorter than count, and an index in it need not be the index in
        // the record.
        if (auto item = read(); item != T())
            list.push_back(std::move(item));
    });
}

} // namespace

// Reads one value of the player's record. A step without a function is read by the PlayerPart whose class has this
// name.
struct Player::Step {
    // For a step with a function this is just text for the log, so two steps may share it. Without
    // one it is the class name that PlayerParts::read looks up, and a name that isn't registered
    // there fails the buffer and ends the read of the whole player.
    const char* name;
    void (*read)(Player& player, IoBuffer* buffer);
};

// The rows stand in the order of the record. Nothing separates the values, so a row that is moved,
// or takes a byte too many or too few, shifts the values after it. Rows that drop what they read
// are there to step over bytes that are still sent.
const Player::Step Player::steps[] = {
    { "id", [](Player& player, IoBuffer* buffer) { player.m_id = buffer->readInt(); } },
    { "level", [](Player& player, IoBuffer* buffer) { player.m_level = buffer->readUnsignedByte(); } },
    { "experience", [](Player& player, IoBuffer* buffer) { player.m_exp = buffer->readLongLong(); } },
    { "rank", [](Player& player, IoBuffer* buffer) { player.m_playerRank = buffer->readUnsignedByte(); } },
    { "commander", [](Player& player, IoBuffer* buffer) { player.m_commanderLevel = buffer->readUnsignedByte(); } },
    { "VIP level", [](Player& player, IoBuffer* buffer) { player.m_user_state = buffer->readUnsignedByte(); } },
    { "daily rewards", [](Player& player, IoBuffer* buffer) { player.m_dailyReawrdCount = buffer->readUnsignedByte(); } },
    { "date of the daily reward", [](Player& player, IoBuffer* buffer) { player.m_dailyAwardDate = buffer->readUnsignedByte(); } },
    { "old free draws", [](Player&, IoBuffer* buffer) { buffer->readByte(); } },
    { "unused", [](Player&, IoBuffer* buffer) { buffer->readByte(); } },
    { "low draw", [](Player& player, IoBuffer* buffer) { player.m_lowLottoFlag = buffer->readBoolean(); } },
    { "high draw", [](Player& player, IoBuffer* buffer) { player.m_highLottoFlag = buffer->readBoolean(); } },
    { "draw mark", [](Player& player, IoBuffer* buffer) { player.m_playerLottoMark = buffer->readUnsignedShort(); } },
    { "task resets", [](Player& player, IoBuffer* buffer) { player.m_resetTaskCount = buffer->readUnsignedByte(); } },
    { "name", [](Player& player, IoBuffer* buffer) { player.setName(buffer->readUtf()); } },
    { "unused", [](Player&, IoBuffer* buffer) { buffer->readInt(); } },
    { "task mark", [](Player& player, IoBuffer* buffer) { player.m_taskMark = buffer->readUnsignedShort(); } },
    { "unused", [](Player&, IoBuffer* buffer) { buffer->readInt(); } },
    { "unused", [](Player&, IoBuffer* buffer) { buffer->readLongLong(); } },
    { "fight score", [](Player& player, IoBuffer* buffer) { player.m_fightScore = buffer->readInt(); } },
    { "game master", [](Player& player, IoBuffer* buffer) { player.m_gmState = buffer->readUnsignedByte(); } },
    { "unused", [](Player&, IoBuffer* buffer) { buffer->readUtf(); } },
    { "help with buildings",
        [](Player& player, IoBuffer* buffer) {
            readCounted(buffer, buffer->readInt(), 1, [&] { player.m_requestBuildingArray.push_back(buffer->readByte()); });
        } },
    { "help with production",
        [](Player& player, IoBuffer* buffer) {
            readCounted(buffer, buffer->readInt(), 1, [&] { player.m_requestPropingArray.push_back(buffer->readByte()); });
        } },
    { "friends who want help", [](Player& player, IoBuffer* buffer) { player.readFriendHelp(buffer); } },
    { "island",
        [](Player& player, IoBuffer* buffer) {
            // Without an island from the record, m_island stays as it was instead of becoming
            // null.
            if (Ref<Island> island = Island::bytesReadIsland(buffer))
                player.m_island = island;
        } },
    { "energy", [](Player& player, IoBuffer* buffer) { player.readEnergy(buffer); } },
    { "resources", [](Player& player, IoBuffer* buffer) { player.readResource(buffer); } },
    { "tasks", [](Player& player, IoBuffer* buffer) { player.readTask(buffer); } },
    { "counts of combined tasks",
        [](Player& player, IoBuffer* buffer) {
            readCounted(buffer, buffer->readByte(), 3, [&] {
                // The key needs a statement of its own. In an assignment C++17 evaluates the right
                // side first, so with both reads in one line the count would be taken before the
                // key.
                int key = buffer->readUnsignedShort();
                player.m_combTaskMarks[key] = buffer->readUnsignedByte();
            });
        } },
    { "daily activity", [](Player& player, IoBuffer* buffer) { player.readActivationTask(buffer); } },
    { "bag", [](Player& player, IoBuffer* buffer) { player.readProp(buffer); } },
    { "services", [](Player& player, IoBuffer* buffer) { player.readService(buffer); } },
    { "reputation", [](Player& player, IoBuffer* buffer) { player.readScores(buffer); } },
    { "campaign",
        [](Player& player, IoBuffer* buffer) {
            player.m_checkPointInfo->clear();
            player.m_checkPointInfo->bytesRead(buffer);
        } },
    { "tear chapters",
        [](Player& player, IoBuffer* buffer) {
            player.m_tearPointInfo->clear();
            player.m_tearPointInfo->bytesRead(buffer);
        } },
    { "ruins",
        [](Player& player, IoBuffer* buffer) {
            player.m_ruinsPointInfo->clear();
            player.m_ruinsPointInfo->bytesRead(buffer);
            readMultFleetIso(player.m_multFleetIso, buffer);
        } },
    { "inviters", [](Player&, IoBuffer* buffer) { readCounted(buffer, buffer->readUnsignedByte(), 4, [&] { buffer->readInt(); }); } },
    { "skills",
        [](Player& player, IoBuffer* buffer) {
            readList(player.m_skillArray, buffer, buffer->readUnsignedByte(), 3, [&] { return Skill::bytesReadSkill(buffer); });
        } },
    { "laboratory skills",
        [](Player& player, IoBuffer* buffer) {
            readCounted(buffer, buffer->readUnsignedByte(), 3, [&] {
                if (Ref<Skill> skill = Skill::bytesReadSkill(buffer))
                    player.m_labSkills[skill->getSid()] = skill;
            });
        } },
    { "shop",
        [](Player& player, IoBuffer* buffer) {
            player.m_shopList.clear();
            player.m_shopList.resize(static_cast<std::size_t>(buffer->limitCount(buffer->readUnsignedByte(), 2)));
            for (int& sid : player.m_shopList)
                sid = buffer->readUnsignedShort();
        } },
    { "limited props", [](Player& player, IoBuffer* buffer) { player.readLimiteProp(buffer); } },
    { "discounts", [](Player& player, IoBuffer* buffer) { player.readDiscountProp(buffer); } },
    { "daily discounts", [](Player& player, IoBuffer* buffer) { player.readDailyDiscountProp(buffer); } },
    { "bookmarks", [](Player& player, IoBuffer* buffer) { BookMark::readList(player.m_bookMarkArray, buffer); } },
    { "honour", [](Player& player, IoBuffer* buffer) { player.m_honorScore = buffer->readInt(); } },
    { "cover fleets", [](Player& player, IoBuffer* buffer) { player.m_coverFleet = buffer->readInt(); } },
    { "AllianceMembership" },
    { "notice of the arena", [](Player& player, IoBuffer* buffer) { player.m_challenge_noname = buffer->readUtf(); } },
    { "arena started", [](Player& player, IoBuffer* buffer) { player.m_cLG_StartAction = buffer->readBoolean(); } },
    { "arena rank", [](Player& player, IoBuffer* buffer) { player.m_challengeRankYesterday = buffer->readInt(); } },
    { "arena reward", [](Player& player, IoBuffer* buffer) { player.m_isGetChallengeAward = buffer->readBoolean(); } },
    { "arena time", [](Player& player, IoBuffer* buffer) { player.setChallengeTime(buffer->readUnsignedShort()); } },
    { "arena fights", [](Player& player, IoBuffer* buffer) { player.m_playerChallengeCount = buffer->readUnsignedByte(); } },
    { "arena fleets",
        [](Player& player, IoBuffer* buffer) {
            readList(player.m_challengeFleetArray, buffer, buffer->readUnsignedByte(), 5, [&] {
                auto fleet = make<Fleet>();
                fleet->bytesRead(buffer);
                return fleet;
            });
        } },
    { "first recharge", [](Player& player, IoBuffer* buffer) { player.m_isFirstRecharge = buffer->readBoolean(); } },
    { "first recharges taken", [](Player& player, IoBuffer* buffer) { player.m_firstChargeCount = buffer->readByte(); } },
    { "luck draws", [](Player& player, IoBuffer* buffer) { player.m_luckDrawCount = buffer->readShort(); } },
    { "lucky lottos", [](Player& player, IoBuffer* buffer) { player.m_luckyLottoCount = buffer->readShort(); } },
    { "alliance invitation", [](Player& player, IoBuffer* buffer) { player.m_isInvitedByAlliance = buffer->readBoolean(); } },
    { "limited rewards", [](Player& player, IoBuffer* buffer) { player.readLimitAward(buffer); } },
    { "chapter buffs",
        [](Player& player, IoBuffer* buffer) {
            readCounted(buffer, buffer->readUnsignedByte(), 3, [&] {
                int sid = buffer->readUnsignedShort();
                // The level is read before the buff is checked, so a sid that the factory doesn't
                // know costs this one buff, and the next record still starts in the right place.
                int level = buffer->readUnsignedByte();
                Ref<ChapterService> buff = ServiceFactory::instance()->create<ChapterService>(sid);
                if (!check(buff, "chapterBuff should not be NULL"))
                    return;
                buff->setLevel(level);
                player.m_chapterBuff[sid] = buff;
            });
        } },
    { "achievements", [](Player& player, IoBuffer* buffer) { player.readAchievement(buffer); } },
    { "AchievementScore" },
    { "TaskSceneRules" },
    { "automatic building", [](Player& player, IoBuffer* buffer) { player.m_isAutoBuild = buffer->readBoolean(); } },
    { "need process", [](Player& player, IoBuffer* buffer) { player.m_isNeedProcess = buffer->readBoolean(); } },
    { "month card",
        [](Player& player, IoBuffer* buffer) {
            // With 0 days the value ends after this int. Otherwise another int and a byte follow,
            // 9 bytes in all, and m_time and m_receive are set.
            player.m_days = buffer->readInt();
            if (player.m_days == 0)
                return;
            player.m_time = fromNow(buffer);
            player.m_receive = buffer->readByte();
        } },
    { "materials", [](Player& player, IoBuffer* buffer) { player.byteReadMaterialArray(buffer); } },
    { "equipment stores",
        [](Player& player, IoBuffer* buffer) {
            readCounted(buffer, buffer->readByte(), 2, [&] { player.m_numArray.push_back(buffer->readUnsignedShort()); });
        } },
    { "equipment", [](Player& player, IoBuffer* buffer) { player.byteReadEquipArray(buffer); } },
    { "experience props", [](Player& player, IoBuffer* buffer) { player.byteReadExperienceProps(buffer); } },
    { "online reward", [](Player& player, IoBuffer* buffer) { player.m_playerGetRewardsTime = fromNow(buffer); } },
    { "VIP offers", [](Player& player, IoBuffer* buffer) { player.readVipOffers(buffer); } },
    { "recharge totals", [](Player& player, IoBuffer* buffer) { player.readAccumulationRecharge(buffer); } },
    { "consumption totals", [](Player& player, IoBuffer* buffer) { player.readAccumulationConsumption(buffer); } },
    { "recharge rebates",
        [](Player& player, IoBuffer* buffer) {
            readCounted(
                buffer, buffer->readUnsignedByte(), 2, [&] { player.m_rechargeRebatePromotion.push_back(buffer->readUnsignedShort()); });
        } },
    { "equipment chapters",
        [](Player& player, IoBuffer* buffer) {
            readCounted(buffer, buffer->readUnsignedByte(), 5, [&] {
                Ref<EQChallengePoint> point = CheckPointFactory::instance()->create<EQChallengePoint>(buffer->readShort());
                // These bytes are taken before the check, for the record has 5 bytes even if the
                // point is unknown: 2 for the sid and 1 each for star, challenges and resets.
                int star = buffer->readByte();
                int challenges = buffer->readByte();
                int resets = buffer->readByte();
                if (!check(point, "Player::byteReadEQChapter point is=NULL"))
                    return;
                point->setStar(star);
                point->setChallengeCount(challenges);
                point->setResetCount(resets);
                player.m_eQChapterArray.push_back(point);
            });
        } },
    { "role created", [](Player& player, IoBuffer* buffer) { player.m_isRoleCreated = buffer->readBoolean(); } },
    { "energy gift", [](Player& player, IoBuffer* buffer) { player.m_energyValue = buffer->readByte(); } },
    { "energy gift waits", [](Player& player, IoBuffer* buffer) { player.m_isCanGetEnergy = buffer->readBoolean(); } },
    { "reinforcements",
        [](Player& player, IoBuffer* buffer) {
            // A negative number means that there are no reinforcements and that no awards follow.
            // 0 still counts as having them: the flag becomes true and the awards are read.
            int seconds = buffer->readInt();
            player.m_reinforcementsTime = client::timeIn(seconds);
            player.m_isReinforcements = seconds >= 0;
            if (player.m_isReinforcements)
                player.readReinforcementsArray(buffer);
        } },
    { "lucky rate", [](Player& player, IoBuffer* buffer) { player.m_luckyRate = buffer->readInt(); } },
    { "prosperity", [](Player& player, IoBuffer* buffer) { player.m_boomValue = buffer->readInt(); } },
    { "most prosperity", [](Player& player, IoBuffer* buffer) { player.m_boomLimitValue = buffer->readInt(); } },
    { "portraits", [](Player& player, IoBuffer* buffer) { player.readHeadInfo(buffer); } },
    { "frames", [](Player& player, IoBuffer* buffer) { player.readHeadFrameSid(buffer); } },
    { "ChargeDartDataManager" },
    { "VIPDailyAndWeeklyPackageDataManager" },
    { "bulletin", [](Player& player, IoBuffer* buffer) { player.m_showBulletinBubble = player.m_hasNewBulletin = buffer->readBoolean(); } },
    { "activity ids", [](Player&, IoBuffer* buffer) { readCounted(buffer, buffer->readByte(), 2, [&] { buffer->readShort(); }); } },
    { "PersonalBossDataManager" },
    { "CheapGiftPacks_Manager" },
    { "GreatChannelManager" },
    { "CrossServerTournament" },
    { "CrossServerChallenge" },
    { "OfficerSystem" },
    { "TittleSystemManager" },
    { "king of the server", [](Player& player, IoBuffer* buffer) { player.m_kingOfServerData->bytesRead(buffer); } },
    { "planes", [](Player& player, IoBuffer* buffer) { player.m_flyPlaneCount = buffer->readUnsignedByte(); } },
    { "free draws", [](Player& player, IoBuffer* buffer) { player.m_freeLottoCount = buffer->readUnsignedByte(); } },
    { "most free draws", [](Player& player, IoBuffer* buffer) { player.m_freeLottoLimitCount = buffer->readUnsignedByte(); } },
    { "next free draw", [](Player& player, IoBuffer* buffer) { player.m_freeLottoTime = fromNow(buffer); } },
    { "unused",
        [](Player&, IoBuffer* buffer) {
            buffer->readUtf();
            buffer->readUtf();
        } },
    { "ActivityManager" },
    { "RecruitWelfare" },
    { "LotteryROA_Manager" },
    { "AllianceWar" },
    { "ComradeRecruitment" },
    { "growth plan", [](Player& player, IoBuffer* buffer) { player.m_growUpPlan->bytesRead(buffer); } },
    { "weather", [](Player& player, IoBuffer* buffer) { player.m_weatherType = buffer->readByte(); } },
    { "spySystem" },
    { "QuartermasterSystem" },
};

// Reads the whole record into this object, which has to be owned by Ref, since Global::player
// takes a share in it. Success leaves this player as the current one. After a failure the former
// player is current again, or none if nobody was logged in, while this object keeps the values
// read so far.
void Player::bytesRead(IoBuffer* buffer)
{
    client::StandingClock clock;
    Ref<Player> before = std::exchange(Global::player, Ref<Player>(this)); // the steps look at Global::player; undone only if one fails
    for (const Step& step : steps) {
        if (step.read)
            step.read(*this, buffer);
        else
            m_parts.read(step.name, *buffer);
        // Checked after each step, so that the log names the step in which the buffer failed and
        // no later step works on a failed buffer.
        if (!buffer->hasFailed())
            continue;
        logError("the player's state can't be read from here on: %s", step.name);
        Global::player = before;
        return;
    }
    before = nullptr; // deletes the player before, so that his tasks don't hear of the new one
    // From here on the record has been read to its end. What follows stands after the loop because
    // a failed read must not start the watch or reach the listeners.
    DeliveryWatch::begin();
    resetAdjustment();
    fire(eventScores, this);
    fire(eventQuartermaster);
}

// Requests come in groups, and the groups are flattened into one list. An empty group is just its
// int count, hence the smallest size of 4 for the outer records.
void Player::readFriendHelp(IoBuffer* buffer)
{
    m_friendEventList.clear();
    readCounted(buffer, buffer->readByte(), 4, [&] {
        readCounted(buffer, buffer->readInt(), 18, [&] {
            m_friendEventList.push_back(make<FriendEvent>());
            m_friendEventList.back()->readHelpRequest(buffer);
        });
    });
}

// For energy that comes outside the player's record. The step for energy calls readEnergy
// directly, so no notice goes out from here while the rest of the player is still unread.
void Player::readActive(IoBuffer* buffer)
{
    readEnergy(buffer);
    Global::energyNotice(this);
}

void Player::readEnergy(IoBuffer* buffer)
{
    int count = buffer->limitCount(buffer->readUnsignedByte(), 4);
    for (int i = 0; i < count; ++i) {
        // Read even if the array has no place for it. With 2 places and a count of 3, the third
        // number is dropped, but the buffer still moves on by its 4 bytes.
        int value = buffer->readInt();
        if (i < static_cast<int>(m_energy.size()))
            m_energy[static_cast<std::size_t>(i)] = value;
    }
    // The second number arrives as a wait and is kept as a time. With a count of 1 nothing new
    // came for it, and converting the time already kept would move it once more.
    if (count > 1)
        m_energy[1] = client::timeIn(m_energy[1]);
}

void Player::readResource(IoBuffer* buffer)
{
    // The list doesn't get shorter than it was, because places that the server leaves out are
    // filled with 0. With 10 places and 8 numbers sent, the last 2 are 0; with 12 sent, the list
    // grows to 12.
    std::size_t size = m_resources.size();
    m_resources.clear();
    readCounted(buffer, buffer->readUnsignedByte(), 8, [&] { m_resources.push_back(buffer->readLongLong()); });
    m_resources.resize(std::max(size, m_resources.size()));
    setMaxGemNum(getMaxGemNum());
}

// A task listens from the moment it is read, which is before readList puts it into m_task. One
// that could not be made is null and must not be called.
void Player::readTask(IoBuffer* buffer)
{
    readList(m_task, buffer, buffer->readUnsignedByte(), 3, [&] {
        Ref<Task> task = Task::bytesReadTask(buffer);
        if (task)
            task->listen();
        return task;
    });
}

// Sorts the tasks into two lists by their state, unfinished ones at index 0 and finished ones at
// index 1. Within each list they keep the order of the record. The value, the time and the count
// come after the tasks and are read even if there are none.
void Player::readActivationTask(IoBuffer* buffer)
{
    for (auto& list : m_activationTask)
        list.clear();
    readCounted(buffer, buffer->readUnsignedByte(), 4, [&] {
        if (Ref<ActivationTask> task = ActivationTask::bytesReadActivationTask(buffer))
            m_activationTask[task->getActivationTaskFinish() ? 1 : 0].push_back(task);
    });
    m_playerActivationValue = buffer->readInt();
    m_playerActivationTime = fromNow(buffer);
    m_playerActivationCount = buffer->readByte();
}

void Player::readProp(IoBuffer* buffer)
{
    readList(m_propArray, buffer, buffer->readUnsignedShort(), 2, [&] { return Prop::bytesReadProp(buffer); });
}

void Player::readLimiteProp(IoBuffer* buffer)
{
    // A prop that the cast turns into null has been read in full, so readList can leave it out
    // without losing its place.
    readList(m_limitePropList, buffer, buffer->readUnsignedByte(), 2, [&] { return Ref<LimiteProp>::cast(Prop::bytesReadProp(buffer)); });
}

void Player::readDiscountProp(IoBuffer* buffer)
{
    readList(m_discountPropList, buffer, buffer->readUnsignedByte(), 6, [&] {
        Ref<Prop> prop = Prop::bytesReadProp(buffer);
        int gems = buffer->readInt();
        if (prop)
            prop->setGemCost(gems);
        // The cast comes last because it takes the Ref away from prop, and setGemCost needs it
        // before.
        return Ref<NormalProp>::cast(std::move(prop));
    });
}

void Player::readDailyDiscountProp(IoBuffer* buffer)
{
    m_dailyDiscountTime = fromNow(buffer);
    readList(m_dailyDiscountPropList, buffer, buffer->readUnsignedByte(), 8, [&] {
        // Made from its sid directly and not through bytesReadProp, since the record has just the
        // 8 bytes read here: 2 for the sid, 1 each for bought and most, 4 for the price.
        Ref<Prop> prop = PropFactory::instance()->create<Prop>(buffer->readUnsignedShort());
        int bought = buffer->readUnsignedByte();
        int most = buffer->readUnsignedByte();
        int price = buffer->readInt();
        if (prop) {
            prop->setDiscountCurrrntCount(bought);
            prop->setDiscountMaxCount(most);
            prop->setDiscountPrice(price);
        }
        return prop;
    });
}

void Player::readService(IoBuffer* buffer)
{
    readList(m_serviceArray, buffer, buffer->readUnsignedByte(), 8, [&] { return Service::bytesReadService(buffer); });
}

void Player::readScores(IoBuffer* buffer)
{
    m_reputation = buffer->readInt();
    m_reputationLevel = buffer->readUnsignedByte();
}

// The server counts the slots of a fleet from 0, the screens from 4.
void Player::readMultFleetIso(std::map<int, FleetPreset>& presets, IoBuffer* buffer)
{
    presets.clear();
    int count = buffer->limitCount(buffer->readUnsignedByte());
    // Presets are numbered from 1 by their place in the record. One without fleets takes a number
    // but gets no entry, so if the second of three is empty, the keys are 1 and 3.
    for (int number = 1; number <= count; ++number)
        readCounted(buffer, buffer->readUnsignedByte(), 5, [&] {
            // Slot 0 becomes tag 4 and slot 2 becomes tag 6. The tag is both the key in the preset
            // and a value given to the fleet.
            int tag = buffer->readUnsignedByte() + firstSlotTag;
            int sid = buffer->readShort();
            presets[number][tag] = make<ChoiceFleet>(sid, buffer->readUnsignedShort(), tag);
        });
}

void Player::readGreatMultFleetIso(IoBuffer* buffer) { readMultFleetIso(m_greatMultFleetIso, buffer); }

void Player::readFriends(IoBuffer* buffer)
{
    m_intimacy = buffer->readInt();
    m_interActionCount = buffer->readUnsignedByte();
    m_interActionLimitCount = buffer->readUnsignedByte();
    m_recieveCount = buffer->readUnsignedByte();
    m_recieveLimitCount = buffer->readUnsignedByte();
    readList(m_friendList, buffer, buffer->readUnsignedByte(), 15, [&] {
        int id = buffer->readInt();
        std::string name = buffer->readUtf();
        int headSid = buffer->readInt();
        int frameSid = buffer->readInt();
        bool interaction = buffer->readBoolean();
        // Just one read may stand among the arguments, because C++ leaves their order of
        // evaluation open. The others go into variables first, in the order of the record.
        return make<FriendInfo>(id, std::move(name), headSid, frameSid, interaction, buffer->readBoolean());
    });
}

void Player::readLimitAward(IoBuffer* buffer)
{
    readList(m_limitAward, buffer, buffer->readUnsignedByte(), 10, [&] {
        auto award = make<LimitAward>();
        award->bytesRead(buffer);
        return award;
    });
}

// Goes through three categories, each with a byte that is dropped and then one counted list per
// group, from Claimable to Done. The groups of a category share one map, so a sid that came twice
// would keep the later record.
void Player::readAchievement(IoBuffer* buffer)
{
    for (int category = 1; category <= 3; ++category) {
        // The end of this map serves as a hint for the insertion below, which saves the search
        // while the sids rise. Where a later group starts again at a lower sid, the entry still
        // gets its right place, just more slowly.
        AchievementsBySid& achievements = m_achievement[category];
        achievements.clear();
        buffer->readByte();
        for (int group = Achievement::Claimable; group <= Achievement::Done; ++group)
            readCounted(buffer, buffer->readShort(), 11, [&] {
                Ref<Achievement> achievement = Achievement::bytesReadAchievement(buffer);
                int progress = buffer->readByte();
                std::int64_t value = buffer->readLongLong();
                if (!achievement)
                    return;
                achievement->setAchievementProgress(progress);
                achievement->setAchievementValue(value);
                // The groups can't be told apart by the map they share, so the sort number keeps
                // the one this achievement came in.
                achievement->setSortNum(group);
                achievement->updateMaxValue();
                // The server sends achievements in the order of their sids.
                achievements.insert_or_assign(achievements.end(), achievement->getSid(), std::move(achievement));
            });
    }
}

void Player::byteReadMaterialArray(IoBuffer* buffer)
{
    m_playerEquipmentMark = buffer->readUnsignedByte();
    readList(m_materialArray, buffer, buffer->readUnsignedByte(), 6, [&] {
        Ref<EquipmentMaterial> material = EquipmentFactory::instance()->create<EquipmentMaterial>(buffer->readUnsignedShort());
        int number = buffer->readInt();
        if (material)
            material->setNum(number);
        return material;
    });
}

void Player::byteReadEquipArray(IoBuffer* buffer)
{
    // The worn pieces are put on again by the records below. Just the slots are emptied; the
    // styles stay as keys of m_equipped.
    for (auto& [style, slots] : m_equipped)
        slots.clear();
    readList(m_allEquipArray, buffer, buffer->readShort(), 11, [&] {
        int uid = buffer->readInt();
        int exp = buffer->readInt();
        bool isWorn = buffer->readBoolean();
        Ref<Equipment> piece = EquipmentFactory::instance()->create<Equipment>(buffer->readUnsignedShort());
        if (piece) {
            piece->setUid(uid);
            piece->setExp(exp);
            // The record has no level; it follows from the experience. It is set before equip,
            // which therefore gets a piece with its uid, experience and level.
            piece->setLevel(piece->getLevel(exp));
            // equip runs before readList adds the piece to m_allEquipArray, so it can't look for
            // it there.
            if (isWorn)
                equip(piece);
        }
        return piece;
    });
}

void Player::byteReadExperienceProps(IoBuffer* buffer)
{
    readList(m_expPropArray, buffer, buffer->readShort(), 6, [&] {
        int uid = buffer->readInt();
        Ref<EquipmentMaterial> prop = EquipmentFactory::instance()->create<EquipmentMaterial>(buffer->readUnsignedShort());
        if (prop) {
            prop->setUid(uid);
            // The price isn't sent. A prop with 3 steps gets 3 times EquipmentRules::priceOfAStep.
            prop->setPrice(prop->getSteps() * EquipmentRules::priceOfAStep);
        }
        return prop;
    });
}

// The first offer belongs to VIP level 1, the next one to level 2, and so on.
void Player::readVipOffers(IoBuffer* buffer)
{
    readList(m_vipRestrictedToBuy, buffer, buffer->readUnsignedByte(), 10, [&] {
        auto offer = make<VipRestrictedToBuy>();
        offer->bytesRead(buffer);
        // This offer isn't in the list yet. After two offers the size is 2, and the third gets
        // level 3. This works because no offer read here is null, so none is left out and the size
        // stays in step with the record.
        offer->setVipRestrictedLevel(static_cast<int>(m_vipRestrictedToBuy.size()) + 1);
        return offer;
    });
}

void Player::readAccumulationRecharge(IoBuffer* buffer)
{
    // Has to be emptied here, as the return below for a count of 0 doesn't get to readList. In
    // that case the amount isn't read either, and the value is the one byte of the count.
    m_accumulationRechargeArray.clear();
    int count = buffer->readUnsignedByte();
    if (count == 0)
        return;
    int recharged = buffer->readInt();
    readList(m_accumulationRechargeArray, buffer, count, 10, [&] {
        auto step = make<Accumulation>();
        step->setSid(buffer->readInt());
        step->setState(buffer->readBoolean());
        step->getAward() = AwardObj::bytesReadAwards(buffer);
        step->setTotalNum(buffer->readInt());
        step->setCurrentNum(recharged);
        return step;
    });
}

void Player::readAccumulationConsumption(IoBuffer* buffer)
{
    readList(m_accumulationConsumptionArray, buffer, buffer->readUnsignedByte(), 10, [&] {
        auto step = make<Accumulation>();
        step->setSid(buffer->readInt());
        step->setCurrentNum(buffer->readInt());
        step->setPercentage(buffer->readUnsignedByte());
        step->setState(buffer->readBoolean());
        // The product is formed in 64 bits, since 30,000,000 at 80 percent gives 2,400,000,000,
        // more than a 32-bit int holds. Divided by 100 it is 24,000,000 and fits again. The
        // division drops the fraction: 155 at 33 percent gives 51.
        step->setTotalNum(static_cast<int>(static_cast<std::int64_t>(step->getCurrentNum()) * step->getPercentage() / 100));
        return step;
    });
}

void Player::readReinforcementsArray(IoBuffer* buffer) { m_reinforcementsArray = AwardObj::bytesReadAwards(buffer); }

void Player::readHeadInfo(IoBuffer* buffer)
{
    m_currHeadSid = buffer->readInt();
    m_currFrameSid = buffer->readInt();
    m_headSidDic.clear();
    readCounted(buffer, buffer->readShort(), 5, [&] {
        // Read first for the same reason as the key of the combined tasks: the flag on the right
        // would otherwise be taken before the sid.
        int sid = buffer->readInt();
        m_headSidDic[sid] = buffer->readBoolean();
    });
}

void Player::readHeadFrameSid(IoBuffer* buffer)
{
    m_headFrameSid.clear();
    readCounted(buffer, buffer->readInt(), 4, [&] { m_headFrameSid.push_back(buffer->readInt()); });
}

// Seven flags in a fixed order, of which four are kept. The other three are read to keep the place
// in the buffer; without the first read, m_giftBagButtonFlag would get the value of the flag
// before it.
void Player::byteReadGMSetting(IoBuffer* buffer)
{
    buffer->readBoolean();
    m_giftBagButtonFlag = buffer->readBoolean();
    m_hadLabStarActivity = buffer->readBoolean();
    m_isDailyLottoShown = buffer->readBoolean();
    buffer->readBoolean();
    m_showUnBind = buffer->readBoolean();
    buffer->readBoolean();
}
