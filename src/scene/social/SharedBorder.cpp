/*
 * Lets the player edit the invitation text and passes the result to the receiver given at
 * creation. Sending doesn't close the screen by itself: change does so when Shared reports
 * eventShared, so until then the text stays and can be sent again.
 */
#include "scene/social/SharedBorder.h"

#include "game/core/Global.h"
#include "game/login/Shared.h"
#include "game/social/Invitation.h"

using namespace engine;

namespace {
enum Part { Title = 1, SendCaption, CancelCaption, TextPlace }; // nodes of sharedBorder.ccbi
}

bool SharedBorder::init(Receiver receiver)
{
    constexpr int longestText = 300;
    m_receiver = std::move(receiver);
    if (!FormScreen::init("sharedBorder.ccbi"))
        return false;
    setText({ Title }, Global::translate("sharedBorderTitle"));
    setText({ SendCaption }, Global::translate("shareditem"));
    setText({ CancelCaption }, Global::translate("sharedcancel"));
    Node* place = root().getChildByTag(TextPlace);
    Size size = place->getContentSize();
    m_text = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::multiLine, nullptr, "Helvetica", 28);
    m_text->setMaxNum(longestText);
    m_text->setInputText(Invitation::text());
    place->addChild(m_text);
    return true;
}

MenuItem::Handler SharedBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The text is read at the moment of the tap, so the receiver gets the player's edits and not
    // the text that init put in.
    return handlerNamed(
        name, { { "close", { this, &SharedBorder::close } }, { "send", [this](Object*) { m_receiver(m_text->getInputText()); } } });
}

void SharedBorder::change(Object*, int code)
{
    if (code == ::Shared::eventShared)
        close();
}
