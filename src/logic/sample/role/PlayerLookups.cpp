// The parts of Player that find his tasks, skills, friends and progress

#include "common/LeadershipRules.h"
#include "game/core/Global.h"
#include "game/main/PlayerHandler.h"
#include "kit/FindIn.h"
#include "sample/Factories.h"
#include "sample/campaign/CheckPointInfo.h"
#include "sample/campaign/EQChallengePoint.h"
#include "sample/campaign/RuinsPointInfo.h"
#include "sample/campaign/TearPointInfo.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"
#include "sample/skill/Skill.h"
#include "sample/task/Achievement.h"
#include "sample/task/Task.h"

#include <algorithm>
#include <ranges>

using namespace engine;

namespace {

bool names(const std::vector<Ref<FriendInfo>>& list, std::string_view name)
{
    return std::ranges::any_of(list, [name](const Ref<FriendInfo>& entry) { return entry->getName() == name; });
}

// The result shares its events with the list and keeps their order.
template <class Fits> std::vector<Ref<FriendEvent>> eventsThat(const std::vector<Ref<FriendEvent>>& list, Fits fits)
{
    std::vector<Ref<FriendEvent>> found;
    std::ranges::copy_if(list, std::back_inserter(found), [fits](const Ref<FriendEvent>& event) { return fits(*event); });
    return found;
}

} // namespace

// Doesn't look for a task with the same sid; addSoleTask() is the one that does.
void Player::addTask(const Ref<Task>& task) { m_task.push_back(task); }

void Player::addSoleTask(const Ref<Task>& task)
{
    // Searches from the back, like getTaskBySid(), so the task replaced is the one that lookup
    // would return. The new task takes over its place in the list.
    auto found = std::find_if(m_task.rbegin(), m_task.rend(), [&task](const Ref<Task>& own) { return own->getSid() == task->getSid(); });
    if (found == m_task.rend())
        addTask(task);
    else
        *found = task;
}

// Where several tasks share a sid, the last in the list wins. The pointer is borrowed: the list
// owns the task.
Task* Player::getTaskBySid(int sid) const
{
    for (const Ref<Task>& task : m_task | std::views::reverse)
        if (task->getSid() == sid)
            return task.get();
    return nullptr;
}

// The result runs from the back of the list to its front, so tasks added last come first.
std::vector<Ref<Task>> Player::getTaskByType(int type) const
{
    std::vector<Ref<Task>> found;
    std::ranges::copy_if(
        m_task | std::views::reverse, std::back_inserter(found), [type](const Ref<Task>& task) { return task->getType() == type; });
    return found;
}

// The pointer leads into the player's own map, so it shows later changes and must not outlive the
// category's entry. Null means that the category has no entry.
const Player::AchievementsBySid* Player::getAchievementByType(int category) const
{
    auto found = m_achievement.find(category);
    return found == m_achievement.end() ? nullptr : &found->second;
}

// The sid alone doesn't tell the category, so each one is searched until the first hit.
Achievement* Player::getAchievementBySid(int sid) const
{
    for (const auto& [category, achievements] : m_achievement)
        if (auto found = achievements.find(sid); found != achievements.end())
            return found->second.get();
    return nullptr;
}

// A key without a mark reads as 0, and asking for it adds nothing to the map.
int Player::getCombTaskMark(int key) const
{
    auto found = m_combTaskMarks.find(key);
    return found == m_combTaskMarks.end() ? 0 : found->second;
}

Skill* Player::getSkill(int sid) const { return findIn(m_skillArray, sid, &Skill::getSid); }

// A skill he already has only takes over the new level. The object stays the same, so pointers
// from getSkill() remain valid, and the list gets no second entry for the sid.
void Player::addSkill(const Ref<Skill>& skill)
{
    if (Skill* own = getSkill(skill->getSid()))
        own->setLevel(skill->getLevel());
    else
        m_skillArray.push_back(skill);
}

// Compares addresses, so a different object with the same sid isn't removed.
void Player::removeSkill(const Skill* skill)
{
    std::erase_if(m_skillArray, [skill](const Ref<Skill>& own) { return own.get() == skill; });
}

void Player::removeSkill(int sid)
{
    if (const Skill* skill = getSkill(sid))
        removeSkill(skill);
}

Skill* Player::getLabSkill(int sid) const { return findIn(m_labSkills, sid); }

int Player::getLabSkillLevelBySid(int sid) const
{
    Skill* skill = getLabSkill(sid);
    return skill ? skill->getLevel() : 0;
}

void Player::setLabSkillLevelBySid(int sid, int level)
{
    // operator[] adds an empty entry for a new sid. It is either filled below or erased again, so
    // that the map isn't left with a null skill.
    Ref<Skill>& skill = m_labSkills[sid];
    if (!skill)
        skill = SkillFactory::instance()->create<Skill>(sid);
    if (skill)
        skill->setLevel(level);
    else
        m_labSkills.erase(sid);
}

// A skill not learned yet gives 0 here, while the methods for the next level fall back to its
// template.
float Player::getLabSkillLifeBySid(int sid) const
{
    Skill* skill = getLabSkill(sid);
    return skill ? skill->getLifeByLevel() : 0;
}

float Player::getLabSkillAttackBySid(int sid) const
{
    Skill* skill = getLabSkill(sid);
    return skill ? skill->getAttackByLevel() : 0;
}

// For a skill that the player hasn't learned yet, its template answers.
static const Skill* labSkillOrTemplate(const Player& player, int sid)
{
    const Skill* skill = player.getLabSkill(sid);
    return skill ? skill : SkillFactory::instance()->getSample<Skill>(sid);
}

// Shows what the next level would bring, for an unlearned skill too. It gives 0 only if the
// template is missing or itself says so.
float Player::getNextLabSkillLifeBySid(int sid) const
{
    const Skill* skill = labSkillOrTemplate(*this, sid);
    return skill ? skill->getLifeByNextLevel() : 0;
}

float Player::getNextLabSkillAttackBySid(int sid) const
{
    const Skill* skill = labSkillOrTemplate(*this, sid);
    return skill ? skill->getAttackByNextLevel() : 0;
}

int Player::getUpgradeLabSkillConsumeBySid(int sid) const
{
    const Skill* skill = labSkillOrTemplate(*this, sid);
    return skill ? skill->getUpgradeConsume() : 0;
}

// Chapters, tears and ruins keep their marks in separate objects, so the same chapter number can
// be used in each without a clash.
int Player::getChapterMark(int chapter) const { return m_checkPointInfo->getStarMark(chapter); }
void Player::setChapterMark(int chapter, int mark) { m_checkPointInfo->setChapterMark(chapter, mark); }
int Player::getTearMark(int chapter) const { return m_tearPointInfo->getStarMark(chapter); }
void Player::setTearMark(int chapter, int mark) { m_tearPointInfo->setTearMark(chapter, mark); }
int Player::getRuinsChapterMark(int chapter) const { return m_ruinsPointInfo->getStarMark(chapter); }
void Player::setRuinsChapterMark(int chapter, int mark) { m_ruinsPointInfo->setRuinsChapterMark(chapter, mark); }

// The first request for a sid creates the point and stores it, so later calls return the same
// object with its changes. If the factory can't create it, nothing is stored and the result is
// null. The list owns the point.
EQChallengePoint* Player::getEQChapterPoint(int sid)
{
    if (EQChallengePoint* own = findIn(m_eQChapterArray, sid, &EQChallengePoint::getSid))
        return own;
    Ref<EQChallengePoint> point = CheckPointFactory::instance()->create<EQChallengePoint>(sid);
    if (!point)
        return nullptr;
    m_eQChapterArray.push_back(point);
    return point.get();
}

// Builds new entries for the friends whose getIsReceived() is true, so changing an entry in the
// result doesn't touch m_friendList.
std::vector<Ref<FriendInfo>> Player::getIntimacyArray() const
{
    std::vector<Ref<FriendInfo>> confirmed;
    for (const Ref<FriendInfo>& one : m_friendList)
        if (one->getIsReceived())
            confirmed.push_back(make<FriendInfo>(one->getPlayerId(), one->getName(), one->getHeadSid(), one->getFrameSid(), false, true));
    return confirmed;
}

int Player::getUntreatedFriendEventNum() const
{
    return static_cast<int>(std::ranges::count_if(m_friendEventList, [](const Ref<FriendEvent>& event) { return event->isUntreated(); }));
}

bool Player::checkFriendList(std::string_view name) const { return names(m_friendList, name); }
bool Player::checkBlackList(std::string_view name) const { return names(m_blackList, name); }

std::vector<Ref<FriendEvent>> Player::getFriendEventList(int type) const
{
    return eventsThat(m_friendEventList, [type](const FriendEvent& event) { return event.getType() == type; });
}

// Takes every type but 0, so events of type 0 are reached only through getFriendEventList(0).
std::vector<Ref<FriendEvent>> Player::getFriendChange() const
{
    return eventsThat(m_friendEventList, [](const FriendEvent& event) { return event.getType() != 0; });
}

// The rate grows by a fixed step with each call until clearLuckyRate() sets it back to 0. Both
// save at once.
void Player::addLuckyRate()
{
    m_luckyRate += LeadershipRules::luckOfFailure;
    saveLuckyRate();
}

void Player::clearLuckyRate()
{
    m_luckyRate = 0;
    saveLuckyRate();
}

// The call passes no rate along, so m_luckyRate has to be changed before this is called.
void Player::saveLuckyRate() { make<PlayerHandler>()->saveLuckyRate(); }
