/*
 * Fills a popup with the card of a convoy's owner and, unless the convoy is the player's own, with
 * the goods and the plunders that are left. An attack goes from attackEscort, perhaps through a
 * question, to chooseFleets, whose fleet screen sends the order. A look at the owner's fleets is
 * requested from the server, and the answer arrives in changeO. All of this works on m_target,
 * which init sets once.
 */
#include "scene/escort/FleetPlayerInfoScene.h"

#include "decor/GraySprite.h"
#include "dialogs/Asker.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartHandler.h"
#include "sample/island/Fleet.h"
#include "sample/role/Player.h"
#include "scene/GreyReason.h"
#include "scene/activity/AwardIcons.h"
#include "scene/fleet/EscortFightSetting.h"
#include "scene/fleet/MissionIslandInfoBorder.h"
#include "scene/map/AttackQuestion.h"
#include "scene/social/PlayerCardView.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of escort_playerInfo.ccbi
enum Part { Frame = 1, Buttons, Plunder };
enum Button { Close = 1, Fleets = 8, Attack, Mail };
enum PlunderPart { Left = 26, Empty = 28 };

} // namespace

bool FleetPlayerInfoScene::init(const Ref<ChargeDartTargetInfo>& target)
{
    constexpr float margin = 20;
    if (!PopupScreen::init("escort_playerInfo.ccbi"))
        return false;
    // Has to precede the first call of isOwn, which reads it.
    m_target = target;
    auto card = PlayerCardView::create(target->card, { PlayerCardView::Power, PlayerCardView::Alliance, PlayerCardView::Prosperity });
    Node* plunder = part({ Plunder });
    // The card stands on top of the plunder part. If that part is at 90 and 150 high, the card
    // starts at 90 + 150 + 10 = 250; for the player's own convoy the part is hidden and the card
    // takes its place at 90.
    float foot = plunder->getPositionY() + (isOwn() ? 0 : plunder->getContentSize().height + margin / 2);
    fitFrame(foot + card->getContentSize().height + margin);
    card->setPosition(0, foot);
    m_root->addChild(card);
    for (int button : { Fleets, Attack })
        part({ Buttons, button })->setVisible(!isOwn());
    plunder->setVisible(!isOwn());
    auto* mail = part<MenuItem>({ Buttons, Mail });
    mail->setEnabled(!isOwn());
    // openEmail tells the player why he can't write when the convoy is his own.
    addGreyReason(*mail, [this](Object*) { openEmail(); });
    if (!isOwn())
        showPlunder();
    return true;
}

// Decided by the name on the card, not by the player's id.
bool FleetPlayerInfoScene::isOwn() const { return m_target->card.name == Global::player->getName(); }

void FleetPlayerInfoScene::fitFrame(float height) const
{
    // Taken before the root is resized; afterwards the difference would be 0 and the close button
    // would stay where it was.
    float added = height - m_root->getContentSize().height;
    m_root->setContentSize(m_root->getContentSize().width, height);
    Node* frame = part({ Frame });
    frame->setContentSize(frame->getContentSize().width, height);
    frame->setPositionY(height / 2);
    Node* closing = part({ Buttons, Close });
    closing->setPositionY(closing->getPositionY() + added);
}

void FleetPlayerInfoScene::showPlunder() const
{
    // With 3 plunders allowed and 4 counted, left is -1: the label shows 0/3 and the attack button
    // is disabled.
    int left = m_target->mostPlunders - m_target->plundered;
    setLabel(*m_root, { Plunder, Left }, std::to_string(std::max(left, 0)) + "/" + std::to_string(m_target->mostPlunders));
    AwardIcons::commonCreateAwardIcon(*part({ Plunder }), m_target->awards);
    part({ Plunder, Empty })->setVisible(m_target->awards.empty());
    auto* attack = part<MenuItemSprite>({ Buttons, Attack });
    attack->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_38.png"));
    attack->setEnabled(left > 0);
}

MenuItem::Handler FleetPlayerInfoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } },
            { "investigate", [this](Object*) { make<ChargeDartHandler>()->getFleetInfo(m_target->playerId); } },
            { "attack", [this](Object*) { attackEscort(); } }, { "openEmail", [this](Object*) { openEmail(); } } });
}

void FleetPlayerInfoScene::openEmail() const
{
    if (isOwn())
        return showDialog("player_message_info_tip1");
    openScreen("WriteEmailBorder", make<String>(m_target->card.name).get());
}

// If the convoy's owner is a friend or an ally, asks the player first, as before an attack on his port.
void FleetPlayerInfoScene::attackEscort()
{
    // No question means that there is nothing to ask, and the choice of fleets opens at once.
    // Otherwise it opens from the answer.
    if (const char* question = questionBeforeAttack(m_target->card.name, m_target->card.alliance))
        return askBeforeAttack(question, { this, &FleetPlayerInfoScene::chooseFleets });
    chooseFleets();
}

void FleetPlayerInfoScene::chooseFleets()
{
    // Holds the target itself rather than this popup, so the order can still be sent after the
    // popup has closed.
    auto send
        = [target = m_target](const FleetPreset& fleets) { make<ChargeDartHandler>()->plunder(target->playerId, target->marker, fleets); };
    EscortFightSetting::create(EscortFightSetting::Plunder, send)->show();
}

void FleetPlayerInfoScene::change(Object*, int code)
{
    if (code == ChargeDartHandler::eventUnderWay)
        close();
}

void FleetPlayerInfoScene::changeO(Object*, int code, Object* object)
{
    auto* fleets = as<Array>(object);
    // Objects of other events arrive here as well, so both the code and the converted array are
    // checked before the list is read.
    if (code != ChargeDartHandler::eventFleets || !fleets || isLeft(*this))
        return;
    std::vector<Ref<Fleet>> all;
    for (const Ref<Object>& fleet : *fleets)
        all.push_back(Ref<Fleet>(as<Fleet>(fleet.get())));
    MissionIslandInfoBorder::show(all);
}
