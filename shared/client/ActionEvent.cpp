/*
 * Reads an event's untyped action and parameter as the type the caller expects, with 0, null or an
 * empty text if it is another type.
 */
#include "client/ActionEvent.h"

#include "client/IoBuffer.h"

namespace client {

int ActionEvent::actionId() const
{
    const auto* number = engine::as<engine::Integer>(m_action);
    return number ? number->value : 0;
}

IoBuffer* ActionEvent::reply() const { return engine::as<IoBuffer>(m_parameter); }

std::string ActionEvent::errorMessage() const
{
    const auto* exception = engine::as<ServerException>(m_parameter);
    return exception ? exception->message : std::string();
}

} // namespace client
