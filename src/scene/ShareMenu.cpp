#include "scene/ShareMenu.h"

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/ClosedDoor.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/mail/EmailHandler.h"
#include "sample/role/FriendInfo.h"
#include "sample/role/Player.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

constexpr int menuTag = 1000;
constexpr int zOrder = 99999;

std::map<ShareMenu::Kind, int>& lastTimes()
{
    static auto* times = new std::map<ShareMenu::Kind, int>;
    return *times;
}

constexpr const char* waitTexts[]
    = { "", "share_achievement_tip", "share_equipment_tip", "share_ship_tip", "share_officer_tip", "share_fight_report_tip" };

bool mayShare(ShareMenu::Kind kind)
{
    int left = ShareMenu::secondsLeft(kind);
    if (left > 0)
        PromptManager::instance()->addMsgInstance(Global::translate(waitTexts[kind], left));
    return left == 0;
}

void shareWithFriend()
{
    if (Global::player->getFriendList().empty())
        return PromptManager::instance()->addMsgInstance(Global::translate("social_friend_list_null"));
    tellNotOpenYet("ShareFriendReportBorder::create");
}

} // namespace

int ShareMenu::secondsLeft(Kind kind)
{
    auto last = lastTimes().find(kind);
    return last == lastTimes().end() ? 0 : std::max(last->second + secondsBetween - client::currentTimeSeconds(), 0);
}

void ShareMenu::noteShared(Kind kind) { lastTimes()[kind] = client::currentTimeSeconds(); }

void ShareMenu::toggle(MenuItem& button, Kind kind, const Ref<Object>& thing)
{
    if (button.removeChildByTag(menuTag) || !mayShare(kind))
        return;
    Ref<Node> node = LayoutReader::read("share_report_node.ccbi").root;
    constexpr const char* captions[] = { "report_to_world", "report_to_alliance", "report_to_friend" };
    for (int choice = 0; choice < 3; ++choice) {
        node->getChildByTag<Label>(choice + 2)->setString(Global::translate(captions[choice]));
        node->getChildByPath<MenuItem>({ 1, choice + 1 })->setHandler([=, holder = Weak<MenuItem>(&button)](Object*) {
            auto* report = as<Email>(thing);
            if (choice == 2) {
                shareWithFriend();
            } else if (report) {
                make<EmailHandler>()->shareReport(*report, choice == 1);
                noteShared(kind);
            } else {
                tellNotOpenYet("ShareHandler::share"); // and noteShared
            }
            if (Ref<MenuItem> open = holder.lock())
                open->removeChildByTag(menuTag);
        });
    }
    node->setAnchorPoint(0.5f, 0);
    node->setPosition(button.getContentSize().width / 2, button.getContentSize().height / 2 + 10);
    button.addChild(node, zOrder, menuTag);
}
