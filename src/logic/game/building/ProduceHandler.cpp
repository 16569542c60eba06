/*
 * Sends orders for the building at m_index and brings its local queue into line with the answers.
 * A push can replace that queue before an answer arrives, so the state noted before sending,
 * m_product and m_likeBefore, is compared with the queue in action() and start(). A change that
 * the push has already brought isn't made a second time. Both fields describe the latest order, so
 * a handler should have one such order under way at a time.
 */
#include "game/building/ProduceHandler.h"

#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "game/building/BuildHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/guide/GuideManager.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

enum Action { Start = 3000, Cancel = 4000, Finish = 4002, Help = 5000 };

} // namespace

Building* ProduceHandler::getBuilding() const { return Global::player->getIsland()->getBuildingByIndex(m_index); }

std::vector<Ref<Product>> ProduceHandler::getQueue() const
{
    auto* producer = dynamic_cast<Produce*>(getBuilding());
    return producer ? producer->getProduceQueue() : std::vector<Ref<Product>> {};
}

std::ptrdiff_t ProduceHandler::countLike(int sid, int count) const
{
    // Compares contents, not objects, because a push can bring new Product objects for the same
    // orders.
    return std::ranges::count_if(getQueue(), [=](const Ref<Product>& order) { return order->sid == sid && order->count == count; });
}

int ProduceHandler::positionOf(const Ref<Product>& product) const
{
    // getQueue() returns a new vector on each call, so the search and the end it is compared with
    // need this one copy.
    const std::vector<Ref<Product>> queue = getQueue();
    if (auto found = std::ranges::find(queue, product); found != queue.end())
        return static_cast<int>(found - queue.begin());
    // After a push the same order can be another object. That is recognised for the front order,
    // which then gives 0; any other unknown object gives -1.
    return !queue.empty() && queue.front()->isStill(*product) ? 0 : -1;
}

void ProduceHandler::produce(Kind kind, int sid, int count)
{
    // Has to be counted before the order goes out. start() compares it with the orders like the
    // answered product, so `count` matters for research, too, though that request leaves it out.
    m_likeBefore = countLike(sid, count);
    Command request = command(kind).byte(m_index).number16(sid);
    if (kind != Research)
        request.number16(count);
    order(ServerPort::building, request, Start);
}

void ProduceHandler::cancelProduce(const Ref<Product>& product)
{
    // A slot of 0 or more also proves that the queue isn't empty, so front() may be read. The
    // front order's time matters for every slot: once it is done, the others move up, and slot 2
    // would mean the order that was at 3.
    int slot = positionOf(product);
    // If the server has already finished the first order, it would cancel another one.
    if (slot < 0 || getQueue().front()->finishTime <= client::currentTimeSeconds() + client::clockInaccuracy)
        return toast("production_finish");
    // Takes the queue's own object, which can differ from `product`, because action() looks for it
    // in the queue again.
    m_product = getQueue()[static_cast<std::size_t>(slot)];
    m_likeBefore = countLike(m_product->sid, m_product->count);
    order(ServerPort::building, command(BuildingRequest::CancelOrder).byte(m_index).byte(slot), Cancel);
}

void ProduceHandler::produceGemConsumer(const Ref<Product>& product)
{
    // Hurrying works on the front order alone, and position 0 also means that front() exists.
    if (positionOf(product) != 0)
        return toast("production_finish");
    m_product = getQueue().front();
    order(ServerPort::building, command(BuildingRequest::Hurry).byte(m_index).byte(BuildingRequest::Order), Finish);
}

void ProduceHandler::requestHelp(int sid)
{
    order(ServerPort::building, command(BuildingRequest::AskForHelp).byte(m_index).byte(BuildingRequest::Order).number(sid), Help);
}

void ProduceHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* answer = event.reply();
    if (!answer) {
        BuildHandler::tellRefusal(event.errorMessage());
        if (event.actionId() == Help && event.errorMessage() != unanswered)
            noteHelpAsked(); // counts as asked all the same, since the server would refuse another request, too
        return;
    }
    Building* building = getBuilding();
    auto* producer = dynamic_cast<Produce*>(building);
    if (!producer)
        return;
    std::vector<int>& asked = Global::player->getRequestPropingArray();
    // If a push has replaced the queue before this answer, the new queue can already have what the answer tells.
    bool newsWereFirst = !std::ranges::count(producer->getProduceQueue(), m_product);
    switch (event.actionId()) {
    case Start:
        return start(*answer);
    // If the object is still queued, it is removed from its present place. In a replaced queue the
    // number of like orders decides: with m_likeBefore at 2, finding 2 means that the cancellation
    // is still to be made at the server's slot, while 1 means that it is already in.
    case Cancel: {
        int slot = answer->readUnsignedByte();
        // With the front order gone, the building no longer counts as having asked for help.
        if (slot == 0)
            std::erase(asked, m_index);
        if (!newsWereFirst)
            producer->cancelProduce(Global::player.get(), positionOf(m_product));
        else if (countLike(m_product->sid, m_product->count) == m_likeBefore) // the news are from before the cancellation
            producer->cancelProduce(Global::player.get(), slot);
        Global::cancelProduceNotice(building, slot);
        return fire(eventCancelled);
    }
    case Finish: // the products themselves come by push
        std::erase(asked, m_index);
        if (!newsWereFirst)
            producer->produceFinishRightNow(Global::player.get());
        return Global::cancelProduceNotice(building, 0);
    case Help:
        BuildHandler::tellHelpAsked();
        return noteHelpAsked();
    }
}

void ProduceHandler::noteHelpAsked() const
{
    std::vector<int>& asked = Global::player->getRequestPropingArray();
    // The building is listed once, but the event goes out in either case.
    if (!std::ranges::count(asked, m_index))
        asked.push_back(m_index);
    fire(eventHelpAsked);
}

void ProduceHandler::start(client::IoBuffer& answer)
{
    // Nothing is changed until the whole product has been read.
    auto product = make<Product>();
    product->bytesRead(&answer);
    if (answer.hasFailed())
        return;
    Building* building = getBuilding();
    // For example, with m_likeBefore at 1, finding 2 like orders means that the new one is already
    // there, and starting it again would queue it twice.
    if (countLike(product->sid, product->count) > m_likeBefore) // a push has already put the new product into the queue
        fire(Produce::eventRunning, building);
    else
        dynamic_cast<Produce*>(building)->startProduce(Global::player.get(), product);
    Global::produceNotice(building);
    if (!GuideManager::checkGuide())
        Global::globalListenerList->changeO(this, eventGuide, product.get());
}
