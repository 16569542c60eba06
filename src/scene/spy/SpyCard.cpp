/*
 * Builds a spy's card from a layout and brings it up to date with the spy's data. create does what
 * is needed once and then calls flush, which can run again on the same card whenever the spy
 * changes. offerOf picks the order for the button; if there is none, the state that stateOf names
 * stands in its place. The countdown below the state runs by itself and looks the spy up by id
 * each time. isMarked reads its answer from the marks that flush has shown or hidden.
 */
#include "scene/spy/SpyCard.h"

#include "client/ClientHelpers.h"
#include "common/OpeningLevels.h"
#include "decor/BalancedLines.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItem.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/main/MainRequests.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "scene/main/ShortcutNode.h"
#include "scene/spy/SpyPortrait.h"
#include "ui/BobbingMark.h"
#include "ui/BuildScrollView.h"
#include "ui/KeepFresh.h"
#include "ui/SetLabel.h"

using namespace engine;

namespace {

// Nodes of spyInfo_node.ccbi
enum Part {
    Name = 1,
    PortraitPlace = 2,
    Level = 3,
    Place = 6,
    CellMenu = 9,
    ButtonMenu = 11,
    ButtonText = 12,
    Whereabouts = 13,
    RankMark = 14,
    State = 15,
    Trainings = 17,
    TrainingMark = 18
};
constexpr int tapItem = 1001;
constexpr int portraitTag = 1;

struct Offer {
    const char* text = nullptr; // the button's caption; without a caption, the card has no button
    MenuItem::Handler tapped;
};

// The first case that fits wins, so a spy that can be unlocked offers that before anything else.
// The handlers copy the sid or the id instead of the spy, because the reference may no longer be
// valid when the player taps.
Offer offerOf(const spyInfo& spy)
{
    if (spy.getIsCanUnlock())
        return { "spy_unlock_skill", [sid = spy.getSid()](Object*) { make<SpyHandler>()->unlockOneSpy(sid); } };
    if (spy.getWorkState() == spyInfo::SPY_STATE_AT_TARGET)
        return { "spy_look_around", [id = spy.getTheId()](Object*) { make<SpyHandler>()->checkOneTarget(id); } };
    if (spy.canLeave())
        return { "spy_goto_worldscene", [](Object*) { fire(MainRequests::eventSpyTarget); } };
    return {};
}

// A locked spy is named as such whatever his work state says. The default also catches a spy at
// his target, but his card has a button then, so this text stays hidden.
const char* stateOf(const spyInfo& spy)
{
    if (spy.isLocked())
        return "tittle_scene_lock";
    switch (spy.getWorkState()) {
    case spyInfo::SPY_STATE_ARRIVING:
        return "spy_workstate_arriving";
    case spyInfo::SPY_STATE_RETURNING:
        return "spy_workstate_back";
    case spyInfo::SPY_STATE_PATROLLING:
        return "spy_workstate_patrol";
    default:
        return spy.isWhole() ? "spy_at_home" : "spy_workstate_rest";
    }
}

int secondsLeft(int spyId)
{
    // Looked up anew at each call, so the countdown follows the current data and ends at 0 if the
    // spy is no longer there.
    const spyInfo* spy = spySystem::instance().getOneSpyById(spyId);
    if (!spy)
        return 0;
    bool isUnderWay = spy->getWorkState() == spyInfo::SPY_STATE_ARRIVING || spy->getWorkState() == spyInfo::SPY_STATE_RETURNING;
    // On the way, the time runs until the work time: with 700 there and the clock at 640, 60
    // seconds. Otherwise it is the time until the spy has recovered.
    return isUnderWay ? spy->getWorkTime() - client::currentRectifiedTimeSeconds() : spySystem::instance().getSecondsToRecover(*spy);
}

void showState(Node& state, const spyInfo& spy)
{
    constexpr int text = 1, time = 2, clock = 3;
    constexpr float alone = 0, withTime = 18;
    constexpr Color3 white { 255, 255, 255 };
    setLabel(state, text, Global::translate(stateOf(spy)));
    state.getChildByTag<Label>(text)->setColor(spy.isLocked() ? white : Global::globalOrange);
    // Ends the countdown of an earlier flush. Without this, each flush would leave one more
    // running on the same node.
    state.stopAllActions();
    keepFresh(Ref<Node>(&state), [id = spy.getTheId()](Node& node) {
        int left = secondsLeft(id);
        node.getChildByTag(clock)->setVisible(left > 0);
        setLabel(node, time, left > 0 ? str_kit::getTimeString(left) : "");
        // The text moves up by 18 while a time stands below it and returns to the middle when the
        // time has run out.
        node.getChildByTag(text)->setPositionY(left > 0 ? withTime : alone);
    });
}

// The line below the name: what unlocks a locked spy, or where a spy who is away has gone. It is
// empty if there is nothing to tell.
std::string placeOf(const spyInfo& spy)
{
    if (spy.getIsCanUnlock())
        return "";
    if (spy.isLocked()) {
        // Spies unlock in the order of their sids, so the card of spy 5 names spy 4. A spy without
        // a predecessor in the static data gets no text.
        const auto* before = spySystemFactory::instance()->getSample<spyInfo>(spy.getSid() - 1);
        return before ? Global::translate("spy_unlock_condition", Global::translate(before->getName())) : "";
    }
    // Depends on the order of the states in spyInfo: those up to and including SPY_STATE_RETURNING
    // count as away.
    bool isAway = spy.getWorkState() <= spyInfo::SPY_STATE_RETURNING && !spy.getTargetName().empty();
    return isAway ? Global::translate("spy_target_name", spy.getTargetName()) : "";
}

// Shows the spy's trainings, each in the place for its kind.
void showTrainings(Node& places, const spyInfo& spy)
{
    constexpr float scale = 0.38f;
    places.setVisible(!spy.isLocked() && spy.getRank() >= OpeningLevels::spyForTraining);
    // Puts the blank picture into each place first. Otherwise a card that is flushed again could
    // keep the picture of a training that the spy no longer has.
    for (int type = 1; type <= 3; ++type) {
        auto* place = places.getChildByTag<Sprite>(type);
        place->setSpriteFrame("spy_trainingSubject_" + std::to_string(type) + "_0.png");
        place->setScale(scale);
    }
    for (const auto& training : spy.getTrained())
        if (auto* place = places.getChildByTag<Sprite>(training->getTheType()))
            place->setSpriteFrame(training->getImage());
}

} // namespace

Ref<Node> SpyCard::create(const spyInfo& spy)
{
    Ref<Node> card = LayoutReader::read("spyInfo_node.ccbi").root;
    BuildScrollView::createMenuItem(card.get());
    // Belongs here and not in flush, so that the movement is started once for each card.
    for (int mark : { RankMark, TrainingMark })
        bobMark(card->getChildByTag(mark));
    flush(*card, spy);
    return card;
}

// Uses the visibility of the marks as the state, so the answer is as recent as the last flush of
// this card.
bool SpyCard::isMarked(const Node& card)
{
    return card.getChildByTag(RankMark)->isVisible() || card.getChildByTag(TrainingMark)->isVisible();
}

void SpyCard::flush(Node& card, const spyInfo& spy)
{
    constexpr float roomForPlace = 285;
    auto text = [&card](int tag) { return card.getChildByTag<Label>(tag); };
    bool isOwn = !spy.isLocked();
    // The old portrait has to go first, or the portraits would pile up with each flush.
    card.getChildByTag(PortraitPlace)->removeAllChildren();
    card.getChildByTag(PortraitPlace)->addChild(createSpyPortrait(spy), 0, portraitTag);
    text(Name)->setString(Global::translate("spy_name", Global::translate(spy.getName())));
    text(Name)->setColor(isOwn || spy.getIsCanUnlock() ? Global::globalBlue : Global::globalDark);
    text(Level)->setString(isOwn ? formatText("Lv.%d/%d", spy.getLevel(), spySystem::getSpyCurMaxLvByLvAndRank(spy)) : "");
    // A fixed width with height 0 lets the text wrap. The lines can be balanced only after the new
    // text is set.
    text(Place)->setDimensions(roomForPlace, 0);
    text(Place)->setString(placeOf(spy));
    balanceLines(*text(Place));

    card.getChildByTag(RankMark)->setVisible(spySystem::canRise(spy));
    // One mark stands for several reasons to open the card, among them a spy to unlock, a training
    // to choose and a new report.
    card.getChildByTag(TrainingMark)
        ->setVisible(spy.getIsCanUnlock() || spy.IsHaveTrainingNoChoice() || spy.canLearnSkill() || spy.getIsHaveNewReport());
    auto* whereabouts = card.getChildByTag<Sprite>(Whereabouts);
    whereabouts->setVisible(isOwn);
    // A spy on patrol counts as being at home, but only an idle one makes the sign pulse, as he is
    // waiting for an order.
    bool isHere = spy.getWorkState() == spyInfo::SPY_STATE_IDLE || spy.getWorkState() == spyInfo::SPY_STATE_PATROLLING;
    whereabouts->setSpriteFrame(isHere ? "spy_home.png" : "spy_away.png");
    ShortcutNode::pulse(*whereabouts, spy.getWorkState() == spyInfo::SPY_STATE_IDLE);
    showTrainings(*card.getChildByTag(Trainings), spy);

    Offer offer = offerOf(spy);
    auto* button = card.getChildByPath<MenuItem>({ ButtonMenu, 1 });
    // The button and the state take turns: a caption shows the button and hides the state. The
    // handler is replaced even if it is empty, so an earlier order can't linger.
    button->setVisible(offer.text != nullptr);
    button->setHandler(offer.tapped);
    text(ButtonText)->setString(offer.text ? Global::translate(offer.text) : "");
    card.getChildByTag(State)->setVisible(!offer.text);
    showState(*card.getChildByTag(State), spy);
    Node* area = card.getChildByPath({ CellMenu, tapItem });
    // A locked spy has no tap area, so his card can't be opened.
    area->setVisible(isOwn);
    // The guide points at the card of the first spy in the list of sids, so only that card takes
    // the name.
    if (spy.getSid() == Global::valueAtIndex(spySystem::spyTotalSidArray, 0))
        GuideTarget::name("spy_card", *area);
}
