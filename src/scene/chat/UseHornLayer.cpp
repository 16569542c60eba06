/*
 * Lets the player write a text for a horn and sends it, paid with a horn from his bag or, if he
 * has none, with gems. open() accepts only a kind that HornHandler knows, and the other methods
 * rely on that kind. Sending locks the button until an event reports the outcome: success closes
 * the layer, failure unlocks it.
 */
#include "scene/chat/UseHornLayer.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/TypedName.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/draw/Sprite.h"
#include "game/chat/HornHandler.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/mail/MailRules.h"
#include "game/main/PlayerPushes.h"
#include "kit/OneLine.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "ui/PlaceBehind.h"

using namespace engine;

namespace {

Delegating<UseHornLayer> useHornLayer("UseHornLayer");

enum Part { Picture = 2, Title, Buttons, CountCaption, Count, TextPlace, SendCaption, Hint }; // nodes of useHornNode.ccbi
constexpr int sendItem = 2;
// The kind is the index; kinds begin at 1, so the first entry is a filler.
constexpr const char* titles[] { "", "big_horn", "love_horn", "festivity_horn", "birthday_horn" };

// Dereferences the sample without a check, so the kind must have passed the test in open().
const Prop& horn(int kind) { return *PropFactory::instance()->getSample<Prop>(HornHandler::sidOf(kind)); }

} // namespace

void UseHornLayer::open(Object* kind)
{
    const auto* number = as<Integer>(kind);
    if (number && HornHandler::sidOf(number->value) && init(number->value))
        show(zOnTop());
}

bool UseHornLayer::init(int kind)
{
    if (!PopupScreen::init("useHornNode.ccbi"))
        return false;
    m_kind = kind;
    setText(Title, Global::translate(titles[kind]));
    setText(Hint, Global::translate("horn_inpu_prompt"));
    part<Sprite>({ Picture })->setSpriteFrame(horn(kind).getIcon());
    Node* place = part({ TextPlace });
    Size size = place->getContentSize();
    m_text = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::multiLine, nullptr, "Helvetica", 26, true, 0);
    m_text->setMaxNum(UseHornLayerRules::hornLimitNum);
    m_text->setInputDelegate(this);
    place->addChild(m_text);
    setSending(false);
    showCount();
    return true;
}

MenuItem::Handler UseHornLayer::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &UseHornLayer::close } }, { "sendHornMessage", { this, &UseHornLayer::sendHornMessage } } });
}

// With 3 horns the caption is followed by "3"; with none it names the price in gems and the number
// stays empty. The number is placed last, as its position depends on the caption's new text.
void UseHornLayer::showCount()
{
    int count = Global::player->getPropNum(HornHandler::sidOf(m_kind));
    setText(CountCaption, count > 0 ? Global::translate("num of horn") : Global::translate("horn_price", horn(m_kind).getGemCost()));
    setText(Count, count > 0 ? std::to_string(count) : "");
    placeBehind(*part({ Count }), *part({ CountCaption }), 10);
}

void UseHornLayer::showHint() { setShown({ Hint }, m_text->getInputText().empty()); }

void UseHornLayer::setSending(bool isSending)
{
    part<MenuItem>({ Buttons, sendItem })->setEnabled(!isSending);
    setText(SendCaption, Global::translate(isSending ? "horn_sending" : "horn_send"));
}

void UseHornLayer::sendHornMessage()
{
    constexpr int secondsBetween = 5;
    if (!hasTyped(*m_text))
        return toast("null_message_prompt");
    // A text sent at second 100 blocks further ones up to second 104, even if a failure has
    // unlocked the button meanwhile.
    if (client::currentTimeSeconds() < m_sentAt + secondsBetween)
        return;
    if (Global::player->getPropNum(HornHandler::sidOf(m_kind)) > 0)
        return buyAndSendHorn();
    // The question may outlast the layer, so the callback holds a reference to it. The text is
    // read when the player agrees.
    SpeedUp::askForGems(horn(m_kind).getGemCost(), "use_gem_to_send_horn", "confirm", SpeedUp::Horns,
        [chat = Ref<UseHornLayer>(this)] { chat->buyAndSendHorn(); });
}

// If the player has no horn, the server takes gems.
void UseHornLayer::buyAndSendHorn()
{
    m_sentAt = client::currentTimeSeconds();
    setSending(true);
    make<HornHandler>()->sound(m_kind, onOneLine(m_text->getInputText()));
}

void UseHornLayer::change(Object*, int code)
{
    if (code == HornHandler::eventSounded)
        close();
    else if (code == HornHandler::eventFailed)
        setSending(false);
    else if (code == PlayerPushes::eventBag || code == LoginHandle::eventPlayerReplaced)
        showCount();
}
