#include "scene/shop/DailyDiscount.h"

#include "client/ClientHelpers.h"
#include "decor/CCBlockMenu.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "kit/str_kit.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {
}

bool DailyDiscount::init()
{
    if (!GameScreen::init())
        return false;
    constexpr float footerHeight = 18;
    constexpr float headHeight = 206;
    addChild(CCBlockMenu::create(), -100);
    m_root = LayoutReader::read("dailyDiscount.ccbi", this).root;
    addChild(m_root);
    m_root->getChildByTag<Label>(1)->setString(Global::translate("dailyDiscount"));
    m_root->getChildByTag<Label>(3)->setString(Global::translate("dailyDiscount_description_1"));
    m_list = BuildScrollView::create({ 606, getContentSize().height - headHeight - footerHeight }, items(), this, 6);
    m_list->setPosition(17, footerHeight);
    m_root->addChild(m_list);
    showTime();
    schedule(&DailyDiscount::showTime, 1);
    return true;
}

ListItems DailyDiscount::items()
{
    ListItems items;
    for (const Ref<Prop>& prop : Global::player->getDailyDiscountPropList())
        items.push_back(make<PropEntry>(PropEntry::Daily, prop->getSid()));
    return items;
}

void DailyDiscount::showTime()
{
    int left = Global::player->getDailyDiscountTime() - client::currentTimeSeconds();
    if (left < 1)
        return close();
    m_root->getChildByTag<Label>(8)->setString(Global::translate("costTime1", str_kit::getTimeString(left)));
}

MenuItem::Handler DailyDiscount::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &DailyDiscount::close } } });
}

void DailyDiscount::change(Object*, int code)
{
    if (code == PlayerPushes::eventDailyDiscounts || code == LoginHandle::eventPlayerReplaced)
        m_list->reset(items(), this);
}
