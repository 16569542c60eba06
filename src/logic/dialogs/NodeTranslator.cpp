/*
 * Turns each motion into a sequence of actions that run() starts on the node. The motions are
 * relative: they begin at the node's present position or scale, so a second one started before the
 * first has ended adds to it. The functions that bring a node in first shift or shrink it, and the
 * motion then leads back to where the caller had placed it.
 */
#include "dialogs/NodeTranslator.h"

#include "dialogs/AnimationLayer.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/scene/Node.h"

using namespace engine;

namespace {

constexpr float slideTime = 0.3f;
constexpr float slideRate = 0.3f;

// The blocked time is given apart from the motion and isn't derived from it, so change both
// together. The callback is the last step of the sequence and therefore runs after the motion.
void run(Node* node, float blockedTime, std::vector<ActionRef> motion, const NodeTranslator::Done& done)
{
    AnimationLayer::instance()->increaseCountWithTime(blockedTime);
    if (done)
        motion.push_back(call(done));
    node->runAction(sequence(std::move(motion)));
}

float visibleHeight() { return Director::instance().getVisibleSize().height; }

bool isEdgeOrMiddle(float anchor) { return anchor == 0 || anchor == 0.5f; }

void checkZoomAnchor(const Node* node)
{
    check(isEdgeOrMiddle(node->getAnchorPoint().x) && isEdgeOrMiddle(node->getAnchorPoint().y), "anchorPoint must be 0 or 0.5");
}

void nudge(Node* node, float direction, const NodeTranslator::Done& done)
{
    // A node 640 wide moves by 64. The motion takes 0.5 seconds, of which touches are blocked for
    // the first 0.3.
    Point way { direction * node->getContentSize().width / 10, 0 };
    run(node, slideTime, { easeIn(moveBy(0.5f, way), 0.5f) }, done);
}

} // namespace

void NodeTranslator::transUp(Node* node, const Done& done)
{
    Point way { 0, 2 * visibleHeight() };
    node->setPosition(node->getPosition() - way);
    run(node, slideTime, { easeIn(moveBy(slideTime, way), slideRate) }, done);
}

void NodeTranslator::transDown(Node* node, const Done& done)
{
    run(node, slideTime, { easeOut(moveBy(slideTime, { 0, -visibleHeight() }), slideRate) }, done);
}

void NodeTranslator::transLeft(Node* node, const Done& done)
{
    node->setPositionX(node->getPositionX() + node->getContentSize().width);
    transLeftOut(node, done);
}

void NodeTranslator::transLeftOut(Node* node, const Done& done)
{
    run(node, slideTime, { easeIn(moveBy(slideTime, { -node->getContentSize().width, 0 }), slideRate) }, done);
}

void NodeTranslator::transLeftOutview(Node* node, const Done& done) { nudge(node, -1, done); }

void NodeTranslator::transRightOutview(Node* node, const Done& done) { nudge(node, 1, done); }

void NodeTranslator::transZoomHeightIn(Node* node, int height, const Done& done)
{
    check(node->getAnchorPoint().y == 0, "anchorPointY must be 0 ");
    // The factor is relative: a node 200 high grows to 1.5 times its scale for a height of 300.
    // With the anchor at the foot, it grows upwards only.
    run(node, 1, { scaleBy(1, 1, static_cast<float>(height) / node->getContentSize().height) }, done);
}

void NodeTranslator::transZoomIn(Node* node, const Done& done)
{
    checkZoomAnchor(node);
    if (node->getAnchorPoint() == Point {}) { // lets the node grow from its middle without moving it
        node->setAnchorPoint(0.5f, 0.5f);
        if (!node->isAnchorIgnoredForPosition())
            node->setPosition(node->getPosition() + node->getAnchorPointInPoints());
    }
    // The steps lead back to full size: 0.95 * 1.1 * 0.957 is about 1. Any scale the node had
    // before is lost.
    node->setScale(0.95f);
    run(node, 0.22f, { scaleBy(0.12f, 1.1f), scaleBy(0.1f, 0.957f) }, done);
}

void NodeTranslator::transZoomOut(Node* node, const Done& done)
{
    checkZoomAnchor(node);
    // Ends at 1.05 * 0.8 = 0.84 of the size; the node stays there until the callback or the caller
    // removes it.
    run(node, 0.25f, { scaleBy(0.1f, 1.05f), scaleBy(0.15f, 0.8f) }, done);
}
