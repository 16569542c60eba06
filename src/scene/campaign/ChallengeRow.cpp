/*
 * Builds the list row of one point from the fields of a ChallengeRow. The nodes come from a
 * layout, and create() finds them by tag and fills in picture, texts, lock, stars and both
 * buttons. Stars that the player hasn't seen yet start hidden and pop in one after another.
 */
#include "scene/campaign/ChallengeRow.h"

#include "common/CampaignRules.h"
#include "decor/GraySprite.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of equipmentChapterItem.ccbi
constexpr int pictureSprite = 1;
constexpr int starPlace = 2;
constexpr int buttonMenu = 3;
constexpr int otherCaption = 4;
constexpr int nameLabel = 5;
constexpr int textLabel = 6;
constexpr int attackCaption = 8;
constexpr int lock = 100;

// `item` is a tag inside the button menu, while `caption` is the tag of a label in the row itself.
void bind(Node& row, int item, int caption, const ChallengeRow::Button& button)
{
    auto* shown = row.getChildByPath<MenuItemSprite>({ buttonMenu, item });
    shown->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_91.png"));
    shown->setEnabled(button.isEnabled);
    // The handler keeps its own copy of the function, so the ChallengeRow may be gone when the tap
    // comes.
    shown->setHandler([tapped = button.tapped](Object*) { tapped(); });
    setLabel(row, caption, Global::translate(button.caption));
}

// Lets a new star pop in after `order` others.
void popIn(Node& star, int order)
{
    constexpr float far = 3.5f, time = 0.3f;
    // Read before the action changes it, so that the star shrinks back to the size from the
    // layout.
    const float scale = star.getScale();
    star.setVisible(false);
    star.runAction(sequence(delay(time * static_cast<float>(order)), call([scale](Node* shown) {
        shown->setScale(far * scale);
        shown->setVisible(true);
    }),
        scaleTo(time, scale)));
}

} // namespace

Ref<Node> ChallengeRow::create() const
{
    constexpr float pictureWidth = 96;
    Ref<Node> row = LayoutReader::read("equipmentChapterItem.ccbi").root;
    auto* shown = row->getChildByTag<Sprite>(pictureSprite);
    shown->setSpriteFrame(picture);
    // The lower bound of 1 prevents a division by zero. A picture 192 wide gets the scale 0.5.
    shown->setScale(pictureWidth / std::max(1.f, shown->getContentSize().width));
    setLabel(*row, nameLabel, name);
    setLabel(*row, textLabel, text);
    row->getChildByTag(lock)->setVisible(isLocked);
    for (int star = 1; star <= CampaignRules::allStars; ++star) {
        Node* sign = row->getChildByPath({ starPlace, star });
        sign->setVisible(star <= stars);
        // With 3 stars of which 1 is known, star 2 pops in at once and star 3 after 0.3 seconds.
        if (star <= stars && star > knownStars)
            popIn(*sign, star - knownStars - 1);
    }
    bind(*row, 1, attackCaption, attack);
    bind(*row, 2, otherCaption, other);
    return row;
}
