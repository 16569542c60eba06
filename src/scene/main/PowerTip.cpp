/*
 * Takes in the player's new battle power and shows the change on the running scene. update stores
 * the power and either starts the tip or, for some kinds of gain, adds the change to m_waiting
 * until showWaiting is called. The tip has two stages: an optional caption that swells after a
 * delay, then a number that rolls up to the change. Global::updatePowerFlag tells whether a change
 * is waiting, and must be set and cleared together with m_waiting.
 */
#include "scene/main/PowerTip.h"

#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "game/guide/GuideDisplay.h"
#include "kit/ClampToInt.h"
#include "kit/str_kit.h"
#include "parser/ProfileTexts.h"
#include "sample/role/Player.h"
#include "support/MyNumberLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int tipTag = 123456;
constexpr int withCaption = 27;
// Kinds of gains that have a show of their own. The tip that tells the change of power waits until that show is over.
constexpr int shownLater[] = { 25, 28, 29, 30 };
constexpr float rollTime = 0.8f;

float delayOf(unsigned kind)
{
    // The list is read from the profile at the first call and kept from then on. Its index is the
    // kind of gain.
    static const std::vector<int> delays = [] {
        std::vector<int> list;
        str_kit::setIntArrayContent(list, profileText("updata_battle_power_delay_time"), ",");
        return list;
    }();
    return static_cast<float>(Global::costAtIndex(delays, static_cast<int>(kind)));
}

ActionRef swell() { return sequence(scaleTo(0.16f, 1.4f), scaleTo(0.16f, 1)); }

// What raises the power often has a notice of its own, so the power is told further down on the screen.
Ref<Node> belowNotices(Scene& scene, int tag = Node::noTag)
{
    constexpr float toNotice = 150;
    auto node = Node::create();
    Size size = Director::instance().getVisibleSize();
    node->setPosition(size.width / 2, size.height * 3 / 5 - toNotice);
    scene.addChild(node, ZOrder::dialogs, tag);
    return node;
}

} // namespace

void PowerTip::update(client::IoBuffer& news)
{
    Player& player = *Global::player;
    int power = news.readInt();
    unsigned kind = static_cast<unsigned>(news.readUnsignedByte());
    // Subtracted in 64 bits, because the difference of two ints may not fit into one; the result
    // is then brought back into range.
    int delta = clampToInt(std::int64_t(power) - player.getFightScore());
    // One check after both reads is enough: a message that is too short leaves the player's power
    // untouched.
    if (news.hasFailed() || !delta)
        return;
    player.setFightScore(power);
    if (std::ranges::count(shownLater, kind)) {
        // The exchange sets the flag and tells whether a change was waiting before. Gains of 50
        // and then 30 add up to one tip of 80; without a waiting change, an old value of m_waiting
        // is ignored.
        m_waiting = std::exchange(Global::updatePowerFlag, true) ? clampToInt(std::int64_t(m_waiting) + delta) : delta;
        return;
    }
    showTheBattlePowerTipWithLabel(kind == withCaption ? "uptate_battle_power_type_27" : "", delta, delayOf(kind));
}

void PowerTip::showWaiting()
{
    // Flag and sum are cleared as they are read, so a second call shows nothing.
    if (std::exchange(Global::updatePowerFlag, false))
        showTheBattlePowerTipWithLabel({}, std::exchange(m_waiting, 0), 0.5f);
}

void PowerTip::showTheBattlePowerTipWithLabel(const std::string& labelKey, int delta, float wait)
{
    Scene* scene = Director::instance().getRunningScene();
    if (!scene || !delta || GuideDisplay::isLeading())
        return;
    // A new tip replaces one that is still in its first stage. The rolling number has no such tag
    // and runs to its end.
    scene->removeChildByTag(tipTag);
    Ref<Node> tip = belowNotices(*scene, tipTag);
    float pause = 0;
    if (!labelKey.empty()) {
        auto caption = Label::create(Global::translate(labelKey), "Helvetica", 36, { 600, 0 });
        // With a wait of 1 second the caption appears at 1, swells from 1.5 to 1.82 and stands
        // until 2.32, when the number follows. Without a caption the pauses are 0 and the number
        // comes at 1.32.
        caption->runAction(sequence(hide(), delay(wait), show()));
        tip->addChild(caption);
        pause = 0.5f;
    }
    tip->runAction(sequence(delay(wait + pause), swell(), delay(pause),
        call([delta](Node*) { showTheBattlePowerTipWithDeltaPower_AnimDura(delta); }), removeSelf()));
}

void PowerTip::showTheBattlePowerTipWithDeltaPower_AnimDura(int delta)
{
    Scene* scene = Director::instance().getRunningScene();
    if (!scene)
        return;
    Ref<Node> tip = belowNotices(*scene);
    auto flag = Sprite::create(Global::translate("fightpower_flag_name.png"));
    int amount = std::abs(delta);
    std::string text = (delta < 0 ? "-" : "+") + std::to_string(amount);
    // Made with the final text, so that the width measured below is that of the finished number.
    auto number = MyNumberLabel::create(text, "battlePowerFont.png", 43, 51, '0');
    Size flagSize = flag->getContentSize();
    Size numberSize = number->getContentSize();
    // Centres the picture and the number as one row. With widths of 100 and 60 the row starts at
    // -80, the picture's centre is at -30 and the number runs from 20 to 80.
    float start = -std::floor((flagSize.width + numberSize.width) / 2);
    flag->setPosition(start + flagSize.width / 2, 0);
    number->setAnchorPoint(0, 0.5f); // the number grows to the right
    number->setPosition(start + flagSize.width, 0);
    tip->addChild(flag);
    tip->addChild(number, 1);
    number->beginShowAnimWithStartNumber_EndNumber_Duration_Sign(1, amount, rollTime, delta < 0 ? '-' : '+', 0.02f);
    // Waits for as long as the number rolls, so that it swells with its final value, and is gone
    // after 1.62 seconds.
    tip->runAction(sequence(delay(rollTime), swell(), delay(0.5f), removeSelf()));
}
