/*
 * Manages the two props that can be chosen for a fight against a stage, and shows them in a panel.
 * m_propSidArray holds the choice; use, cancel and bought change it, and flash then redraws both
 * boxes from it and from the player's stock. If use finds no such prop in stock, buyProps asks the
 * player to confirm the price first. flash also drops props that the player no longer owns, so the
 * choice never keeps them past a redraw.
 */
#include "scene/alliancebattle/ChallengeSupport.h"

#include "common/ItemSid.h"
#include "engine/scene/Node.h"
#include "game/alliance/Alliance.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"
#include "sample/Factories.h"
#include "sample/campaign/Challenge.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/building/SpeedUp.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum Part { Name = 1, Description, Count, Buttons = 5, Caption };
enum Button { Use = 1, Cancel };
constexpr int title = 6;

int owned(int prop) { return static_cast<int>(Global::player->getPropNum(prop)); }

std::string stockOf(int prop)
{
    // The price is shown only if the player has none of the prop and its sample exists. Without a
    // sample the text falls back to the number, here 0.
    const auto* sample = PropFactory::instance()->getSample<Prop>(prop);
    return owned(prop) > 0 || !sample ? Global::translate("alliance_challenge_prop_num", owned(prop))
                                      : Global::translate("alliance_challenge_prop_price", sample->getGemCost());
}

} // namespace

struct ChallengeSupport::Box {
    int prop;
    int tag;
    const char* name;
    const char* description;
};

// The second value is the tag of the panel's child that shows the prop, so the order here needn't
// follow the layout.
const ChallengeSupport::Box ChallengeSupport::boxes[] = {
    { ItemSid::fireSupport, 2, "alliance_challenge_assist", "alliance_challenge_assist_des" },
    { ItemSid::empCharge, 1, "alliance_challenge_emp", "alliance_challenge_emp_des" },
};

// The panel must already contain the title and a child for each box's tag. Names and descriptions
// are set once here, and flash sets whatever can change.
ChallengeSupport::ChallengeSupport(int stage, const Ref<Node>& panel)
    : m_stage(stage)
    , m_panel(panel)
{
    setLabel(*panel, title, Global::translate("alliance_challenge_use_prop_title"));
    for (const Box& box : boxes) {
        setLabel(*panel, { box.tag, Name }, Global::translate(box.name));
        setLabel(*panel, { box.tag, Description }, Global::translate(box.description));
    }
    flash();
}

bool ChallengeSupport::isChosen(int prop) const { return std::ranges::count(m_propSidArray, prop) > 0; }

void ChallengeSupport::flash()
{
    // Has to come before the loop, so that captions and buttons no longer treat a spent prop as
    // chosen.
    std::erase_if(m_propSidArray, [](int prop) { return owned(prop) == 0; }); // the last fight has used up these props
    for (const Box& box : boxes) {
        const Node& node = *m_panel->getChildByTag(box.tag);
        const char* caption = isChosen(box.prop) ? "alliance_challenge_cancel_use_prop"
            : owned(box.prop) > 0                ? "alliance_challenge_use_prop"
                                                 : "buyAndUse";
        setLabel(node, Count, stockOf(box.prop));
        setLabel(node, Caption, Global::translate(caption));
        node.getChildByPath({ Buttons, Use })->setVisible(!isChosen(box.prop));
        node.getChildByPath({ Buttons, Cancel })->setVisible(isChosen(box.prop));
    }
}

void ChallengeSupport::addPropSid(int prop)
{
    // Keeps each prop in the list at most once, however often it is chosen or bought.
    if (!isChosen(prop))
        m_propSidArray.push_back(prop);
    flash();
}

void ChallengeSupport::use(int prop)
{
    if (owned(prop) > 0)
        addPropSid(prop);
    else
        buyProps(prop);
}

void ChallengeSupport::cancel(int prop)
{
    std::erase(m_propSidArray, prop);
    flash();
}

// Call this after the player's stock has grown: addPropSid ends in flash, which would drop a prop
// that still counts as 0. Purchases of props without a box here are ignored.
void ChallengeSupport::bought(int prop)
{
    if (std::ranges::count(boxes, prop, &Box::prop) > 0)
        addPropSid(prop);
}

void ChallengeSupport::buyProps(int prop)
{
    const auto* sample = PropFactory::instance()->getSample<Prop>(prop);
    if (!sample)
        return;
    int price = sample->getGemCost();
    // The check of the stage comes first, so nothing is bought for an enemy who is already beaten.
    // The branch that buys doesn't choose the prop itself; bought does that.
    Callback<> add { m_panel.get(), [this, prop] { addPropSid(prop); } };
    // Looks again when the player has answered: other members may have beaten the enemy meanwhile, or such a prop has come.
    auto buy = [prop, add, stage = m_stage] {
        const Challenge* challenge = Alliance::own() ? Alliance::own()->getChallenge(stage) : nullptr;
        if (challenge && challenge->getProgress() <= Challenge::beaten)
            showDialog("alliance_challenge_successed");
        else if (owned(prop) > 0)
            add();
        else
            make<PropHandler>(prop)->buyProp();
    };
    SpeedUp::askWith(
        Global::translate("island_sureBuyAndUse", price, Global::translate(sample->getName())), price, "confirm", SpeedUp::NoKind, buy);
}
