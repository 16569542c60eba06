/*
 * Fills a popup with the facts about one map target and carries out its buttons. setTargetInfo has
 * to follow init and come before any tap, since the handlers read m_target; it branches to
 * showPlayer or showIsland for the parts that differ. Scouting and attacking first pass checks on
 * the player's own ships there and on protection, and may then ask before they go on. While the
 * popup is open, fleets that come to stay or leave renew the holder's line, and a scout report
 * removes the popup.
 */
#include "scene/map/CityInfoScene.h"

#include "common/AttributeId.h"
#include "common/OpeningLevels.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Openable.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/main/MainRequests.h"
#include "game/main/Rank.h"
#include "game/map/ScoutHandler.h"
#include "game/spy/spySystem.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"
#include "scene/GreyReason.h"
#include "scene/map/AttackQuestion.h"
#include "scene/map/CollectBorder.h"
#include "scene/map/ProsperityLook.h"
#include "scene/shop/UsePropBorder.h"
#include "scene/social/TittleSystemScene.h"
#include "ui/PlaceBehind.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of city_info.ccbi
constexpr int menu = 1;
// These are tags within the menu. NoSpyItem is given in init to the item that explains the grey
// spy button.
enum Item { ScoutItem = 1, MailItem, AttackItem, MarkItem, PortItem, SpyItem, CloseItem, NoSpyItem };
enum Tag {
    NameLabel = 10,
    AboutLabel,
    PlaceCaption,
    PlaceValue,
    PowerCaption,
    PowerValue,
    AllianceCaption,
    AllianceValue,
    ScoutCaption,
    AttackCaption,
    PortCaption,
    ProtectionLabel,
    // Starts from ProsperityLook's own number, so that both mean the same node. The three tags
    // below count on from it, so their order matters.
    BoomValue = ProsperityLook::Value,
    BoomLimit,
    BoomTrack,
    BoomCaption,
    TitleNode = 62,
    SpyCaption
};

constexpr struct {
    Tag label;
    const char* text;
} captions[] = { { PlaceCaption, "city_info_coordinate" }, { PowerCaption, "city_info_power" }, { AllianceCaption, "city_info_alliance" },
    { ScoutCaption, "city_info_scout" }, { AttackCaption, "city_info_attack" }, { PortCaption, "city_info_enterPort" },
    { BoomCaption, "city_info_boom" }, { SpyCaption, "spy_dispatch_spy" } };

constexpr Color3 orange { 255, 170, 0 };
constexpr Point headPlace { 85.5f, 518 };
constexpr Point portraitPlace { 48, 480 };

bool isHome(const TargetInfo& target) { return target.getIndex() == Global::player->getIsLandIndex(); }

} // namespace

bool CityInfoScene::init()
{
    if (!PopupScreen::init("city_info.ccbi"))
        return false;
    for (auto [label, text] : captions)
        setText(label, Global::translate(text));
    auto* spy = part<MenuItemSprite>({ menu, SpyItem });
    spy->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_40.png"));
    // The button starts disabled and only showPlayer can enable it, so it stays grey for an
    // island.
    spy->setEnabled(false);
    // The explaining item gets a tag of its own, so that setTargetInfo can hide it together with
    // the button.
    addGreyReason(*spy, { this, &CityInfoScene::tellWhyNoSpyGoes })->setTag(NoSpyItem);
    return true;
}

MenuItem::Handler CityInfoScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The strings are the names by which the layout asks for its handlers. "attack" calls the
    // virtual method, so in AllianceCityInfoScene the same button sends a fleet without the checks
    // made here.
    return handlerNamed(name,
        { { "close", { this, &CityInfoScene::close } }, { "scout", { this, &CityInfoScene::scout } },
            { "attack", [this](Object*) { attack(); } }, { "openCollect", { this, &CityInfoScene::openCollect } },
            { "openEmail", { this, &CityInfoScene::openEmail } }, { "enterPort", { this, &CityInfoScene::enterPort } },
            { "dispatchSpy", { this, &CityInfoScene::dispatchSpy } } });
}

void CityInfoScene::setTargetInfo(const Ref<TargetInfo>& target)
{
    m_target = target;
    // A player's name is shown as it is, while an island's name is a text key that needs
    // translation.
    std::string name = target->getIsPlayer() ? target->getName() : Global::translate(target->getName());
    setText(NameLabel, isHome(*target) ? Global::translate("city_info_myIsland") : name);
    constexpr float roomForName = 330; // width from the name to the mail button
    // Must come after the name is set, because the label is fitted to the text that it holds.
    fit(*part<Label>({ NameLabel }), roomForName);
    setText(ProtectionLabel, Global::translate("city_info_protected_state"));
    showState();
    setText(PlaceValue, Global::translate("city_info_coordinate_style", target->getX(), target->getY()));
    if (target->getIsPlayer())
        showPlayer();
    else
        showIsland();
    alignValues();

    part({ menu, MailItem })->setVisible(target->getIsPlayer() && !isHome(*target));
    // At the player's own home, the port button takes the place of those for scouting, attacking,
    // marking and spying.
    bool isOwn = target->getIsPlayer() && target->getName() == Global::player->getName();
    for (int item : { ScoutItem, AttackItem, MarkItem, SpyItem, NoSpyItem })
        part({ menu, item })->setVisible(!isOwn);
    setShown({ ScoutCaption, AttackCaption, SpyCaption }, !isOwn);
    part({ menu, PortItem })->setVisible(isOwn);
    setShown({ PortCaption }, isOwn);
}

void CityInfoScene::showPlayer()
{
    if (m_target->getPlayerHeadSid() || m_target->getPlayerFrameSid()) {
        auto head = Player::createRoleHeadNode(m_target->getPlayerHeadSid(), m_target->getPlayerFrameSid(), { 75, 75 });
        head->setPosition(headPlace);
        m_root->addChild(head);
    }
    // A rank level of 0 is raised to 1, so the lookup never gets a number below 1.
    const std::string rank = Rank::nameOf(std::max(m_target->getRankLevel(), 1));
    setText(AboutLabel, Global::translate("city_info_playerInfo", m_target->getLevel(), rank));
    setText(PowerValue, std::to_string(m_target->getPower()));
    setText(AllianceValue, m_target->getAllianceName().empty() ? Global::translate("notAddAlliance") : m_target->getAllianceName());
    setShown({ TitleNode }, m_target->getPlayerTittleSid() != 0);
    TittleSystemScene::setNodeTittleLabelbySid(*part({ TitleNode }), m_target->getPlayerTittleSid());
    constexpr float titleWidth = 160;
    fit(*part<Label>({ TitleNode, TittleSystemScene::titleName }), titleWidth);
    // If no spy is there the button stays grey, and tellWhyNoSpyGoes gives the reason.
    part<MenuItem>({ menu, SpyItem })->setEnabled(spySystem::instance().hasSpy());
    ProsperityLook::show(*m_root, m_target->getPlayerBoom(), m_target->getPlayerBoomLimit());
}

void CityInfoScene::showIsland()
{
    std::string picture = "world_island_" + std::to_string(m_target->getType()) + ".png";
    // A type without a picture in the cache just gets no portrait; the rest of the popup is filled
    // all the same.
    if (Ref<SpriteFrame> frame = SpriteFrameCache::instance().find(picture)) {
        auto portrait = Sprite::createWithSpriteFrame(frame);
        portrait->setScale(0.6f);
        portrait->setPosition(portraitPlace);
        m_root->addChild(portrait);
    }
    setText(AboutLabel, "Lv." + std::to_string(m_target->getLevel()));
    constexpr float width = 500;
    constexpr float top = 360; // top of the description, which can have several lines
    // An island shows no power, so the node of that caption serves for its description. Height 0
    // lets the text take as many lines as it needs at this width, and the anchor at the top left
    // makes it grow downwards from `top`.
    auto* about = m_root->getChildByTag<Label>(PowerCaption);
    about->setDimensions(width, 0);
    about->setAnchorPoint(0, 1);
    about->setPositionY(top);
    showHolder();
    // These nodes hold facts about players. PowerCaption isn't among them, because it now carries
    // the description.
    setShown({ PowerValue, AllianceCaption, AllianceValue, BoomValue, BoomLimit, BoomTrack, BoomCaption, TitleNode }, false);
}

void CityInfoScene::showHolder()
{
    std::string yield = "city_info_island_" + std::to_string(m_target->getType());
    auto* about = m_root->getChildByTag<Label>(PowerCaption);
    // The key is made from the type: type 3 looks for "city_info_island_3". If there is no such
    // text, the description stays empty.
    about->setString(checkOwned() ? Global::translate("city_info_ownned") : Global::checkTranslate(yield) ? Global::translate(yield) : "");
    // The colour is set in both cases, since changeO calls this again when the ships leave and the
    // orange must then go. PlaceCaption lends the usual colour.
    about->setColor(checkOwned() ? orange : m_root->getChildByTag<Label>(PlaceCaption)->getColor());
}

void CityInfoScene::alignValues()
{
    // Captions differ in length with the language, so the values are placed by code. For an
    // island, the values of power and alliance are moved too, though they are hidden.
    constexpr float gap = 10;
    for (auto [caption, value] : { std::pair(PlaceCaption, PlaceValue), { PowerCaption, PowerValue }, { AllianceCaption, AllianceValue } })
        placeBehind(*m_root->getChildByTag(value), *m_root->getChildByTag(caption), gap);
}

bool CityInfoScene::checkOwned() const
{
    return std::ranges::any_of(Global::player->getIsland()->getActionFleet(), [this](const Ref<AttackEvent>& event) {
        // Only a fleet that already stays there counts. One still under way isn't a StayEvent, and
        // a cover event is left out on purpose, so it doesn't block an attack or a scout.
        return as<StayEvent>(event) && !event->isCoverEvent() && event->getTargetIndex() == m_target->getIndex();
    });
}

void CityInfoScene::attack()
{
    // The player's own ships and protection end the attempt. The question about a friend or an
    // ally comes after them, because the player can still confirm it and go on to sureAttack.
    if (checkOwned())
        return showDialog("city_info_cant_attack_tip");
    if (m_target->isProtected())
        return showDialog("player have noFightBuff attack");
    // An island's name is a text key and not a commander, so it is kept from the friend list.
    const std::string commander = m_target->getIsPlayer() ? m_target->getName() : "";
    if (const char* question = questionBeforeAttack(commander, m_target->getAllianceName()))
        return askBeforeAttack(question, { this, &CityInfoScene::sureAttack });
    sendFleet();
}

bool AllianceCityInfoScene::init()
{
    if (!CityInfoScene::init())
        return false;
    // Replaces the caption that the base init has written, so that init has to run first.
    setText(AttackCaption, Global::translate("city_info_doubleCover"));
    return true;
}

int CityInfoScene::scoutCost() const
{
    int percent = Global::player->getAttrAdjustment()->getPercent(AttributeId::scouting);
    // The level counts from 0 here, so a target of level 5 reads entry 4. The player's attribute
    // then changes the price in percent: 199 at +10 gives 199 * 110 / 100 = 218, rounded down. A
    // percentage below -100 would make the price negative, hence the floor of 0.
    return std::max(Island::getScoutMoneyConsume(m_target->getLevel() - 1) * (percent + 100) / 100, 0);
}

void CityInfoScene::scout()
{
    if (checkOwned())
        return showDialog("city_info_cant_scout_tip");
    if (m_target->isProtected())
        return showDialog("player have noFightBuff view");
    int cost = scoutCost();
    // Money is checked before the question, so a player who can't pay is offered props and never
    // sees the confirm dialog.
    if (Global::player->getMoney() < cost)
        return UsePropBorder::offer(Global::translate("city_info_not_enough_money", cost), "money");
    PromptDialogLayer::ask(Global::translate("city_info_scout_tip", cost), "confirm", { this, &CityInfoScene::sureScout });
}

// Only the place is passed on; the cost in the question was for the player to read.
void CityInfoScene::sureScout() { make<ScoutHandler>()->scout(m_target->getIndex()); }

void CityInfoScene::showState() { setShown({ ProtectionLabel }, m_target->isProtected()); }

void CityInfoScene::change(Object*, int code)
{
    if (code == ScoutHandler::eventReported)
        removeFromParent();
}

// Shows anew whose ships are at the island if a fleet of the player has just arrived or left there.
void CityInfoScene::changeO(Object*, int code, Object* object)
{
    // Other kinds of events give null here and are ignored. At a player's home nothing is renewed,
    // because PowerCaption still labels the power there and showHolder would overwrite it.
    auto* stay = as<StayEvent>(object);
    if ((code == PlayerEvent::eventAdded || code == PlayerEvent::eventRemoved) && stay && m_target && !m_target->getIsPlayer()
        && stay->getTargetIndex() == m_target->getIndex())
        showHolder();
}

void CityInfoScene::openEmail()
{
    // The name is copied into the lambda, so it doesn't depend on this popup or its target when it
    // runs.
    closeThen([name = m_target->getName()] { openScreen("WriteEmailBorder", make<String>(name).get()); });
}

void CityInfoScene::openCollect()
{
    // The parent has to be fetched before removeFromParent, which cuts the link to it. The new
    // dialog then takes this popup's place on the same parent.
    Ref<Node> parent(getParent());
    auto dialog = CollectBorder::create();
    dialog->setTargetInfo(m_target);
    removeFromParent();
    dialog->show(*parent);
}

void CityInfoScene::enterPort()
{
    closeThen([] { fire(MainRequests::eventPort); });
}

void CityInfoScene::dispatchSpy() { openFleetSetting("spyChoiceForDispatchScene"); }

void CityInfoScene::tellWhyNoSpyGoes()
{
    // The reasons go from the target to the player: an island can't be spied on, then the level
    // may be too low. What remains is that no spy has been hired.
    if (!m_target->getIsPlayer())
        return toast("spy_needs_port");
    if (Global::player->getLevel() < OpeningLevels::spies)
        return toast("spy_build_tip");
    PromptManager::instance()->addMsgInstance(Global::translate("spy_none_hired"), PromptManager::timeToRead);
}
