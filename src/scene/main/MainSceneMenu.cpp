// The menu at the bottom of the main screen, and everything else that can be tapped there.

#include "common/OpeningLevels.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/ScrollView.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/Alliance.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/guide/EquipmentManager.h"
#include "game/guide/GuideTarget.h"
#include "game/main/MainRequests.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/alliance/AllianceMembersPage.h"
#include "scene/alliance/AllianceMenu.h"
#include "scene/campaign/StoryScene.h"
#include "scene/chat/MessageNodeCreater.h"
#include "scene/fleet/DefenceFleetSetting.h"
#include "scene/mail/EmailScene.h"
#include "scene/main/HeadPanel.h"
#include "scene/main/MainScene.h"
#include "scene/port/IslandStateScene.h"
#include "scene/port/ProsperousScene.h"
#include "scene/settings/OptListScene.h"
#include "scene/shop/PropScene.h"
#include "scene/social/PlayerInfoScene.h"
#include "scene/social/SocialPage.h"
#include "scene/task/CombatGuideScene.h"
#include "ui/BobbingMark.h"
#include "ui/KeepFresh.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

// Builds the scrolling menu, ties the buttons of the layout documents to what they open, and keeps
// the marks that tell of something waiting. createMainScroll reads two menu pages, sets their
// captions, puts them side by side into one ScrollView and adds the arrows;
// onResolveCCBCCMenuItemSelector finds the handler for a button's name. Some marks are set by
// functions given to keepFresh, others when MainScene::change calls the methods below.
// createMainScroll must have run before those methods, as they look for the marks in m_menuPage.
// The mark for mail waits for an answer from the server.
constexpr Color3 captionColor { 147, 205, 221 };
// The part of the menu that is seen at once. The two pages together are wider and slide sideways
// behind it, while the content takes its height from here.
constexpr Size menuSize { 458, 105 };
// Nodes of mainUI.ccbi
constexpr int portrait = 2;
constexpr int menuHolder = 101;
// The same number as `portrait`, without a conflict: the two are looked up under different
// parents.
constexpr int chatArt = 2;
constexpr int chatItem = 18;

// Marks that something waits, in mainUI.ccbi (80, 81) and main_scene_menu1.ccbi
constexpr int allianceChatMark = 80;
constexpr int whisperMark = 81;
constexpr int fleetMark = 200;
constexpr int allianceMark = 201;
constexpr int mailMark = 202;
constexpr int campaignMark = 209;
// The same number as fleetMark, but on the other page. Looked up in m_menuPage, it would give the
// fleet's mark.
constexpr int friendsMark = 200; // node of main_scene_menu2.ccbi
constexpr int pageMenu = 1; // node of main_scene_menu1.ccbi and main_scene_menu2.ccbi

// Sent along with the request in checkMail and compared in action(), which knows the answer by it.
constexpr int actionCheckMail = 2003;

// `page` is an index into the array `pages` in createMainScroll, and `label` is a tag within that
// page. So { 1, 3, "mainOpt" } writes the translated text to node 3 of the second page.
constexpr struct {
    int page;
    int label;
    const char* text;
} captions[] = { { 0, 203, "mainCheckPoint" }, { 0, 204, "mainFleet" }, { 0, 205, "alliance_scene_alliance_name_title" },
    { 0, 206, "mainProp" }, { 0, 207, "mainEquipment" }, { 0, 208, "mainMail" }, { 1, 2, "mainRank" }, { 1, 3, "mainOpt" }, { 1, 4, "FAQ" },
    { 1, 5, "mainGifts" }, { 1, 6, "mainSocial" } };

// Buttons to which the little helper and the tutorial point
constexpr struct {
    // The button is found in two steps: node pageMenu of this page, then the button's number
    // within it.
    int page;
    int button;
    const char* name;
} guideTargets[]
    = { { 0, 1, "campaign" }, { 0, 2, "fleet" }, { 0, 3, "alliance" }, { 0, 4, "items" }, { 1, 1, "ranking" }, { 1, 5, "friends" } };

// What the buttons open, by the names that the layout documents use
const std::map<std::string, ScreenOpening> screens {
    { "clickButton", { .name = "GiftBagScene" } },
    { "clickButton1", { .make = createScreen<StoryScene>, .way = ScreenOpening::AtOnce, .place = ScreenOpening::OnScene, .zOrder = 0 } },
    { "clickButton2", { .make = DefenceFleetSetting::create<FleetSetting::FleetPage>, .tag = 30002 } },
    { "clickButton3", { .name = "AllianceScene" } },
    { "clickButton4", { .make = createScreen<PropScene>, .tag = 30004 } },
    { "clickButton5", { .make = createScreen<EmailScene>, .tag = 30005 } },
    { "clickButton6", { .name = "RankScene" } },
    { "clickButton7", { .make = createScreen<OptListScene>, .tag = 30007 } },
    { "clickButton8", { .name = "FAQScene" } },
    { "resClick", { .make = createScreen<IslandStateScene> } },
    { "showProsperousScene", { .make = createScreen<ProsperousScene>, .way = ScreenOpening::AtOnce } },
    { "showCombatGuideScene", { .make = createScreen<CombatGuideScene> } },
};

// Arrows that show on which sides the menu goes on.
class MenuArrows : public Node, public ScrollViewDelegate {
public:
    using Node::init;
    // Takes the arrows' places from the menu, so the menu must have its position and size before.
    // This overload would hide those of Node, hence the using line above it.
    bool init(ScrollView& menu)
    {
        constexpr float gap = 1;
        float y = menu.getPositionY() + 62; // as high as the buttons
        m_menu = &menu;
        m_arrows = Menu::create();
        addChild(m_arrows);
        // With the menu at x = 172, y = 10 and a width of 458, the left arrow stands at 171 and
        // the right one at 172 + 458 + 1 = 631, both at a height of 72.
        m_left = add({ menu.getPositionX() - gap, y }, -1);
        m_right = add({ menu.getPositionX() + menu.getViewSize().width + gap, y }, 1);
        menu.setDelegate(this);
        // Nothing has scrolled yet, so the first state of the arrows is set by calling the handler
        // directly.
        scrollViewDidScroll(&menu);
        return true;
    }
    void scrollViewDidScroll(Scroller* menu) override
    {
        // The offset is greatest at the beginning of the menu and shrinks as the content moves
        // left. If it runs from -400 to 0, then 0 shows only the right arrow, -200 both and -400
        // only the left one. The margin of 1 hides an arrow when the end is reached but for a
        // fraction of a point.
        float x = menu->getContentOffset().x;
        m_left->setVisible(x < menu->getMaxContainerOffset().x - 1);
        m_right->setVisible(x > menu->getMinContainerOffset().x + 1);
    }

private:
    Ref<Node> add(Point place, float side)
    {
        // `side` is 1 for the right arrow and -1 for the left. It decides the direction of the
        // jump, the mirroring and the swaying, so one picture serves both.
        auto arrow = MenuItemSprite::create(Sprite::createWithSpriteFrameName("hud_more.png"),
            Sprite::createWithSpriteFrameName("hud_more.png"), nullptr, [this, side](Object*) {
                constexpr float slideTime = 0.3f;
                // A tap goes all the way to that end of the menu, not just one button further. The
                // end at the right is the least offset.
                m_menu->setContentOffsetInDuration(side > 0 ? m_menu->getMinContainerOffset() : m_menu->getMaxContainerOffset(), slideTime);
            });
        arrow->setPosition(place);
        arrow->setScaleX(side);
        // Each arrow moves 3 points towards the menu, then back by the same distance, then rests.
        // As the two moves cancel out, it doesn't drift however long this repeats.
        arrow->runAction(repeatForever(sequence(moveBy(0.6f, { -3 * side, 0 }), moveBy(0.6f, { 3 * side, 0 }), delay(0.6f))));
        m_arrows->addChild(arrow);
        return arrow;
    }

    Weak<ScrollView> m_menu;
    Ref<Menu> m_arrows;
    Ref<Node> m_left;
    Ref<Node> m_right;
};

bool isAllianceWaiting()
{
    // The questions about waiting matters are asked only if the player has an alliance. Without
    // one, only an invitation can light the mark.
    return Global::player->getIsInvitedByAlliance()
        || (Alliance::own() && (AllianceMenu::isAnythingWaiting() || AllianceMembersPage::hasRequests()));
}

void openFriends(Object*)
{
    // Held by the Ref until openScreen returns, since only the pointer is passed.
    auto page = make<Integer>(PlayerInfoScene::Social);
    ::openScreen("PlayerInfoScene", page.get());
}

// Separate from the constant of the same name in MainSceneEvents.cpp: both have the tag 30009, but
// this one leaves `place` at its default.
constexpr ScreenOpening playerInfo { .make = createScreen<PlayerInfoScene>, .tag = 30009 };

} // namespace

MenuItem::Handler MainScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names of `screens` are tried one by one before the methods below. The handler keeps a
    // pointer to the entry, which stays valid because the map is constant and lasts as long as the
    // program.
    for (const auto& [button, opening] : screens)
        if (auto handler = handlerNamed(name, { { button, [this, opened = &opening](Object*) { openScreen(*opened); } } }))
            return handler;
    // "openBuildings" goes through change() with the event's code, so its screen is described only
    // once, in the table of MainSceneEvents.cpp.
    return handlerNamed(name,
        { { "openPlayerInfo", [this](Object*) { openOnceASecond(playerInfo); } }, { "openPortPanel", { this, &MainScene::openPortPanel } },
            { "openIslandPanel", { this, &MainScene::openIslandPanel } }, { "openWorldPanel", { this, &MainScene::openWorldPanel } },
            { "clickButton10", { this, &MainScene::openEquipment } },
            { "openBuildings", [this](Object*) { change(nullptr, MainRequests::eventBuildings); } }, { "clickButton11", openFriends },
            { "showInfo", { this, &MainScene::showInfo } }, { "showVIP", { this, &MainScene::showVip } },
            { "showSystemTimesTips", { this, &MainScene::showSystemTimesTips } } });
}

void MainScene::createMainScroll()
{
    // The scene is passed along as the one that resolves the names of the buttons. The order
    // matters: the tables above count on menu1 being page 0 and menu2 page 1.
    Ref<Node> pages[] = { LayoutReader::read("main_scene_menu1.ccbi", this).root, LayoutReader::read("main_scene_menu2.ccbi", this).root };
    for (auto [page, tag, text] : captions) {
        auto* label = pages[page]->getChildByTag<Label>(tag);
        label->setString(Global::translate(text));
        label->setColor(captionColor);
    }
    // Kept because the marks for fleet and mail, which change later, are both on the first page.
    m_menuPage = pages[0];
    for (auto [page, button, name] : guideTargets)
        GuideTarget::name(name, *pages[page]->getChildByPath({ pageMenu, button }));
    GuideTarget::name("portrait", *part({ headPanel, HeadPanel::Buttons, portrait }));
    for (Node* mark :
        { pages[1]->getChildByTag(friendsMark), m_menuPage->getChildByTag(campaignMark), m_menuPage->getChildByTag(allianceMark),
            m_menuPage->getChildByTag(fleetMark), m_menuPage->getChildByTag(mailMark), part({ whisperMark }) })
        bobMark(mark);

    // These functions capture nothing and get the page as an argument, so they don't depend on the
    // scene. The marks for fleet and mail aren't set here, but by showFleetMark and action().
    keepFresh(pages[0], [](Node& page) {
        page.getChildByTag(campaignMark)->setVisible(StoryScene::findReward() != 0);
        page.getChildByTag(allianceMark)->setVisible(isAllianceWaiting());
    });
    keepFresh(pages[1], [](Node& page) { page.getChildByTag(friendsMark)->setVisible(SocialPage::isPowerWaiting()); });

    auto content = Node::create();
    float width = pages[0]->getContentSize().width;
    pages[0]->setPosition(5, 0);
    // The second page overlaps the first by 63 points. If the pages are 500 and 400 wide, it
    // starts at 442 and ends at 842, while the content below is 825 wide. Its last 17 points thus
    // lie outside the scrolled range; a change to one of these numbers needs a look at the others.
    pages[1]->setPosition(5 + width - 63, 0);
    content->addChild(pages[0], 0, 100);
    content->addChild(pages[1], 0, 101);
    content->setContentSize(width + pages[1]->getContentSize().width - 75, menuSize.height);
    m_menu = ScrollView::create(menuSize, content);
    m_menu->setDirection(ScrollDirection::Horizontal);
    m_menu->setPosition(172, 10);
    for (const Ref<Node>& page : pages)
        m_menu->registerMenuRecursively(page.get());
    part({ menuHolder })->addChild(m_menu);
    // The arrows share the menu's parent, so the coordinates they take from it fit, and they stay
    // in place while the content scrolls.
    part({ menuHolder })->addChild(createNode<MenuArrows>(*m_menu));

    // The Ref keeps the picture alive between its old parent and the button. Its position counted
    // from the old parent, so it is set back to zero.
    Ref<Node> art = part({ chatArt })->removeFromParent();
    art->setPosition(0, 0);
    m_root->getChildByPath<MenuItemSprite>({ viewMenu, chatItem })->setNormalImage(art);
    GuideTarget::name("chat", *part({ viewMenu, chatItem }));
    // Messages may have come before this screen was made, and no event will tell of them again.
    showChatMarks();
}

void MainScene::showInfo() { ::openScreen("MessageScene"); }

void MainScene::showChatLine(const Message& message)
{
    constexpr int line = 99;
    constexpr float room = 542;
    // Width in points: a text that is wider than `room` is shown smaller, and only one wider than this is cut.
    constexpr int longestText = 620;
    constexpr int fontSize = 22;
    auto shown = MessageNodeCreater::createSingleMessageNode(message, longestText, fontSize);
    const Size size = shown->getContentSize();
    const float scale = std::min(room / size.width, 1.f);
    Node* bar = part({ viewMenu, chatItem });
    shown->setScale(scale);
    // The content size doesn't change with the scale, so the height is multiplied by it to centre
    // the line as it is seen.
    shown->setPosition(12, (bar->getContentSize().height - size.height * scale) / 2);
    // The tag finds the former line, so that the bar holds one at a time.
    bar->removeChildByTag(line);
    bar->addChild(shown, 0, line);
}

// The marks also tell of what was said while the player was away.
void MainScene::showChatMarks()
{
    // Whispers come first: with 2 whispers and 5 lines of the alliance only the mark for whispers
    // is shown, and the other one appears once the whispers are read.
    const bool hasWhispers = Global::player->getChatSelfNum() > 0;
    setShown({ whisperMark }, hasWhispers);
    // the mark for whispers stands at the same place as that for the alliance's lines
    setShown({ allianceChatMark }, !hasWhispers && Global::player->getAllianceChatNum() > 0);
}

void MainScene::openEquipment()
{
    // Below this level the button stays in the menu, but a tap only explains what is lacking.
    if (Global::player->getLevel() < OpeningLevels::equipment)
        return PromptDialogLayer::create(Global::translate("dialog_title_prompt"), Global::translate("equip_level_limit"))->show();
    EquipmentManager::openWorkshop();
}

void MainScene::flushWarn()
{
    showFleetMark();
    checkMail();
}

void MainScene::showFleetMark()
{
    Island& island = *Global::player->getIsland();
    // One reason is enough: a damaged ship, or a fleet of the player's that is under way.
    m_menuPage->getChildByTag(fleetMark)->setVisible(
        !island.getDamageShipList().empty() || island.getCurrentActionFleetNum(Global::player.get()) != 0);
}

void MainScene::checkMail()
{
    // exchange sets the flag and returns its former value, so one request at most is on its way,
    // and further calls do nothing until the answer. The connection is tested first: otherwise the
    // flag would be set without a request, and no answer would come to clear it.
    if (Global::isConnected() && !std::exchange(m_isCheckingMail, true))
        askQuietly(ServerPort::mail, command(MailRequest::CheckForNew), actionCheckMail);
}

void MainScene::action(client::ActionEvent& event)
{
    if (event.actionId() != actionCheckMail)
        return;
    // Cleared before the reply is looked at, so that a failed check doesn't block the next one.
    // Without a reply the mark stays as it was.
    m_isCheckingMail = false;
    if (event.reply())
        m_menuPage->getChildByTag(mailMark)->setVisible(event.reply()->readBoolean());
}
