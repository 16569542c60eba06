/*
 * Applies the news that the server sends about the player without being asked. The table at the
 * end gives each kind of push a function, which reads the buffer, changes the player or a shared
 * store such as the arena or the bulletins, and fires events for the screens. Pushes that just
 * reread one part of the player use the templates at the top; the others have functions of their
 * own or short lambdas. Fields must be read in the order in which they were sent, and events come
 * after the change, except that changeLevel also fires one before it.
 */
#include "game/main/PlayerPushes.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "common/ServiceSid.h"
#include "common/ShopTerms.h"
#include "engine/base/Log.h"
#include "engine/base/Values.h"
#include "engine/file/Settings.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/GrowUpActivity.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/alliance/AllianceMembership.h"
#include "game/arena/Arena.h"
#include "game/campaign/CampaignHandler.h"
#include "game/chat/MessagePort.h"
#include "game/core/Global.h"
#include "game/core/RoleStore.h"
#include "game/core/Tell.h"
#include "game/guide/EquipmentManager.h"
#include "game/login/AccountHandler.h"
#include "game/login/LoginHandle.h"
#include "game/mail/EmailPort.h"
#include "game/ship/EquipmentHandler.h"
#include "game/shop/FirstRechargeHandler.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "game/task/TaskHandler.h"
#include "sample/campaign/Accumulation.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "sample/service/ChapterService.h"
#include "sample/task/Achievement.h"
#include "sample/task/AchievementScore.h"
#include "sample/task/ActivationTask.h"
#include "sample/task/Task.h"

#include <algorithm>

using namespace engine;
using client::IoBuffer;

namespace {

// Every bulletin that comes by push gets this type and the id below. They don't tell bulletins
// apart: removeBulletin goes by the bulletin id.
constexpr int bulletinType = 32;
constexpr int bulletinKind = 100;

// Reads one part of the player anew, and fires the events.
template <auto read, int... codes> void replace(Player& player, IoBuffer& buffer)
{
    (player.*read)(&buffer);
    (fire(codes), ...);
}

// While the workshop's tutorial lends things to the player, his own aren't read: the server sends them again when the
// tutorial ends.
template <auto read, int... codes> void ownOnly(Player& player, IoBuffer& buffer)
{
    // During the tutorial neither the data is read nor an event fired.
    if (!EquipmentManager::isGuide())
        replace<read, codes...>(player, buffer);
}

// Passes the push on to screens, which read it themselves.
template <int code> void passOn(Player&, IoBuffer& buffer) { Global::globalListenerList->changeO(nullptr, code, &buffer); }
// Here the buffer is the event's source, while passOn leaves the source null and gives the buffer
// as the value. Listeners get the buffer itself and not a copy.
template <int code> void passOnAsSource(Player&, IoBuffer& buffer) { fire(code, &buffer); }

// Updates a task that the player already has. A task he doesn't have is dropped without an event;
// new ones come through addTask.
void replaceTask(Player& player, IoBuffer& buffer)
{
    Ref<Task> task = Task::bytesReadTask(&buffer);
    if (!task || !player.getTaskBySid(task->getSid()))
        return;
    // The task listens before it joins the player's tasks, and the event comes last, so screens
    // meet a task that is ready.
    task->listen();
    player.addSoleTask(task);
    fire(TaskHandler::eventTasks);
}

// Differs from replaceTask in that the player needn't have the task yet.
void addTask(Player& player, IoBuffer& buffer)
{
    Ref<Task> task = Task::bytesReadTask(&buffer);
    if (!task)
        return;
    task->listen();
    player.addSoleTask(task);
    fire(TaskHandler::eventTasks);
}

void replaceServices(Player& player, IoBuffer& buffer)
{
    // The services come first, since the adjustment and the notice about protection are to follow
    // the new ones.
    player.readService(&buffer);
    player.resetAdjustment();
    Global::protectNotice(&player); // his protection may have begun, or ended with his own attack
    fire(Player::eventServices);
}

// Takes over from the former player what only a login tells, so that the player sees no change.
void replacePlayer(Player& before, IoBuffer& buffer)
{
    // Keeps the former player alive to the end of the function. His login data and his island are
    // still needed after the new player has been read.
    Ref<Player> old(&before);
    Ref<Role> role = Role::bytesReadRole(&buffer);
    auto* player = as<Player>(role);
    // A push that holds no player, or breaks off, ends here, before any login data is taken over
    // or a timer touched.
    if (!player || buffer.hasFailed())
        return;
    player->takeOverLoginData(before);
    // The old island's timer stops before the new island starts, so that the two don't run side by
    // side.
    before.getIsland()->stopTimer();
    player->getIsland()->pushStart();
    Global::energyNotice(player);
    LoginHandle::tellPlayerReplaced();
    fire(Player::eventChanged);
}

void changeLevel(Player& player, IoBuffer& buffer)
{
    player.setExp(buffer.readLongLong());
    int level = buffer.readUnsignedByte();
    // Must be compared before setLevel. From level 9 to 10, eventLevelRises fires while the player
    // still has level 9, then the level is set, and eventChanged and eventLevelRisen follow. If
    // the level stays the same, only eventChanged fires.
    bool hasRisen = player.getLevel() < level;
    // The experience is already the new one at this moment; only the level is still the old one.
    if (hasRisen)
        fire(PlayerPushes::eventLevelRises);
    player.setLevel(level);
    fire(Player::eventChanged);
    if (hasRisen)
        fire(PlayerPushes::eventLevelRisen);
}

void changeChapterBuff(Player& player, IoBuffer& buffer)
{
    int sid = buffer.readUnsignedShort();
    int level = buffer.readUnsignedByte();
    Ref<ChapterService> buff = player.getChapterBuff(sid);
    // Without a buff for this sid nothing changes and no event fires.
    if (!check(buff, "chapterBuff should not be NULL"))
        return;
    buff->setLevel(level);
    // Puts the buff under its sid, so that the player's buffs hold the one whose level was just
    // set. The adjustment is reset after that.
    player.getChapterBuffs()[sid] = buff;
    player.resetAdjustment();
    fire(PlayerPushes::eventChapterBuff, buff.get());
}

// Brings an achievement's stage and value up to date and works out from them where it is sorted in
// the list.
void changeAchievement(Player& player, IoBuffer& buffer)
{
    Achievement* achievement = player.getAchievementBySid(buffer.readUnsignedShort());
    int stage = buffer.readByte();
    std::int64_t value = buffer.readLongLong();
    auto& score = AchievementScore::instance();
    // The score is read before the check for the achievement, so it is updated even if the player
    // has no achievement with this sid.
    score.bytesRead(buffer);
    if (!achievement)
        return;
    achievement->setAchievementProgress(stage);
    achievement->setAchievementValue(value);
    // Comes after the new stage is set and before the value is compared with the maximum below.
    achievement->updateMaxValue();
    // The last stage outweighs the value. With 3 stages and a maximum value of 50, stage 3 is Done
    // whatever the value is; at stage 1 a value of 49 is InProgress and 50 is Claimable.
    bool isDone = stage >= achievement->getMaxProgress();
    achievement->setSortNum(isDone               ? Achievement::Done
            : value < achievement->getMaxValue() ? Achievement::InProgress
                                                 : Achievement::Claimable);
    fire(TaskHandler::eventTasks);
    // Reads the mark and clears it in one step, so one claim isn't told again with the next push.
    if (std::exchange(score.isReceive, false))
        fire(PlayerPushes::eventAchievementClaimed, achievement);
}

void changeMonthCard(Player& player, IoBuffer& buffer)
{
    player.setDays(buffer.readInt());
    player.setTime(client::timeIn(buffer.readInt()));
    player.setReceive(buffer.readByte());
    fire(PlayerPushes::eventMonthCard);
}

void changeFirstRecharge(Player& player, IoBuffer& buffer)
{
    player.setIsFirstRecharge(buffer.readByte() != 0);
    // Once the flag is off the count goes back to 0. While it is on, the count stays as it was.
    if (!player.getIsFirstRecharge())
        player.setFirstChargeCount(0);
    fire(FirstRechargeHandler::eventChanged);
    fire(FirstRechargeHandler::eventMark);
}

// Sets the progress of a daily task and moves it from the open to the finished ones when it is
// done.
void changeActivationTask(Player& player, IoBuffer& buffer)
{
    // All four fields are read before the search, so the activation value is updated even if the
    // task isn't among the open ones.
    int sid = buffer.readUnsignedShort();
    int number = buffer.readUnsignedByte();
    player.setPlayerActivationValue(buffer.readInt());
    bool isFinished = buffer.readBoolean();
    // Bound by reference: the changes below reach the player's own two lists and not copies.
    auto& [open, finished] = player.getActivationTask();
    auto found = std::ranges::find(open, sid, [](const Ref<ActivationTask>& task) { return task->getSid(); });
    if (found != open.end()) {
        (*found)->setActivationTaskNumber(number);
        // Only open tasks are searched, so a second push for a task that is already finished
        // doesn't add it twice.
        if (isFinished) {
            (*found)->setActivationTaskFinish(true);
            // The task must be copied to the finished ones first, since erase makes `found`
            // invalid.
            finished.push_back(*found);
            open.erase(found);
        }
    }
    fire(PlayerPushes::eventActivationTask);
    fire(PlayerPushes::eventLimitedAwards);
}

// Replaces the player's whole equipment: materials, their list of numbers, equipment and
// experience props, in the order of the push.
void replaceEquipment(Player& player, IoBuffer& buffer)
{
    player.byteReadMaterialArray(&buffer);
    // Without this the new numbers would be added behind the old ones.
    player.getNumArray().clear();
    // The count goes through limitCount together with 2, the size in bytes of the unsigned short
    // that each round reads.
    for (int i = buffer.limitCount(buffer.readByte(), 2); i > 0; --i)
        player.getNumArray().push_back(buffer.readUnsignedShort());
    player.byteReadEquipArray(&buffer);
    player.byteReadExperienceProps(&buffer);
    // Reset only when all parts are in, so that it doesn't work with a mixture of old and new
    // equipment.
    player.resetAdjustment();
    Global::globalListenerList->changeO(nullptr, EquipmentHandler::eventReplaced, nullptr);
}

void addBulletin(Player&, IoBuffer& buffer)
{
    auto bulletin = make<EfficientPromotion>();
    bulletin->setBulletinId(buffer.readInt());
    bulletin->setSendTime(buffer.readInt());
    bulletin->setEffectiveTime(buffer.readInt());
    bulletin->setBulletinTitle(buffer.readUtf());
    bulletin->setContent(buffer.readUtf());
    bulletin->setType(bulletinType);
    bulletin->setId(bulletinKind);
    auto& bulletins = EfficientPromotionsHandler::m_bulletinArray;
    // The newest bulletin stands first.
    bulletins.insert(bulletins.begin(), bulletin);
    fire(PlayerPushes::eventBulletins);
}

void removeBulletin(Player&, IoBuffer& buffer)
{
    auto& bulletins = EfficientPromotionsHandler::m_bulletinArray;
    // The id is read once, as an argument, before the search starts. An id that isn't in the list
    // removes nothing, but the event fires all the same.
    auto found = std::ranges::find(bulletins, buffer.readInt(), [](const Ref<EfficientPromotion>& one) { return one->getBulletinId(); });
    if (found != bulletins.end())
        bulletins.erase(found);
    fire(PlayerPushes::eventBulletins);
}

void changeRechargeStep(Player& player, IoBuffer& buffer)
{
    int sid = buffer.readInt();
    // The state is read only for a sid above 0, because `&&` stops before readBoolean otherwise.
    // So a push with sid 7 is read as int, boolean, int, and one with sid 0 as int, int. Reading
    // the state in every case would shift the amount.
    bool state = sid > 0 && buffer.readBoolean();
    int amount = buffer.readInt();
    for (const Ref<Accumulation>& step : player.getAccumulationRechargeArray()) {
        // The amount counts for all steps, the state just for the one with the sid. A push for
        // step 7 gives each step the new amount and leaves the state of the others alone.
        step->setCurrentNum(amount);
        if (step->getSid() == sid)
            step->setState(state);
    }
    fire(PlayerPushes::eventGemsBought);
}

void replaceRebates(Player& player, IoBuffer& buffer)
{
    // The push holds the complete list, so the old one goes first. An empty push leaves no
    // rebates.
    player.getRechargeRebatePromotion().clear();
    for (int i = buffer.limitCount(buffer.readUnsignedByte(), 2); i > 0; --i)
        player.getRechargeRebatePromotion().push_back(buffer.readUnsignedShort());
    fire(PlayerPushes::eventRebates);
}

void tellTimedEvent(Player&, IoBuffer& buffer)
{
    // The kind is the index into this list, so the order is fixed by the server's numbers: 0 is
    // the first text, 2 the last.
    static constexpr const char* texts[] = { "began_resuceoperation", "began_reacekeeping", "began_militaryExercise" };
    int kind = buffer.readInt();
    // A kind outside the list is logged and shows nothing.
    if (kind < 0 || kind >= static_cast<int>(std::size(texts)))
        return logInfo("type不存在，无法分辨时事活动类型");
    toast(texts[kind]);
}

// The device keeps the player's choices under his name, so they move to the new name.
void changeName(Player& player, std::string name)
{
    // A copy, because setName changes the name that is compared and forgotten at the end.
    const std::string before = player.getName();
    Settings& settings = Settings::instance();
    // These three are read while the keys still belong to the old name. After setName, roleKey
    // leads to the new one.
    std::string tips = settings.getText(Global::roleKey("build_tip"));
    int prompts = settings.getInteger(Global::roleKey("prompt_keys"));
    bool showsIslandTips = settings.getBool(Global::roleKey("islandTips"));
    // The name has to change inside both calls, so that the role store and the alliance boxes can
    // carry their own data across from the old name to the new.
    RoleStore::keepThrough([&] { AllianceBoxes::instance().followNewName([&] { player.setName(std::move(name)); }); });
    settings.setText(Global::roleKey("build_tip"), tips);
    settings.setInteger(Global::roleKey("prompt_keys"), prompts);
    settings.setBool(Global::roleKey("islandTips"), showsIslandTips);
    // Written out before the old name's entries are forgotten, so that the choices aren't lost
    // between the two steps.
    settings.flush();
    // If the server sends the same name again, forgetting it would hit the entries that were just
    // written.
    if (player.getName() != before)
        forgetRole(before);
}

// Gives the player his new name, and then changes it wherever it was stored as text: in the chat,
// in the mails he has sent and in his fleets.
void rename(Player& player, IoBuffer& buffer)
{
    // Taken before changeName, as the chat needs both the old name and the new one.
    const std::string before = player.getName();
    changeName(player, buffer.readUtf());
    MessagePort::rename(before, player.getName());
    for (const Ref<Email>& mail : EmailPort::sendEmailArray)
        mail->setSender(player.getName());
    // The list can hold events of others too; those keep their owner's name.
    for (const Ref<AttackEvent>& event : player.getIsland()->getActionFleet())
        if (event->isOf(player))
            event->setOwnerName(player.getName());
    fire(Player::eventChanged);
    Global::globalListenerList->changeI(nullptr, PlayerPushes::eventRenamed, player.getIsLandIndex());
}

void replaceVipPackages(Player&, IoBuffer& buffer)
{
    auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
    // The period decides which list follows in the buffer. Only that list's event fires, and an
    // unknown period changes nothing.
    int period = buffer.readByte();
    if (period == PackagePeriod::Day) {
        packages.bytesReadVIPDailyPackageArray(&buffer);
        fire(VIPDailyAndWeeklyPackageDataManager::eventDaily);
    } else if (period == PackagePeriod::Week) {
        packages.bytesReadVIPWeeklyPackageArray(&buffer);
        fire(VIPDailyAndWeeklyPackageDataManager::eventWeekly);
    }
}

void startArenaDay(Player& player, IoBuffer& buffer)
{
    Arena& arena = Arena::instance();
    // Must come first: the rank below is taken from what this reads.
    arena.bytesReadInfo(buffer);
    player.setChallengeRankYesterday(arena.getRank()); // his rank on the day that has just ended
    // The day's award, tries and time start anew, before the screens are told.
    player.setIsGetChallengeAward(false);
    player.setPlayerChallengeCount(0);
    player.setChallengeTime(0);
    fire(Arena::eventChanged);
    fire(CampaignHandler::eventModes);
}

void unlockHead(Player& player, IoBuffer& buffer)
{
    constexpr int championsHead = 50004;
    int sid = buffer.readInt();
    // Only adds to the unlocked heads. A head that is unlocked already stays so, and its events
    // fire again.
    player.getHeadSidDic()[sid] = true;
    // The champion's head fires two events, its own and then the general one; any other sid fires
    // just the general one.
    if (sid == championsHead)
        fire(PlayerPushes::eventChampion);
    fire(PlayerPushes::eventHeadUnlocked);
}

} // namespace

// Joins each kind of push to its function. For the templates, the events fire in the order in
// which they are listed. A new kind needs a row here, and its function must read the fields in the
// order of the push.
const ForePort::Pushes playerPushes {
    { NewsPush::Task, replaceTask },
    { NewsPush::NewTask, addTask },
    { NewsPush::Resources, ownOnly<&Player::readResource, Island::eventResources> },
    { NewsPush::Energy, replace<&Player::readActive, PlayerPushes::eventEnergy> },
    { NewsPush::Services, replaceServices },
    { NewsPush::Player, replacePlayer },
    { NewsPush::Bag, ownOnly<&Player::readProp, PlayerPushes::eventBag> },
    { NewsPush::Tasks, replace<&Player::readTask, TaskHandler::eventTasks> },
    { NewsPush::Level, changeLevel },
    { NewsPush::Reputation, replace<&Player::readScores, Player::eventScores> },
    { NewsPush::Honour, [](Player& player, IoBuffer& buffer) { player.setHonorScore(buffer.readInt()); } },
    { NewsPush::ServerSwitch, [](Player&, IoBuffer&) { LoginHandle::noteServerSwitch(); } },
    { NewsPush::Promotions,
        [](Player&, IoBuffer& buffer) {
            // The data must be read before tellNews, which is to tell of the new promotions.
            EfficientPromotionsHandler::byteReadData(&buffer);
            EfficientPromotionsHandler::tellNews();
        } },
    { NewsPush::LimitedOffers, replace<&Player::readLimiteProp, PlayerPushes::eventLimitedOffers> },
    { NewsPush::Sale, replace<&Player::readDiscountProp, PlayerPushes::eventSale> },
    { NewsPush::DrawCounts,
        [](Player& player, IoBuffer& buffer) {
            // Two numbers of the same size follow each other, so swapping these lines would mix up
            // the two counts without any error.
            player.setLuckDrawCount(buffer.readShort());
            player.setLuckyLottoCount(buffer.readShort());
            // The Integer is a temporary that this call keeps alive until fire returns. A listener
            // that needs it longer has to hold a reference of its own.
            fire(EfficientPromotionsHandler::eventReplaced, make<Integer>(2000).get());
        } },
    { NewsPush::ChapterBuff, changeChapterBuff },
    { NewsPush::Achievement, changeAchievement },
    { NewsPush::LimitedAwards,
        replace<&Player::readLimitAward, PlayerPushes::eventLimitedAwardsReplaced, PlayerPushes::eventLimitedAwards> },
    { NewsPush::AllianceInvitation,
        [](Player&, IoBuffer&) {
            AllianceMembership::tellInvitations(true);
            fire(PlayerPushes::eventInvited);
        } },
    { NewsPush::Gems, passOnAsSource<PlayerPushes::eventGems> },
    { NewsPush::MonthCard, changeMonthCard },
    { NewsPush::FirstPurchase, changeFirstRecharge },
    { NewsPush::Tip, [](Player&, IoBuffer& buffer) { fire(PlayerPushes::eventTip, make<Integer>(buffer.readByte()).get()); } },
    { NewsPush::AutoBuild,
        [](Player& player, IoBuffer& buffer) {
            // Only the harbour master's service matters here. For any other sid the rest of the
            // push stays unread.
            if (buffer.readUnsignedShort() != ServiceSid::harbourMaster)
                return;
            player.setIsAutoBuild(buffer.readBoolean());
            fire(Player::eventServices);
        } },
    { NewsPush::DayTask, changeActivationTask },
    { NewsPush::Equipment, replaceEquipment },
    { NewsPush::NewBulletin, addBulletin },
    { NewsPush::EndedBulletin, removeBulletin },
    { NewsPush::Switches, replace<&Player::byteReadGMSetting, PlayerPushes::eventSwitches> },
    { NewsPush::DailyDiscounts, replace<&Player::readDailyDiscountProp, PlayerPushes::eventDailyDiscounts> },
    { NewsPush::PaymentChoice, [](Player& player, IoBuffer& buffer) { player.setShowPay(buffer.readBoolean()); } },
    { NewsPush::TimedEvent, tellTimedEvent },
    { NewsPush::GemsBought, replace<&Player::readAccumulationRecharge, PlayerPushes::eventGemsBought> },
    { NewsPush::GemsSpent, replace<&Player::readAccumulationConsumption, PlayerPushes::eventGemsSpent> },
    { NewsPush::Rebates, replaceRebates },
    { NewsPush::GemsBoughtStep, changeRechargeStep },
    { NewsPush::Marquee, [](Player&, IoBuffer& buffer) { fire(PlayerPushes::eventMarquee, buffer.readUtf()); } },
    { NewsPush::Name, rename },
    { NewsPush::ArenaDay, startArenaDay },
    { NewsPush::Power, passOn<PlayerPushes::eventPower> },
    { NewsPush::GemDays,
        [](Player&, IoBuffer& buffer) {
            // The number of days travels as the event's value; the player himself doesn't store
            // it.
            Global::globalListenerList->changeI(nullptr, PlayerPushes::eventGemDays, buffer.readUnsignedByte());
        } },
    { NewsPush::Meal,
        [](Player& player, IoBuffer& buffer) {
            player.setEnergyValue(buffer.readByte());
            player.setIsCanGetEnergy(buffer.readBoolean());
            fire(PlayerPushes::eventEnergyGift);
        } },
    { NewsPush::GrowthPlan,
        [](Player& player, IoBuffer& buffer) {
            // Changes the number alone. Whether the player has joined the plan is set by the
            // answer to his own request, which fires the same event.
            player.getGrowUpPlan()->setCurrentNum(buffer.readInt());
            fire(PlayerPushes::eventGrowthPlan);
        } },
    { NewsPush::Prosperity,
        [](Player& player, IoBuffer& buffer) {
            // The value comes before the limit in the push. Both are set before the adjustment is
            // reset, so that it never sees a new value beside an old limit.
            player.setBoomValue(buffer.readInt());
            player.setBoomLimitValue(buffer.readInt());
            player.resetAdjustment();
            fire(PlayerPushes::eventProsperity);
        } },
    { NewsPush::Head, unlockHead },
    { NewsPush::King,
        [](Player& player, IoBuffer& buffer) {
            player.getKingOfServerData()->bytesReadKingInfo(&buffer);
            fire(KingOfServerDataStruct::eventKing);
        } },
    { NewsPush::KingsChallenger,
        [](Player& player, IoBuffer& buffer) {
            // Fills the other part of the same object that the push about the king uses. It also
            // fires the event for the campaign's modes, which the king's push doesn't.
            player.getKingOfServerData()->bytesReadPlayerInfo(&buffer);
            fire(KingOfServerDataStruct::eventOwn);
            fire(CampaignHandler::eventModes);
        } },
    { NewsPush::VipPackages, replaceVipPackages },
    { NewsPush::ArenaNotice,
        [](Player& player, IoBuffer& buffer) {
            player.setChallenge_noname(buffer.readUtf());
            fire(PlayerPushes::eventArenaNotice);
        } },
    { NewsPush::ArenaOpened,
        [](Player& player, IoBuffer&) {
            // The push itself is the message, so nothing is read from it. The flag stays on until
            // the push for the closing turns it off.
            player.setCLG_StartAction(true);
            fire(PlayerPushes::eventArenaOpened);
        } },
    { NewsPush::ArenaClosed,
        [](Player& player, IoBuffer&) {
            player.setCLG_StartAction(false);
            fire(PlayerPushes::eventArenaClosed);
        } },
    { NewsPush::Frames, replace<&Player::readHeadFrameSid, PlayerPushes::eventFrames> },
    { NewsPush::HonourCoins, passOnAsSource<PlayerPushes::eventHonourCoins> },
};
