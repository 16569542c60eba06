#include "client/Connect.h"

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"

namespace client {

void Connect::open(const URL& url)
{
    engine::check(!m_active, "open, connect is active.");
    m_url = url;
}

void Connect::open()
{
    m_active = true;
    m_openTime = m_activeTime = m_pingTime = elapsedMillis();
}

void Connect::close() { m_active = false; }

void Connect::setPingCodeTime(int code, std::int64_t time)
{
    m_pingCode = code;
    m_pingTime = time;
}

} // namespace client
