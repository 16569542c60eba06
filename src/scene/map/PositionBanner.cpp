/*
 * Shows a text banner that is built on the first call, reused while it exists, and removed after a
 * pause or at once. The parent node owns it; only a weak reference is kept here, so a banner that
 * went with its parent is simply built anew.
 */
#include "scene/map/PositionBanner.h"

#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/text/Label.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {
constexpr Size size { 640, 70 };
constexpr int zOrder = 999;
constexpr int bannerTag = 99999;
constexpr int labelTag = 101;
} // namespace

void PositionBanner::show(Node& parent, const std::string& text, Point place)
{
    Ref<Node> banner = m_banner.lock();
    if (!banner) {
        auto slice = NineSlice::createWithSpriteFrameName("scale9_ty_prompt_border.png");
        slice->setContentSize(size);
        slice->setAnchorPoint(0.5f, 0.5f);
        slice->setOpacity(200);
        slice->setPosition(place);
        auto label = Label::create({}, "Helvetica-Bold", 22, { 470, 0 });
        label->setPosition(size.width / 2, size.height / 2);
        slice->addChild(label, 0, labelTag);
        parent.addChild(slice, zOrder, bannerTag);
        banner = slice;
        m_banner = banner;
    }
    setLabel(*banner, labelTag, text);
    // Cancels a removal that leave has started.
    banner->stopAllActions();
    // Hides the banner for the first call after expectJump and shows it from the next one on,
    // because the exchange sets the flag again.
    banner->setVisible(std::exchange(m_isDragged, true));
}

void PositionBanner::leave()
{
    if (Ref<Node> banner = m_banner.lock()) {
        banner->stopAllActions();
        banner->runAction(sequence(delay(0.6f), removeSelf()));
    }
}

void PositionBanner::remove()
{
    if (Ref<Node> banner = m_banner.lock())
        banner->removeFromParent();
}
