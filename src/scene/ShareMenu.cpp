/*
 * Opens the share menu above a button and sends the shared thing to the world, the alliance or a
 * friend. open() binds each choice to a function that returns whether the menu may close. The type
 * of the thing picks the request: mails and spy duels go through EmailHandler, everything else
 * through ShareHandler. A wait per kind limits sharing: mayShare() checks it and noteShared()
 * starts it.
 */
#include "scene/ShareMenu.h"

#include "decor/GraySprite.h"
#include "dialogs/Asker.h"
#include "dialogs/GlassPane.h"
#include "dialogs/ZOrder.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/mail/EmailHandler.h"
#include "game/spy/spyFightManager.h"
#include "scene/ShowTips.h"
#include "scene/social/ShareFriendReportBorder.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int buttonMenu = 1, firstButton = 1, firstCaption = 2; // nodes of share_report_node.ccbi

// Indexed by the kind, so a new kind needs its text at the matching place.
constexpr const char* waitTexts[] = { "", "share_achievement_tip", "share_equipment_tip", "share_ship_tip", "share_officer_tip",
    "share_fight_report_tip", "share_fight_report_tip" };

// Only exactly 0 seconds allow sharing. A positive rest is told to the player, a negative one
// refuses without a word.
bool mayShare(ShareMenu::Kind kind)
{
    int left = ShareHandler::secondsLeft(kind);
    if (left > 0)
        toast(waitTexts[kind], left);
    return left == 0;
}

void shareDuel(const spyFightManager& duel, bool withAlliance)
{
    std::string title = spyFightReportInfo::titleOf(duel.getReportType());
    if (withAlliance)
        make<EmailHandler>()->shareSpyAllianceFightReport(duel.getReportId(), title);
    else
        make<EmailHandler>()->shareSpyFightReport(duel.getReportId(), title);
}

// True means that the request was sent, not that it succeeded. On false the menu stays open, so
// that the player can choose again.
bool shareInChat(ShareMenu::Kind kind, const Ref<Object>& thing, bool withAlliance)
{
    if (!mayShare(kind))
        return false;
    // The wait starts before the request goes out, so a second tap meets it even while the answer
    // is pending.
    ShareHandler::noteShared(kind);
    if (auto* report = as<Email>(thing))
        make<EmailHandler>()->shareReport(*report, withAlliance);
    else if (auto* duel = as<spyFightManager>(thing))
        shareDuel(*duel, withAlliance);
    else if (withAlliance)
        make<ShareHandler>()->shareAlliance(*thing, kind);
    else
        make<ShareHandler>()->shareWorld(*thing, kind);
    return true;
}

// Called by the list of friends with the chosen name, perhaps long after the menu was opened. That
// is why the wait is checked again here for all but spy duels.
void shareWithFriend(ShareMenu::Kind kind, const Ref<Object>& thing, const std::string& name)
{
    // While the list of friends is open, the report of a spy duel can be shared with one after the other without a wait.
    if (auto* duel = as<spyFightManager>(thing)) {
        ShareHandler::noteShared(kind);
        return make<EmailHandler>()->shareSpyFriendFightReport(
            duel->getReportId(), spyFightReportInfo::titleOf(duel->getReportType()), name);
    }
    if (!mayShare(kind))
        return;
    // EmailHandler calls noteShared() when the friend has got the report.
    if (auto* report = as<Email>(thing))
        return make<EmailHandler>()->shareReportWithFriend(*report, name);
    // For other things, the wait starts with the request.
    ShareHandler::noteShared(kind);
    make<ShareHandler>()->shareFriend(*thing, kind, name);
}

} // namespace

void ShareMenu::open(MenuItem& button, Kind kind, const Ref<Object>& thing)
{
    if (MenuItem::isSecondTap || !mayShare(kind)) // the first of two quick taps has just closed the menu
        return;
    auto pane = GlassPane::createNextPane();
    Ref<Node> node = LayoutReader::read("share_report_node.ccbi").root;
    constexpr const char* captions[] = { "report_to_world", "report_to_alliance", "report_to_friend" };
    // The button can vanish while the menu is open, so it is held weakly and looked up only when
    // needed.
    Weak<MenuItem> opener(&button);
    // Used for the choices 0 to 2, which have the buttons 1 to 3 and the captions 2 to 4. The
    // handler belongs to a button inside the pane, so it refers to the pane weakly: a strong
    // reference would form a cycle and keep the pane alive.
    auto bind = [&](int choice, std::function<bool()> share) {
        setLabel(*node, firstCaption + choice, Global::translate(captions[choice]));
        auto* item = node->getChildByPath<MenuItemSprite>({ buttonMenu, firstButton + choice });
        item->setHandler([share = std::move(share), menu = Weak<GlassPane>(pane)](Object*) {
            if (share() && menu)
                menu->close();
        });
        return item;
    };
    // The copied reference keeps the shared thing alive as long as the handler.
    bind(0, [=] { return shareInChat(kind, thing, false); });
    auto* withAlliance = bind(1, [=] { return shareInChat(kind, thing, true); });
    withAlliance->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_56.png"));
    // Without an alliance the button stays in place but is disabled and shows the gray picture.
    withAlliance->setEnabled(Alliance::own() != nullptr);
    // Without friends to choose from, the menu stays open and the tip with the button is left
    // alone.
    bind(2, [=] {
        bool hasFriends = ShareFriendReportBorder::choose([=](const std::string& name) { shareWithFriend(kind, thing, name); });
        if (hasFriends)
            ShowTips::close(opener.get());
        return hasFriends;
    });
    // A point 10 above the middle of the button, in world coordinates.
    const Point place = button.toWorld({ button.getContentSize().width / 2, button.getContentSize().height / 2 + 10 });
    node->setAnchorPoint(0.5f, 0);
    // The anchor is at the bottom, so the limit keeps the top edge on the screen: with a pane of
    // 960 and a menu of 200, the bottom lies at 760 at most.
    node->setPosition(place.x, std::min(place.y, pane->getContentSize().height - node->getContentSize().height));
    pane->addChild(node);
    keepFresh(pane, [asker = Asker()](Node& menu) {
        if (!asker.isThere()) // the server can remove a report, which closes the screen below
            menu.removeFromParent();
    });
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
}
