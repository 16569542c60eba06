/*
 * Shows a card with two sides, of which one is visible at a time. The owner fills the face with
 * setPrize, and turns the card at once with setFaceUp or with a motion through flip. Both keep
 * m_isFaceUp in step with the visible side. The glow and the sparks are independent of the side
 * shown.
 */
#include "scene/lottery/LuckCard.h"

#include "engine/action/Actions.h"
#include "engine/draw/ParticleSystem.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/lottery/LuckCardActivity.h"
#include "game/reward/RewardLook.h"
#include "scene/ShowTips.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {
enum Part { Face = 1, Back, Glow }; // nodes of luck_card.ccbi
enum FacePart { DrawnMark = 1, Name, Icon, Frame = 5, Badge, Count, Tip };
enum BackPart { BackMenu = 1 };
} // namespace

bool LuckCard::init(MenuItem::Handler tapOnBack)
{
    if (!Node::init())
        return false;
    m_root = LayoutReader::read("luck_card.ccbi").root;
    m_root->getChildByPath<MenuItem>({ Back, BackMenu, 1 })->setHandler(std::move(tapOnBack));
    addChild(m_root);
    // Brings both sides into a known state, with the back up.
    setFaceUp(false);
    return true;
}

Node* LuckCard::side(bool isFace) const { return m_root->getChildByTag(isFace ? Face : Back); }

void LuckCard::setPrize(const LuckCardAward& prize, bool isDrawn)
{
    Node* face = side(true);
    const AwardObj award(AwardObj::Item, prize.getCount(), prize.getSid());
    const RewardLook look = RewardLook::of(award);
    look.picture({ face->getChildByTag<Sprite>(Icon), face->getChildByTag<Sprite>(Frame), face->getChildByTag<Sprite>(Badge) }, 90, 28);
    setLabel(*face, Name, look.name);
    setLabel(*face, Count, "x" + std::to_string(prize.getCount()));
    face->getChildByTag(DrawnMark)->setVisible(isDrawn);
    // A card can get a new prize, and without this the tip of the old one would stay on the face.
    face->removeChildByTag(Tip);
    auto tip = Node::create();
    tip->setContentSize(face->getContentSize());
    ShowTips::attach(*tip, award);
    face->addChild(tip, 0, Tip);
}

void LuckCard::setFaceUp(bool isFaceUp)
{
    m_isFaceUp = isFaceUp;
    for (bool isFace : { true, false }) {
        // Ends a running flip, whose later steps would hide or show the sides again.
        side(isFace)->stopAllActions();
        side(isFace)->setScale(1);
        side(isFace)->setVisible(isFace == isFaceUp);
    }
}

void LuckCard::flip()
{
    constexpr float edgeOn = 0.01f;
    // Both sides are picked before m_isFaceUp changes, or they would be swapped.
    Node* shown = side(m_isFaceUp);
    Node* hidden = side(!m_isFaceUp);
    m_isFaceUp = !m_isFaceUp;
    hidden->setScale(edgeOn, 1);
    hidden->setVisible(false);
    // The visible side narrows to an edge in the first half of flipTime. The other waits that long
    // and then widens, so the two are never seen together.
    shown->runAction(sequence(easeSineIn(scaleTo(flipTime / 2, edgeOn, 1)), hide()));
    hidden->runAction(sequence(delay(flipTime / 2), show(), easeSineOut(scaleTo(flipTime / 2, 1, 1))));
}

void LuckCard::setGlowing(bool isGlowing)
{
    constexpr float time = 0.8f;
    Node* glow = m_root->getChildByTag(Glow);
    glow->setVisible(isGlowing);
    // Without this, a second call would add another pulse to the running one.
    glow->stopAllActions();
    if (isGlowing)
        glow->runAction(repeatForever(sequence(fadeTo(time, 60), fadeTo(time, 255))));
}

void LuckCard::burst()
{
    auto sparks = ParticleSystem::create("luck_card_effect.plist");
    // The sparks remove themselves when they have burnt out, so each call can simply add new ones.
    sparks->setAutoRemoveOnFinish(true);
    addChild(sparks, 3);
}
