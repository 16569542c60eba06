#include "game/core/OrderSender.h"

#include "client/TcpConnectProducer.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

#include <map>

using namespace engine;

namespace {

using OrderKey = std::pair<int, std::string>; // server port and content of the order

// The orders that are waiting for an answer, each with the object that waits for it.
std::map<OrderKey, const Object*>& underWay()
{
    static std::map<OrderKey, const Object*> orders;
    return orders;
}

// Waits for an order's answer on behalf of its sender, so that the answer isn't lost if the sender calls clear().
class OrderUnderWay : public Object, public client::DataAccessCallBack {
public:
    OrderUnderWay(OrderKey key, client::DataAccessCallBack* sender)
        : m_key(std::move(key))
        , m_sender(sender)
    {
    }
    ~OrderUnderWay() override { end(); }
    void clear() override { }
    void action(client::ActionEvent& event) override
    {
        end(); // comes first, since the sender may give the same order again when it gets the answer
        bool isUnanswered = event.errorMessage() == client::ServerException::timeOut;
        if (isUnanswered && m_playerId != 0 && (!Global::player || Global::player->getId() != m_playerId))
            return; // the timeout doesn't concern the player who has logged in meanwhile
        if (isUnanswered)
            event.setParameter(make<client::ServerException>(OrderSender::unanswered));
        m_sender->action(event);
        if (isUnanswered)
            askWhatHappened();
    }

private:
    // After a new login the same order may have been sent again: then the new one stays on the list.
    void end()
    {
        if (auto found = underWay().find(m_key); found != underWay().end() && found->second == this)
            underWay().erase(found);
    }

    // The server may have carried out the unanswered order. Reconnects to learn the player's true state, unless he has
    // logged in again since the order.
    void askWhatHappened() const
    {
        if (Global::player && m_player.lock() == Global::player && Global::connect)
            Global::connect->retry();
    }

    OrderKey m_key;
    Ref<client::DataAccessCallBack> m_sender;
    Weak<Player> m_player { Global::player.get() };
    // still the same after a new login, which makes another Player object
    const int m_playerId = Global::player ? Global::player->getId() : 0;
};

} // namespace

bool OrderSender::order(int serverPort, const client::IoBuffer& payload, int action)
{
    OrderKey key(serverPort, payload.unread());
    if (underWay().contains(key))
        return false;
    client::IoBuffer request(payload);
    auto waiting = make<OrderUnderWay>(key, this);
    underWay()[key] = waiting.get();
    Global::handle->access(Global::connect.get(), serverPort, &request, waiting.get(), make<Integer>(action));
    return true;
}

void OrderSender::forgetUnderWay() { underWay().clear(); }
