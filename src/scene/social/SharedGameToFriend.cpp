#include "scene/social/SharedGameToFriend.h"

#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/social/Invitation.h"
#include "ui/KeepFresh.h"

using namespace engine;

bool SharedGameToFriend::init()
{
    enum Tag { Text = 2, Prompt, Title }; // nodes of shared_content_border.ccbi
    if (!PagedScreen::init())
        return false;
    setTitle(Global::translate("shareToFriendTitle"));
    Ref<Node> content = LayoutReader::read("shared_content_border.ccbi", this).root;
    content->getChildByTag<Label>(Prompt)->setString(Global::translate("shared_prompt_text"));
    content->getChildByTag<Label>(Title)->setString(Global::translate("shared_to_friend"));
    addChild(content);
    Invitation::fetchLink();
    keepFresh(content, [](Node& shown) { shown.getChildByTag<Label>(Text)->setString(Invitation::text()); });
    return true;
}

MenuItem::Handler SharedGameToFriend::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    if (MenuItem::Handler handler = handlerNamed(name,
            { { "sharedMessage", [](Object*) { Invitation::sendSms(); } }, { "sharedEmail", [](Object*) { Invitation::sendMail(); } },
                { "showSharedMenu", [](Object*) { Invitation::openShareMenu(); } } }))
        return handler;
    return PagedScreen::onResolveCCBCCMenuItemSelector(name);
}
