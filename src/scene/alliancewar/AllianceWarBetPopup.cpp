/*
 * Lets the player set and confirm a bid for one island and lists the competing bids.
 * initAllianceWarIslandBetInfo reads the island and the alliance's money into m_bid and fills the
 * texts and the table; flushBetValue then shows what m_bid holds. The plus and minus buttons
 * change m_bid alone, and nothing goes to the server until the player agrees in a dialog. The
 * popup keeps the island's id and looks the island up again when the data change.
 */
#include "scene/alliancewar/AllianceWarBetPopup.h"

#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/base/Values.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/AllianceWar.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/alliancewar/BiddingWarHandler.h"
#include "sample/island/AllianceIsland.h"
#include "ui/BuildScrollView.h"
#include "ui/TableRow.h"

using namespace engine;

namespace {

enum Part { Name = 1, Buttons, Kind, Competitors, Value, Nobody, Money, ToBeat }; // nodes of allianceWarIslandBetNode.ccbi
enum Button { Less = 1, More, Sure };
constexpr std::pair<Button, const char*> pictures[] { { Less, "ty_10.png" }, { More, "ty_12.png" }, { Sure, "ty_38.png" } };

const TableRow::Columns& columns()
{
    static const TableRow::Columns columns { { "allianceWarBetFight", 20, 300 }, { "allianceWarBetValue", 410, 140, true } };
    return columns;
}

// The table's rows are made from Objects, which a Competitor is not, so this wraps one. It holds a
// copy, and the row data do not depend on the island's own array.
struct Bidder : Object {
    explicit Bidder(const AllianceWarIslandInfo::Competitor& competitor)
        : data(competitor)
    {
    }
    AllianceWarIslandInfo::Competitor data;
};

} // namespace

bool AllianceWarBetPopup::init(int islandId)
{
    if (!PopupScreen::init("allianceWarIslandBetNode.ccbi"))
        return false;
    m_islandId = islandId;
    // Gives the three buttons a gray picture for the disabled state, which flushBetValue switches
    // on and off. It has to happen before the first flush below.
    for (auto [button, picture] : pictures)
        part<MenuItemSprite>({ Buttons, button })->setDisabledImage(GraySprite::createWithSpriteFrameName(picture));
    initAllianceWarIslandBetInfo();
    return true;
}

void AllianceWarBetPopup::initAllianceWarIslandBetInfo()
{
    const AllianceWarIslandInfo* island = BiddingWar::instance().getOneIslandInfoWithId(m_islandId);
    // If the island is unknown, the popup keeps its present texts and m_bid.
    if (!island)
        return;
    std::int64_t money = AllianceWar::instance().getResource().getAllianceCollect();
    // Starts the bid afresh, so steps that the player had added are dropped when new island data
    // arrive; limits worked out from the old data would no longer fit.
    m_bid = IslandBid(*island, money);
    setText(Name, island->getSample() ? Global::translate(island->getSample()->getName()) : "");
    setText(Kind, Global::translate(m_bid.hasBid() ? "allianceWarFilling" : "allianceWarAuction"));
    setText(Money, Global::translate("allianceWarBetHasValue", std::to_string(money)));
    setText(ToBeat, Global::translate("allianceWarBetMiniLimitValue", island->getCurrentInitialBet()));
    std::vector<Ref<Bidder>> bidders;
    for (const auto& competitor : island->getCompetitors())
        bidders.push_back(make<Bidder>(competitor));
    // This method runs again on new data, and without the removal a second table would be laid
    // over the first.
    part({ Competitors })->removeAllChildren();
    TableRow::addTable(*part({ Competitors }), columns(), bidders, this);
    part({ Nobody })->setVisible(bidders.empty());
    flushBetValue();
}

Ref<Node> AllianceWarBetPopup::createInfoNode(Object* item)
{
    const auto& competitor = as<Bidder>(item)->data;
    return TableRow::create(columns(), { competitor.name, std::to_string(competitor.bet) });
}

void AllianceWarBetPopup::flushBetValue()
{
    std::string more = std::to_string(m_bid.getMore());
    // A raised bid shows its two parts, such as "500 + 100" for a base of 500 and 100 more; a
    // first bid shows a single amount.
    setText(Value, m_bid.hasBid() ? std::to_string(m_bid.getBase()) + " + " + more : std::to_string(m_bid.getAmount()));
    part<MenuItem>({ Buttons, Less })->setEnabled(m_bid.canLower());
    part<MenuItem>({ Buttons, More })->setEnabled(m_bid.canRaise());
    part<MenuItem>({ Buttons, Sure })->setEnabled(m_bid.canBid());
}

// Asks the player, and makes the bid that he has agreed to, even if others have bid more meanwhile. The question names
// the whole bid; of a higher one, the server only gets the difference.
void AllianceWarBetPopup::allianceWarIslandBet() const
{
    // Captures the island and the amount by value and not this, so the answer works even if the
    // popup has closed meanwhile, and new data cannot alter what the player agreed to.
    auto sure = [island = m_islandId, amount = static_cast<int>(m_bid.getAmount())](
                    Object*) { make<BiddingWarHandler>()->sendBetOnIslandRequestToServer(island, amount); };
    std::string total = std::to_string(m_bid.getBase() + m_bid.getMore());
    PromptDialogLayer::ask(Global::translate("allianceWarBetTheIsland", total), "confirm", sure);
}

MenuItem::Handler AllianceWarBetPopup::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Makes a button handler from a method of IslandBid. flushBetValue follows each step, because
    // it disables a button once m_bid allows no further step in that direction.
    auto step = [this](void (IslandBid::*change)()) {
        return [this, change](Object*) {
            (m_bid.*change)();
            flushBetValue();
        };
    };
    return handlerNamed(name,
        { { "closed", [this](Object*) { close(); } }, { "increase", step(&IslandBid::raise) }, { "decrease", step(&IslandBid::lower) },
            { "sure", [this](Object*) { allianceWarIslandBet(); } } });
}

void AllianceWarBetPopup::change(Object*, int code)
{
    // A bid that went through ends the popup's task, and without an alliance there is nobody to
    // bid for.
    if (AllianceMembership::hasEnded(code) || code == BiddingWarHandler::eventBid)
        close();
    else if (code == BiddingWar::eventIslands)
        initAllianceWarIslandBetInfo();
}
