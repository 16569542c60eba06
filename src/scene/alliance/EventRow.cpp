/*
 * Builds a log row whose height follows from its content. The sentence is laid out first, and its
 * measured height, or that of the column with time and button, decides the size of the background
 * and where the rest goes. The sentence stands on the left, the time at the top right and the
 * button, if there is one, at the bottom right.
 */
#include "scene/alliance/EventRow.h"

#include "decor/CCScrollMenu.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "scene/mail/Letter.h"
#include "ui/ListPlace.h"
#include "ui/PressedPicture.h"

#include <algorithm>

using namespace engine;

namespace {

Ref<Node> createReplayButton(std::function<void()> replay)
{
    auto button = MenuItemSprite::create(Sprite::createWithSpriteFrameName("ty_101.png"), pressedPicture("ty_101.png"), nullptr,
        [replay = std::move(replay)](Object*) { replay(); });
    // Anchored at the bottom right corner, so the row can place it by its margin whatever the size
    // of the picture.
    button->setAnchorPoint(1, 0);
    return button;
}

} // namespace

Ref<Node> createEventRow(const std::string& sentence, int time, std::function<void()> replay)
{
    constexpr float margin = 14, textWidth = 440, timeHeight = 28;
    constexpr Color3 pale { 143, 176, 194 };
    // The width is fixed and the height left at 0, so the label's height depends on how many lines
    // the sentence needs.
    auto text = Label::create(sentence, Global::globalDefaultFont, 21, { textWidth, 0 }, HorizontalAlignment::Left);
    Ref<Node> button = replay ? createReplayButton(std::move(replay)) : nullptr;
    float right = button ? timeHeight + button->getContentSize().height : 0;
    // The taller column counts: a text of 60 beside a button of 50 gives max(60, 28 + 50) + 28 =
    // 106.
    float height = std::max(text->getContentSize().height, right) + 2 * margin;
    auto row = Node::create();
    row->setContentSize(listWidth, height);
    auto ground = NineSlice::createWithSpriteFrameName("ty_di_kuang2.png");
    ground->setContentSize(listWidth, height);
    ground->setAnchorPoint(0, 0);
    row->addChild(ground);
    text->setAnchorPoint(0, 0.5f);
    text->setPosition(margin, height / 2);
    row->addChild(text);
    auto when = Label::create(Letter::timeText(time), Global::globalDefaultFont, 18);
    when->setColor(pale);
    when->setAnchorPoint(1, 1);
    when->setPosition(listWidth - margin, height - margin - 2);
    row->addChild(when);
    if (!button)
        return row;
    auto menu = CCScrollMenu::create();
    button->setPosition(listWidth - margin, margin);
    menu->addChild(button);
    row->addChild(menu);
    return row;
}
