#include "scene/social/PlayerListPane.h"

#include "engine/text/Label.h"
#include "game/social/SocialHandler.h"

using namespace engine;

namespace {
enum Part { Title = 2, Count, EmptyText, ListPlace }; // nodes of listNode.ccbi
} // namespace

bool PlayerListPane::init(const char* title, const char* emptyText)
{
    if (!PopupScreen::init("listNode.ccbi"))
        return false;
    setText(Title, Global::translate(title));
    setText(EmptyText, Global::translate(emptyText));
    Node* place = part({ ListPlace });
    m_list = BuildScrollView::create(place->getContentSize(), {}, this, 3);
    place->addChild(m_list);
    return true;
}

MenuItem::Handler PlayerListPane::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", { this, &PlayerListPane::close } } });
}

void PlayerListPane::list(const std::vector<Ref<FriendInfo>>& players, const char* countText)
{
    m_list->reset(players, this);
    setShown({ EmptyText }, players.empty());
    auto* count = part<Label>({ Count });
    count->setString(Global::translate(countText, players.size(), SocialHandler::mostNames));
    count->setColor(players.size() < SocialHandler::mostNames ? Color3 { 255, 255, 255 } : Global::globalRed);
}
