/*
 * Sends random touches and back keys to the running scene, and checks whether the screen still
 * reacts. All random choices draw from the one generator that the seed starts, so a draw that is
 * added, dropped or moved changes whatever follows it. Buttons are looked up in the scene anew
 * each time, since the last touch may have changed it. The functions that take `live` draw nothing
 * at random; they call it to let time pass between their steps.
 */
#include "stage/Fingers.h"

#include "dialogs/AnimationLayer.h"
#include "engine/scene/Director.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/TouchDispatcher.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/chat/MessageHandler.h"
#include "game/core/Openable.h"
#include "scene/alliancebattle/AllianceChallengeScene.h"
#include "stage/Buttons.h"
#include "stage/Press.h"
#include "stage/Pump.h"
#include "stage/Screens.h"

#include <algorithm>
#include <fstream>
#include <set>
#include <string>

using namespace engine;

// Weak, so that a build without the sanitizers still links. The address is then null, which
// memoryInUse() tests before it calls.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));

namespace {

void tap(Point place)
{
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    touches.began(0, place);
    touches.ended(0, place);
}

// Finds buttons that lead to a fight or a deal, by their words. Random taps would seldom meet them.
void collectTemptations(Node& node, std::vector<Point>& places)
{
    static const std::set<std::string> words { "Attack", "Challenge", "Confirm", "Continue", "Donate", "Fight", "Skip", "Strongest" };
    // An invisible node hides its children too, so the whole branch is left out.
    if (!node.isVisible())
        return;
    if (auto* label = as<Label>(&node); label && words.contains(label->getString()))
        places.push_back(label->toWorld({ label->getContentSize().width / 2, label->getContentSize().height / 2 }));
    for (const auto& child : node.getChildren())
        collectTemptations(*child, places);
}

void collectTouchLayers(Node& node, std::vector<std::pair<int, std::string>>& layers)
{
    // A root has no parent to name, so it is skipped, but its children are still visited. Parents
    // come before their children here; touchHolders() relies on that when it reverses the list.
    if (auto* layer = as<Layer>(&node); layer && node.getParent() && layer->isTouchEnabled() && layer->isRunning())
        layers.emplace_back(layer->getTouchPriority(),
            nameOfClass(*node.getParent()) + "/" + nameOfClass(node) + (layer->isVisibleWithAncestors() ? "" : " (unseen)"));
    for (const auto& child : node.getChildren())
        collectTouchLayers(*child, layers);
}

// Describes the layers that could keep touches away, in the order in which they are asked.
std::string touchHolders()
{
    constexpr std::size_t most = 8;
    AnimationLayer* ring = AnimationLayer::instance();
    // The count is what increaseCount() returns, less the one just added. The decrease puts it
    // back.
    int waits = ring->increaseCount() - 1;
    ring->decreaseCount();
    std::vector<std::pair<int, std::string>> layers;
    if (Scene* running = Director::instance().getRunningScene())
        collectTouchLayers(*running, layers);
    std::ranges::reverse(layers); // among equal priorities, the layer in front is asked first
    std::ranges::stable_sort(layers, {}, &std::pair<int, std::string>::first);
    std::string text = std::to_string(waits) + " waits";
    for (std::size_t i = 0; i < std::min(layers.size(), most); ++i)
        text += ", " + layers[i].second + " " + std::to_string(layers[i].first);
    return text;
}

// Tries a touch on the button and sees whether that selects it. The touch is cancelled, not ended,
// so that the trial doesn't count as a tap. A button that is selected already would prove nothing,
// so it doesn't pass.
bool givesWay(const Weak<MenuItem>& button)
{
    if (!button || button->isSelected())
        return false;
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    touches.began(0, centreOf(*button.get()));
    // The touch may have removed the button, so the weak reference is tested again.
    bool gaveWay = button && button->isSelected();
    touches.cancelled(0);
    return gaveWay;
}

} // namespace

Fingers::Fingers(unsigned seed)
    : m_random(seed)
{
}

// Gives 0 to end - 1. The end must not be 0, since the remainder would be undefined.
unsigned Fingers::below(std::size_t end) { return static_cast<unsigned>(m_random() % end); }

// chance(30) holds for the draws 0 to 29 out of 0 to 99, so 0 never holds and 100 always does.
bool Fingers::chance(int percent) { return below(100) < static_cast<unsigned>(percent); }

Point Fingers::anywhere()
{
    Size size = Director::instance().getDesignSize();
    auto x = static_cast<float>(below(static_cast<std::size_t>(size.width)));
    return { x, static_cast<float>(below(static_cast<std::size_t>(size.height))) };
}

void Fingers::play()
{
    // Percentages, drawn separately: one call may open a screen, act in the alliance and then
    // still fidget.
    constexpr int screenChance = 4, allianceChance = 6;
    if (chance(screenChance))
        openAnyScreen();
    if (chance(allianceChance))
        actInAlliance();
    fidget();
}

// Presses for a random time, as people do in a hurry or in doubt.
void Fingers::press(Point place)
{
    // Milliseconds. A draw of 250 gives 300 ms, which is passed on as 0.3 seconds; the longest
    // press is 599 ms.
    constexpr unsigned shortest = 50, longest = 600;
    pressFor(static_cast<float>(shortest + below(longest - shortest)) / 1000, place);
}

void Fingers::fidget()
{
    auto found = buttonsOnScreen();
    std::vector<Point> temptations;
    if (Scene* running = Director::instance().getRunningScene())
        collectTemptations(*running, temptations);
    // With temptations and buttons on the screen, 30% of the calls press a temptation, 49% (70% of
    // the rest) a button, 10.5% any place, and 5.25% each drag or go back. Lists are tested for
    // being empty before chance(), so an empty one costs no draw and below() doesn't get 0.
    if (!temptations.empty() && chance(30))
        press(temptations[below(temptations.size())]);
    else if (!found.empty() && chance(70))
        press(centreOf(*found[below(found.size())].get()));
    else if (chance(50))
        press(anywhere());
    else if (chance(50)) {
        TouchDispatcher& touches = Director::instance().getTouchDispatcher();
        Point from = anywhere(), to = anywhere();
        touches.began(0, from);
        // Moves in tenths of the way, up to about nine tenths; the end of the touch brings the
        // last one.
        for (float part = 0.1f; part < 1; part += 0.1f)
            touches.moved(0, from + (to - from) * part);
        touches.ended(0, to);
    } else
        Director::instance().getKeyDispatcher().back();
}

void Fingers::openAnyScreen() { openScreen(screensByName()[below(screensByName().size())]); }

void Fingers::openEveryScreen(const std::function<void(float seconds)>& live)
{
    constexpr int layersOfAScreen = 2;
    for (const std::string& screen : screensByName()) {
        openScreen(screen);
        live(1);
        // Goes back twice for each screen, with a second after each, so that a dialog on top of
        // the screen doesn't use up the only key press.
        for (int layer = 0; layer < layersOfAScreen; ++layer) {
            Director::instance().getKeyDispatcher().back();
            live(1);
        }
    }
}

void Fingers::actInAlliance()
{
    Alliance* own = Alliance::own();
    auto order = make<AllianceHandler>();
    if (!own) {
        if (!m_alliance.empty())
            order->applyAlliance(m_alliance);
        return;
    }
    // Noted on each call, because the name can't be asked for any more once the player is out.
    m_alliance = own->getName();
    const bool isLeader = own->getOwnMilitaryRank() == MemberInfo::Leader;
    const auto& members = own->getMemberArray();
    const auto& stages = own->getChallengeArray();
    // A leader answers the oldest entry of the list before anything else, so requests don't pile
    // up while he does other things.
    if (!own->getRequestArray().empty() && isLeader)
        return order->acceptRequest(own->getRequestArray().front()->getName());
    // The last name is no deed but their number, 4, so new deeds belong before it.
    enum Deed { Donate, Talk, Fight, Part, deeds };
    switch (below(deeds)) {
    case Donate: {
        constexpr int kinds = 5;
        int kind = static_cast<int>(below(kinds));
        // Without data for the next step of this kind, nothing is donated.
        if (const auto* step = Alliance::getDonateData(own->getDonateCount(kind), kind))
            order->donate(0, *step);
        break;
    }
    case Talk:
        make<MessageHandler>()->sendMessage(MessageKind::Alliance, "Ahoy " + std::to_string(below(1000)));
        break;
    case Fight:
        if (!stages.empty())
            AllianceChallengeScene::create(stages[below(stages.size())]->getSid())->slideIn();
        break;
    case Part:
        if (chance(50))
            isLeader ? order->removeMember(members[below(members.size())]->getMemberName()) : order->quitAlliance();
        break;
    }
}

testing::AssertionResult Fingers::findHold(const std::function<void(float seconds)>& live)
{
    std::string holders;
    auto isFree = [] {
        Director::instance().step(1.f / 60);
        return !AnimationLayer::instance()->isVisible();
    };
    // Up to 30 rounds. The first four, 0 to 3, only wait, as a screen may still be sliding in;
    // from then on even rounds press the back key and odd ones tap near the edge. The holders of
    // each round are gathered for the failure's message.
    for (int second = 0; second < 30; ++second) {
        if (!pumpUntil(isFree))
            return testing::AssertionFailure() << "the busy ring turns on: " << touchHolders() << holders;
        if (std::ranges::any_of(buttonsOnScreen(), givesWay))
            return testing::AssertionSuccess();
        holders += "\n  " + std::to_string(second) + " s: " + touchHolders();
        if (second > 3)
            second % 2 ? tap({ 320, 4 }) : Director::instance().getKeyDispatcher().back();
        live(1);
    }
    return testing::AssertionFailure() << "no button gives way; who takes touches:" << holders;
}

std::size_t memoryInUse()
{
    if (__sanitizer_get_current_allocated_bytes) // the sanitizers keep freed memory for a while, so the process's size tells nothing
        return __sanitizer_get_current_allocated_bytes();
    std::size_t kilobytes = 0;
    std::ifstream status("/proc/self/status");
    // Reads word by word, so that the number follows its key: 2048 kB and 512 kB make 2560 * 1024
    // = 2621440 bytes. If the file can't be opened, the result is 0.
    for (std::string word; status >> word;)
        // VmSwap is the memory that was swapped out
        if (std::size_t part = 0; (word == "RssAnon:" || word == "VmSwap:") && status >> part)
            kilobytes += part;
    return kilobytes * 1024;
}
