/*
 * Shows how text is drawn: several scripts, fonts and sizes, animated numbers, and wrapped text in
 * all nine alignments. The upper rows are placed by a running height, the grid and the counters at
 * fixed places, so more sample texts would push the upper part down into the grid.
 */
#include "gallery/Page.h"

#include "engine/action/Actions.h"
#include "support/MyNumberLabel.h"
#include "support/MyNumberLabelTTF.h"

using namespace engine;

namespace {

// The texture is plain white, so the tint becomes the box's colour. Passing the size as a scale
// relies on a texture one unit wide and high.
void box(Layer& stage, Point place, Size size)
{
    auto sprite = Sprite::createWithTexture(Texture::white());
    sprite->setPosition(place);
    sprite->setScale(size.width, size.height);
    sprite->setColor({ 24, 52, 78 });
    stage.addChild(sprite);
}

Page labels("Labels", [](Layer& stage) {
    float y = 870;
    for (const char* text :
        { "Home port of the eastern fleet", "The quick brown fox 0123456789 (+12%)", "舰队已出发 · 艦隊已出發", "Флот вышел в море",
            "السفن في البحر", "דנה was sent ashore by יוסי", "Mixed 中文 text, emoji ⚓🚢🌊", "broken \xff\xc3 bytes" }) {
        // The last text is not valid UTF-8: 0xFF never occurs in it, and 0xC3 lacks the byte that
        // must follow. The label has to cope with that.
        auto label = Label::create(text, "Helvetica", 28);
        label->setPosition(320, y);
        stage.addChild(label);
        // Eight texts take 8 * 36 = 288, which leaves y at 582 and puts the next two labels at
        // 572.
        y -= 36;
    }
    auto bold = Label::create("Helvetica-Bold 36", "Helvetica-Bold", 36);
    bold->setPosition(180, y - 10);
    bold->setColor({ 255, 200, 80 });
    bold->runAction(repeatForever(sequence(fadeTo(1, 90), fadeTo(1, 255))));
    stage.addChild(bold);
    auto small = Label::create("small print 18, then 14", "Helvetica", 18);
    small->setPosition(480, y - 10);
    stage.addChild(small);

    auto power = MyNumberLabel::create("", "battlePowerFont.png", 43, 51, '0');
    power->setPosition(180, 40);
    // Counts up from 0 to 2500, while the label beside it counts down from 9000 to 0.
    power->beginShowAnimWithStartNumber_EndNumber_Duration_Sign(0, 2500, 3, '+', 0.02f);
    stage.addChild(power);
    auto count = MyNumberLabelTTF::create();
    count->setFontSize(40);
    count->setPosition(460, 40);
    count->beginShowAnimWithStartNumber_EndNumber_Duration_Sign(9000, 0, 3, '-', 0, 0.02f);
    stage.addChild(count);

    const HorizontalAlignment horizontal[] = { HorizontalAlignment::Left, HorizontalAlignment::Center, HorizontalAlignment::Right };
    const VerticalAlignment vertical[] = { VerticalAlignment::Top, VerticalAlignment::Center, VerticalAlignment::Bottom };
    for (int i = 0; i < 9; ++i) {
        // The column is the remainder and the row the whole quotient: i = 5 gives 530, 300. Steps
        // of 210 and 150 leave gaps of 10 between the boxes.
        Point place { 110.f + 210 * (i % 3), 450.f - 150 * (i / 3) };
        // Has the same size as the label's text area and is added first, so it lies behind the
        // text and shows where its edges are.
        box(stage, place, { 200, 140 });
        auto label = Label::create(
            "A text that wraps at the edge\nand has a break", "Helvetica", 22, { 200, 140 }, horizontal[i % 3], vertical[i / 3]);
        label->setPosition(place);
        stage.addChild(label);
    }
});

} // namespace
