/*
 * Shows the invitation text and connects the buttons of its layout to the text message, mail and
 * share menu of Invitation. The link is fetched when the screen is built and again after a login,
 * while the shown text is read anew from Invitation each time it is refreshed.
 */
#include "scene/social/SharedGameToFriend.h"

#include "engine/layout/LayoutReader.h"
#include "game/login/LoginHandle.h"
#include "game/social/Invitation.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

bool SharedGameToFriend::init()
{
    enum Tag { Text = 2, Prompt, Title }; // nodes of shared_content_border.ccbi
    if (!PagedScreen::init("shareToFriendTitle"))
        return false;
    Ref<Node> content = LayoutReader::read("shared_content_border.ccbi", this).root;
    setLabel(*content, Prompt, Global::translate("shared_prompt_text"));
    setLabel(*content, Title, Global::translate("shared_to_friend"));
    addChild(content);
    Invitation::fetchLink();
    // Setting the text just once would keep the wording from before the fetched link arrived.
    keepFresh(content, [](Node& shown) { setLabel(shown, Text, Invitation::text()); });
    return true;
}

MenuItem::Handler SharedGameToFriend::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Names that aren't among these three go to the base class, which keeps its own buttons
    // working.
    return handlerNamed(name,
        { { "sharedMessage", [](Object*) { Invitation::sendSms(); } }, { "sharedEmail", [](Object*) { Invitation::sendMail(); } },
            { "showSharedMenu", [](Object*) { Invitation::openShareMenu(); } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

void SharedGameToFriend::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced)
        Invitation::fetchLink();
}
