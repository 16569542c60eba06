#pragma once

#include "client/ActionEvent.h"
#include "client/ActionListener.h"
#include "client/Timer.h"
#include "client/TransmitHandler.h"

#include <map>

namespace client {

class DataSender;

// Sends requests and passes each result to its callback: the server's reply or refusal, or "time out". A pending
// request keeps its callback alive.
class DataAccessHandler : public engine::Object, public TransmitHandler, public TimerListener {
public:
    static constexpr int replyTimeout = 10000;

    void setAccessReturnPort(int port) { m_returnPort = port; }

    // Sends a request; the callback gets the result once, together with the action. Without a sender nothing is sent,
    // and the result is "time out" after the usual wait.
    virtual void access(DataSender* sender, int serverPort, const IoBuffer* payload, DataAccessCallBack* callback,
        engine::Ref<engine::Object> action, Timer* timer = getTimer());
    void access(DataSender* sender, int serverPort, const IoBuffer* payload, DataAccessCallBack* callback, int action);
    // Results of requests that are pending now won't reach the callback any more.
    virtual void clearCallBack(const DataAccessCallBack* callback);
    // Ends the requests that are pending now at once, with the result "time out".
    void giveUp();

    void transmit(Connect& connection, IoBuffer& body) override;
    void onTimer(TimerEvent& event) override;

protected:
    // Called once for each request: requestStarted at once, requestEnded after its reply or time-out.
    virtual void requestStarted() { }
    virtual void requestEnded() { }

private:
    struct Entry {
        engine::Ref<DataAccessCallBack> callback; // null after clearCallBack
        engine::Ref<ActionEvent> event;
    };

    void finish(Entry entry, int code, engine::Ref<engine::Object> result);

    int m_returnPort = 4;
    std::map<int, Entry> m_pending; // the keys are request ids
};

int newMinusId();

} // namespace client
