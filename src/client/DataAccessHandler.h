#pragma once

#include "client/ActionEvent.h"
#include "client/ActionListener.h"
#include "client/Timer.h"
#include "client/TransmitHandler.h"

#include <map>

namespace client {

class DataSender;

// Sends requests and gives each its result: the reply of that request, or "time out". A pending request owns
// its callback.
class DataAccessHandler : public engine::Object, public TransmitHandler, public TimerListener {
public:
    static constexpr int replyTimeout = 10000;

    // The client port that replies are to come back on.
    void setAccessReturnPort(int port) { m_returnPort = port; }

    // The callback hears of the result once, by the action that is given here. Without a sender the request
    // only waits for its time-out.
    void access(DataSender* sender, int serverPort, const IoBuffer* payload, DataAccessCallBack* callback,
        engine::Ref<engine::Object> action, Timer* timer = getTimer());
    void access(DataSender* sender, int serverPort, const IoBuffer* payload, DataAccessCallBack* callback, int action);
    // No result of a request that is pending now reaches the callback.
    void clearCallBack(const DataAccessCallBack* callback);

    void transmit(Connect& connection, IoBuffer& body) override;
    void onTimer(TimerEvent& event) override;

protected:
    // Once for each request: when it has been sent, and when its reply or time-out has been dealt with.
    virtual void requestStarted() { }
    virtual void requestEnded() { }

private:
    struct Entry {
        engine::Ref<DataAccessCallBack> callback; // null once it has been cleared
        engine::Ref<ActionEvent> event;
    };

    void finish(Entry entry, int code, engine::Ref<engine::Object> result);

    int m_returnPort = 4;
    std::map<int, Entry> m_pending; // by request id
};

// The next request id; always negative.
int newMinusId();

} // namespace client
