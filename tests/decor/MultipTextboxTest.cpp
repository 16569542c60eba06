#include "decor/MultipTextbox.h"

#include "client/Timer.h"
#include "decor/CCFades.h"
#include "decor/TextSpriteCache.h"
#include "decor/TextWraper.h"
#include "stage/Stage.h"

#include <map>
#include <random>

using namespace engine;

namespace {

class MultipTextboxTest : public Stage {
protected:
    struct Letter {
        std::string text;
        Point place;
    };
    std::vector<Letter> letters() const
    {
        std::vector<Letter> result;
        for (const Ref<Node>& child : box->getChildren())
            if (auto* wraper = child->getUserObject<TextWraper>(); wraper && !wraper->text.empty())
                result.push_back({ wraper->text, child->getPosition() });
        return result;
    }
    std::vector<std::string> lines() const
    {
        std::map<float, std::string, std::greater<>> byHeight;
        for (const Letter& letter : letters())
            if (letter.text != "\\n")
                byHeight[letter.place.y] += letter.text;
        std::vector<std::string> result;
        for (const auto& [height, text] : byHeight)
            result.push_back(text);
        return result;
    }
    void tapLink(Node* item) { static_cast<MenuItem*>(item)->activate(); }

    Ref<MultipTextbox> box = MultipTextbox::create();
};

} // namespace

TEST_F(MultipTextboxTest, BreaksLines)
{
    using Lines = std::vector<std::string>;
    struct Case {
        int width;
        const char* text;
        Lines lines;
    };
    const Case cases[] = {
        { 0, "one two three four five", { "one two three four five" } }, { 120, "hello world", { "hello ", "world" } },
        { 120, "a\\nb\nc", { "a", "b", "c" } }, { 60, "WWWWW", { "W", "W", "W", "W", "W" } },
        { 110, "a b\\nlong", { "a b", "long" } }, // the text after a line break doesn't count as part of the word before it
    };
    for (const Case& item : cases) {
        box = MultipTextbox::create();
        box->setWidthLimit(item.width);
        box->addText(item.text);
        EXPECT_EQ(lines(), item.lines) << item.text;
    }
    EXPECT_EQ(box->getText(), "a b\\nlong");

    box = MultipTextbox::create();
    box->addText("WW");
    box->setWidthLimit(static_cast<int>(box->getContentSize().width)); // as wide as "WW"; a space after it still stays on its line
    box->addText(" a b");
    EXPECT_EQ(lines(), (Lines { "WW ", "a b" }));
}

TEST_F(MultipTextboxTest, TypingLaysOutAsAWholeTextWould)
{
    std::mt19937 random(7);
    auto whole = MultipTextbox::create();
    whole->setWidthLimit(200);
    box->setWidthLimit(200);
    for (int i = 0; i < 400; ++i) {
        const char* typed[] = { "i", "W", "a", "e", " ", "\\n" };
        box->addText(typed[random() % (i % 50 ? 5 : 6)]);
        if (random() % 10 == 0)
            box->removeText();
    }
    auto typed = letters();
    whole->addText(box->getText());
    box = whole;
    auto expected = letters();
    ASSERT_EQ(typed.size(), expected.size());
    for (std::size_t i = 0; i < typed.size(); ++i)
        ASSERT_EQ(typed[i].place, expected[i].place) << i;
}

TEST_F(MultipTextboxTest, WhatReadersTakeForOneCharacterIsOne)
{
    const std::string text = "e\u0301👍🏽👨‍👩‍👧❤️🇩🇪🇫🇷";
    box->addText(text);
    EXPECT_EQ(box->getText(), text);
    EXPECT_EQ(box->getIndex(), 1 + 6);
    box->removeText();
    EXPECT_EQ(box->getText(), text.substr(0, text.size() - std::string("🇫🇷").size()));
}

TEST_F(MultipTextboxTest, HasLimits)
{
    box->setMaxNum(5);
    box->addText("海军上将出发了");
    EXPECT_EQ(box->getText(), "海军上将出");
    box->addText("x");
    box->removeText();
    box->addText("yz");
    EXPECT_EQ(box->getText(), "海军上将y");

    const std::string accented = "e\u0301\u0323"; // one letter with two accents, which counts as three characters
    box = MultipTextbox::create();
    box->setMaxNum(5);
    EXPECT_FALSE(box->addText(accented + accented));
    EXPECT_EQ(box->getText(), accented);
    EXPECT_TRUE(box->addText("ab"));
    box->removeText();
    box->removeText();
    box->removeText();
    EXPECT_TRUE(box->addText("abcde"));

    box = MultipTextbox::create();
    box->addText("WWW", {}, false);
    box->addText("WWW");
    float six = box->getContentSize().width - 4;
    box = MultipTextbox::create();
    box->addSingleText("WWWWWW", static_cast<int>(six / 6 * 3.5f));
    EXPECT_EQ(box->getText(), "WWW...");

    box = MultipTextbox::create();
    box->setMaxShowWidth(six / 6 * 2.5f);
    box->addText("WWW");
    EXPECT_EQ(box->getText(), "WW");
    box->setMinSize(300.5f, 200);
    box->flush();
    EXPECT_EQ(box->getContentSize(), (Size { 300, 200 }));
}

TEST_F(MultipTextboxTest, TheCursorFollowsTextAndTouches)
{
    box->setWidthLimit(400);
    box->setMinSize(400, 200);
    box->setIsShowCursor(true);
    box->addText("first\\nsecond");
    Point end = box->getCursorPosition();
    Point s = letters()[6].place;
    box->resetCursorLoc({ s.x + 2, s.y + 5 });
    EXPECT_EQ(box->getIndex(), 7);
    box->addText("X");
    EXPECT_EQ(box->getText(), "first\\nXsecond");
    box->removeText();
    box->resetCursorLoc({ 390, s.y + 5 });
    EXPECT_EQ(box->getCursorPosition(), end);
    box->resetCursorLoc({ 390, 190 });
    EXPECT_EQ(box->getIndex(), 6);
    box->setIndex(box->getIndex() - 1);
    EXPECT_EQ(box->getCursorPosition().x, letters()[4].place.x);
    box->clear();
    EXPECT_EQ(box->getCursorPosition().x, s.x);
}

TEST_F(MultipTextboxTest, EachLetterOfALinkCanBeTapped)
{
    std::string tapped;
    auto handler = MenuItem::Handler([&tapped](Object* item) { tapped += textOf(static_cast<Node*>(item)->getUserObject()); });
    box->addText("to ");
    box->addText("sea", "sail", true, handler);
    auto items = box->getMenu()->getChildren();
    ASSERT_EQ(items.size(), 3u);
    for (int i = 0; i < 3; ++i) {
        EXPECT_EQ(items[i]->getPosition(), letters()[3 + i].place);
        tapLink(items[i]);
    }
    EXPECT_EQ(tapped, "sailsailsail");
    scene->addChild(box);
    box->setPosition(320, 480);
    Point corner = box->toWorld(letters()[3].place + Point { 1, 1 });
    tapped.clear();
    Point next = box->toWorld(letters()[4].place + Point { 0, 1 });
    drag(next - Point { 2, 0 }, next + Point { 2, 0 });
    EXPECT_EQ(tapped, "sail");
    drag(next, next + Point { 6, 0 });
    drag(corner, corner - Point { 5, 0 }); // moves the finger off the link
    EXPECT_EQ(tapped, "sail");
    CCFades::updateChildren(255, box.get()); // a panel does this when it fades in
    EXPECT_EQ(colorAt(corner), (Color4 { 0, 0, 0, 255 })) << "the areas to tap don't show";
    box->removeText();
    EXPECT_EQ(box->getMenu()->getChildrenCount(), 2u);

    struct Owner : SelectorResolver {
        MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
        {
            return [this, name = std::string(name)](Object*) { called = name; };
        }
        std::string called;
    } owner;
    box->initCommand(owner);
    tapLink(items[0]);
    EXPECT_EQ(owner.called, "sail");
}

TEST_F(MultipTextboxTest, LettersShareTheirPictureUntilNobodyShowsIt)
{
    box->setPasswordFlag(true);
    box->addText("\xffé");
    EXPECT_EQ(box->getText(), "\xffé");
    box = nullptr;

    TextSpriteCache::purgeSharedSpriteCache();
    TextSpriteCache* cache = TextSpriteCache::sharedSpriteCache();
    auto red = cache->getTextSprite("a", "Helvetica", 20, { 255, 0, 0 });
    auto blue = cache->getTextSprite("a", "Helvetica", 20, { 0, 0, 255 });
    auto large = cache->getTextSprite("a", "Helvetica", 21);
    EXPECT_EQ(red->getTexture(), blue->getTexture());
    EXPECT_EQ(cache->size(), 2u);
    red = large = nullptr;
    client::TimerEvent* event = client::getTimer()->get(cache, 1);
    ASSERT_TRUE(event);
    cache->onTimer(*event);
    EXPECT_EQ(cache->size(), 1u);
    EXPECT_EQ(cache->getTextSprite("\tx", "Helvetica", 20)->getTexture(), cache->getTextSprite("    ", "Helvetica", 20)->getTexture());
}
