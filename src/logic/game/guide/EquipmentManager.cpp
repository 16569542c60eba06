/*
 * Runs the workshop's tutorial on lent things that exist only in the game's own copy of the
 * player. begin() swaps them in, repeats the lessons before the saved step and starts the display.
 * practise() then changes the lent piece on the spot and fires an event that moves the tutorial
 * on. nextGuide() saves the progress of steps that carry an index, and finish() saves the end,
 * drops the shared instance and logs in again. If news from outside removes the lent piece in
 * between, begin() runs once more, so it has to be repeatable.
 */
#include "game/guide/EquipmentManager.h"

#include "client/IoBuffer.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "dialogs/GlassPane.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/base/Values.h"
#include "engine/file/Settings.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/OrderSender.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/ship/EquipmentHandler.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/Equipment.h"
#include "sample/prop/EquipmentMaterial.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr const char* chain = "equipmentEvent_";
constexpr int eventPractised = 1287;
constexpr int tipAfterwards = 201;
constexpr int firstPane = 54001; // id in playerInfoScene.xml of the things that are lent for the first lesson

// The lent things' uids count down from here. No server gives negative ones.
constexpr int lentUid = -1;
constexpr int lentPiece = 40111;
constexpr int lentTools[] { 41103, 41103, 41104 };
constexpr int lentPlate = 41201;
constexpr int lentManuals = 20;
constexpr std::int64_t lentResources = 1000000;

// Tells the server how far the player is in the workshop's tutorial.
class ProgressReport : public Object, public OrderSender {
public:
    void send(int index, bool finished) { order(ServerPort::equipment, command(EquipmentRequest::SaveLesson).byte(finished).byte(index)); }
    void action(client::ActionEvent& event) override
    {
        if (!event.reply())
            tellFailure(event);
    }
};

// Looks for the uid and not the sid, since liftUp() changes the sid. Null means that the lent
// things have gone.
Ref<Equipment> piece() { return Ref<Equipment>(Global::player->getEquipMentByUid(lentUid)); }

void fireReplaced() { Global::globalListenerList->changeO(nullptr, EquipmentHandler::eventReplaced, nullptr); }

// Gives the player the level that the lessons need.
void lendLevel()
{
    // The tier after the lent piece sets the level, as LiftUp leads there. A higher level of the
    // player's own stays: with a limit of 30, level 12 becomes 30 and level 40 is kept.
    const auto* lent = EquipmentFactory::instance()->getSample<Equipment>(lentPiece);
    const auto* next = lent ? EquipmentFactory::instance()->getSample<Equipment>(lent->getNextSid()) : nullptr;
    Global::player->setLevel(std::max(Global::player->getLevel(), next ? next->getLimitLevel() : 0));
}

// Replaces the player's equipment by the lent things, and gives him the resources and the level that all lessons need.
void lend()
{
    Player& player = *Global::player;
    // Empties the lists first, so that a repeated begin() doesn't double the lent equipment and
    // tools.
    player.clearEquipmentList();
    player.getAllEquipArray().clear();
    player.getExpPropArray().clear();
    player.addEquipmentBySid(lentPiece, 0, lentUid);
    // The three tools get -1, -2 and -3, so the first one has the same number as the lent piece.
    int uid = lentUid;
    for (int sid : lentTools)
        player.addExpPropBySid(sid, uid--);
    if (Ref<EquipmentMaterial> plate = EquipmentFactory::instance()->create<EquipmentMaterial>(lentPlate)) {
        plate->setNum(1);
        player.getMaterialArray() = { plate };
    }
    player.addProp(ItemSid::skillBook, lentManuals);
    for (int kind = 1; kind <= 5; ++kind)
        player.setResource(kind, player.getResource(kind) + lentResources);
    lendLevel();
}

// Stands for a whole training: the piece jumps to its highest level, and all tools count as used
// up.
void learn(Equipment& target)
{
    target.setExp(target.getLimitExp(target.getMaxLevel()));
    target.setLevel(target.getMaxLevel());
    Global::player->getExpPropArray().clear();
}

// The next tier is a new piece under the same uid, so piece() goes on finding it. It takes over
// the old one's exp. carryOut() holds a reference to the old piece, so `target` outlives its
// removal from the list.
void liftUp(const Equipment& target)
{
    Player& player = *Global::player;
    int exp = target.getExp();
    int next = target.getNextSid();
    player.removeEquipmentBySid(target.getSid(), lentUid);
    player.addEquipmentBySid(next, exp, lentUid);
    player.equip(piece());
}

// Does to the lent piece what the server would do after an order.
void carryOut(EquipmentManager::Lesson lesson)
{
    Ref<Equipment> target = piece();
    if (!target)
        return;
    if (lesson == EquipmentManager::Wear)
        Global::player->equip(target);
    else if (lesson == EquipmentManager::Train)
        learn(*target);
    else
        liftUp(*target);
}

} // namespace

Ref<EquipmentManager> EquipmentManager::equipmentManager;

// Listens for as long as it exists, so reactions to the server's news end with the last reference.
EquipmentManager::EquipmentManager() { Global::globalListenerList->addListener(this); }
EquipmentManager::~EquipmentManager() { Global::globalListenerList->removeListener(this); }

std::string EquipmentManager::markKey(const std::string& role)
{
    // The server is part of the key, so roles of the same name on two servers keep separate
    // progress.
    return Settings::instance().getText(LoginHandle::LAST_SERVER_KEY) + "_" + role + "_equipmentEvent";
}

int EquipmentManager::getMark()
{
    // The furthest mark counts: 3 on the device and 5 with the player give 5. With neither, the
    // tutorial starts at step 1.
    return std::max({ Settings::instance().getInteger(markKey(Global::player->getName())), Global::player->getPlayerEquipmentMark(), 1 });
}

int EquipmentManager::getEventNum() { return numberOf("equipmentEventNum"); }

bool EquipmentManager::isFinish() { return getMark() >= getEventNum(); }

void EquipmentManager::openWorkshop()
{
    if (!equipmentAction())
        openScreen("FleetEquipmentScene");
}

bool EquipmentManager::equipmentAction()
{
    if (isFinish()) {
        // The device can know of an end that the player's data lacks, so that end is reported
        // again.
        if (Global::player->getPlayerEquipmentMark() < getEventNum())
            saveEquipmentIndex(getEventNum(), true);
        return false;
    }
    // The instance comes first, so that isGuide() is already true when the screen opens.
    equipmentManager = make<EquipmentManager>();
    openScreen("FleetEquipmentScene");
    equipmentManager->begin();
    return true;
}

// Carries out all lessons before the step where the player left off, and goes on with that step.
void EquipmentManager::begin()
{
    // Keeps this object alive should a listener called below drop the shared instance.
    Ref<EquipmentManager> held(this);
    Global::globalListenerList->changeO(nullptr, eventOver, make<Bool>(true).get());
    lend();
    // Each step that no tap ends stands for the next lesson in the order of the enum. Say steps 2
    // and 4 are such steps and the player resumes at 5: Wear and Train are carried out, and LiftUp
    // is left for him.
    int lesson = Wear;
    const std::string resume = chain + std::to_string(getMark());
    for (auto* step = stepNamed<EquipmentEvent>(chain + std::string("1")); step && step->getId() != resume;
         step = stepNamed<EquipmentEvent>(step->getNextId()))
        if (!step->getIsClickNext() && lesson < lessons)
            carryOut(static_cast<Lesson>(lesson++));
    // Comes after the lessons, so that listeners see the piece as it is at the resumed step.
    fireReplaced();
    beginSoon();
}

void EquipmentManager::saveEquipmentIndex(int index, bool finished)
{
    // The device has the progress even if the report to the server fails, and getMark() takes the
    // higher of the two.
    Settings::instance().setInteger(markKey(Global::player->getName()), index);
    Settings::instance().flush();
    make<ProgressReport>()->send(index, finished);
}

void EquipmentManager::nextGuide()
{
    // Both are held because finish() drops the shared instance, and setStep() replaces the step
    // whose pane number is still needed at the end.
    Ref<EquipmentManager> held(this);
    Ref<EquipmentEvent> step(getStep<EquipmentEvent>());
    if (step && step->getEquipmentIndex() != 0)
        saveEquipmentIndex(step->getEquipmentIndex(), false);
    auto* next = stepNamed<EquipmentEvent>(step ? step->getNextId() : chain + std::to_string(getMark()));
    if (!next)
        return finish();
    setStep(next);
    // The last step has no corner button, as nothing is left to skip.
    getDisplay().setCornerShown(stepNamed<EquipmentEvent>(next->getNextId()) != nullptr);
    show();
    if (step && step->getPane() != 0)
        showEquipmentTips(step->getPane());
}

// Ends the tutorial. The new login brings back what the player really owns.
void EquipmentManager::finish()
{
    saveEquipmentIndex(getEventNum(), true);
    // Has to go before the login: the data that it loads lacks the lent things, and change() would
    // begin the tutorial again.
    equipmentManager = nullptr;
    Global::globalListenerList->changeO(nullptr, eventOver, make<Bool>(true).get());
    fire(PlayerPushes::eventTip, make<Integer>(tipAfterwards).get());
    LoginHandle::instance().login();
}

void EquipmentManager::showEquipmentTips(int number)
{
    XmlContext profile;
    profile.parse("config/playerInfoScene.xml");
    // Panes count from 1, so number 3 reads the entry 54003.
    const std::string* items = profile.getText(std::to_string(firstPane + number - 1));
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    TipPanel panel(Global::translate("equipment_lent"));
    for (const std::string& item : str_kit::split(items ? *items : "", ",")) {
        std::vector<int> parts; // a sid and a count; sids up to 5 are resources
        str_kit::setIntArrayContent(parts, item, ":");
        if (parts.size() != 2)
            continue;
        // For a resource the sid itself is the kind, so "3:500" becomes { 3, 500, 0 }. For a thing
        // the sid goes last: "40111:1" becomes { Item, 1, 40111 }.
        bool isResource = parts[0] <= 5;
        panel.add(
            AwardPane::createRow({ isResource ? parts[0] : static_cast<int>(AwardObj::Item), parts[1], isResource ? 0 : parts[0] }), 8);
    }
    panel.show(pane.get());
    Director::instance().getRunningScene()->addChild(pane, ZOrder::panes);
}

void EquipmentManager::skipEvent()
{
    PromptDialogLayer::ask(Global::translate("equipment_skip_prompt"), "confirm", [](Object*) {
        // The tutorial may have ended while the question was open.
        if (equipmentManager)
            finish();
    });
}

bool EquipmentManager::practise(Lesson lesson)
{
    if (!equipmentManager)
        return false;
    // The piece changes before the events go out, since the first one makes listeners read it anew
    // and the second makes change() show the next step.
    carryOut(lesson);
    fireReplaced();
    fire(eventPractised);
    return true;
}

void EquipmentManager::change(Object*, int code)
{
    if (code == LoginHandle::eventLoaded || code == Player::eventChanged)
        return piece() ? lendLevel() : begin(); // what the server has told lacks the lent level, or all that the tutorial has lent
    // A lesson ends only a step that waits for one. A step that a tap ends stays.
    const auto* step = getStep<EquipmentEvent>();
    if (code == eventPractised && step && !step->getIsClickNext())
        nextGuide();
}

// begin() fires this event too, but with the lent piece back in place, so it doesn't set itself
// off again.
void EquipmentManager::changeO(Object*, int code, Object*)
{
    if (code == EquipmentHandler::eventReplaced && !piece())
        begin();
}
