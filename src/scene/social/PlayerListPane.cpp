#include "scene/social/PlayerListPane.h"

#include "engine/base/Format.h"
#include "engine/text/Label.h"

using namespace engine;

namespace {
enum Part { Title = 2, Count, EmptyText, ListPlace };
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

void PlayerListPane::list(const std::vector<Ref<FriendInfo>>& players, std::size_t most)
{
    m_list->reset(players, this);
    setShown({ EmptyText }, players.empty());
    auto* count = part<Label>({ Count });
    count->setString(formatText("%d/%d", players.size(), most));
    count->setColor(players.size() < most ? Color3 { 255, 255, 255 } : Global::globalRed);
}
