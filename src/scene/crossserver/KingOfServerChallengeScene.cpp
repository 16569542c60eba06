/*
 * Shows the king of the server with his ships, the chests that the player earns with points, and
 * the button for a fight against the king. The data stays in the player's KingOfServerDataStruct,
 * and the flush methods read it anew and copy it into the layout. They look their nodes up in
 * m_content by tag, so init must have read the layout before one of them runs. Afterwards change
 * repaints the parts that an event concerns, and a timer keeps the countdowns going. Taps on the
 * buttons leave the nodes alone; the page follows when the data has changed.
 */
#include "scene/crossserver/KingOfServerChallengeScene.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/campaign/FightMode.h"
#include "game/core/Tell.h"
#include "game/crossserver/KingOfServerHandler.h"
#include "game/login/LoginHandle.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"
#include "sample/role/TittleInfo.h"
#include "scene/building/SpeedUp.h"
#include "scene/campaign/ChestTip.h"
#include "scene/fleet/KingOfServerChallengeFightSetting.h"
#include "scene/social/TittleSystemScene.h"
#include "scene/social/playerFleetShowNode.h"
#include "ui/PressedPicture.h"
#include "ui/PulseLight.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

Delegating<KingOfServerChallengeScene> kingOfServerChallengeScene("KingOfServerChallengeScene");

enum Part { King = 1, Chests, Wait, Contest, Ships = 6 }; // nodes of kingOfServer_content.ccbi
enum KingPart { Head = 1, Name, Title, Power };
enum ChestPart { Buttons = 11, Points, FirstCaption, FirstGlow = 21 };
constexpr int textLabel = 1; // tag of the text in the parts Wait and Contest
constexpr int menu = 2;
// Marks the head that flushPlayerInfoNode adds, so that the next run can find and remove it. The
// number keeps clear of the layout's own tags in that part, 1 to 4. The ships can have the same
// tag because they hang under a different parent.
constexpr int headTag = 1000;
constexpr int shipsTag = 1000;
constexpr int chests = 3;

// Goes through Global::player on each call, so after the player has been replaced the page reads
// the new player's data without any pointer to renew.
KingOfServerDataStruct& king() { return *Global::player->getKingOfServerData(); }
int now() { return client::currentRectifiedTimeSeconds(); }
// Chests are numbered from 1, like the tags of their buttons, but the arrays begin at 0. A chest
// outside 1 to 3 must not get here.
int pointsFor(int chest) { return KingOfServerDataStruct::processPointArray[static_cast<std::size_t>(chest - 1)]; }
// Bit number chest of the award state tells whether the chest has been opened; bit 0 isn't used
// here. With a state of 6, binary 110, chests 1 and 2 are opened and chest 3 is not.
bool isOpened(int chest) { return king().getAwardState() >> chest & 1; }
bool isReady(int chest) { return !isOpened(chest) && king().getAwardProcess() >= pointsFor(chest); }

} // namespace

void KingOfServerChallengeScene::open(Object*)
{
    // This is only asked on opening. The flush methods still handle a server without a king, since
    // the data can change while the page is shown.
    if (!king().getIsHaveKing())
        return toast("king_of_server_waitting");
    initAndSlideIn();
}

bool KingOfServerChallengeScene::init()
{
    if (!PagedScreen::init("king_of_server"))
        return false;
    m_content = LayoutReader::read("kingOfServer_content.ccbi").root;
    addChild(m_content);
    // The tags follow from the number of the chest: chest 2 has button 2 under Buttons, caption 14
    // and glow 22. The captions are set only here, as they depend on nothing but the points
    // needed.
    for (int chest = 1; chest <= chests; ++chest) {
        m_content->getChildByPath<MenuItem>({ Chests, Buttons, chest })->setHandler([this, chest](Object*) { clickChest(chest); });
        setLabel(*m_content, { Chests, FirstCaption + chest - 1 }, Global::translate("award_point_des_%d", pointsFor(chest)));
        pulseLight(*m_content->getChildByPath<Sprite>({ Chests, FirstGlow + chest - 1 }), 0);
    }
    m_content->getChildByPath<MenuItem>({ Wait, menu, 1 })->setHandler([](Object*) { accelerated(); });
    auto* fight = m_content->getChildByPath<MenuItemSprite>({ Contest, menu, 1 });
    fight->setHandler([this](Object*) { challenge(); });
    fight->setDisabledImage(GraySprite::createWithSpriteFrameName("button_green_mid_normal.png"));
    flushPlayerInfoNode();
    flushFleetNode();
    flushAwardProcess();
    flushButtonState();
    // Both countdowns are worked out from the current time, so they only move if the text is
    // written again every second.
    schedule(&KingOfServerChallengeScene::flushButtonState, 1);
    return true;
}

void KingOfServerChallengeScene::flushPlayerInfoNode()
{
    constexpr float roomForName = 300;
    Node* info = m_content->getChildByTag(King);
    // The old head has to go first, or each king would add another one on top. If there is no king
    // now, the place stays empty.
    info->removeChildByTag(headTag);
    if (king().getIsHaveKing()) {
        auto head = Player::createRoleHeadNode(king().getHeadIcon(), king().getHeadFrame(), { 100, 100 });
        head->setPosition(info->getChildByTag(Head)->getPosition());
        info->addChild(head, 0, headTag);
    }
    setLabel(*m_content, { King, Name }, king().getIsHaveKing() ? king().getKingName() : Global::translate("king_of_server_none"));
    fit(*info->getChildByTag<Label>(Name), roomForName);
    auto* title = info->getChildByTag<Label>(Title);
    // There is no sample if the king wears no known title, so worn must be checked before each
    // use.
    const auto* worn = TittleSystemFactory::instance()->getSample<TittleInfo>(king().getTitleName());
    title->setString(king().getIsHaveKing() ? Global::translate(worn ? worn->getTittleName() : "tittle_system_not_setting") : "");
    // The label is used again for the next king, so without a title its colour has to be put back
    // to white; otherwise it would keep the colour of the previous title.
    if (worn)
        TittleSystemScene::setTittleLabelColor(*title, worn->getQuality());
    else
        title->setColor({ 255, 255, 255 });
    setLabel(*m_content, { King, Power },
        king().getIsHaveKing() ? Global::translate("RankScene_power") + ": " + std::to_string(king().getFightPower()) : "");
}

void KingOfServerChallengeScene::flushFleetNode()
{
    Node* place = m_content->getChildByTag(Ships);
    place->removeChildByTag(shipsTag);
    auto ships = playerFleetShowNode::create(king().getFleetArray(), king().getOfficerArray(), place->getContentSize());
    place->addChild(ships, 0, shipsTag);
}

void KingOfServerChallengeScene::flushAwardProcess()
{
    setLabel(*m_content, { Chests, Points }, Global::translate("king_of_server_points", king().getAwardProcess()));
    for (int chest = 1; chest <= chests; ++chest) {
        // An opened chest is tested first, then one that can be opened; what remains is locked.
        // The pictures count from 0, so chest 3 when ready shows "chest_activity_2.png".
        std::string picture = (isOpened(chest)         ? "chest_unvisible_"
                                      : isReady(chest) ? "chest_activity_"
                                                       : "chest_lock_")
            + std::to_string(chest - 1) + ".png";
        auto* button = m_content->getChildByPath<MenuItemSprite>({ Chests, Buttons, chest });
        button->setNormalImage(Sprite::createWithSpriteFrameName(picture));
        button->setSelectedImage(pressedPicture(picture, 166));
        m_content->getChildByPath({ Chests, FirstGlow + chest - 1 })->setVisible(isReady(chest));
    }
}

void KingOfServerChallengeScene::flushButtonState()
{
    // Both are seconds from now and become zero or negative once the moment has passed.
    int wait = king().getNextChallengeTime() - now();
    int left = king().getFlushTime() - now();
    bool isOwn = king().getKingName() == Global::player->getName();
    // The wait only matters while the contest runs and somebody else is king. With wait 90 and
    // left 30 it is shown; with left 0, or if the player is the king himself, it is hidden.
    const bool waits = wait > 0 && left > 0 && !isOwn;
    m_content->getChildByTag(Wait)->setVisible(waits);
    // The same label serves both cases, so its height is set each time, also back to 54 when the
    // wait is over.
    m_content->getChildByPath({ Contest, textLabel })->setPositionY(waits ? 74 : 54);
    // This text is written even while it is hidden, hence the lower bound of 0 for a wait that has
    // passed.
    setLabel(*m_content, { Wait, textLabel }, Global::translate("next_challenge_time", str_kit::getTimeString(std::max(wait, 0))));
    setLabel(*m_content, { Contest, textLabel },
        left > 0 ? Global::translate(isOwn ? "king_of_server_own" : "challenge_end_time", str_kit::getTimeString(left))
                 : Global::translate("king_of_server_is_end"));
    m_content->getChildByPath<MenuItem>({ Contest, menu, 1 })->setEnabled(FightMode::king.hasWork());
}

void KingOfServerChallengeScene::clickChest(int chest) const
{
    ChestTip tip { Global::translate("kong_of_server_chest_des", pointsFor(chest)),
        KingOfServerDataStruct::awardBagArray[static_cast<std::size_t>(chest - 1)], isOpened(chest), isReady(chest) };
    tip.show([chest] { make<KingOfServerHandler>()->getChestAward(chest); });
}

void KingOfServerChallengeScene::challenge()
{
    KingOfServerChallengeFightSetting::create([](client::ActionEvent& event) { KingOfServerHandler::takeFight(event); })->slideIn();
}

void KingOfServerChallengeScene::accelerated()
{
    // The remaining time is handed over as a function, not as a number, so that it can be worked
    // out again whenever it is needed.
    SpeedUp::askToSkip([] { return king().getNextChallengeTime() - now(); }, "challenge_scene_accelerate_tip", "confirm", SpeedUp::NoKind,
        [] { make<KingOfServerHandler>()->sureAccelerated(); });
}

void KingOfServerChallengeScene::change(Object*, int code)
{
    // A replaced player brings new data for the king and for the player's own progress, so both
    // branches below run.
    bool isAll = code == LoginHandle::eventPlayerReplaced;
    if (code == KingOfServerDataStruct::eventKing || isAll) {
        flushPlayerInfoNode();
        flushFleetNode();
        flushButtonState();
    }
    if (code == KingOfServerDataStruct::eventOwn || isAll) {
        flushAwardProcess();
        flushButtonState();
    }
}
