/*
 * Decides when the main screen's offer buttons show, when their countdowns end and what they open.
 * The data lies in shared managers, which the buttons read afresh in show, in change or on a
 * timer. Buttons with a countdown give their base class an end time, and two of them tell the rest
 * of the game through their manager's event when it is over. The glowing buttons make their light
 * in init, which must have succeeded before show or change is called, as both use the light.
 */
#include "scene/main/OfferNodes.h"

#include "animatePacker/AnimatePacker.h"
#include "client/ClientHelpers.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/LotteryROA_Manager.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/core/Openable.h"
#include "game/guide/GuideManager.h"
#include "game/login/LoginHandle.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/FirstRechargeHandler.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "scene/main/PictureLanguage.h"
#include "scene/shop/QuartermasterScene.h"

using namespace engine;

namespace {
constexpr float ringScale = 0.7f;
constexpr int aboveIcon = 99; // the z order of icon and name: a light that is added between them lies between them

Ref<Sprite> makeGlow(const char* animation)
{
    auto glow = Sprite::create();
    // If the animation isn't found, the sprite stays empty and still. Callers get a node in either
    // case and can place, show and hide it without a check.
    if (ActionRef frames = Singleton<AnimatePacker>::getInstance()->getAnimate(animation))
        glow->runAction(repeatForever(frames));
    return glow;
}
} // namespace

int CheapGiftPacksNode::getEndTime() const { return CheapGiftPacks_Manager::instance().getActivityTime(); }

bool CheapGiftPacksNode::isOffered() const
{
    const auto& pack = CheapGiftPacks_Manager::instance();
    // A pack is offered with at least one second left, getNottobuy true and an id other than 0. An
    // id of 0 counts as no pack.
    return getSecondsLeft() >= 1 && pack.getNottobuy() && pack.getGiftPacksSid();
}

void CheapGiftPacksNode::end()
{
    CountdownNode::end();
    fire(CheapGiftPacks_Manager::eventOver);
}

void QuartermasterNode::link()
{
    QuartermasterScene::create()->slideIn();
    // Opening the screen may change whether the goods count as seen, so the picture is chosen
    // again at once.
    show();
}

void QuartermasterNode::show()
{
    const auto& system = QuartermasterSystem::instance();
    setVisible((system.getQuartermaster().isOpen || system.getHonour().isOpen) && GuideManager::checkGuide());
    const char* picture = system.hasSeenGoods() ? "Quartermaster_icon_an_eng.png" : "Quartermaster_icon_liang_eng.png";
    const auto* button = getRoot()->getChildByPath<MenuItemSprite>({ menuTag, itemTag });
    // Both states of the button get the new picture; otherwise the old one would come back while
    // the button is pressed. Images that aren't sprites are left alone.
    for (Node* image : { button->getNormalImage(), button->getSelectedImage() })
        if (auto* sprite = as<Sprite>(image))
            sprite->setSpriteFrame(picture);
}

int LotteryRecruitNode::getEndTime() const { return LotteryROA_Manager::instance().getActivityTime(); }

void LotteryRecruitNode::end()
{
    CountdownNode::end();
    fire(LotteryROA_Manager::eventOver);
}

// The boss leaves by the server's clock, but the countdown needs the device's.
int PersonalBossNode::getEndTime() const
{
    // The seconds by which the server's clock leads the device's. With 1000 on the server and 940
    // on the device, a boss time of 1300 becomes 1240, which is 300 seconds away on either clock.
    int ahead = client::currentRectifiedTimeSeconds() - client::currentTimeSeconds();
    return client::timeIn(-ahead, PersonalBossDataManager::instance().getBossTime());
}

void PersonalBossNode::link() { make<PersonalBossHandler>(PersonalBossDataManager::instance().getBossID())->getTheBossInfo(); }

bool VipActivityNode::init()
{
    if (!ShortcutNode::init("VipActivityNode.ccbi"))
        return false;
    // The light must exist before the timer and events reach this button, since show and change
    // use it unchecked.
    m_glow = makeGlow("rwani");
    m_glow->setPosition(getRoot()->getChildByPath({ menuTag, itemTag })->getPosition());
    m_glow->setScale(0.8f);
    getRoot()->addChild(m_glow, aboveIcon);
    startTimer();
    return true;
}

void VipActivityNode::show()
{
    const auto& packages = VIPDailyAndWeeklyPackageDataManager::instance();
    setVisible(packages.getVipSpecialDailyCanBuy() && GuideManager::checkGuide());
    m_glow->setVisible(packages.getIsHaveVIPDailyPackageCanBuy()); // the packages glow only until the player has seen them
}

// No event tells when the package's days are over.
void VipActivityNode::onTimer()
{
    // The button doesn't hide itself here but leaves that to whoever hears the event. The test for
    // visibility stops the event from being fired again once the button is hidden.
    if (isVisible() && !VIPDailyAndWeeklyPackageDataManager::instance().getVipSpecialDailyCanBuy())
        fire(CountdownNode::eventEnded);
}

void VipActivityNode::change(Object* source, int code)
{
    ShortcutNode::change(source, code);
    // This event may change whether the package can be bought, so everything is read anew. Having
    // seen the package merely puts out the light and leaves the button where it is.
    if (code == FirstRechargeHandler::eventMark)
        show();
    if (code == VIPDailyAndWeeklyPackageDataManager::eventDailySeen)
        m_glow->setVisible(false);
}

bool EfficientNode::init()
{
    if (!ShortcutNode::init("coverShortcutNode.ccbi"))
        return false;
    makeIconButton(std::string("activite_menu_icon_") + pictureLanguage() + ".png");
    showBubble(EfficientPromotionsHandler::hasClaim());
    m_ring = makeGlow("round_effect");
    m_ring->setPosition(getContentSize().width / 2, getContentSize().height / 2 + 2);
    m_ring->setScale(ringScale);
    getRoot()->addChild(m_ring, aboveIcon);
    // Hidden directly and not through appear, so no eventHidden goes out for a button that has
    // never been shown. show or a later event brings it out.
    setVisible(false);
    schedule(&EfficientNode::watch, 1);
    return true;
}

// The server may have listed the promotions before the main screen is there.
void EfficientNode::show()
{
    // Does from the stored promotions what change does from an event, for news that came before
    // this button could listen.
    m_ring->setVisible(EfficientPromotionsHandler::hasNew());
    appear(!EfficientPromotionsHandler::m_promotionArray.empty());
}

void EfficientNode::watch()
{
    // Promotions that are over go first, so that the mark is worked out from what remains.
    EfficientPromotionsHandler::dropEnded();
    showBubble(EfficientPromotionsHandler::hasClaim());
}

void EfficientNode::appear(bool isShown)
{
    // Without this check, repeated news would fire the event again though nothing has changed. The
    // event follows setVisible, so listeners already find the new state.
    if (isShown == isVisible())
        return;
    setVisible(isShown);
    fire(isShown ? eventShown : eventHidden, this);
}

void EfficientNode::change(Object* source, int code)
{
    ShortcutNode::change(source, code);
    if (code == LoginHandle::eventPlayerReplaced)
        return EfficientPromotionsHandler::flushIconStatic();
    // The test relies on the promotion events having consecutive codes from eventNews to
    // eventNothing. The first shows the button with its light, the last hides it, and a code
    // between them shows it without the light.
    if (code < EfficientPromotionsHandler::eventNews || code > EfficientPromotionsHandler::eventNothing)
        return;
    m_ring->setVisible(code == EfficientPromotionsHandler::eventNews);
    appear(code != EfficientPromotionsHandler::eventNothing);
}

void EfficientNode::link() { openScreen("EfficientPromotionsScene"); }
