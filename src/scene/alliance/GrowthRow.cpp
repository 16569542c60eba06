/*
 * Draws one DonationTarget as a row with name, state, bar and donate button. init does what stays
 * the same: layout, picture and handlers. show does what can change, and is handed to keepFresh,
 * so it asks for a new DonationTarget each time it runs. Between two runs the row remembers just
 * whether its button is golden.
 */
#include "scene/alliance/GrowthRow.h"

#include "decor/BalancedLines.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/Alliance.h"
#include "scene/ShowTips.h"
#include "scene/alliance/DonateBorder.h"
#include "ui/KeepFresh.h"

using namespace engine;

namespace {

// Nodes of groupGrowItem.ccbi
enum Part { Buttons = 9, Name = 150, State = 152, DonateButton = 153, Picture = 154, Info = 155, Bar = 156 };
constexpr float pictureSize = 80;
constexpr float roomForName = 250;

} // namespace

bool GrowthRow::init(int sid)
{
    m_sid = sid;
    m_root = LayoutReader::read("groupGrowItem.ccbi").root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    m_bar = addBar(*m_root->getChildByTag(Bar));
    auto* picture = m_root->getChildByTag<Sprite>(Picture);
    picture->setSpriteFrame(DonationTarget::of(sid).picture);
    // Scales by the width of the frame set just before, so a picture 160 wide gets 0.5. The order
    // of the two lines matters.
    picture->setScale(pictureSize / picture->getContentSize().width);
    m_root->getChildByPath<MenuItem>({ Buttons, Info })->setHandler({ this, &GrowthRow::explain });
    m_root->getChildByPath<MenuItem>({ Buttons, DonateButton })->setHandler([sid](Object*) {
        // create can return null, and then a press opens nothing.
        if (auto border = DonateBorder::create(sid))
            border->show();
    });
    keepFresh(m_root, [this](Node&) { show(); });
    return true;
}

// Stretches the picture in width alone: one 20 wide in a place 300 wide gets a scale of 15, and
// its height stays.
Ref<ProgressBar> GrowthRow::addBar(Node& place)
{
    auto bar = ProgressBar::createWithSpriteFrameName("04.png");
    bar->setScale(place.getContentSize().width / bar->getContentSize().width, 1);
    bar->setPosition(place.getContentSize().width / 2, place.getContentSize().height / 2);
    place.addChild(bar);
    return bar;
}

void GrowthRow::explain(Object* sender)
{
    Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    // The tip is made at the press, so it gets the skill that the alliance has at that moment. It
    // has to hang on the button first, because createTips is given nothing but the button.
    static_cast<MenuItem*>(sender)->setUserObject(m_sid == 0
            ? TipItem::create("alliance_upgrade_tip.ccbi")
            : TipItem::create("alliance_skill_tip.ccbi", alliance->getAllianceSkill(m_sid)));
    ShowTips::createTips(sender);
}

void GrowthRow::show()
{
    if (!Alliance::own()) // the player has just lost his alliance, and the screen is closing
        return;
    DonationTarget target = DonationTarget::of(m_sid);
    auto* name = m_root->getChildByTag<Label>(Name);
    name->setString(target.name);
    // Fitted again after each new text, since the width needed depends on it.
    fit(*name, roomForName);
    auto* state = m_root->getChildByTag<Label>(State);
    state->setString(target.state);
    state->setColor(target.stateColor);
    fit(*state, roomForName);
    m_bar->setPercentage(target.percentage);
    showDonateButton(target.isOpen);
}

void GrowthRow::showDonateButton(bool isOpen)
{
    auto* button = m_root->getChildByPath<MenuItemSprite>({ Buttons, DonateButton });
    button->setEnabled(isOpen);
    // Needs an alliance, which show has checked before it calls this.
    bool isGolden = Alliance::own()->getDoubleDonation().isOn();
    // Stores the new value and compares the old one, so the pictures are replaced just when double
    // donation begins or ends. The field starts as false, so the layout's own pictures stay until
    // the first time it is on.
    if (std::exchange(m_isGolden, isGolden) == isGolden)
        return;
    button->setNormalImage(Sprite::createWithSpriteFrameName(isGolden ? "menu_golden.png" : "ty_46.png"));
    button->setSelectedImage(Sprite::createWithSpriteFrameName(isGolden ? "menu_golden_s.png" : "ty_47.png"));
}
