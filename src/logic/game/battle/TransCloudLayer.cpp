/*
 * Moves two steel plates together over the screen and apart again. init places them in their open
 * positions, and the movements then run between the two positions stored in each Plate. Each
 * movement reads moveDuration when it starts, so a change counts from the next one.
 */
#include "game/battle/TransCloudLayer.h"

#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "game/core/AudioManager.h"

using namespace engine;

namespace {
constexpr int touchPriority = -133;
constexpr float gap = 0.47f; // share of a plate's height where its edge has a gap, which the other plate fills
} // namespace

bool TransCloudLayer::init()
{
    if (!Layer::init())
        return false;
    resetAndAddInitClouds();
    takeTouches(touchPriority);
    return true;
}

void TransCloudLayer::resetAndAddInitClouds()
{
    Size design = Director::instance().getDesignSize();
    Texture::setDefaultFormat(PixelFormat::Rgba8888);
    // Without this, a second call would leave the old plates under the new ones.
    removeAllChildren();
    m_plates[0].sprite = Sprite::createWithSpriteFrameName("steel_plate_lower.png");
    m_plates[1].sprite = Sprite::createWithSpriteFrameName("steel_plate_upper.png");
    Size plate = m_plates[0].sprite->getContentSize();
    // Fits the plate to the screen's width: 640 on a design of 960 gives 1.5. A plate without
    // width gets 1 instead of a division by zero.
    float scale = plate.width > 0 ? design.width / plate.width : 1;
    float height = plate.height * scale;
    // For a scaled height of 1000 the lower plate goes to (0.47 - 0.5) * 1000 = -30, and the upper
    // one to 30 above the design's height.
    m_plates[0].open = { design.width / 2, (gap - 0.5f) * height };
    m_plates[1].open = { design.width / 2, design.height - (gap - 0.5f) * height };
    for (Plate& p : m_plates) {
        p.closed = { design.width / 2, design.height / 2 };
        p.sprite->setScale(scale);
        p.sprite->setPosition(p.open);
        addChild(p.sprite);
    }
    moveDuration = 2;
}

void TransCloudLayer::showTheCloud()
{
    AudioManager::instance()->playEffect("trans_cloud_sound.mp3");
    for (Plate& plate : m_plates)
        plate.sprite->runAction(moveTo(moveDuration, plate.closed));
}

void TransCloudLayer::sweepTheCloud()
{
    for (Plate& plate : m_plates)
        plate.sprite->runAction(moveTo(moveDuration, plate.open));
}

void TransCloudLayer::sweepTheCloudAndRemoveFromParent()
{
    sweepTheCloud();
    // Waits as long as the plates move, since removing the layer at once would cut off their way
    // out.
    schedule(&TransCloudLayer::removeSelf, moveDuration);
}

void TransCloudLayer::removeSelf(float) { removeFromParent(); }
