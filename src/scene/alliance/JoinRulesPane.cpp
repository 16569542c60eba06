/*
 * Edits a copy of the alliance's rules for joining, and hands it over when the player saves.
 * m_rules holds his choices and m_taken the alliance's rules as last read, so a difference between
 * the two means that he has begun to edit. The buttons change m_rules and then call show, which
 * redraws the choices from it. The two numbers live in the input boxes and are copied into m_rules
 * when save or change needs them.
 */
#include "scene/alliance/JoinRulesPane.h"

#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AllianceMembership.h"
#include "game/login/LoginHandle.h"
#include "kit/Pieces.h"
#include "scene/Tabs.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of alliance_verify_node.ccbi
enum Part { LevelCaption = 5, PowerCaption, Choices, LevelBox, PowerBox };
enum Item { ByOfficers = 1, Automatic, NeedsLevel, NeedsPower };

// The most that textChange lets stand in the two boxes.
constexpr int highestLevel = 100;
constexpr int highestPower = 16'000'000;
constexpr Color3 lit { 255, 255, 255 };
constexpr Color3 gray { 166, 166, 166 };

int numberOf(TextInputBox& box) { return numberIn<int>(box.getInputText()); }

void setNumber(TextInputBox& box, int value)
{
    box.clearInput();
    box.setInputText(std::to_string(value));
}

} // namespace

bool JoinRulesPane::init()
{
    if (!GameScreen::init())
        return false;
    m_root = LayoutReader::read("alliance_verify_node.ccbi", this).root;
    setContentSize(m_root->getContentSize());
    addChild(m_root);
    // addBox looks up its marker in m_root, and reset writes into both boxes, so the layout, the
    // boxes and reset have to come in this order.
    m_level = addBox(LevelBox);
    m_power = addBox(PowerBox);
    reset();
    return true;
}

void JoinRulesPane::onExit()
{
    // The keyboard belongs to a box of this pane, so it is closed before the pane leaves the
    // screen.
    for (TextInputBox* box : { m_level.get(), m_power.get() })
        box->closeKeyboard();
    GameScreen::onExit();
}

Ref<TextInputBox> JoinRulesPane::addBox(int place)
{
    Node* marker = m_root->getChildByTag(place);
    Size size = marker->getContentSize();
    auto box = TextInputBox::create(static_cast<int>(size.width), static_cast<int>(size.height), TextInputBox::singleLine,
        NineSlice::createWithSpriteFrameName("ty_di_kuang2.png"), "Helvetica", 24, true, 8);
    box->setInputMode(TextInputBox::InputMode::Number);
    box->setInputDelegate(this);
    marker->addChild(box);
    return box;
}

void JoinRulesPane::reset()
{
    if (!Alliance::own())
        return;
    // Both copies start out equal, which change takes as a sign that nothing has been edited.
    m_rules = m_taken = Alliance::own()->getJoinRules();
    m_allianceId = Alliance::own()->getId();
    setNumber(*m_level, m_rules.level);
    setNumber(*m_power, m_rules.power);
    show();
}

void JoinRulesPane::show()
{
    auto item = [this](int tag) { return m_root->getChildByPath<MenuItem>({ Choices, tag }); };
    // Both tabs are marked from the same flag, so exactly one of them is chosen.
    markTab(*item(ByOfficers), !m_rules.isAutomatic);
    markTab(*item(Automatic), m_rules.isAutomatic);
    for (auto [tag, isChosen] : { std::pair(NeedsLevel, m_rules.needsLevel), { NeedsPower, m_rules.needsPower } }) {
        if (isChosen)
            item(tag)->selected();
        else
            item(tag)->unselected();
        // The conditions count just for automatic joining, so they can't be pressed while officers
        // decide.
        item(tag)->setEnabled(m_rules.isAutomatic);
    }
    for (int caption : { LevelCaption, PowerCaption })
        m_root->getChildByTag(caption)->setColor(m_rules.isAutomatic ? lit : gray);
    // The boxes are hidden but not emptied. Their numbers are still there when the player switches
    // back, and save reads them even while they are hidden.
    for (TextInputBox* box : { m_level.get(), m_power.get() })
        box->setVisible(m_rules.isAutomatic);
}

MenuItem::Handler JoinRulesPane::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "request_needVerify", [this](Object*) { choose(false); } }, { "request_auto", [this](Object*) { choose(true); } },
            { "request_condition1", [this](Object*) { toggle(m_rules.needsLevel); } },
            { "request_condition2", [this](Object*) { toggle(m_rules.needsPower); } }, { "verifySave", { this, &JoinRulesPane::save } } });
}

void JoinRulesPane::choose(bool isAutomatic)
{
    // Automatic joining begins with both conditions on, and leaving it turns both off. So toggle
    // finds at least one on whenever its buttons can be pressed.
    m_rules.isAutomatic = m_rules.needsLevel = m_rules.needsPower = isAutomatic;
    show();
}

// Switches one condition on or off. If the other one is off, this one stays on, since at least one has to count.
void JoinRulesPane::toggle(bool& condition)
{
    // With both on, the pressed one goes off. With level on and power off, pressing either gives
    // true: level stays on, or power joins it. The right side is worked out before the assignment,
    // which matters because condition is itself one of the two fields.
    condition = !(m_rules.needsLevel && m_rules.needsPower);
    show();
}

void JoinRulesPane::save()
{
    // m_taken is left alone here. change updates it when the alliance's rules are reported as
    // changed.
    m_rules.level = numberOf(*m_level);
    m_rules.power = numberOf(*m_power);
    make<AllianceHandler>()->setAutoAgreeInvite(m_rules);
}

void JoinRulesPane::textChange(TextInputBox* box)
{
    // An empty box is left empty, so that the player can delete the last digit and type another
    // number.
    std::string text = box->getInputText();
    if (text.empty())
        return;
    // Read with 64 bits and clamped before the cast, so a number too large for an int is cut to
    // the limit instead of overflowing.
    int allowed
        = static_cast<int>(std::clamp<std::int64_t>(numberIn<std::int64_t>(text), 0, box == m_level.get() ? highestLevel : highestPower));
    // In the level box 150 becomes 100, and 007 becomes 7. A text that already matches isn't
    // rewritten, so a further call caused by setNumber would change nothing.
    if (text != std::to_string(allowed))
        setNumber(*box, allowed);
}

void JoinRulesPane::change(Object*, int code)
{
    const Alliance* alliance = Alliance::own();
    if (!alliance || (code != Alliance::eventJoinRules && code != LoginHandle::eventPlayerReplaced))
        return;
    // Numbers typed so far are still in the boxes alone. Without these two lines the comparison
    // would miss them, and reset would wipe them out.
    m_rules.level = numberOf(*m_level);
    m_rules.power = numberOf(*m_power);
    // Shows the new rules, unless the player is changing those of this alliance.
    if (m_rules == m_taken || m_allianceId != alliance->getId())
        reset();
    // Also done when the player's edits stay. Once he has saved and the alliance has the same
    // rules, m_rules and m_taken are equal again, and later changes by others are shown.
    m_taken = alliance->getJoinRules();
}
