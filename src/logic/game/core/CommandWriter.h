#pragma once

#include "game/core/Command.h"

#include <string>

// Writes a request in one expression. Each handler derives its own Request class, which adds the functions that send
// it.
//
//   Request(AllianceRequest::SetOffice).text(name).byte(rank).order(*this);
template <class Request> class CommandWriter {
public:
    Request& byte(int value) { return m_buffer.writeByte(value), request(); }
    Request& number16(int value) { return m_buffer.writeShort(value), request(); }
    Request& number(int value) { return m_buffer.writeInt(value), request(); }
    Request& text(const std::string& value) { return m_buffer.writeUtf(value), request(); }

protected:
    explicit CommandWriter(int number)
        : m_buffer(command(number))
    {
    }

    client::IoBuffer m_buffer;

private:
    Request& request() { return static_cast<Request&>(*this); }
};
