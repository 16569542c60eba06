#pragma once

#include "engine/base/Values.h"

#include <string>

namespace client {

class IoBuffer;

// Why something failed: as a rule the key of a translated text.
class ServerException : public engine::Object {
public:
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

    // What the asker gave along, to tell its requests apart; as a rule a number.
    engine::Object* action() const { return m_action.get(); }
    int actionId() const;
    // The reply, or a ServerException.
    engine::Object* parameter() const { return m_parameter.get(); }
    void setParameter(engine::Ref<engine::Object> parameter) { m_parameter = std::move(parameter); }
    IoBuffer* reply() const; // null where the request failed
    std::string errorMessage() const; // empty where it didn't

    int code;

private:
    engine::Ref<engine::Object> m_action;
    engine::Ref<engine::Object> m_parameter;
};

} // namespace client
