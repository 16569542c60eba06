#pragma once

#include "client/ChangeListenerList.h"
#include "client/DataSender.h"
#include "client/URL.h"
#include "engine/base/Object.h"

#include <cstdint>

namespace client {

class TransmitHandler;

// A connection to a server. It fires events to its listeners with itself as the source.
class Connect : public engine::Object, public ChangeListenerList, public DataSender {
public:
    static constexpr int eventReseeded = 100;
    static constexpr int eventEnded = 101;

    virtual const char* protocol() const = 0;
    // Passes the frames that have arrived to the handler.
    virtual void dataHandle(TransmitHandler& handler) = 0;
    virtual void open(const URL& url); // starts connecting
    virtual void open(); // called when the connection is established
    virtual void close();

    bool isActive() const { return m_active; }
    const URL& getUrl() const { return m_url; }

    // Open, active and ping time are in milliseconds, as elapsedMillis() gives them.
    std::int64_t getOpenTime() const { return m_openTime; }
    std::int64_t getActiveTime() const { return m_activeTime; } // when the server last answered a ping, or when the connection was opened
    void setActiveTime(std::int64_t time) { m_activeTime = time; }
    int getPing() const { return m_ping; } // milliseconds; -1 before the first answer to a ping
    void setPing(int milliseconds) { m_ping = milliseconds; }
    int getPingCode() const { return m_pingCode; }
    std::int64_t getPingTime() const { return m_pingTime; }
    void setPingCodeTime(int code, std::int64_t time);

private:
    std::int64_t m_openTime = 0;
    std::int64_t m_activeTime = 0;
    int m_ping = -1;
    std::int64_t m_pingTime = 0;
    int m_pingCode = 0;
    bool m_active = false;
    URL m_url;
};

} // namespace client
