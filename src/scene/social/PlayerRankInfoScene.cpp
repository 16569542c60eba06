/*
 * Puts a player's card with his leadership and alliance into a popup of its own, which the
 * layout's `closetip` selector closes.
 */
#include "scene/social/PlayerRankInfoScene.h"

#include "scene/social/PlayerCardView.h"

using namespace engine;

bool PlayerRankInfoScene::init(const PlayerCard& card)
{
    if (!PopupScreen::init("rank_player_info.ccbi"))
        return false;
    setSingleClickable(false);
    auto view = PlayerCardView::create(card, { PlayerCardView::Leadership, PlayerCardView::Alliance });
    // Leaves 20 units free below the card.
    view->setPosition(0, 20);
    m_root->addChild(view);
    return true;
}

MenuItem::Handler PlayerRankInfoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "closetip", { this, &PlayerRankInfoScene::close } } });
}
