/*
 * Gives a test a running scene in a hidden window, with time and touches under its control. Texts
 * are found by walking the scene's nodes anew at each call, so tapOn and texts see what is visible
 * at that moment. Touches go straight to the dispatcher and let no time pass; only pass steps the
 * director afterwards.
 */
#include "stage/Stage.h"

#include "engine/draw/SpriteFrameCache.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "stage/Picture.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace {

void collectLabels(Node& node, std::vector<Label*>& labels)
{
    // An invisible node hides everything below it, so its children are skipped as well.
    if (!node.isVisible())
        return;
    if (auto* label = as<Label>(&node))
        labels.push_back(label);
    for (const auto& child : node.getChildren())
        collectLabels(*child, labels);
}

std::vector<Label*> labelsOnScreen()
{
    std::vector<Label*> labels;
    if (Scene* scene = Director::instance().getRunningScene())
        collectLabels(*scene, labels);
    return labels;
}

} // namespace

Stage::Stage()
{
    openHiddenWindow({ 640, 960 });
    director.setDesignSize({ 640, 960 });
    director.startAnimation();
    scene = Scene::create();
    director.replaceScene(scene);
    director.step(2); // so that the first tap of this test continues none of the test before
}

Stage::~Stage()
{
    scene = nullptr;
    director.end();
}

void Stage::pass(float seconds)
{
    // Rounds to whole frames: pass(0.5f) makes 30 steps, and pass(0.005f) makes none.
    for (int frame = 0; frame < std::lround(seconds * 60); ++frame)
        director.step(1.f / 60);
}

void Stage::tap(Point place)
{
    touches.began(0, place);
    touches.ended(0, place);
}

void Stage::tapOn(const std::string& text)
{
    auto labels = labelsOnScreen();
    // Searches from the end, so that of several equal texts the one in front is tapped.
    auto found = std::find_if(labels.rbegin(), labels.rend(), [&](const Label* label) { return label->getString() == text; });
    if (found == labels.rend())
        FAIL() << "there is no \"" << text << "\" to tap on; the screen says " << testing::PrintToString(texts());
    const Size& size = (*found)->getContentSize();
    // The middle of the label in its own coordinates, turned into a place in the world.
    tap((*found)->toWorld({ size.width / 2, size.height / 2 }));
}

Ref<MenuItem> Stage::makeButton(Point place, int& taps)
{
    auto area = Node::create();
    area->setContentSize(100, 100);
    // The button keeps a reference to the counter, which therefore has to outlive it.
    auto button = MenuItemSprite::create(area, nullptr, nullptr, [&taps](Object*) { ++taps; });
    button->setPosition(place);
    return button;
}

void Stage::addFrame(const std::string& name, const Image& picture)
{
    auto texture = make<Texture>(picture);
    SpriteFrameCache::instance().add(name, make<SpriteFrame>(texture, Rect { {}, texture->getSize() }, name));
}

std::vector<std::string> Stage::texts() const
{
    std::vector<std::string> texts;
    for (const Label* label : labelsOnScreen())
        if (!label->getString().empty())
            texts.push_back(label->getString());
    return texts;
}

void Stage::drag(Point from, Point to, int steps)
{
    touches.began(0, from);
    // From x = 0 to x = 100 in 10 steps, the finger moves to 10, 20 and so on up to 100, so the
    // last move already reaches the end.
    for (int step = 1; step <= steps; ++step)
        touches.moved(0, from + (to - from) * (static_cast<float>(step) / static_cast<float>(steps)));
    touches.ended(0, to);
}

Color4 Stage::colorAt(Point place)
{
    m_picture = currentPicture();
    Size design = director.getDesignSize();
    int x = static_cast<int>(place.x * m_picture.width / design.width);
    // World space counts y from the bottom, the picture its rows from the top. With both 960 high,
    // y = 0 is row 959, and y = 960 gives -1, which the check below reports.
    int y = m_picture.height - 1 - static_cast<int>(place.y * m_picture.height / design.height);
    if (x < 0 || y < 0 || x >= m_picture.width || y >= m_picture.height) {
        ADD_FAILURE() << place.x << ", " << place.y << " lies beside the picture";
        return {};
    }
    // A pixel takes four bytes. The cast makes the index be computed in std::size_t rather than
    // int.
    const std::uint8_t* pixel = &m_picture.pixels[(static_cast<std::size_t>(y) * m_picture.width + x) * 4];
    return { pixel[0], pixel[1], pixel[2], pixel[3] };
}
