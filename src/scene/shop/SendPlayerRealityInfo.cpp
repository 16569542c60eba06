#include "scene/shop/SendPlayerRealityInfo.h"

#include "classLoad/ClassLoader.h"
#include "decor/TypedName.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"
#include "scene/OnTop.h"

using namespace engine;

namespace {
Delegating<SendPlayerRealityInfo> sendPlayerRealityInfo("SendPlayerRealityInfo");
}

void SendPlayerRealityInfo::open(Object* sid)
{
    auto* which = as<Integer>(sid);
    if (!which || !init("collect_player_info_content.ccbi"))
        return;
    m_sid = which->value;
    setText({ 1 }, Global::translate("collect_player_info_title"));
    setText({ 2 }, Global::translate("collect_player_info_name"));
    setText({ 3 }, Global::translate("collect_player_info_tel"));
    setText({ 4 }, Global::translate("collect_player_info_addr"));
    setText({ 5 }, Global::translate("confirm"));
    m_name = addBox({ 12 }, 10, false);
    m_phone = addBox({ 13 }, 11, false);
    m_phone->setInputMode(TextInputBox::InputMode::Number);
    m_address = addBoxTo(*root().getChildByTag(14), 100, TextInputBox::multiLine);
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
    const char* missing = name.empty() ? "must_has_been_name"
        : phone.empty()                ? "must_has_been_tel"
        : !hasTyped(*m_address)        ? "must_has_been_addr"
                                       : nullptr;
    if (missing)
        return showDialog(missing);
    make<PropHandler>(m_sid)->sendPlayerInfo(name, phone, address);
    close();
}
