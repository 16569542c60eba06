#include "gallery/GamePage.h"

#include "decor/CCScrollViewRewrite.h"
#include "decor/MaskSprite.h"
#include "decor/SliderGetter.h"
#include "decor/TextureKit.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/core/PromptManager.h"

using namespace engine;

namespace {

// Builds ships, ten minutes each.
class Shipyard : public SliderAdapter {
public:
    void produce(Object*) override
    {
        PromptManager::instance()->addMsgInstance(std::to_string(static_cast<int>(getSlider()->getValue())) + " ships ordered.");
    }
    void flush() override
    {
        if (Label* time = SliderGetter::getTimeLabel(getSlider()))
            time->setString(std::to_string(10 * static_cast<int>(getSlider()->getValue())) + " min");
    }
};

Page amounts("Amounts", [](Layer& stage) {
    prepareGame(stage);
    SpriteFrameCache::instance().addSheet("common.plist");
    auto shipyard = make<Shipyard>();
    auto panel = SliderGetter::creatSlider(shipyard, "sliderBorder.ccbi", "ty_29.png", "ty_hua_dong_tiao.png", "confirm");
    panel->setPosition(40, 600);
    stage.addChild(panel);
    shipyard->getSlider()->setMaximumValue(40);
    shipyard->getSlider()->setValue(12);

    addCaption(stage, "Tap the number to type one.", { 320, 570 });
});

Page pages("Page by page", [](Layer& stage) {
    const Color4 colors[] = { { 60, 110, 150, 255 }, { 70, 140, 110, 255 }, { 160, 120, 60, 255 }, { 150, 70, 80, 255 } };
    auto pages = Node::create();
    for (int i = 0; i < 4; ++i) {
        auto page = ColorLayer::create(colors[i], 480, 400);
        page->setPosition(static_cast<float>(i) * 480, 0);
        auto number = Label::create("Fleet " + std::to_string(i + 1), "Helvetica-Bold", 48);
        number->setPosition(240, 200);
        page->addChild(number);
        pages->addChild(page);
    }
    pages->setContentSize(3 * 480, 400);
    auto view = CCScrollViewRewrite::create({ 480, 400 }, pages);
    view->setDirection(ScrollDirection::Horizontal);
    view->setPaged(true);
    view->setPosition(80, 300);
    stage.addChild(view);
});

Page pictures("Cut and grey", [](Layer& stage) {
    SpriteFrameCache::instance().addSheet("playerHead.plist");
    SpriteFrameCache::instance().addSheet("common.plist");
    SpriteFrameCache::instance().addSheet("Cloud.plist");
    auto add = [&stage](const Ref<Sprite>& sprite, Point place, const char* caption) {
        addCaption(stage, caption, place - Point { 0, 130 });
        if (!sprite)
            return;
        sprite->setPosition(place);
        stage.addChild(sprite);
    };
    add(MaskSprite::createMaskedSprite("ty_64.png", "ty_hua_dong_tiao.png"), { 180, 700 }, "A picture in another's shape");
    auto grey = Sprite::createWithTexture(TextureKit::createGrayTexture("Default_960.jpg"));
    grey->setScale(0.4f);
    add(grey, { 320, 350 }, "");
});

} // namespace
