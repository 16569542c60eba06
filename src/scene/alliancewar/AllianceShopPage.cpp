/*
 * Shows the player's points above a list of goods that these points buy. show is the single way to
 * fill the page, used by init and by change, and it hands the goods to the list, which has
 * createInfoNode build the rows. A tap on a row's button sends a request; the page itself changes
 * nothing then and waits for an event to draw the new state.
 */
#include "scene/alliancewar/AllianceShopPage.h"

#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/AllianceWarHandler.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

constexpr int ownPoints = 1; // tag of alliance_shop_head.ccbi

AllianceWarResource& resource() { return AllianceWar::instance().getResource(); }

// The shop's goods, without those for which the game has no name
AllianceWarResource::Shop knownGoods()
{
    AllianceWarResource::Shop goods;
    // A good without a name is left out of the list, so createInfoNode, which looks the name up
    // again, does not have to deal with an empty one.
    for (const auto& good : resource().getAllianceShopPropArray())
        if (!RewardLook::ofSid(good->getPropSid()).name.empty())
            goods.push_back(good);
    return goods;
}

} // namespace

bool AllianceShopPage::init(Size size)
{
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_head = LayoutReader::read("alliance_shop_head.ccbi").root;
    m_head->setPosition((size.width - listWidth) / 2, size.height - m_head->getContentSize().height);
    addChild(m_head);
    // The head's y is also the height of the list, which fills the space from 0 up to the head;
    // the head must therefore be placed first.
    m_list = BuildScrollView::create({ listWidth, m_head->getPositionY() }, {}, this, 6);
    m_list->setPosition(m_head->getPositionX(), 0);
    addChild(m_list);
    show();
    return true;
}

void AllianceShopPage::show()
{
    setLabel(*m_head, ownPoints, Global::translate("alliance_Person_Integral", resource().getPersonalIntegral()));
    // Rows are built anew together with the points, because the colour of a price depends on how
    // many points the player has.
    m_list->reset(knownGoods(), this);
}

Ref<Node> AllianceShopPage::createInfoNode(Object* item)
{
    enum Part { Picture = 1, Name, Description, Price, Buttons, Count }; // nodes of alliance_shop_good.ccbi
    constexpr float pictureWidth = 92;
    auto* good = as<AllianceProp>(item);
    const RewardLook look = RewardLook::ofSid(good->getPropSid());
    // With a limit of 3, the third exchange makes 3 >= 3 true and ends the offer; a limit of 0
    // means that it is over from the start.
    const bool isOver = good->getExchangeCount() >= good->getExchangeLimitCount();
    const bool isTooDear = good->getCostIntegral() > resource().getPersonalIntegral();
    Ref<Node> row = LayoutReader::read("alliance_shop_good.ccbi").root;
    auto label = [&row](Part part) { return row->getChildByTag<Label>(part); };
    look.picture({ row->getChildByTag<Sprite>(Picture) }, pictureWidth);
    label(Name)->setString(look.name);
    label(Description)->setString(look.description);
    label(Price)->setString(Global::translate("alliance_shop_price", good->getCostIntegral()));
    label(Count)->setString(Global::translate("alliance_shop_exchangeCount", good->getExchangeCount(), good->getExchangeLimitCount()));
    // One label at most turns red. An exhausted limit goes before a high price, since more points
    // would not help there.
    if (isOver)
        label(Count)->setColor(Global::globalRed);
    else if (isTooDear)
        label(Price)->setColor(Global::globalRed);
    auto* button = row->getChildByPath<MenuItem>({ Buttons, 1 });
    button->setEnabled(!isOver); // not disabled for lack of points: the server tells the player that he has too few
    // The handler keeps a copy of the sid and not the item, so it does not depend on how long the
    // good lives.
    button->setHandler([sid = good->getPropSid()](Object*) { make<AllianceWarHandler>()->exChangeProp(sid); });
    return row;
}

void AllianceShopPage::change(Object*, int code)
{
    switch (code) {
    case AllianceWar::eventExchanged:
    case AllianceWar::eventPoints:
    case AllianceWar::eventShop:
    case LoginHandle::eventPlayerReplaced:
        show();
    }
}
