/*
 * Switches between two states: showing the saved fleet, with a button to start, and editing, where
 * the slots are unlocked and the player fills them through the choicer. The page keeps no copy of
 * the saved fleet but asks m_saved for it each time, and hands a new one to m_save. Without a
 * saved fleet it stays in editing. Changes to troops, officers or the player refresh the limit and
 * whichever fleet is shown.
 */
#include "scene/arena/FormationPage.h"

#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/officer/OfficerSystem.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/fleet/FleetSetting.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

enum Part { Head = 1, Places, Foot }; // nodes of challenge_fleet_setting.ccbi and serverwar_formation.ccbi
enum HeadLabel { Leadership = 1, Bonus, Title };
// Tags in menu 1 of the foot. The caption of each button has the next number as its tag.
enum Button { Save = 1, Strongest, Start, Cancel, Presets = 9 };
constexpr int menu = 1;
constexpr int whileEditing[] { Save, Strongest, Cancel, Presets };

} // namespace

bool FormationPage::init(Saved saved, Save save, const FormationLook& look)
{
    if (!GameScreen::init())
        return false;
    m_saved = std::move(saved);
    m_save = std::move(save);
    m_look = look;
    m_root = LayoutReader::read(look.document, this).root;
    addChild(m_root);
    setLabel(*m_root, { Foot, Button::Save + 1 }, Global::translate(look.saveKey));
    auto choicer = look.choicer ? look.choicer : std::make_shared<FleetChoicer>();
    // A caller may pass in a choicer that was made earlier, so its troop cache is refreshed before
    // the slots are built on it.
    choicer->flashTroopCache();
    m_slots = FleetSlots::create(m_root->getChildByTag(Places), choicer);
    m_root->addChild(m_slots);
    // Both calls need m_slots, and the second one puts the page into its first state.
    showLeadership();
    cancelsetting();
    return true;
}

void FormationPage::showLeadership() const
{
    // The limit is split over two labels: with a limit of 120 and 20 commander troops they read
    // 100 and +20. With a choicer of the caller's own, the whole limit stands in the first label
    // and the bonus is hidden.
    int more = m_look.choicer ? 0 : Global::player->getCommanderTroops();
    auto* leadership = m_root->getChildByPath<Label>({ Head, Leadership });
    leadership->setString(Global::translate("leadership") + " " + std::to_string(m_slots->choicer().getLimit() - more));
    auto* bonus = m_root->getChildByPath<Label>({ Head, Bonus });
    bonus->setVisible(more > 0);
    bonus->setString("+" + std::to_string(more));
    placeBehind(*bonus, *leadership);
}

void FormationPage::setEditing(bool isEditing)
{
    m_isEditing = isEditing;
    m_slots->setLocked(!isEditing, "challenge_scene_locked_tip");
    auto* title = m_root->getChildByPath<Label>({ Head, Title });
    title->setString(Global::translate(isEditing ? "challenge_setting_choice" : "challenge_scene_current_setting"));
    title->setColor(isEditing ? Color3 { 0, 255, 0 } : Color3 { 255, 255, 255 });
    bool isFirst = m_saved().empty(); // without a saved fleet, there is nothing to go back to
    auto show = [this](int button, bool isShown) {
        // Buttons are looked up in the menu and captions in the foot itself, so tag 2 can be both
        // the button Strongest and the caption of Save.
        for (Node* part : { m_root->getChildByPath({ Foot, menu, button }), m_root->getChildByPath({ Foot, button + 1 }) })
            if (part) // some layouts lack a few of the buttons
                part->setVisible(isShown);
    };
    show(Start, !isEditing);
    for (int button : whileEditing)
        show(button, isEditing && (button != Cancel || !isFirst));
}

void FormationPage::startsetting()
{
    m_slots->choicer().clearChoiceFleet();
    m_slots->flushFleetNode();
    setEditing(true);
}

void FormationPage::cancelsetting()
{
    // Resetting first leaves the page in editing with empty slots, which is already the right
    // state if nothing is saved. Otherwise the saved fleet is only drawn over the slots; the
    // choicer stays empty.
    startsetting();
    FleetPreset saved = m_saved();
    if (saved.empty())
        return;
    setEditing(false);
    // Shows the fleet as it was saved, even if the player no longer has all of its ships.
    for (const auto& [tag, fleet] : saved)
        FleetSlots::showFleet(*m_root->getChildByPath({ Places, tag }), fleet.get());
}

void FormationPage::flushSaved()
{
    const FleetChoicer& made = m_slots->choicer();
    // A choice is kept only if the player is editing, has placed something and it differs from the
    // saved fleet.
    if (!m_isEditing || made.count() == 0 || FleetChoicer::isSame(m_saved(), made.getFleets()))
        cancelsetting();
}

void FormationPage::saveSetting()
{
    if (m_slots->choicer().count() == 0 && !m_look.mayBeEmpty)
        return showDialog("needFleet");
    // This doesn't end editing. The owner calls cancelsetting() when the fleet has been stored.
    m_save(m_slots->choicer().getFleets());
}

MenuItem::Handler FormationPage::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "saveSetting", [this](Object*) { saveSetting(); } }, { "autoDeploy", [this](Object*) { m_slots->autoDeploy(false); } },
            { "openPresets", [this](Object*) { m_slots->openPresets(); } }, { "startsetting", [this](Object*) { startsetting(); } },
            { "cancelsetting", [this](Object*) { cancelsetting(); } },
            { "openOfficerDeploy", [](Object*) { FleetSetting::openOfficerDeploy(); } } });
}

void FormationPage::change(Object*, int code)
{
    switch (code) {
    case LoginHandle::eventPlayerReplaced:
    case Player::eventChanged:
    case Island::eventTroops:
    case OfficerSystem::eventPlaces: // other officers can lead more ships, or fewer
        m_slots->choicer().flashTroopCache();
        showLeadership();
        if (m_isEditing)
            m_slots->flushFleetNode();
        // Outside editing, this draws the saved fleet again. After a new login it also runs during
        // editing, where flushSaved() decides whether the unsaved choice stays.
        if (!m_isEditing || code == LoginHandle::eventPlayerReplaced)
            flushSaved();
    }
}
