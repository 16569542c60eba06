/*
 * Shows one alliance from a server reply and offers the orders that fit the player's position.
 * open() and showInvitation() both go through initData(), which loads the layout and lets fill()
 * read the reply; the reply also decides the buttons, except for an invitation. A button sends its
 * order through AllianceHandler, and the popup mostly stays until change() hears the outcome. It
 * has two ways to go: closeInfo() also runs m_closed, while a plain close() does not and is used
 * when the player has joined or left an alliance.
 */
#include "scene/alliance/AllianceInfoScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ActionEvent.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/base/Values.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "sample/role/Player.h"
#include "scene/alliance/BannerNode.h"

#include <algorithm>

using namespace engine;

namespace {

// The name under which openScreen() finds this popup.
Delegating<AllianceInfoScene> allianceInfoScene("AllianceInfoScene");

// Nodes of allianceInfo.ccbi
enum Part { ActionMenu = 1, Name = 3, Level, Members, Rank, LeaderName, Declaration = 9, FirstCaption = 10, Banner = 30 };
constexpr Size bannerSize { 120, 120 };

// For each change that closes the popup: the event, and the toast that tells the player
constexpr struct {
    int event;
    const char* text;
} news[]
    = { { AllianceHandler::eventApplied, "alliance_scene_join_tip" }, { AllianceHandler::eventWithdrawn, "alliance_scene_cancel_join_tip" },
          { Alliance::eventEnemyAdded, "set_alliance_enemy_tip" }, { Alliance::eventEnemyRemoved, "cancel_alliance_enemy_tip" } };

bool isLeader() { return Alliance::own() && Alliance::own()->getOwnMilitaryRank() == MemberInfo::Leader; }

} // namespace

void AllianceInfoScene::open(Object* parameter)
{
    auto* reply = as<client::IoBuffer>(parameter);
    // Without a reply, or with one that can't be read, no popup appears.
    if (reply && initData(*reply, false))
        show(zOnTop());
}

void AllianceInfoScene::showInvitation(const client::IoBuffer& reply, Callback<> closed)
{
    auto popup = make<AllianceInfoScene>();
    popup->m_closed = std::move(closed);
    if (popup->initData(reply, true))
        popup->show(zOnTop());
}

bool AllianceInfoScene::initData(client::IoBuffer reply, bool isInvitation)
{
    if (!PopupScreen::init("allianceInfo.ccbi"))
        return false;
    // Remembers the state at opening, so that change() knows whether joining or leaving an
    // alliance makes the popup out of date.
    m_isMember = Alliance::own();
    m_isInvitation = isInvitation;
    fill(reply);
    // Checked after fill() has read everything, so a reply that broke off anywhere keeps the popup
    // from being shown.
    return !reply.hasFailed();
}

// The reads must keep the order in which the server writes the fields, and none may be skipped, or
// all later ones would be wrong. The method runs again for each new answer, so it replaces what it
// added before.
void AllianceInfoScene::fill(client::IoBuffer& reply)
{
    constexpr float room = 390;
    m_allianceId = reply.readInt();
    m_allianceName = reply.readUtf();
    setText(Name, m_allianceName);
    int level = reply.readUnsignedByte();
    setText(Level, Global::translate("alliance_info_level", level));
    setText(
        Members, Global::translate("alliance_info_number", reply.readUnsignedByte(), Global::valueForLevel(Alliance::MEMBER_COUNT, level)));
    // The server counts ranks from 0, so 0 is shown as rank 1.
    setText(Rank, Global::translate("alliance_info_rank", reply.readUnsignedShort() + 1));
    setText(LeaderName, Global::translate("alliance_info_leader", reply.readUtf()));
    for (int label : { Name, LeaderName })
        fit(*part<Label>({ label }), room);

    Node* place = part({ Declaration });
    Size size = place->getContentSize();
    auto declarationBox = TextInputBox::create(
        static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::multiLine, nullptr, "Helvetica", 25, false);
    declarationBox->setIsEdit(false);
    declarationBox->setIsDragble(true);
    declarationBox->setInputText(reply.readUtf());
    declarationBox->setContentOffset(declarationBox->getMinContainerOffset());
    // Drops the box of an earlier reply, which would otherwise stay beneath the new one.
    place->removeAllChildren();
    place->addChild(declarationBox);

    AllianceBanner banner;
    banner.bytesRead(&reply);
    part({ Banner })->removeAllChildren();
    part({ Banner })->addChild(createAllianceBanner(banner, bannerSize));
    // For an invitation the two flags that actions() reads are not read; the buttons are fixed.
    showActions(m_isInvitation ? std::vector { Agree, Refuse } : actions(reply));
}

// Receives the answer to the request that change() sends after the player was replaced. Without a
// reply the popup keeps what it shows.
void AllianceInfoScene::action(client::ActionEvent& event)
{
    if (event.reply())
        fill(*event.reply());
}

// Reads both flags before the first return. A player without an alliance gets one button, to apply
// or to withdraw. A leader looking at another alliance can mark it as an enemy, or, if it is
// marked, unmark it and perhaps declare war. Other members, and a leader looking at his own
// alliance, get no buttons.
std::vector<AllianceInfoScene::Action> AllianceInfoScene::actions(client::IoBuffer& reply) const
{
    bool isMember = reply.readBoolean();
    bool isMarked = reply.readBoolean(); // the player has asked to join this alliance, or his own has marked it as an enemy
    if (!isMember)
        return { isMarked ? CancelApply : Apply };
    if (!isLeader() || Alliance::own()->getId() == m_allianceId)
        return {};
    if (!isMarked)
        return { SetEnemy };
    // War is offered only from the list of enemies, and not against an alliance with which a war
    // is already on.
    bool canDeclareWar = DeclareWar && !Alliance::own()->isInWarWith(m_allianceName);
    return canDeclareWar ? std::vector { CancelEnemy, War } : std::vector { CancelEnemy };
}

// Puts the buttons side by side in the popup's middle.
void AllianceInfoScene::showActions(const std::vector<Action>& actions) const
{
    constexpr float apart = 220;
    // Hides all buttons and captions first, since an earlier reply may have shown others. The loop
    // relies on Apply being the first action and Refuse the last. A caption's tag is FirstCaption
    // plus the action, so Apply has 11 and Refuse 17.
    for (int action = Apply; action <= Refuse; ++action)
        for (Node* node : { part({ ActionMenu, action }), part({ FirstCaption + action }) })
            node->setVisible(false);
    // Centres the row: in a popup 640 wide, two buttons stand at 320 - 110 = 210 and at 430, and a
    // single one at 320.
    float x = m_root->getContentSize().width / 2 - apart * (static_cast<float>(actions.size()) - 1) / 2;
    for (Action action : actions) {
        for (Node* node : { part({ ActionMenu, action }), part({ FirstCaption + static_cast<int>(action) }) }) {
            node->setVisible(true);
            node->setPositionX(x);
        }
        x += apart;
    }
}

MenuItem::Handler AllianceInfoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Makes a handler that sends one order with the alliance's name. The name is read at the press
    // and not when the handler is made, because fill() sets it only after the layout has been
    // loaded.
    auto order = [this](void (AllianceHandler::*operation)(const std::string&)) {
        return [this, operation](Object*) { (make<AllianceHandler>().get()->*operation)(m_allianceName); };
    };
    return handlerNamed(name,
        { { "closeInfo", { this, &AllianceInfoScene::closeInfo } }, { "apply", order(&AllianceHandler::applyAlliance) },
            { "cancelApply", order(&AllianceHandler::cancelApplyAlliance) },
            { "setAllianceEnemy", order(&AllianceHandler::setEnemyAlliance) },
            { "cancelAllianceEnemy", { this, &AllianceInfoScene::cancelAllianceEnemy } },
            { "allianceDeclarewar", { this, &AllianceInfoScene::allianceDeclarewar } }, { "agree", order(&AllianceHandler::agreeInvite) },
            { "refus", { this, &AllianceInfoScene::refus } } });
}

void AllianceInfoScene::cancelAllianceEnemy()
{
    const Alliance* own = Alliance::own();
    // While checkDeclareWarLimit() reports a limit for this alliance, no order is sent.
    if (own && !own->checkDeclareWarLimit(m_allianceName))
        make<AllianceHandler>()->cancelEnemyAlliance(m_allianceId);
}

void AllianceInfoScene::allianceDeclarewar()
{
    int price = Player::allianceDeclareWarPrice;
    // Checked again at the press, because the player may have lost the leadership while the popup
    // was open.
    if (!isLeader())
        return toast("limit_boss_operate");
    if (!Cashier::hasGems(price))
        return closeInfo();
    // Holds its own copy of the name instead of this popup, which may be gone by the time the
    // player confirms.
    auto sureDeclarewar = [name = m_allianceName](Object*) { make<AllianceHandler>()->declareWar(name); };
    PromptDialogLayer::ask(Global::translate("alliance_declarewar_buy", price, m_allianceName), "confirm", sureDeclarewar);
}

void AllianceInfoScene::refus()
{
    // The popup closes at once and does not wait for an answer to the refusal.
    make<AllianceHandler>()->refuInvite(m_allianceName);
    closeInfo();
}

// Handles the outcome of accepting an invitation. 0 means that the player has joined, so the popup
// closes without m_closed; 1 and 2 show why it failed and then close with it. Other numbers are
// ignored, which also keeps the index inside the table.
void AllianceInfoScene::answered(int answer)
{
    constexpr const char* refusals[] = { nullptr, "join_full_tip", "join_dismiss_tip" }; // by InvitationAnswer
    if (answer < 0 || answer >= static_cast<int>(std::size(refusals)))
        return;
    if (!refusals[answer])
        return close();
    showDialog(refusals[answer]);
    closeInfo();
}

void AllianceInfoScene::closeInfo()
{
    // m_closed runs through closeThen(), so whoever showed the invitation learns that it has been
    // dealt with.
    closeThen([this] { m_closed(); });
}

void AllianceInfoScene::change(Object* source, int code)
{
    // Comes first, because once the player has joined or left an alliance the buttons no longer
    // fit, whatever else the event means.
    if (m_isMember ? AllianceMembership::hasEnded(code) : AllianceMembership::hasBegun(code))
        return close();
    if (code == LoginHandle::eventPlayerReplaced && !m_isInvitation) // the player's order may have been carried out without an answer
        return askQuietly(ServerPort::alliance, command(AllianceRequest::GetInfo).text(m_allianceName));
    if (code == AllianceHandler::eventWarDeclared)
        return closeInfo();
    if (code == AllianceHandler::eventAnswered)
        return answered(as<Integer>(source)->value);
    auto found = std::ranges::find(news, code, [](const auto& one) { return one.event; });
    // The event must name the alliance shown here; news of an order about another one leaves the
    // popup open.
    if (found == std::end(news) || textOf(source) != m_allianceName)
        return;
    toast(found->text, m_allianceName);
    closeInfo();
}
