/*
 * Shows one spy with his trained subjects above and the details of a selected subject below, and
 * sends requests to train or to reset him. Two numbers carry the state, the spy's id and the sid
 * of the selected subject, and flush() redraws both parts from them. The buttons first pass
 * through isBusy(), then either send a request or ask the player to confirm. The screen isn't
 * changed by the request itself: change() and changeO() redraw it when an event reports news.
 */
#include "scene/spy/spyTrainingMainScene.h"

#include "classLoad/ClassLoader.h"
#include "decor/BalancedLines.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/action/Actions.h"
#include "engine/draw/Sprite.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/shop/Cashier.h"
#include "game/spy/SpyHandler.h"
#include "game/spy/spySystem.h"
#include "scene/spy/SpyOrder.h"
#include "scene/spy/SpyPortrait.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

Delegating<spyTrainingMainScene> spyTrainingMainSceneClass("spyTrainingMainScene");

// Nodes of spy_train_mainscene.ccbi
enum Panel { Spy = 5, Subjects, Detail };
// Slots and captions have consecutive tags, one for each type: type 2 uses slot 7 + 1 = 8 and
// caption 10 + 1 = 11.
enum SpyPart { PortraitPlace = 1, Name = 3, Level, State, FirstSlot = 7, FirstCaption = 10 };
enum SubjectPart { Buttons = 1, ResetText, Choice };
enum DetailPart { Picture = 1, Title, About, Menu_, Caption };
constexpr int resetButton = 1;
constexpr int types = 3;

constexpr Color3 white { 255, 255, 255 };
constexpr Color3 orange { 255, 127, 0 };

} // namespace

void spyTrainingMainScene::open(Object* parameter)
{
    auto* id = as<Integer>(parameter);
    // Without a parameter the id is 0, and getSpy() then decides whether there is anything to
    // open.
    m_spyId = id ? id->value : 0;
    // The spy is checked before the layout is loaded, because createNodeWithId() uses him without
    // a check of its own.
    if (!getSpy() || !SlidingScreen::init("spy_train_mainscene.ccbi"))
        return;
    createNodeWithId();
    // The state fades out for one second, back in for one, and rests for two, so the cycle takes
    // four seconds. It runs even while the text is empty.
    part({ Spy, State })->runAction(repeatForever(sequence(fadeTo(1, 0), fadeTo(1, 255), delay(2))));
    GuideTarget::name("spy_train", *part({ Detail, Menu_, 1 }));
    slideIn(zOnTop());
}

MenuItem::Handler spyTrainingMainScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &spyTrainingMainScene::close } }, { "resetTraing", { this, &spyTrainingMainScene::resetTraing } },
            { "choiceTraining", { this, &spyTrainingMainScene::choiceTraining } } });
}

// Looks the spy up by id on each call instead of keeping a pointer, so a replaced spy object is
// picked up. The result can be null.
spyInfo* spyTrainingMainScene::getSpy() const { return spySystem::instance().getOneSpyById(m_spyId); }

// Shows all subjects, and selects the first that the spy can learn.
void spyTrainingMainScene::createNodeWithId()
{
    for (const auto& training : getSpy()->getTheTrainInfoArray()) {
        // The subject's index doubles as the tag of its button. A subject without a button is
        // skipped, and so can't become the first selection either.
        auto* button = part<MenuItemSprite>({ Subjects, Buttons, training->getTheIndex() });
        if (!button)
            continue;
        auto picture = Sprite::createWithSpriteFrameName(training->getImage());
        button->setNormalImage(picture);
        button->setSelectedImage(picture);
        button->setEnabled(training->getIsCanClick());
        // Captures the sid, not the training object, so the handler doesn't depend on how long
        // that object lives.
        button->setHandler([this, sid = training->getSid()](Object*) { choiceOneTraining(sid); });
        // A sid of 0 means that nothing is selected yet, so only the first subject that can be
        // clicked gets in here.
        if (m_sid == 0 && training->getIsCanClick())
            m_sid = training->getSid();
    }
    flush();
}

void spyTrainingMainScene::flush()
{
    // The spy may be gone when an event leads here, and the screen has nothing to show without
    // him.
    const spyInfo* spy = getSpy();
    if (!spy)
        return close();
    flushUpNode(*spy);
    flushDownNode(*spy);
}

void spyTrainingMainScene::flushUpNode(const spyInfo& spy) const
{
    constexpr float slotScale = 0.86f;
    part({ Spy, PortraitPlace })->removeAllChildren();
    part({ Spy, PortraitPlace })->addChild(createSpyPortrait(spy));
    setLabel(*m_root, { Spy, Name }, Global::translate("spy_name_training", Global::translate(spy.getName())));
    constexpr float roomForName = 140; // points between the name's beginning and the first slot
    fit(*part<Label>({ Spy, Name }), roomForName);
    setLabel(*m_root, { Spy, Level }, formatText("Lv.%d/%d", spy.getLevel(), spySystem::getSpyCurMaxLvByLvAndRank(spy)));
    bool isPatrolling = spy.getWorkState() == spyInfo::SPY_STATE_PATROLLING;
    bool isBusy = isPatrolling || spy.getWorkState() == spyInfo::SPY_STATE_AT_TARGET;
    setLabel(*m_root, { Spy, State }, isBusy ? Global::translate(isPatrolling ? "spy_workstate_patrol" : "spy_workstate_check") : "");

    // Puts all slots back to untrained before the trained ones are filled in. Without this,
    // pictures and captions would stay after a reset.
    for (int type = 1; type <= types; ++type) {
        auto* slot = part<Sprite>({ Spy, FirstSlot + type - 1 });
        slot->setSpriteFrame("spy_trainingSubject_" + std::to_string(type) + "_0.png");
        slot->setScale(slotScale);
        auto* caption = part<Label>({ Spy, FirstCaption + type - 1 });
        caption->setString(Global::translate("spy_train_un_train"));
        caption->setColor(orange);
    }
    std::vector<Ref<spyTrainInfo>> trained = spy.getTrained();
    for (const auto& training : trained) {
        // Types 1 to 3 become places 0 to 2. Other types have no slot, and using them would
        // address a wrong node.
        int place = training->getTheType() - 1;
        if (place < 0 || place >= types)
            continue;
        part<Sprite>({ Spy, FirstSlot + place })->setSpriteFrame(training->getImage());
        auto* caption = part<Label>({ Spy, FirstCaption + place });
        caption->setString(Global::translate(training->getDesSimple()));
        caption->setColor(white);
    }
    // There is nothing to reset until at least one subject is trained.
    part({ Subjects, Buttons, resetButton })->setVisible(!trained.empty());
    part({ Subjects, ResetText })->setVisible(!trained.empty());
}

void spyTrainingMainScene::flushDownNode(const spyInfo& spy) const
{
    const auto& all = spy.getTheTrainInfoArray();
    auto found = std::ranges::find(all, m_sid, [](const auto& training) { return training->getSid(); });
    // When the selected sid isn't among the spy's subjects, the lower part stays as it was.
    if (found == all.end())
        return;
    const spyTrainInfo& training = **found;
    std::vector<Ref<spyTrainInfo>> trained = spy.getTrained();
    // One trained subject takes up its whole type. If type 2 is trained, every subject of type 2
    // counts as taken, including the trained one itself.
    bool isTaken = std::ranges::any_of(trained, [&](const auto& other) { return other->getTheType() == training.getTheType(); });
    part<Sprite>({ Detail, Picture })->setSpriteFrame(training.getImage());
    setLabel(*m_root, { Detail, Title }, Global::translate(training.getName()));
    setLabel(*m_root, { Detail, About }, Global::translate(training.getDesFull()));
    part({ Detail, Menu_, 1 })->setVisible(!isTaken);
    // Being trained is tested first, because a trained subject is also taken and would otherwise
    // get the wrong caption.
    const char* caption = training.getIsTrained() ? "spy_train_trained" : isTaken ? "spy_train_taken" : "spy_training";
    setLabel(*m_root, { Detail, Caption }, Global::translate(caption));
    // The button's position is relative to the Buttons node, so the marker only fits if that node
    // lies at the origin of Subjects.
    part({ Subjects, Choice })->setPosition(part({ Subjects, Buttons, training.getTheIndex() })->getPosition());
}

void spyTrainingMainScene::choiceOneTraining(int sid)
{
    m_sid = sid;
    flush();
}

bool spyTrainingMainScene::isBusy(const char* onPatrol, const char* atTarget) const
{
    const spyInfo* spy = getSpy();
    int state = spy ? spy->getWorkState() : 0;
    if (state == spyInfo::SPY_STATE_PATROLLING || state == spyInfo::SPY_STATE_AT_TARGET)
        showDialog(state == spyInfo::SPY_STATE_PATROLLING ? onPatrol : atTarget);
    // A missing spy also counts as busy, but without a dialog, so callers need just this one test.
    return !spy || state == spyInfo::SPY_STATE_PATROLLING || state == spyInfo::SPY_STATE_AT_TARGET;
}

void spyTrainingMainScene::choiceTraining()
{
    if (isBusy("spy_train_limit_patrol", "spy_train_limit_checking"))
        return;
    // getFirstTrain() decides whether the order goes out at once or the prompt dialog opens with
    // the same spy and sid.
    if (spySystem::instance().getFirstTrain())
        return make<SpyHandler>()->requestTraining(m_spyId, m_sid);
    openScreen("SpyTrainPromptDialog", make<SpyOrder>(m_spyId, m_sid).get());
}

void spyTrainingMainScene::resetTraing()
{
    if (isBusy("spy_train_reset_limit_patrol", "spy_train_reset_limit_checking"))
        return;
    // The cost is checked before the question is asked, and the same number goes into its text.
    // Nothing is sent until the player confirms, which calls sureResetTraining().
    int cost = spySystem::spyResetTrainingCost;
    if (!Cashier::hasGems(cost))
        return;
    PromptDialogLayer::ask(
        Global::translate("spy_train_tip_1", cost), "player_info_clear_skill", { this, &spyTrainingMainScene::sureResetTraining });
}

// Names the spy alone, since a reset isn't made for a single subject.
void spyTrainingMainScene::sureResetTraining() { make<SpyHandler>()->requestResetTraining(m_spyId); }

void spyTrainingMainScene::change(Object*, int code)
{
    if (code == LoginHandle::eventPlayerReplaced || spySystem::concernsSpies(code))
        flush();
}

void spyTrainingMainScene::changeO(Object*, int code, Object*)
{
    // This event comes with an object, so it arrives here and not in change(). Whichever object it
    // is, the whole screen is redrawn.
    if (code == spySystem::eventTrained)
        flush();
}
