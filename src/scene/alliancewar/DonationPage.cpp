/*
 * Lets the player donate material at a shown gem price, above a list of today's donors. `fill`
 * writes the amounts, the price and the button's state, and remembers for which donation that
 * price holds. `donate` compares this count with the current one before it sends anything, so
 * `fill` must set the count and the price together.
 */
#include "scene/alliancewar/DonationPage.h"

#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/AllianceWarHandler.h"
#include "game/shop/Cashier.h"
#include "scene/alliancewar/DonorList.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of alliance_material_donation.ccbi
enum Part { Material = 1, Points, Buttons, Caption, Gem, Price, State, Mark };
constexpr int donateButton = 1;

AllianceWarResource& resource() { return AllianceWar::instance().getResource(); }

} // namespace

bool DonationPage::init(Size size)
{
    constexpr float gap = 6;
    if (!GameScreen::init())
        return false;
    setContentSize(size);
    m_root = LayoutReader::read("alliance_material_donation.ccbi", this).root;
    // Centres the panel at the top, and the donors get the rest. In a page of 700 by 900, a panel
    // of 640 by 300 stands at x 30 and y 600, which leaves the list a height of 594 below the gap.
    m_root->setPosition((size.width - m_root->getContentSize().width) / 2, size.height - m_root->getContentSize().height);
    addChild(m_root);
    bobMark(m_root->getChildByTag(Mark));
    addChild(DonorList::create({ size.width, m_root->getPositionY() - gap }, AllianceWarResource::Day, false));
    keepFresh(m_root, [this](Node&) { fill(); });
    return true;
}

void DonationPage::fill()
{
    m_donateCount = resource().getDonateCount();
    const int price = resource().getGemCost();
    const bool isOver = m_donateCount >= AllianceWarResource::getDonateLimitCount();
    // A price of 0 means a free donation. The gem and the price share their room with the State
    // text, so exactly one of the two is visible: the price, or the words for "free" or "limit
    // reached".
    const bool hasPrice = !isOver && price > 0;
    setLabel(*m_root, Material, Global::translate("alliance_material_num", resource().getAllianceCollect()));
    setLabel(*m_root, Points, Global::translate("alliance_Person_Integral", resource().getPersonalIntegral()));
    setLabel(*m_root, Price, std::to_string(price));
    setLabel(*m_root, State, Global::translate(isOver ? "alliance_MaterialCollection_Limit" : "alliance_donate_free"));
    for (Part part : { Gem, Price })
        m_root->getChildByTag(part)->setVisible(hasPrice);
    m_root->getChildByTag(State)->setVisible(!hasPrice);
    m_root->getChildByTag(Mark)->setVisible(AllianceWar::instance().isDonationWaiting());
    m_root->getChildByPath<MenuItem>({ Buttons, donateButton })->setEnabled(!isOver);
}

MenuItem::Handler DonationPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "donate", [this](Object*) { donate(); } }, { "openDonationTip", [](Object*) {
                                                                                  createDescribeInfo("alliance_MaterialCollection_des",
                                                                                      "alliance_MaterialCollection_title");
                                                                              } } });
}

// Donates only at the price that the button shows. A second tap just shows the new price, since the next donation may cost gems.
void DonationPage::donate()
{
    // If the button got its price after 2 donations and the count is now 3, this tap only
    // refreshes the page. The player then sees the new price before he can agree to it.
    if (MenuItem::isSecondTap || m_donateCount != resource().getDonateCount())
        return fill();
    const int price = resource().getGemCost();
    // The price can be 0 here as well. When the cashier refuses, no request goes out and the page
    // stays as it is.
    if (!Cashier::maySpend(price))
        return;
    make<AllianceWarHandler>()->donateResource();
}
