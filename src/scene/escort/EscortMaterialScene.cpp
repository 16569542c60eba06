/*
 * Shows the player's own convoy, his remaining escorts and plunders, and the sea with other
 * convoys. What is drawn comes from ChargeDartDataManager, and requests go out through
 * ChargeDartHandler. Answers return as event codes to change, changeI and changeO, which redraw
 * the part concerned or open a further screen. A tick each second keeps the countdown going and
 * redraws the whole screen when the manager's state no longer matches m_state.
 */
#include "scene/escort/EscortMaterialScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "common/OpeningLevels.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartHandler.h"
#include "game/escort/ChargeDartPort.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/escort/ChioceShipScene.h"
#include "scene/escort/FleetPlayerInfoScene.h"
#include "ui/BobbingMark.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<EscortMaterialScene> escortMaterialScene("EscortMaterialScene");

// Nodes of escortMaterialScene.ccbi
enum Part { Own = 3, Sea, Counts };
enum OwnPart { Status = 1, Buttons, MainCaption, Countdown, Mark = 6, HighCaption = 8 };
enum Button { Main = 1, High };
constexpr int escortsLeft = 4;
constexpr int plundersLeft = 5;

int flushedAt = 0; // when the player has last asked for other convoys, maybe on an earlier screen

const ChargeDartDataManager& convoys() { return ChargeDartDataManager::instance(); }

// Returns whether the player may ask for other convoys now. If he has to wait, tells him how long.
bool canFlush()
{
    constexpr int secondsBetween = 30;
    // Flushed at 1000 and asked again at 1010, this gives 1000 + 30 - 1010 = 20 seconds to wait.
    // From 1030 on it is 0 or less, and the request may go out.
    int wait = flushedAt + secondsBetween - client::currentTimeSeconds();
    if (wait > 0)
        toast("escortMaterial_time_tip", wait);
    return wait <= 0;
}

} // namespace

bool EscortMaterialScene::init()
{
    if (!SlidingScreen::init("escortMaterialScene.ccbi"))
        return false;
    bobMark(m_root->getChildByPath({ Own, Mark }));
    Node* place = m_root->getChildByTag(Sea);
    // The sea reports just the id of the tapped convoy's owner. The answer to this request comes
    // back to changeO as eventTarget, which opens the popup.
    m_sea = EscortSea::create(place->getContentSize(), [](int playerId) { make<ChargeDartHandler>()->getTargetInfo(playerId); });
    place->addChild(m_sea);
    // Needs m_sea, because flush hands the convoys to it.
    flush();
    schedule(&EscortMaterialScene::tick, 1);
    return true;
}

void EscortMaterialScene::close()
{
    // Asked before the base class closes, so that a second call while the screen is already
    // closing doesn't fire the event again.
    if (!isClosing())
        fire(CampaignHandler::eventModes, this);
    SlidingScreen::close();
}

void EscortMaterialScene::flush()
{
    flushEscortAndPlunderCnt();
    flushEscortState();
    m_sea->showConvoys(convoys().getChargeDartManList());
}

void EscortMaterialScene::flushEscortAndPlunderCnt() const
{
    for (auto [label, key, count] : { std::tuple(escortsLeft, "escortMaterial_escort_cnt", convoys().getEscortsLeft()),
             { plundersLeft, "escortMaterial_plunder_cnt", convoys().getPlundersLeft() } })
        setLabel(*m_root, { Counts, label }, Global::translate(key, std::max(count, 0)));
}

void EscortMaterialScene::flushEscortState()
{
    // Has to be stored before the call of tick at the end. Otherwise tick would find a difference
    // and call flush, which leads back here, without end.
    m_state = convoys().getCurrentState();
    bool canStart = m_state == ChargeDartDataManager::NoEscort && convoys().getEscortsLeft() > 0;
    bool hasArrived = m_state == ChargeDartDataManager::Arrived;
    bool canStartHigh = canStart && Global::player->getUser_state() >= OpeningLevels::vipForHighEscorts;
    Node* own = m_root->getChildByTag(Own);
    // The order of the cases matters: arrived and under way come before the question whether a
    // convoy can start. The last text is left for a player who has no convoy out but has used up
    // his escorts.
    setLabel(*own, Status,
        Global::translate(hasArrived                         ? "escortMaterial_escort_success"
                : m_state == ChargeDartDataManager::UnderWay ? "escortMaterial_escort_doint"
                : canStart                                   ? "escortMaterial_escort_no_start"
                                                             : "escortMaterial_escort_done"));
    // One button both starts an escort and collects the goods, so its caption follows the state.
    // startEscortOrGetAward makes the same distinction when it is tapped.
    setLabel(*own, MainCaption, Global::translate(hasArrived ? "firstCharge_Button2" : "escortMaterial_escort_start"));
    own->getChildByTag(Mark)->setVisible(hasArrived);
    // A button and its caption are separate nodes, so they are shown and moved together.
    auto show = [own](int button, int caption, bool isShown, float x) {
        for (Node* node : { own->getChildByPath({ Buttons, button }), own->getChildByTag(caption) }) {
            node->setVisible(isShown);
            node->setPositionX(x);
        }
    };
    constexpr float room = 110; // points from the middle to each of the two buttons
    float middle = own->getContentSize().width / 2;
    // With a width of 600 the middle is 300: if both buttons are shown, the main one stands at 410
    // and the high one at 190. Alone, the main button stands at 300.
    show(Main, MainCaption, canStart || hasArrived, canStartHigh ? middle + room : middle);
    show(High, HighCaption, canStartHigh, middle - room);
    tick();
}

// Shows the time that is left, and notices when the convoy has arrived.
void EscortMaterialScene::tick()
{
    // Nothing is lost by returning here: flush stores the new state and ends up in tick again,
    // which then fills the countdown.
    if (m_state != convoys().getCurrentState())
        return flush();
    auto* label = m_root->getChildByPath<Label>({ Own, Countdown });
    // The manager holds the moment of arrival, not a duration. Once that moment has passed but the
    // state hasn't changed yet, the difference is negative and is shown as zero.
    int left = convoys().getChargeDartTime() - client::currentRectifiedTimeSeconds();
    label->setVisible(m_state == ChargeDartDataManager::UnderWay);
    label->setString(Global::translate("escortMaterial_escort_ending") + str_kit::getTimeString(std::max(left, 0)));
}

MenuItem::Handler EscortMaterialScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names are those that the layout gives its buttons. The high escort asks for its goods
    // directly with true, while the main button goes through startEscortOrGetAward, which passes
    // false.
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "startEscortOrGetAward", [this](Object*) { startEscortOrGetAward(); } },
            { "startHighEscort", [](Object*) { make<ChargeDartHandler>()->getGoodsListFromServer(true); } },
            { "flushEscortShipTarget", [this](Object*) { flushEscortShipTarget(); } },
            { "showFightRecord", [](Object*) { openScreen("ChargeDartFightReportScene"); } } });
}

void EscortMaterialScene::startEscortOrGetAward() const
{
    // Asks the manager instead of m_state, which can lag behind until the next tick. While a
    // convoy is under way, a tap does nothing.
    if (convoys().getCurrentState() == ChargeDartDataManager::Arrived)
        make<ChargeDartHandler>()->getDartAward();
    else if (convoys().getCurrentState() == ChargeDartDataManager::NoEscort)
        make<ChargeDartHandler>()->getGoodsListFromServer(false);
}

void EscortMaterialScene::flushEscortShipTarget() const
{
    if (!canFlush())
        return;
    auto sure = [](Object*) {
        // Checked once more on confirmation, because time has passed since the question was put
        // and flushedAt may have been set meanwhile. The handler captures nothing of the screen.
        if (!canFlush())
            return;
        // Set when the request is really sent, so a player who cancels the question doesn't have
        // to wait.
        flushedAt = client::currentTimeSeconds();
        make<ChargeDartHandler>()->flushChargeDartManList();
    };
    PromptDialogLayer::ask(Global::translate("escortMaterial_flush_all"), "confirm", sure);
}

void EscortMaterialScene::change(Object*, int code)
{
    switch (code) {
    case ChargeDartHandler::eventConvoys:
        return m_sea->showConvoys(convoys().getChargeDartManList());
    case ChargeDartHandler::eventConvoysUnknown:
        // With 0 the wait lies far in the past, so the player can ask again at once after a
        // request that brought no convoys.
        flushedAt = 0;
        return;
    case ChargeDartPort::eventState:
        // The ships at sea are left alone here, since redrawing them would start their motion
        // anew.
        flushEscortAndPlunderCnt();
        return flushEscortState();
    case Player::eventVipLevel: // a higher VIP level can open high escorts
        return flushEscortState();
    case LoginHandle::eventPlayerReplaced:
        flush();
    }
}

void EscortMaterialScene::changeI(Object*, int code, int isHigh)
{
    // While the ship screen is open, further goods are ignored, so that no second one slides in
    // over it.
    if (code != ChargeDartHandler::eventGoods || (m_ships && m_ships->isRunning()))
        return;
    // m_ships is a weak reference and doesn't keep the screen alive, so a strong one has to hold
    // it until it has slid in.
    Ref<ChioceShipScene> ships = ChioceShipScene::create(isHigh != 0);
    ships->slideIn();
    m_ships = ships;
}

void EscortMaterialScene::changeO(Object*, int code, Object* object)
{
    // The object's type depends on the code, so it is converted after the code has been compared.
    if (code == ChargeDartHandler::eventTarget)
        FleetPlayerInfoScene::create(Ref<ChargeDartTargetInfo>(as<ChargeDartTargetInfo>(object)))->show();
    if (code == ChargeDartPort::eventNotice)
        m_sea->addNotice(textOf(object));
}
