/*
 * Queues and shows the small notices of a battle. Skill numbers wait in m_skills, and
 * showPropPrompt takes the front one when no skill notice is running. It sets m_left, update
 * counts that down, removes the notice at zero and asks for the next. The frenzy notice shares
 * m_shown but starts no countdown, so it stays until a skill notice replaces it.
 */
#include "scene/battle/BattlePrompts.h"

#include "common/FightStep.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/skill/Skill.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr float width = 150;
constexpr int skillsWithNotice[] = { 411, FightStep::airRaid, 601 };

} // namespace

bool BattlePrompts::init(int skillHeight, int airSupport)
{
    m_skillHeight = skillHeight;
    m_airSupport = airSupport;
    scheduleUpdate();
    return Node::init();
}

bool BattlePrompts::addSkillPrompt(int sid)
{
    if (std::ranges::count(skillsWithNotice, sid) == 0 || !SkillFactory::instance()->getSample<Skill>(sid))
        return false;
    m_skills.push_back(sid);
    showPropPrompt();
    return true;
}

void BattlePrompts::update(float seconds)
{
    if (m_left <= 0)
        return;
    m_left -= seconds;
    if (m_left > 0)
        return;
    m_shown->removeFromParent();
    showPropPrompt();
}

void BattlePrompts::replace(const std::string& text, Point from)
{
    if (m_shown)
        m_shown->removeFromParent();
    m_shown = NineSlice::createWithSpriteFrameName("ty2_skill_prompt.png");
    m_shown->setContentSize(width, 50);
    m_shown->setAnchorPoint(0, 1);
    m_shown->setPosition(TransMaker::transPoint(from, 1));
    auto label = Label::create(text, "Helvetica", 24, { width, 0 });
    label->setPosition(width / 2, 25);
    m_shown->addChild(label);
    addChild(m_shown);
}

void BattlePrompts::showPropPrompt()
{
    // While a notice runs, the new skill just waits in the queue; update calls this again when the
    // time is up.
    if (m_left > 0 || m_skills.empty())
        return;
    int sid = m_skills.front();
    m_skills.pop_front();
    std::string text = Global::translate(SkillFactory::instance()->getSample<Skill>(sid)->getShipSkillName());
    // An air support of 15 adds " -15%".
    if (sid == FightStep::airRaid && m_airSupport != 0)
        text += " " + std::to_string(-m_airSupport) + "%";
    replace(text, { -width, static_cast<float>(m_skillHeight) });
    m_shown->runAction(sequence(moveBy(0.5f, { width, 0 }), delay(1.5f), moveBy(0.5f, { -width, 0 })));
    // The slides and the pause take 0.5 + 1.5 + 0.5 = 2.5 seconds, so half a second stays empty
    // before the next notice.
    m_left = milliseconds / 1000.f;
}

void BattlePrompts::showFrenzyPrompt()
{
    // Dropped, not queued, while a skill notice runs.
    if (m_left > 0)
        return;
    replace(Global::translate("frenzy"), { 640, 835 });
    m_shown->runAction(moveBy(0.5f, { -width, 0 }));
}
