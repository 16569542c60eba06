/*
 * Plays horns one at a time on a banner that exists only while there is something to show. Once a
 * second look takes the waiting horn out of hornMsgData and hands it to playHorn. A first horn
 * runs through openBanner, playEffect, showLine, scroll, fadeOut and playOver, each step after the
 * effect being started by an action on m_root. A newer horn just swaps the line while the light
 * still runs, and later goes through replaceLine, which stops the pending step and joins the chain
 * again at scroll.
 */
#include "scene/chat/HornShowNode.h"

#include "animatePacker/AnimatePacker.h"
#include "decor/TransMaker.h"
#include "engine/action/Actions.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/PolygonNode.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/AudioManager.h"
#include "kit/str_kit.h"

using namespace engine;

namespace {

constexpr int ground = 1; // node of showHornNode.ccbi
constexpr Size banner { 640, 57 };
constexpr float middle = 28;
constexpr float nameX = 60;
constexpr float speed = 70; // points a second
constexpr float fadeTime = 0.5f;
constexpr std::size_t shortText = 10; // letters; a text that isn't longer stops on the banner to be read
constexpr float readingTime = 3;

constexpr struct {
    const char* sign;
    const char* effect;
    const char* sound; // null where the horn makes no sound
} looks[] = {
    { "chat_big_horn_show.png", "horn_world_effects", nullptr },
    { "chat_love_horn_show.png", "horn_love_effects", "audio/love_horn_effects.mp3" },
    { "chat_festivity_horn_show.png", "horn_festivity_effects", "audio/festivity_horn_effects.mp3" },
    { "chat_birthday_horn_show.png", "horn_birthday_effects", "audio/birthday_horn_effects.mp3" },
};

// Kinds count from 1 and the table from 0. A kind out of range takes the nearest look: 0 gives the
// first, 9 the fourth.
const auto& lookOf(int kind) { return looks[std::clamp(kind, 1, static_cast<int>(std::size(looks))) - 1]; }

Ref<ClipNode> makeWindow(Size size)
{
    auto window = ClipNode::create(PolygonNode::create({ { 0, 0 }, { size.width, 0 }, { size.width, size.height }, { 0, size.height } }));
    window->setContentSize(size);
    return window;
}

} // namespace

bool HornShowNode::init()
{
    if (!Node::init())
        return false;
    schedule(&HornShowNode::look, 1.f);
    return true;
}

void HornShowNode::onExit()
{
    // A horn that still waits is dropped, so it isn't shown late if the node enters a scene again.
    hornMsgData.reset();
    Node::onExit();
}

void HornShowNode::look()
{
    // Empties the place before playing, otherwise the next look would play the same horn again.
    if (auto horn = std::exchange(hornMsgData, {}))
        playHorn(*horn);
}

void HornShowNode::playHorn(const HornData& horn)
{
    const bool isNew = !m_root;
    // Has to be compared before m_kind takes the new value.
    const bool isOfSameKind = !isNew && m_kind == horn.type;
    m_kind = horn.type;
    if (isNew)
        openBanner();
    // makeLine also sets m_text, m_textWidth and m_letters for the new line. The former text can
    // from now on be reached only through the children of former.
    Ref<Node> former = std::exchange(m_line, makeLine(horn));
    m_window->addChild(m_line);
    if (m_isIntroduced)
        return replaceLine(former, isOfSameKind);
    // The new horn comes before the light has run over the banner: the light goes on, and only the line changes.
    if (former)
        former->removeFromParent();
    // The line stays hidden until showLine, which the running light calls at its end. After a
    // swap, light and sound remain those of the first horn, but showLine makes the sign from the
    // newest m_kind.
    m_line->setVisible(false);
    if (isNew)
        playEffect();
}

void HornShowNode::openBanner()
{
    m_root = LayoutReader::read("showHornNode.ccbi").root;
    m_root->setPosition(TransMaker::transPoint(0, 745, 1)); // over the main screen's quest, which shows again once the banner is gone
    addChild(m_root);
    m_ground = m_root->getChildByTag(ground);
    m_ground->setOpacity(0);
    m_window = makeWindow(banner);
    m_root->addChild(m_window, 1);
    // playOver leaves this flag set. Without the reset the next horn would go to replaceLine with
    // no former line to replace.
    m_isIntroduced = false;
}

Ref<Node> HornShowNode::makeSign() const
{
    auto sign = Sprite::createWithSpriteFrameName(lookOf(m_kind).sign);
    sign->setAnchorPoint(0, 0.5f);
    sign->setPosition(2, middle);
    sign->setScale(0.6f);
    return sign;
}

Ref<Node> HornShowNode::makeLine(const HornData& horn)
{
    constexpr Color3 yellow { 254, 245, 6 };
    auto line = Node::create();
    auto name = Label::create(horn.senderName + ":", "Helvetica-Bold", 26);
    name->setAnchorPoint(0, 0.5f);
    name->setPosition(nameX, middle);
    // The name has to be the first child and the text's window the last: showLine, replaceLine and
    // fadeOut find them by this order.
    line->addChild(name);
    // A name 120 points wide leaves 640 - 120 - 60 - 5 = 455 for the text, whose window then
    // starts at 185, 5 points behind the name.
    m_textWidth = banner.width - name->getContentSize().width - nameX - 5;
    auto window = makeWindow({ m_textWidth, banner.height });
    window->setPosition(banner.width - m_textWidth, 0);
    line->addChild(window);
    auto text = Label::create(horn.msg, "Helvetica", 26);
    text->setColor(yellow);
    text->setAnchorPoint(0, 0.5f);
    text->setPosition(m_textWidth, middle); // just out of sight, from where the text scrolls in
    window->addChild(text);
    m_text = text;
    // Counts letters, not bytes, as a letter in UTF-8 can take several bytes.
    m_letters = str_kit::get_utf8_array(horn.msg).size();
    return line;
}

void HornShowNode::playEffect()
{
    const auto& look = lookOf(m_kind);
    auto light = Sprite::create();
    light->setPosition(banner.width / 2, middle);
    m_root->addChild(light, 2);
    light->runAction(
        sequence(Singleton<AnimatePacker>::getInstance()->getAnimate(look.effect), call(this, &HornShowNode::showLine), removeSelf()));
    if (m_showAudioEffect && look.sound)
        AudioManager::instance()->playEffect(look.sound);
}

void HornShowNode::showLine()
{
    m_isIntroduced = true;
    m_sign = makeSign();
    m_window->addChild(m_sign, 2);
    m_line->setVisible(true);
    // The text needs no fade, as it still stands outside its window.
    for (Node* node : { m_ground.get(), m_sign.get(), m_line->getChildren().front().get() }) {
        node->setOpacity(0);
        node->runAction(fadeIn(fadeTime));
    }
    m_root->runAction(sequence(delay(fadeTime), call(this, &HornShowNode::scroll)));
}

void HornShowNode::replaceLine(const Ref<Node>& former, bool isOfSameKind)
{
    constexpr float riseTime = 0.5f;
    // A leaving node goes up by the banner's height, and an entering one starts that much lower
    // and ends at its own place. For a sign at height 28 that is 28 to 85 when it leaves, and -29
    // to 28 when it enters. The window cuts off what is outside.
    auto rise = [](Node& node, bool leaves) {
        Point place = node.getPosition();
        node.stopAllActions();
        node.setPosition(place - Point { 0, leaves ? 0 : banner.height });
        node.runAction(sequence(moveBy(riseTime, { 0, banner.height }), leaves ? removeSelf() : ActionRef()));
    };
    // The next step, be it scroll, fadeOut or playOver, waits as an action on m_root. Left
    // running, it would take away the banner under the new line.
    m_root->stopAllActions();
    m_ground->stopAllActions();
    m_ground->runAction(fadeTo(riseTime, 255)); // the banner's background may have begun to fade out
    // The former name leaves upwards, and its text fades where it stands.
    const Ref<Node> name = former->getChildren().front(), text = former->getChildren().back()->getChildren().front();
    rise(*name, true);
    text->stopAllActions();
    text->runAction(engine::fadeOut(riseTime));
    former->stopAllActions();
    // The line must outlast the movements of its name and text, which are its children.
    former->runAction(sequence(delay(riseTime), removeSelf()));
    rise(*m_line, false);
    if (isOfSameKind) {
        // The sign stays for a horn of the same kind, but it may have begun to fade out and has to
        // become opaque again.
        m_sign->stopAllActions();
        m_sign->runAction(fadeTo(riseTime, 255));
    } else {
        rise(*m_sign, true);
        m_sign = makeSign();
        m_window->addChild(m_sign, 2);
        rise(*m_sign, false);
    }
    m_root->runAction(sequence(delay(riseTime), call(this, &HornShowNode::scroll)));
}

void HornShowNode::scroll()
{
    float length = m_text->getContentSize().width;
    auto move = [](float distance) { return moveBy(distance / speed, { -distance, 0 }); };
    // A short text stops 5 points from the left edge of its window. With a window of 455 and a
    // text of 200 it moves 450, rests 3 seconds and moves 205 more until it is out of sight. That
    // is 655 points at 70 a second plus the rest, about 12.4 seconds, the same time that the
    // banner waits below.
    ActionRef way
        = m_letters <= shortText ? sequence(move(m_textWidth - 5), delay(readingTime), move(length + 5)) : move(m_textWidth + length);
    m_text->runAction(way);
    // The banner waits for the text, if no newer horn stops this wait.
    float time = (m_textWidth + length) / speed + (m_letters <= shortText ? readingTime : 0);
    m_root->runAction(sequence(delay(time), call(this, &HornShowNode::fadeOut)));
}

void HornShowNode::fadeOut()
{
    // The text isn't faded, since it has left its window by now.
    for (Node* node : { m_ground.get(), m_sign.get(), m_line->getChildren().front().get() })
        node->runAction(engine::fadeOut(fadeTime));
    m_root->runAction(sequence(delay(fadeTime), call(this, &HornShowNode::playOver)));
}

void HornShowNode::playOver()
{
    m_root->removeFromParent();
    // A null m_root tells playHorn to open a new banner. The other references go too, so that they
    // don't keep the removed nodes alive.
    m_root = m_ground = m_window = m_sign = m_line = m_text = nullptr;
}
