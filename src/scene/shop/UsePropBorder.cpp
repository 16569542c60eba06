/*
 * Lists the props that bring one resource and keeps the list in step with what the player owns.
 * The sids come from the translations through sidsOf; offer asks first and then opens the screen
 * by its class name. init stores the sids and builds the list from items, and change builds its
 * rows anew after events of the bag, the sale or the player.
 */
#include "scene/shop/UsePropBorder.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "kit/str_kit.h"
#include "parser/XmlContext.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {
enum Part { Title = 1, ListPlace }; // nodes of usePropBorder.ccbi
Delegating<UsePropBorder> usePropBorder("UsePropBorder");
} // namespace

// For "metal" the key is "metal_propSidArray"; its text is a list of sids split at commas.
std::vector<int> UsePropBorder::sidsOf(const std::string& resource)
{
    std::vector<int> sids;
    str_kit::setIntArrayContent(sids, Global::translate(resource + "_propSidArray"), ",");
    return sids;
}

void UsePropBorder::offer(const std::string& reason, const std::string& resource)
{
    // Holds a copy of the name, because the button is pressed after offer has returned.
    auto getMore = [resource](Object*) {
        auto which = make<String>(resource);
        openScreen("UsePropBorder", which.get());
    };
    PromptDialogLayer::ask(reason, "resource_more", getMore);
}

void UsePropBorder::open(Object* resource)
{
    // Nothing opens while the running scene has a child with this tag, so a second call adds no
    // second screen.
    if (Director::instance().getRunningScene()->getChildByTag(tag) || !init(sidsOf(textOf(resource))))
        return;
    setTag(tag);
    show(zOnTop(), Motion::Zoom);
}

bool UsePropBorder::init(const std::vector<int>& sids)
{
    if (!FormScreen::init("usePropBorder.ccbi"))
        return false;
    // Both lists of sids have to be filled before items is called for the scroll view below.
    m_sids = sids;
    auto rules = make<XmlContext>();
    rules->parse("config/islandState.xml");
    if (const std::string* list = rules->getText("islandShowState2"))
        str_kit::setIntArrayContent(m_onlyOwned, *list, ",");
    setText({ Title }, Global::translate("alliance_challenge_use_prop_title"));
    Node* place = root().getChildByTag(ListPlace);
    m_list = BuildScrollView::create(place->getContentSize(), items(), this, 6);
    place->addChild(m_list);
    return true;
}

ListItems UsePropBorder::items() const
{
    ListItems items;
    // A sid in m_onlyOwned needs a count above 0; other sids are listed even at 0, so that they
    // can be bought.
    for (int sid : m_sids)
        if (!std::ranges::count(m_onlyOwned, sid) || Global::player->getPropNum(sid) > 0)
            items.push_back(make<PropEntry>(PropEntry::Supply, sid));
    return items;
}

void UsePropBorder::onExit()
{
    FormScreen::onExit();
    fire(eventClosed);
}

void UsePropBorder::change(Object*, int code)
{
    if (code == PlayerPushes::eventBag || code == PlayerPushes::eventSale || code == LoginHandle::eventPlayerReplaced)
        m_list->reset(items(), this);
}
