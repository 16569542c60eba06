/*
 * Plays a cut-in of 1.5 seconds over the battle: a dark layer, particles, a banner with the
 * officer's portrait and name, and the name of the skill. startAnim() sets everything going with
 * actions and lets the layer remove itself at the end. Side 0 has the portrait on the left and its
 * banner comes from the left, while the skill's name comes from the right; the other side is the
 * mirror image. For an awake officer the layer is darker and createMoveLine() adds two moving
 * bands, which are the only part that needs update().
 */
#include "scene/battle/FightBigSkill.h"

#include "decor/BalancedLines.h"
#include "engine/action/Actions.h"
#include "engine/base/Format.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/text/Label.h"
#include "game/core/AudioManager.h"
#include "game/core/Global.h"
#include "game/officer/OfficerSystem.h"
#include "sample/Factories.h"
#include "sample/officer/OfficerInfo.h"
#include "sample/skill/FightBigSkillAni.h"

using namespace engine;

namespace {

// The distance between the two sprites of a band, and so also the way after which one of them is
// moved back.
constexpr float lineWidth = 780;

FightBigSkillAni* skillWith(int sid) { return SkillFactory::instance()->getSample<FightBigSkillAni>(sid); }

Ref<Node> makeSkillName(const std::string& text)
{
    auto name = Node::create();
    // The black copy is added first and lies 2 to the right and 2 lower, so it shows as a shadow
    // behind the text.
    for (auto [place, color] : { std::pair(Point { 2, -2 }, Color3 { 0, 0, 0 }), std::pair(Point {}, Color3 {}) }) {
        auto label = Label::create(text, "Helvetica-Bold", 36, { 340, 0 });
        label->setColor(color);
        label->setPosition(place);
        name->addChild(label);
    }
    return name;
}

} // namespace

Ref<Node> FightBigSkill::makeBanner(int skillSid, int side, int officerStyle) const
{
    constexpr Point portraitPlace { 60, 8 };
    const FightBigSkillAni& skill = *skillWith(skillSid);
    auto banner = Sprite::createWithSpriteFrameName(skill.getBlackStyle());
    float width = banner->getContentSize().width;
    // Measures x from the right edge for the other side: on a banner 640 wide, 160 becomes 480.
    auto mirrored = [&](float x) { return side == 0 ? x : width - x; };
    auto portrait = Sprite::createWithSpriteFrameName(skill.getHalfStyle());
    portrait->setAnchorPoint(0.5f, 0);
    portrait->setFlippedX(side != 0);
    // The portrait is anchored at its middle, so half its width is added to keep its outer edge 60
    // from the banner's edge.
    portrait->setPosition(mirrored(portraitPlace.x + portrait->getContentSize().width / 2), portraitPlace.y);
    banner->addChild(portrait, 1);

    auto plate = Sprite::createWithSpriteFrameName("nameLabel_back.png");
    plate->setPosition(mirrored(portraitPlace.x + portrait->getContentSize().width / 2), 22);
    banner->addChild(plate, 2);
    auto* officer = OfficerFactory::instance()->getSample<OfficerInfo>(skill.getOfficerSid());
    // Without data for the officer the name stays empty and keeps its default colour.
    auto name = Label::create(officer ? Global::translate(officer->getName()) : "", "Helvetica", 22);
    name->setPosition(plate->getPosition() + Point { 14, 0 });
    fit(*name, 208);
    if (officer)
        OfficerSystem::setLabelColor(name.get(), officer->getQuality());
    banner->addChild(name, 3);
    auto badge = Sprite::createWithSpriteFrameName(formatText("ui_ruins_%d.png", officerStyle));
    // fit() may have scaled the name down, so the width that is really drawn counts, not the
    // content size.
    const float nameWidth = name->getContentSize().width * name->getScale();
    // The badge goes left of the name on both sides, with a gap of 6. A name 100 wide and a badge
    // 30 wide put the badge's middle 71 left of the name's.
    badge->setPosition(name->getPositionX() - (nameWidth + badge->getContentSize().width) / 2 - 6, name->getPositionY());
    banner->addChild(badge, 3);
    return banner;
}

void FightBigSkill::startAnim(int skillSid, int side, int officerStyle)
{
    // The skill must have a FightBigSkillAni sample, since the pointer is used unchecked.
    // FightScene::officerSkill() tests this before it calls.
    const FightBigSkillAni& skill = *skillWith(skillSid);
    auto* officer = OfficerFactory::instance()->getSample<OfficerInfo>(skill.getOfficerSid());
    bool isAwake = officer && officer->getIsAwake();
    Size size = getContentSize();
    Point middle { size.width / 2, size.height / 2 };
    addChild(ColorLayer::create({ 0, 0, 0, static_cast<std::uint8_t>(isAwake ? 130 : 96) }));
    for (auto [file, place] : { std::pair(&skill.getParticleUp(), Point { size.width, middle.y + 110 }),
             std::pair(&skill.getParticleDown(), Point { 0, middle.y - 100 }) }) {
        auto particles = ParticleSystem::create(*file);
        particles->setPosition(place);
        addChild(particles);
    }
    float direction = side == 0 ? 1.f : -1.f;
    Ref<Node> banner = makeBanner(skillSid, side, officerStyle);
    // Starts one screen width away: at a width of 640, side 0 slides from -320 to 320 and side 1
    // from 960 to 320.
    banner->setPosition(middle.x - direction * size.width, middle.y);
    banner->runAction(easeOut(moveTo(0.3f, middle), 2));
    addChild(banner, 2);
    Ref<Node> name = makeSkillName(Global::translate(skill.getName()));
    // The name starts 200 beyond the opposite edge. For side 0 at a width of 640 it goes from 840
    // to 445, for side 1 from -200 to 195.
    name->setPosition(middle.x + direction * (size.width / 2 + 200), middle.y + 8);
    name->runAction(easeOut(moveTo(0.2f, { middle.x + direction * 125, middle.y + 8 }), 2));
    addChild(name, 2);
    if (isAwake)
        createMoveLine();
    runAction(sequence(delay(milliseconds / 1000.f), removeSelf()));
    AudioManager::instance()->playEffect("fight_officer.mp3");
}

void FightBigSkill::createMoveLine()
{
    float middle = getContentSize().height / 2;
    for (int row : { 0, 1 })
        for (int part : { 0, 1 }) {
            auto line = Sprite::createWithSpriteFrameName("red_officer_line.png");
            line->setAnchorPoint(0, 0);
            // The spare sprite waits on the side from which its band moves in: at 780 for the
            // upper row, at -780 for the lower.
            line->setPosition(lineWidth * static_cast<float>(row == 0 ? part : -part), middle + (row == 0 ? 95 : -115));
            addChild(line, 1);
            m_lines[row][part] = line;
        }
    scheduleUpdate();
}

void FightBigSkill::update(float seconds)
{
    constexpr float speed = 500;
    for (int row : { 0, 1 }) {
        float way = row == 0 ? -1.f : 1.f;
        for (const Ref<Sprite>& line : m_lines[row]) {
            line->setPositionX(line->getPositionX() + way * speed * seconds);
            // Multiplying by the direction lets one test serve both rows. An upper sprite at -782
            // jumps by 1560 to 778, directly behind its partner at -2. Keeping the overshoot of 2
            // avoids a gap between them.
            if (line->getPositionX() * way >= lineWidth)
                line->setPositionX(line->getPositionX() - 2 * way * lineWidth);
        }
    }
}
