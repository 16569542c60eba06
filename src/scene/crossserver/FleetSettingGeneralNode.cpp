/*
 * Lets the player set up the fleets of a war; what differs between wars comes in as War, a set of
 * texts and functions. Each formation has its own places and slots, and only the chosen one is
 * visible. A touched formation holds a choice that is not saved yet, an untouched one follows the
 * saved fleet, and both refresh and getFleets go by that flag. apply only hands the fleets to the
 * war's save function; tellSaved and showSaved are called from outside once they are stored. A
 * timer keeps the countdown and the save button up to date.
 */
#include "scene/crossserver/FleetSettingGeneralNode.h"

#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/TipPanel.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/Tabs.h"
#include "scene/fleet/FleetSetting.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// The tag of a tab or caption is the first one plus the formation's number: tabs take 2 and 3,
// captions 6 and 7. A third formation would run into SaveButton and Info.
enum Part { Buttons = 1, FirstTab = 2, SaveButton = 4, SaveCaption = 5, FirstCaption = 6, Info = 8, Countdown = 9, Together = 10 };

// Lets the player choose the ships of a registered fleet, too, wherever they are now.
class RegisteredFleetChoicer : public FleetChoicer {
public:
    void setRegistered(const FleetPreset& fleets)
    {
        // Ships of one type add up over the slots: 3 in one and 4 in another make 7. The cache is
        // dropped at the end, so that the new numbers count.
        m_registered.clear();
        for (const auto& [tag, fleet] : fleets)
            if (canSail(fleet->sid))
                m_registered[fleet->sid] += fleet->num;
        flashTroopCache();
    }

protected:
    std::map<int, int> ownedShips() const override
    {
        std::map<int, int> ships = FleetChoicer::ownedShips();
        // Takes the larger number and not the sum, as registered ships can be among the owned
        // ones: 5 owned and 8 registered give 8. A type that the player does not own starts from
        // 0.
        for (auto [sid, num] : m_registered)
            ships[sid] = std::max(ships[sid], num);
        return ships;
    }

private:
    std::map<int, int> m_registered;
};

} // namespace

bool FleetSettingGeneralNode::init(War war)
{
    if (!GameScreen::init())
        return false;
    m_war = std::move(war);
    m_root = LayoutReader::read("fleetSettingGeneral.ccbi", this).root;
    addChild(m_root);
    m_root->getChildByPath<MenuItemSprite>({ Buttons, SaveButton })->setDisabledImage(GraySprite::createWithSpriteFrameName("ty_46.png"));
    setLabel(*m_root, Together, text("info"));
    // addFormation fills the formations by index, so they must all exist before the loop.
    m_formations.resize(m_war.formations.size());
    for (std::size_t i = 0; i < m_formations.size(); ++i)
        addFormation(i);
    for (int tab : { 0, 1 }) // a single formation needs no tabs
        for (Node* node : { m_root->getChildByPath({ Buttons, FirstTab + tab }), m_root->getChildByTag(FirstCaption + tab) })
            node->setVisible(m_formations.size() > 1);
    // Needs the slots that addFormation has made. The tick below fills the countdown before the
    // timer first runs.
    showSaved();
    choose(0);
    tick();
    return true;
}

void FleetSettingGeneralNode::addFormation(std::size_t number)
{
    Formation& formation = m_formations[number];
    formation.places = LayoutReader::read("fleetSettingPlaces.ccbi", this).root;
    m_root->addChild(formation.places);
    // refresh casts the choicer to this class without a check, so each formation must get one of
    // these.
    formation.slots = FleetSlots::create(formation.places, std::make_shared<RegisteredFleetChoicer>());
    // From now on the formation counts as the player's own choice, until showSaved clears the
    // flag.
    formation.slots->setChanged([this, number] { m_formations[number].isTouched = true; });
    formation.places->addChild(formation.slots);
    int offset = static_cast<int>(number);
    auto* caption = m_root->getChildByTag<Label>(FirstCaption + offset);
    caption->setString(Global::translate(m_war.formations[number].caption));
    m_root->getChildByPath<MenuItem>({ Buttons, FirstTab + offset })->setHandler([this, number](Object*) { choose(number); });
}

void FleetSettingGeneralNode::onEnter()
{
    GameScreen::onEnter();
    schedule(&FleetSettingGeneralNode::tick, 1);
}

void FleetSettingGeneralNode::choose(std::size_t number)
{
    m_chosen = number;
    for (std::size_t i = 0; i < m_formations.size(); ++i) {
        markTab(*m_root->getChildByPath<MenuItem>({ Buttons, FirstTab + static_cast<int>(i) }), i == number);
        m_formations[i].places->setVisible(i == number);
    }
    setLabel(*m_root, Info, str_kit::replace(Global::translate(m_war.formations[number].info), "#n", ""));
}

void FleetSettingGeneralNode::showSaved()
{
    // refresh fills only untouched formations from the saved fleets, so clearing the flags first
    // is what drops the player's choices.
    for (Formation& formation : m_formations)
        formation.isTouched = false;
    refresh();
}

// Shows an untouched fleet as it was saved, even if the player could no longer save it like that.
void FleetSettingGeneralNode::refresh()
{
    Fleets saved = m_war.saved();
    for (std::size_t i = 0; i < m_formations.size(); ++i) {
        FleetSlots& slots = *m_formations[i].slots;
        slots.setLocked(isLocked());
        // Comes before fillFrom, so that the ships of the saved fleet count as owned when it is
        // filled in.
        static_cast<RegisteredFleetChoicer&>(slots.choicer()).setRegistered(saved[i]);
        if (!m_formations[i].isTouched)
            slots.choicer().fillFrom(saved[i]);
        slots.flushFleetNode();
        // Has to follow flushFleetNode, which would otherwise draw the choicer's ships over the
        // saved ones.
        if (!m_formations[i].isTouched)
            for (const auto& [tag, fleet] : saved[i])
                FleetSlots::showFleet(*m_formations[i].places->getChildByTag(tag), fleet.get());
    }
}

FleetSettingGeneralNode::Fleets FleetSettingGeneralNode::getFleets() const
{
    // Only touched formations replace the saved ones. If the player has changed just the attack,
    // the defence is sent as it was saved and not as the choicer could fill it now.
    Fleets fleets = m_war.saved();
    for (std::size_t i = 0; i < m_formations.size(); ++i)
        if (m_formations[i].isTouched)
            fleets[i] = m_formations[i].slots->choicer().getFleets();
    return fleets;
}

void FleetSettingGeneralNode::apply()
{
    // The level matters only for enrolling; an enrolled player can change his fleets at any level.
    if (!m_war.isEnrolled() && Global::player->getLevel() < m_war.lowestLevel())
        return showDialog(m_war.texts + "apply_level_limit", m_war.lowestLevel());
    Fleets fleets = getFleets();
    // Before enrolment, one filled fleet is enough. Afterwards the fleet on the chosen tab must
    // not be empty: with ships in the attack only, saving works from the attack tab but not from
    // the defence tab.
    if (std::ranges::all_of(fleets, &FleetPreset::empty) || (m_war.isEnrolled() && fleets[m_chosen].empty()))
        return showDialog("needFleet");
    m_war.save(fleets);
}

void FleetSettingGeneralNode::tellSaved(bool isNew) const
{
    queueToastText(isNew ? text("apply_successful") : Global::translate("challenge_setting_success"));
}

void FleetSettingGeneralNode::tick()
{
    // Enrolment is over below 0, while 0 still counts as open.
    int left = m_war.timeLeft();
    bool isEnrolled = m_war.isEnrolled();
    std::string countdown = left < 0 ? text("enrolmentOver") : text(isEnrolled ? "time19" : "time1") + str_kit::getTimeString(left);
    // A war can do without whyClosed, and an empty answer adds nothing to the line.
    if (std::string_view why = left < 0 && m_war.whyClosed ? m_war.whyClosed() : ""; !why.empty())
        countdown += ": " + Global::translate(why);
    auto* line = m_root->getChildByTag<Label>(Countdown);
    line->setString(countdown);
    // Follows the new text, since its width decides whether the line has to shrink.
    fit(*line, 570);
    m_root->getChildByTag(Together)->setVisible(left >= 0 && m_formations.size() > 1);
    // Set on each tick, so the button goes off when the time runs out, without waiting for an
    // event.
    m_root->getChildByPath<MenuItem>({ Buttons, SaveButton })->setEnabled(left >= 0 && !isLocked());
    const char* again = isLocked() ? "allianceWarHasApply" : "challenge_scene_save_setting";
    setLabel(*m_root, SaveCaption, Global::translate(isEnrolled ? again : "crossServerWar_apply"));
}

MenuItem::Handler FleetSettingGeneralNode::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // Looks up the slots at the tap and not when the handler is made: the chosen tab can change,
    // and init reads the layout before there are any formations.
    auto slots = [this]() -> FleetSlots& { return *m_formations[m_chosen].slots; };
    return handlerNamed(name,
        { { "quickSetting", [slots](Object*) { slots().openPresets(); } },
            { "autoDeploy", [slots](Object*) { slots().autoDeploy(false); } }, { "apply", [this](Object*) { apply(); } },
            { "openOfficerDeploy", [](Object*) { FleetSetting::openOfficerDeploy(); } },
            { "showInfo", [this](Object*) {
                 createDescribeInfo(Global::translate(m_war.help, m_war.lowestLevel()), Global::translate(m_war.helpTitle));
             } } });
}

void FleetSettingGeneralNode::change(Object*, int code)
{
    switch (code) {
    case LoginHandle::eventPlayerReplaced:
    case Player::eventChanged:
    case Island::eventTroops:
    case OfficerSystem::eventPlaces: // the officers decide how many ships the player can lead
        // Unlike showSaved, this keeps what the player has chosen but not saved.
        refresh();
    }
}
