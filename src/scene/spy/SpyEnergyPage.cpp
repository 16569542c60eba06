/*
 * Shows how full the archive is, with a robot below it, and lets the player release the energy
 * once it is full. init arranges the page and then calls flush, which can be called again whenever
 * the energy changes. A full archive changes the text and its colour, enables the button, turns
 * the ring faster and makes the core pulse.
 */
#include "scene/spy/SpyEnergyPage.h"

#include "engine/action/Actions.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "scene/main/ShortcutNode.h"
#include "scene/spy/SpyRobot.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of spy_energy_node.ccbi
enum Part { Buttons = 1, Caption, Archive = 4, BarPlace, Amount = 7 };
enum Piece { Ring = 1, Core };

void turn(Node& ring, bool isFull)
{
    const float round = isFull ? 4 : 20; // seconds for a full turn
    // The earlier turning must stop first, or both would add up and the ring would speed up with
    // each flush.
    ring.stopAllActions();
    ring.runAction(repeatForever(rotateBy(round, 360)));
}

} // namespace

bool SpyEnergyPage::init(Size size)
{
    Node::init();
    setContentSize(size);
    m_root = LayoutReader::read("spy_energy_node.ccbi").root;
    auto robot = SpyRobot::create();
    // The height left over is split into equal gaps above, between and below the two parts. With
    // 90 left, each gap is 30.
    float rest = size.height - m_root->getContentSize().height - robot->getContentSize().height;
    robot->setPosition(0, rest / 3);
    m_root->setPosition(0, size.height - m_root->getContentSize().height - rest / 3);
    addChild(m_root);
    addChild(robot);
    m_bar = ProgressBar::createWithSpriteFrameName("vip_process.png");
    m_bar->setPosition(m_root->getChildByTag(BarPlace)->getPosition());
    // Stretches the bar to a width of 440, whatever the width of its picture, and leaves its
    // height alone.
    m_bar->setScale(440 / m_bar->getContentSize().width, 1);
    m_root->addChild(m_bar, 1);
    m_root->getChildByPath<MenuItem>({ Buttons, 1 })->setHandler([](Object*) { make<SpyHandler>()->releaseEnergy(); });
    flush();
    return true;
}

void SpyEnergyPage::flush()
{
    constexpr Color3 white { 255, 255, 255 };
    int energy = spySystem::instance().getCurEnergy();
    // At least 1, so that the percentage never divides by zero. With 30 of 120, the bar stands at
    // 25 percent.
    int most = std::max(spySystem::spyMaxEnergy, 1);
    bool isFull = energy >= most;
    m_bar->setPercentage(static_cast<float>(energy) * 100 / static_cast<float>(most));
    auto* amount = m_root->getChildByTag<Label>(Amount);
    amount->setString(formatText("%d/%d", energy, most));
    amount->setColor(isFull ? Global::globalGreen : white);
    setLabel(*m_root, Caption, Global::translate(isFull ? "spy_release_energy" : "spy_collecting_energy"));
    m_root->getChildByPath<MenuItem>({ Buttons, 1 })->setEnabled(isFull);
    turn(*m_root->getChildByPath({ Archive, Ring }), isFull);
    ShortcutNode::pulse(*m_root->getChildByPath({ Archive, Core }), isFull);
}
