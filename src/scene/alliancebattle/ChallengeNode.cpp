/*
 * Draws a stage from a layout and keeps its fort, progress bar and chest in step with the stage's
 * progress. That progress is compared with Challenge::beaten: above it the fort stands, exactly at
 * it the chest can be opened, and below it the chest takes no tap. init finds the nodes and fills
 * in what stays the same, and flash then brings the rest up to date whenever it is called. A tap
 * on the fort runs a light effect before the given function, while a tap on the chest asks for the
 * award.
 */
#include "scene/alliancebattle/ChallengeNode.h"

#include "decor/BalancedLines.h"
#include "decor/CCActionLight.h"
#include "decor/GraySprite.h"
#include "dialogs/AnimationLayer.h"
#include "dialogs/Asker.h"
#include "engine/action/Actions.h"
#include "engine/draw/ProgressBar.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/AllianceHandler.h"
#include "game/core/Global.h"
#include "kit/random_kit.h"
#include "scene/Picture.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Menu_ = 1, Star, Name = 4, BarFrame, Bar }; // nodes of alliance_challenge_stage.ccbi
enum Item { Fort = 1, Chest };

// Lets a node go up and down on the swell, from a random moment of the motion on.
void bob(Node& node)
{
    constexpr float height = 5, duration = 3;
    float part = static_cast<float>(randomBelow(10)) / 10;
    // The three shares add up to zero, so the node ends each round where it began and doesn't
    // drift. With part = 0.3 it rises 1.5 in 0.9 s, sinks 5 in 3 s and rises 3.5 in 2.1 s.
    auto move = [](float share) { return moveBy(duration * std::abs(share), { 0, height * share }); };
    node.runAction(repeatForever(sequence(move(part), move(-1), move(1 - part))));
}

void lightUp(Node& node, const std::function<void()>& next)
{
    constexpr float duration = 0.25f;
    AnimationLayer::instance()->increaseCountWithTime(1);
    // The two halves take 0.5 s together. By then the node may have been left, and next must not
    // run for it.
    node.runAction(sequence(CCActionLight::create(duration, 100, 30), CCActionLight::create(duration, 30, 100), call([next](Node* shown) {
        if (!isLeft(*shown))
            next();
    })));
}

} // namespace

Ref<ChallengeNode> ChallengeNode::create(const Challenge& challenge, const std::function<void()>& tapped)
{
    return createNode<ChallengeNode>(challenge, tapped);
}

bool ChallengeNode::init(const Challenge& challenge, const std::function<void()>& tapped)
{
    constexpr float roomForName = 130;
    m_root = LayoutReader::read("alliance_challenge_stage.ccbi").root;
    addChild(m_root);
    auto* name = m_root->getChildByTag<Label>(Name);
    name->setString(Global::translate(challenge.getName()));
    fit(*name, roomForName);
    setLabel(*m_root, Star, std::to_string(challenge.getStar()));
    auto bar = ProgressBar::createWithSpriteFrameName("ty_xue_1.png");
    bar->setPosition(m_root->getChildByTag(BarFrame)->getPosition());
    m_root->addChild(bar, 1, Bar);
    m_fort = m_root->getChildByPath<MenuItemSprite>({ Menu_, Fort });
    m_fort->setHandler([this, tapped](Object*) { lightUp(*m_fort, tapped); });
    // Has to be read before showFort starts the swell, because showFort puts the fort back to this
    // place.
    m_place = m_fort->getPosition();
    m_chest = m_root->getChildByPath<MenuItemSprite>({ Menu_, Chest });
    m_chest->setHandler([sid = challenge.getSid()](Object*) { make<AllianceHandler>()->getChallengeAward(sid); });
    // showChest returns early if the chest's state is unchanged. Starting disabled makes a stage
    // that is already beaten count as a change, so its chest is enabled and begins to move.
    m_chest->setEnabled(false);
    showFort(challenge);
    m_root->getChildByTag(BarFrame)->setVisible(m_isStanding);
    flash(challenge);
    return true;
}

void ChallengeNode::flash(const Challenge& challenge)
{
    int progress = challenge.getProgress();
    // The fort is rebuilt only when it falls or rises again, so an ordinary change of progress
    // doesn't restart its swell.
    if ((progress > Challenge::beaten) != m_isStanding)
        showFort(challenge);
    showChest(progress);
    // Progress can lie below zero, which the bar shows as empty.
    m_root->getChildByTag<ProgressBar>(Bar)->setPercentage(static_cast<float>(std::max(progress, 0)));
}

void ChallengeNode::showFort(const Challenge& challenge)
{
    m_isStanding = challenge.getProgress() > Challenge::beaten;
    m_fort->setNormalImage(
        Sprite::createWithSpriteFrameName(m_isStanding ? pictureOr(challenge.getIcon(), "challenge_1.png") : "ship_remain_1.png"));
    m_fort->setEnabled(m_isStanding);
    m_fort->stopAllActions();
    m_fort->setPosition(m_place); // the stopped motion may have left the fort higher or lower
    if (m_isStanding)
        bob(*m_fort);
}

void ChallengeNode::showChest(int progress)
{
    constexpr float scale = 0.62f;
    Ref<Sprite> picture;
    if (progress > Challenge::beaten)
        picture = GraySprite::createWithSpriteFrameName("ruins_chest_lock.png");
    else
        picture
            = Sprite::createWithSpriteFrameName(progress == Challenge::beaten ? "ruins_chest_activity.png" : "ruins_chest_unvisible.png");
    m_chest->setNormalImage(picture);
    bool isReady = progress == Challenge::beaten;
    // Without this return, each flash would start the chest's motion from the beginning.
    if (m_chest->isEnabled() == isReady)
        return;
    m_chest->setEnabled(isReady);
    m_chest->stopAllActions();
    m_chest->setScale(scale);
    // One round takes a second: from 0.62 up to 0.744 and back.
    if (isReady) // the chest grows and shrinks until the player opens it
        m_chest->runAction(repeatForever(sequence(scaleTo(0.5f, 1.2f * scale), scaleTo(0.5f, scale))));
}
