/*
 * Shows whether double donation is open, cooling down or ready to begin, and lets the player begin
 * it. The display is rebuilt from the alliance's DoubleDonation whenever keepFresh calls for it,
 * so the bar stores no state of its own. A press passes a check of the rank and a prompt before
 * AllianceHandler gets the request. The press itself doesn't touch the display.
 */
#include "scene/alliance/DoubleDonationBar.h"

#include "client/ClientHelpers.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of double_donation.ccbi
enum Part { Time = 3, Buttons, State };
constexpr int openButton = 1;

// The end must be in seconds on the same clock: an end of 1000 at time 940 leaves 60 to format.
std::string timeUntil(const char* key, int end)
{
    return Global::translate(key, str_kit::getTimeString(end - client::currentRectifiedTimeSeconds()));
}

} // namespace

bool DoubleDonationBar::init()
{
    m_root = LayoutReader::read("double_donation.ccbi").root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    m_root->getChildByPath<MenuItem>({ Buttons, openButton })->setHandler([](Object*) { openDoubleDonate(); });
    keepFresh(m_root, [this](Node&) { flushDoubleDonateView(); });
    return true;
}

void DoubleDonationBar::flushDoubleDonateView() const
{
    constexpr Color3 green { 0, 255, 0 }, white { 255, 255, 255 };
    if (!Alliance::own()) // the player has just lost his alliance, and the screen is closing
        return;
    const DoubleDonation& doubled = Alliance::own()->getDoubleDonation();
    auto* button = m_root->getChildByPath<MenuItem>({ Buttons, openButton });
    // While double donation is open the button is hidden. During the cool-down it can be seen but
    // not pressed.
    button->setVisible(!doubled.isOpen());
    button->setEnabled(!doubled.isCoolingDown());
    auto* state = m_root->getChildByTag<Label>(State);
    state->setString(Global::translate(doubled.isOpen() ? "double_donate_5" : "double_donate_3"));
    state->setColor(doubled.isOpen() ? green : white);
    // Being open is tested before cooling down, as for the button and the state above. Key and end
    // time have to belong to the same phase.
    setLabel(*m_root, Time,
        doubled.isOpen()              ? timeUntil("double_donate_6", doubled.getOpeningEnd())
            : doubled.isCoolingDown() ? timeUntil("double_donate_7", doubled.getCoolDownEnd())
                                      : Global::translate("double_donate_2"));
}

void DoubleDonationBar::openDoubleDonate()
{
    if (!Alliance::own())
        return;
    // Any rank other than Ordinary goes on to the prompt.
    if (Alliance::own()->getOwnMilitaryRank() == MemberInfo::Ordinary)
        return toast("double_donate_8");
    // The request is made in the handler of the confirm button, so closing the prompt with the
    // other button sends nothing.
    PromptDialogLayer::create({}, Global::translate("double_donate_4"),
        { Global::translate("confirm"), [](Object*) { make<AllianceHandler>()->openDoubleDonate(); } }, { Global::translate("cancelText") })
        ->show();
}
