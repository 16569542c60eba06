#include "scene/reward/SupportCenterScene.h"

#include "classLoad/ClassLoader.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/MainRequests.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/reward/DailyRewards.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<SupportCenterScene> supportCenterScene("SupportCenterScene");

constexpr int titleTag = 1;
constexpr float menuHeight = 122;
constexpr float margin = 17;
constexpr float foot = 12;
enum TabPart { Buttons = 1, Caption, Light, Mark }; // nodes of support_center_menu.ccbi

} // namespace

void SupportCenterScene::open(Object* start)
{
    if (!init())
        return;
    auto* wanted = as<Integer>(start);
    if (wanted && wanted->value == LottoPage)
        choose(RewardTab::Lotto);
    if (wanted && wanted->value == LoginPage)
        choose(RewardTab::Login);
    if (!wanted)
        chooseWhatWaits();
    slideIn();
}

// Shows the first page with something to take, since its tab may lie outside the menu, where its mark can't be seen.
void SupportCenterScene::chooseWhatWaits()
{
    auto waiting = std::ranges::find_if(m_order, [](RewardTab::Id tab) { return RewardTab::all[tab].waits(); });
    if (waiting != m_order.end())
        choose(*waiting);
}

bool SupportCenterScene::init()
{
    if (!SlidingScreen::init("support_center.ccbi"))
        return false;
    DailyRewardHandler::renewTasks(true);
    setLabel(*m_root, titleTag, Global::translate("support_center_title"));
    // The pages change without any event when a gift ends or a draw becomes free.
    keepFresh(Ref<Node>(this), [this](Node&) { flushMenuPosition(); });
    return true;
}

void SupportCenterScene::onExit()
{
    SlidingScreen::onExit();
    if (Global::player)
        fire(eventClosed);
}

void SupportCenterScene::change(Object*, int code)
{
    if (code == MainRequests::eventWorld)
        close();
    if (code != LoginHandle::eventPlayerReplaced)
        return;
    m_order.clear(); // after midnight, the tab of the day's login reward stands first again
    flushMenuPosition();
}

// The offered tabs, the most important first. The login reward's tab moves back once today's reward is taken.
std::vector<RewardTab::Id> SupportCenterScene::offered() const
{
    std::vector<RewardTab::Id> order { RewardTab::Recruit, RewardTab::Activation, RewardTab::Lotto, RewardTab::GrowthPlan,
        RewardTab::Energy, RewardTab::Comrades, RewardTab::GiftCode, RewardTab::Limited };
    order.insert(DailyRewards::hasLoginAward() ? order.begin() : order.end() - 1, RewardTab::Login);
    const bool isTyping = m_chosen == RewardTab::GiftCode; // the page of gift codes stays while the player may be typing there
    std::erase_if(
        order, [isTyping](RewardTab::Id tab) { return !RewardTab::all[tab].isOffered() && !(isTyping && tab == RewardTab::GiftCode); });
    return order;
}

// Shows the tabs. Their order only changes when a tab comes or goes, so that no tab moves under the player's finger.
void SupportCenterScene::flushMenuPosition()
{
    std::vector<RewardTab::Id> order = offered();
    if (!std::ranges::is_permutation(order, m_order)) {
        m_order = std::move(order);
        createScrollMenu();
    }
    if (!std::ranges::count(m_order, m_chosen))
        choose(m_order.front());
    else
        showTabs();
}

void SupportCenterScene::createScrollMenu()
{
    const Point offset = m_menu ? m_menu->getContentOffset() : Point {};
    if (m_menu)
        m_menu->removeFromParent();
    m_tabs.clear();
    auto row = Node::create();
    float x = 0;
    for (RewardTab::Id tab : m_order) {
        Ref<Node> node = LayoutReader::read("support_center_menu.ccbi").root;
        node->setPosition(x, 0);
        x += node->getContentSize().width;
        auto* button = node->getChildByPath<MenuItemSprite>({ Buttons, 1 });
        button->setNormalImage(Sprite::createWithSpriteFrameName(RewardTab::all[tab].picture));
        button->setSelectedImage(Sprite::createWithSpriteFrameName(RewardTab::all[tab].picture));
        button->setHandler([this, tab](Object*) { choose(tab); });
        setLabel(*node, Caption, Global::translate(RewardTab::all[tab].caption));
        row->addChild(node);
        m_tabs[tab] = node;
    }
    const float width = getContentSize().width;
    row->setContentSize(std::max(x, width), menuHeight);
    m_menu = ScrollView::create({ width, menuHeight }, row);
    m_menu->setDirection(ScrollDirection::Horizontal);
    m_menu->setPosition(0, getContentSize().height - screenTitleHeight - menuHeight);
    m_menu->setContentOffset({ std::clamp(offset.x, width - row->getContentSize().width, 0.f), 0 });
    m_menu->registerMenuRecursively(row.get());
    m_root->addChild(m_menu);
}

void SupportCenterScene::choose(RewardTab::Id tab)
{
    m_chosen = tab;
    if (!m_pages[tab]) {
        const Size size = getContentSize();
        m_pages[tab] = RewardTab::all[tab].makePage({ size.width - 2 * margin, size.height - screenTitleHeight - menuHeight - foot });
        m_pages[tab]->setPosition(margin, foot);
        m_root->addChild(m_pages[tab]);
    }
    for (const auto& [id, page] : m_pages)
        page->setVisible(id == tab);
    showTabs();
    showWhole(tab);
}

// Scrolls the menu until the whole tab can be seen.
void SupportCenterScene::showWhole(RewardTab::Id tab)
{
    if (!m_tabs.contains(tab))
        return;
    const float left = m_tabs[tab]->getPositionX();
    const float right = left + m_tabs[tab]->getContentSize().width;
    const float offset = m_menu->getContentOffset().x;
    m_menu->setContentOffset({ std::clamp(offset, -left, getContentSize().width - right), 0 });
}

void SupportCenterScene::showTabs()
{
    constexpr float large = 1.12f;
    for (const auto& [id, tab] : m_tabs) {
        const bool isChosen = id == m_chosen;
        auto* button = tab->getChildByPath<MenuItem>({ Buttons, 1 });
        button->setEnabled(!isChosen);
        button->setScale(isChosen ? large : 1);
        tab->getChildByTag(Light)->setVisible(isChosen);
        tab->getChildByTag<Label>(Caption)->setColor(isChosen ? Color3 { 255, 224, 138 } : Color3 { 188, 214, 230 });
        Node* mark = tab->getChildByTag(Mark);
        mark->setVisible(RewardTab::all[id].waits());
        bobMark(mark);
    }
}
