#include "game/core/OrderSender.h"

#include "client/TcpConnectProducer.h"
#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

#include <map>

using namespace engine;

namespace {

using OrderKey = std::pair<int, std::string>; // server port and what it is told

// With who waits for the answer
std::map<OrderKey, const Object*>& underWay()
{
    static std::map<OrderKey, const Object*> orders;
    return orders;
}

// Waits for the answer in place of the sender, whose clear() therefore doesn't lose it.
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
        end(); // before the answer, upon which the same may be ordered again
        bool isUnanswered = event.errorMessage() == "time out";
        if (isUnanswered && m_playerId != 0 && (!Global::player || Global::player->getId() != m_playerId))
            return; // no news for the next player on this device
        if (isUnanswered)
            event.setParameter(make<client::ServerException>(OrderSender::unanswered));
        m_sender->action(event);
        if (isUnanswered)
            askWhatHappened();
    }

private:
    // The same may have been ordered anew after a new login.
    void end()
    {
        if (auto found = underWay().find(m_key); found != underWay().end() && found->second == this)
            underWay().erase(found);
    }

    // The server may have carried the order out, and nobody has heard of it. A new login brings the player as he is,
    // unless there has been one since.
    void askWhatHappened() const
    {
        if (Global::player && m_player.lock() == Global::player && Global::connect)
            Global::connect->retry();
    }

    OrderKey m_key;
    Ref<client::DataAccessCallBack> m_sender;
    Weak<Player> m_player { Global::player.get() };
    const int m_playerId = Global::player ? Global::player->getId() : 0; // stays, while each login makes another object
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
