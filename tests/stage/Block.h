#pragma once

#include "client/IoBuffer.h"

#include <string_view>

// Writes a message of the protocol, value by value: b for bytes, s for two bytes, i for four, l for eight, t for texts.
struct Block {
    template <class... Values> Block& b(Values... values) { return (buffer.writeByte(values), ..., *this); }
    template <class... Values> Block& s(Values... values) { return (buffer.writeShort(values), ..., *this); }
    template <class... Values> Block& i(Values... values) { return (buffer.writeInt(values), ..., *this); }
    template <class... Values> Block& l(Values... values) { return (buffer.writeLongLong(values), ..., *this); }
    Block& t(std::string_view text) { return buffer.writeUtf(text), *this; }
    Block& zeros(int count)
    {
        while (count-- > 0)
            buffer.writeByte(0);
        return *this;
    }
    Block& award(int amount) { return b(1, 8).l(amount).s(2021); } // a list with one award, of the kind 8
    client::IoBuffer buffer;
};
