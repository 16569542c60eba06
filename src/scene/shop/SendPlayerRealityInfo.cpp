/*
 * Shows a form with boxes for a name, a phone number and an address, and passes what was typed to
 * PropHandler together with the sid it was opened with. open keeps that sid and builds the
 * captions and boxes before the form shows. The send button leads to sendInfoToServer, which sends
 * and closes only when all three boxes are filled.
 */
#include "scene/shop/SendPlayerRealityInfo.h"

#include "classLoad/ClassLoader.h"
#include "decor/TypedName.h"
#include "dialogs/OnTop.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"

using namespace engine;

namespace {

// Nodes of collect_player_info_content.ccbi
enum Part { Title = 1, NameCaption, PhoneCaption, AddressCaption, SendCaption, NameBox = 12, PhoneBox, AddressBox };

Delegating<SendPlayerRealityInfo> sendPlayerRealityInfo("SendPlayerRealityInfo");

} // namespace

void SendPlayerRealityInfo::open(Object* sid)
{
    auto* which = as<Integer>(sid);
    // Without an Integer there is no sid to send for, so nothing is built or shown.
    if (!which || !init("collect_player_info_content.ccbi"))
        return;
    m_sid = which->value;
    setText({ Title }, Global::translate("collect_player_info_title"));
    setText({ NameCaption }, Global::translate("collect_player_info_name"));
    setText({ PhoneCaption }, Global::translate("collect_player_info_tel"));
    setText({ AddressCaption }, Global::translate("collect_player_info_addr"));
    setText({ SendCaption }, Global::translate("confirm"));
    m_name = addBox({ NameBox }, 10, false);
    m_phone = addBox({ PhoneBox }, 11, false);
    m_phone->setInputMode(TextInputBox::InputMode::Number);
    m_address = addBoxTo(*root().getChildByTag(AddressBox), 100, TextInputBox::multiLine);
    show(zOnTop(), Motion::Zoom);
}

MenuItem::Handler SendPlayerRealityInfo::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &SendPlayerRealityInfo::close } }, { "send", { this, &SendPlayerRealityInfo::sendInfoToServer } } });
}

void SendPlayerRealityInfo::sendInfoToServer()
{
    std::string name = typedName(*m_name);
    std::string phone = m_phone->getInputText();
    std::string address = m_address->getInputText();
    // The first gap in the order name, phone, address picks the message: with only the address
    // typed, the player is asked for the name.
    const char* missing = name.empty() ? "must_has_been_name"
        : phone.empty()                ? "must_has_been_tel"
        : !hasTyped(*m_address)        ? "must_has_been_addr"
                                       : nullptr;
    // Returning here keeps the form open, with its text, for another try.
    if (missing)
        return showDialog(missing);
    make<PropHandler>(m_sid)->sendPlayerInfo(name, phone, address);
    close();
}
