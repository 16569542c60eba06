/*
 * Shows the figures, banner and notice of the player's own alliance on top of a layout file, with
 * a menu of further screens. init() reads the layout first, since the other methods find their
 * labels in it by tag, and then fills it through show(), showBanner() and showNotice(). The same
 * three methods run again when change() or changeO() reports an event, so each of them reads the
 * alliance anew and does nothing if there is none.
 */
#include "scene/alliance/AllianceInfoPage.h"

#include "common/AllianceLimits.h"
#include "decor/BalancedLines.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/Menu.h"
#include "game/alliance/Alliance.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "scene/alliance/AllianceMenu.h"
#include "scene/alliance/AllianceSettingScene.h"
#include "scene/alliance/BannerNode.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of alliance_firstpage_node.ccbi
enum Part { OfficerMenu = 8, Name = 11, Leader, Exp, Level, Members, Rank, Power = 23, Banner = 30, ExpBar, Notice = 33, Menu_ };
constexpr Size bannerSize { 144, 144 };
constexpr float barLength = 244;

} // namespace

bool AllianceInfoPage::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("alliance_firstpage_node.ccbi", this).root;
    addChild(m_root);
    m_exp = ProgressBar::createWithSpriteFrameName("04.png");
    m_exp->setPosition(m_root->getChildByTag(ExpBar)->getPosition());
    // Stretches the bar to barLength whatever the picture's width: one 122 wide would be scaled by
    // 2.
    m_exp->setScaleX(barLength / m_exp->getContentSize().width);
    m_root->addChild(m_exp, 1);

    Node* place = m_root->getChildByTag(Notice);
    Size size = place->getContentSize();
    m_notice = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::multiLine, nullptr, "Helvetica", 24, false);
    // The box serves only for reading, but can be dragged so that a long notice can be scrolled.
    m_notice->setIsEdit(false);
    m_notice->setIsDragble(true);
    m_notice->setAnchorPoint(0, 0);
    place->addChild(m_notice);

    m_root->getChildByTag(Menu_)->addChild(AllianceMenu::create());
    show();
    showBanner();
    showNotice();
    auto area = MenuItem::create([this](Object*) { chooseBanner(); });
    area->setContentSize(bannerSize.width, 200);
    area->setPosition(0, 36); // covers the banner's cloth and beam
    // The menu has no tag, so showBanner(), which removes the child tagged Banner, leaves this
    // touch area in place.
    auto menu = Menu::createWithItem(area);
    m_root->getChildByTag(Banner)->addChild(menu);
    return true;
}

MenuItem::Handler AllianceInfoPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "openSetting", [](Object*) { AllianceSettingScene::create()->show(); } },
            { "allianceEmail", [](Object*) { openScreen("WriteAllianceEmailBorder"); } } });
}

void AllianceInfoPage::show()
{
    constexpr float roomForName = 268, roomForLeader = 300;
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    setLabel(*m_root, Name, alliance->getName());
    fit(*m_root->getChildByTag<Label>(Name), roomForName);
    setLabel(*m_root, Leader, alliance->getLeaderName());
    fit(*m_root->getChildByTag<Label>(Leader), roomForLeader);
    setLabel(*m_root, Level, std::to_string(alliance->getLevel()));
    const bool isHighest = alliance->getLevel() >= AllianceLimits::highestLevel;
    int needed = alliance->getExpRequire();
    setLabel(*m_root, Exp, isHighest ? Global::translate("MaxLevel") : std::to_string(alliance->getExp()) + "/" + std::to_string(needed));
    // 150 of 600 points give 25 percent. The max keeps a need of 0 from dividing by zero, and the
    // min stops the bar at 100 when the points exceed the need.
    m_exp->setPercentage(
        isHighest ? 100 : std::min(100.f * static_cast<float>(alliance->getExp()) / static_cast<float>(std::max(needed, 1)), 100.f));
    setLabel(*m_root, Members, std::to_string(alliance->getMemberArray().size()) + "/" + std::to_string(alliance->getMemberCount()));
    // Rank 0 means that there is no rank to show yet, so a text takes its place.
    setLabel(*m_root, Rank, alliance->getRank() ? std::to_string(alliance->getRank()) : Global::translate("null_data"));
    setLabel(*m_root, Power, str_kit::getNumString(alliance->getPower()));
    // Only members above the ordinary rank see this menu. A change of office reaches this line
    // through changeO().
    m_root->getChildByTag(OfficerMenu)->setVisible(alliance->getOwnMilitaryRank() != MemberInfo::Ordinary);
}

void AllianceInfoPage::showBanner()
{
    const Alliance* alliance = Alliance::own();
    if (!alliance)
        return;
    Node* place = m_root->getChildByTag(Banner);
    // The banner carries the same tag as its place, one level further down. The old one must go
    // first, or banners would pile up with each change.
    if (Node* old = place->getChildByTag(Banner))
        old->removeFromParent();
    place->addChild(createAllianceBanner(alliance->getBanner(), bannerSize), 0, Banner);
}

void AllianceInfoPage::showNotice()
{
    const Alliance* alliance = Alliance::own();
    // An unchanged notice is left alone, because setting it again would also reset the scroll
    // position of a player who is reading.
    if (!alliance || (m_notice->getInputText() == alliance->getNotice()))
        return;
    m_notice->clearInput();
    m_notice->setInputText(alliance->getNotice());
    m_notice->setContentOffset(m_notice->getMinContainerOffset());
}

void AllianceInfoPage::chooseBanner()
{
    const Alliance* alliance = Alliance::own();
    // The touch area is there for everybody, so the rank is checked at the touch; an ordinary
    // member gets a toast instead of the screen.
    if (alliance && alliance->getOwnMilitaryRank() != MemberInfo::Ordinary)
        openScreen("AllianceBannerScene");
    else
        toast("member_limit");
}

void AllianceInfoPage::change(Object*, int code)
{
    // The cases fall through from the widest change to the narrowest: a replaced player renews
    // banner, notice and figures, new texts renew notice and figures, and the rest renew the
    // figures alone. A new banner touches nothing else.
    switch (code) {
    case LoginHandle::eventPlayerReplaced:
        showBanner();
        [[fallthrough]];
    case Alliance::eventTexts:
        showNotice();
        [[fallthrough]];
    case Alliance::eventRank:
    case Alliance::eventExp:
    case Alliance::eventLevel:
    case Alliance::eventMemberAdded:
    case Alliance::eventMemberRemoved:
    case Alliance::eventMemberRenamed:
    case Alliance::eventMemberOnline: // also fired when a member's power has changed
        return show();
    case Alliance::eventBanner:
        return showBanner();
    }
}

void AllianceInfoPage::changeO(Object*, int code, Object*)
{
    // A member's new office arrives here and not in change(). It may be the player's own, which
    // decides whether the officers' menu shows.
    if (code == Alliance::eventOffice)
        show();
}
