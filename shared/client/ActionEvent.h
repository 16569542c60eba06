#pragma once

#include "engine/base/Values.h"

#include <string>

namespace client {

class IoBuffer;

// Why a request or a connection attempt failed: as a rule, the message is the key of a translated text.
class ServerException : public engine::Object {
public:
    static constexpr const char* timeOut = "time out";

    explicit ServerException(std::string message)
        : message(std::move(message))
    {
    }
    std::string message;
};

// The result of a request or of a connection attempt.
class ActionEvent : public engine::Object {
public:
    static constexpr int failed = 0;
    static constexpr int connected = 1;
    static constexpr int succeeded = 200;

    ActionEvent(int code, engine::Ref<engine::Object> action, engine::Ref<engine::Object> parameter)
        : code(code)
        , m_action(std::move(action))
        , m_parameter(std::move(parameter))
    {
    }

    // The object, mostly a number, that the sender passed with the request to tell its requests apart.
    engine::Object* action() const { return m_action.get(); }
    int actionId() const;
    // The reply of a request that succeeded, the connection of an attempt that succeeded, or else a ServerException.
    engine::Object* parameter() const { return m_parameter.get(); }
    void setParameter(engine::Ref<engine::Object> parameter) { m_parameter = std::move(parameter); }
    IoBuffer* reply() const; // null if the request failed
    std::string errorMessage() const; // empty if the request succeeded

    int code;

private:
    engine::Ref<engine::Object> m_action;
    engine::Ref<engine::Object> m_parameter;
};

} // namespace client
