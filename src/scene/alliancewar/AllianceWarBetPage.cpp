/*
 * Draws a chart of up to three islands, a panel about the chosen one and a countdown to the end of
 * the current stage. The state comes from BiddingWar; the page itself holds just m_chosen, the id
 * that links the chart, the panel and the bid. flush is the central step: it makes sure of a
 * choice, redraws the islands and then the panel. A tap on an island changes the choice and
 * flushes, events flush as well, and the countdown runs on its own timer.
 */
#include "scene/alliancewar/AllianceWarBetPage.h"

#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "dialogs/TipPanel.h"
#include "engine/draw/ClipNode.h"
#include "engine/draw/ColorLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/Alliance.h"
#include "game/alliancewar/BiddingWar.h"
#include "game/alliancewar/BiddingWarHandler.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/island/AllianceIsland.h"
#include "scene/alliancewar/AllianceWarBetPopup.h"
#include "scene/alliancewar/AllianceWarMemberList.h"
#include "support/AnimatedBg.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// FirstIsland follows Buttons and is thus 11, so the islands have the tags 11 to 13. flush uses
// the same tag for an island's node under the root and for its button under Buttons.
enum Part { Sea = 1, Panel, Countdown, Buttons = 10, FirstIsland }; // nodes of allianceWarBetNode.ccbi
enum PanelPart { Menu_ = 1, Name, Production, FirstBid, Reward, Holder = 7 };
enum IslandPart { Picture = 1, IslandName, IslandHolder, State };
constexpr std::size_t places = 3;

const char* stateText(int stage)
{
    switch (stage) {
    case BiddingWar::Bidding:
        return "allianceWarIslandInBet";
    case BiddingWar::Enrolment:
        return "allianceWarIslandInEnrollment";
    case BiddingWar::War:
        return "allianceWarIslandInWar";
    }
    // Other stages have no text; showIsland tests for null before it translates.
    return nullptr;
}

} // namespace

bool AllianceWarBetPage::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("allianceWarBetNode.ccbi", this).root;
    addChild(m_root);
    Size size = m_root->getChildByTag(Sea)->getContentSize();
    // The white layer is the shape that the animated sea is clipped to, so the picture does not
    // reach beyond the rectangle of the Sea node.
    auto sea = ClipNode::create(ColorLayer::create({ 255, 255, 255, 255 }, size.width, size.height));
    sea->addChild(AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", size, true));
    m_root->getChildByTag(Sea)->addChild(sea);
    flush();
    return true;
}

void AllianceWarBetPage::onEnter()
{
    GameScreen::onEnter();
    // Called once directly, so that the countdown is right on entering and need not wait for the
    // timer's first tick.
    flushAllianceWarTime();
    schedule(&AllianceWarBetPage::flushAllianceWarTime, 1);
}

// Shows the first three islands, since the chart has no room for more.
void AllianceWarBetPage::flush()
{
    const BiddingWar& war = BiddingWar::instance();
    const BiddingWar::Islands& islands = war.getTheIslandInfoArray();
    // Falls back to the first island when the chosen id is unknown, as with the initial 0 or after
    // new islands have arrived. Without islands m_chosen stays as it is. This must precede the
    // loop, since showIsland compares ids with m_chosen.
    if (!war.getOneIslandInfoWithId(m_chosen) && !islands.empty())
        m_chosen = islands.front()->getId();
    for (std::size_t i = 0; i < places; ++i) {
        int tag = FirstIsland + static_cast<int>(i);
        // The index is tested before the island is read. With two islands, i = 2 fails the first
        // test, and the node and button with tag 13 are hidden; an island without a sample is
        // hidden, too, as its name and picture come from there.
        bool isShown = i < islands.size() && islands[i]->getSample();
        Node* place = m_root->getChildByTag(tag);
        auto* button = m_root->getChildByPath<MenuItem>({ Buttons, tag });
        place->setVisible(isShown);
        button->setVisible(isShown);
        if (!isShown)
            continue;
        showIsland(*place, *islands[i]);
        // Captures the id instead of the index, so a tap still means the same island if the array
        // has changed its order since.
        button->setHandler([this, id = islands[i]->getId()](Object*) { selectAllianceIsland(id); });
    }
    flushAllianceIslandInfo(war.getOneIslandInfoWithId(m_chosen));
}

void AllianceWarBetPage::showIsland(Node& place, const AllianceWarIslandInfo& island) const
{
    constexpr float nameWidth = 170, chosenScale = 1.12f;
    bool isChosen = island.getId() == m_chosen;
    auto* picture = place.getChildByTag<Sprite>(Picture);
    // Both cases set the frame, and below also scale and colour, because the same nodes are reused
    // at every flush and an island that is no longer chosen has to lose its highlight.
    picture->setSpriteFrame(isChosen ? island.getSample()->getSelectStyle() : island.getSample()->getStyle());
    picture->setScale(isChosen ? chosenScale : 1);
    auto* name = place.getChildByTag<Label>(IslandName);
    name->setString(Global::translate(island.getSample()->getName()));
    name->setColor(isChosen ? Color3 { 255, 224, 138 } : Color3 { 255, 255, 255 });
    fit(*name, nameWidth);
    auto* holder = place.getChildByTag<Label>(IslandHolder);
    holder->setString(island.getOccupierName());
    holder->setColor(Alliance::isOwn(island.getOccupierName()) ? Global::globalGreen : Color3 { 255, 255, 255 });
    const char* state = stateText(BiddingWar::instance().getNearestStage());
    // The state appears on an island that has a bet, and just in a stage for which stateText knows
    // a text; otherwise the label is emptied, which also removes an older text.
    setLabel(place, State, island.getHasBet() && state ? Global::translate(state) : "");
}

void AllianceWarBetPage::flushAllianceIslandInfo(const AllianceWarIslandInfo* island) const
{
    Node* panel = m_root->getChildByTag(Panel);
    // Takes a null island: the panel is then hidden, and the return below keeps the rest from
    // reading the island or its sample.
    panel->setVisible(island && island->getSample());
    if (!panel->isVisible())
        return;
    setLabel(*panel, Name, Global::translate(island->getSample()->getName()));
    setLabel(*panel, Reward, Global::translate(island->getSample()->getDescribe()));
    setLabel(*panel, Production, Global::translate("allianceWarIslandProduce", island->getProduction()));
    setLabel(*panel, FirstBid, Global::translate("allianceWarIslandInitialBet", island->getInitialBet()));
    const std::string& holder = island->getOccupierName();
    setLabel(*panel, Holder, holder.empty() ? "" : Global::translate("allianceWarIslandOccupier", holder));
}

void AllianceWarBetPage::flushAllianceWarTime()
{
    const BiddingWar& war = BiddingWar::instance();
    int left = war.getNearestStageEndTime() - client::currentRectifiedTimeSeconds();
    std::string key = "allianceWar_time_" + std::to_string(war.getNearestStage());
    // Stage 0 has a text without a time. In another stage 90 seconds left are put into the text of
    // that stage, while 0 or less blanks the label until an event brings a new stage or end time.
    setLabel(*m_root, Countdown,
        war.getNearestStage() == 0 ? Global::translate(key)
            : left > 0             ? Global::translate(key, str_kit::getTimeString(left))
                                   : "");
}

void AllianceWarBetPage::selectAllianceIsland(int id)
{
    m_chosen = id;
    // Moves the highlight and the panel in every stage; during the war the list of fighters opens
    // on top of that.
    flush();
    if (BiddingWar::instance().getNearestStage() == BiddingWar::War)
        AllianceWarMemberList::create(id)->show();
}

void AllianceWarBetPage::getBet() const
{
    const BiddingWar& war = BiddingWar::instance();
    if (war.getNearestStage() != BiddingWar::Bidding)
        return queueToast("allianceWarIslandBetPass");
    // A bid on another island bars this one, but a bid on the chosen island passes, so that the
    // player can raise it. The stage is tested first, so outside the bidding the player reads that
    // message and not this one.
    if (std::ranges::any_of(war.getTheIslandInfoArray(),
            [this](const Ref<AllianceWarIslandInfo>& island) { return island->getHasBet() && island->getId() != m_chosen; }))
        return queueToast("can only bid for a unit");
    AllianceWarBetPopup::create(m_chosen)->show();
}

void AllianceWarBetPage::showOption() const
{
    constexpr int battles = 5;
    // m_chosen may name no known island, for example when there are none; the tap then does
    // nothing.
    if (const AllianceWarIslandInfo* island = BiddingWar::instance().getOneIslandInfoWithId(m_chosen))
        createDescribeInfo(Global::translate("allianceWar_info_des", battles, island->getProduction()), "allianceWar_info_title");
}

MenuItem::Handler AllianceWarBetPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "getBet", [this](Object*) { getBet(); } }, { "showOption", [this](Object*) { showOption(); } } });
}

void AllianceWarBetPage::change(Object*, int code)
{
    switch (code) {
    case BiddingWarHandler::eventBid:
    case BiddingWarHandler::eventBriefInfo:
    case BiddingWar::eventStage:
    case BiddingWar::eventIslands:
    case LoginHandle::eventPlayerReplaced:
        flush();
        // flush leaves the countdown alone, so a new stage would otherwise show up there a second
        // late.
        flushAllianceWarTime();
    }
}
