/*
 * Acts as a game on a device of its own: it holds one connection to a practice server, logs in
 * over it and sends requests. logIn and ask wait for the outcome and report a failure through
 * EXPECT, so the test goes on after it and has to look at the result.
 */
#pragma once

#include "client/Client.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "game/login/Certify.h"
#include "server/PracticeServer.h"
#include "stage/Pump.h"
#include "stage/Witness.h"

#include <gtest/gtest.h>

#include <string>
#include <variant>
#include <vector>

using Field = std::variant<char, int, std::string>; // a byte, a number of four bytes, or a text

struct Answer : engine::Object, client::DataAccessCallBack {
    void action(client::ActionEvent& event) override
    {
        isThere = true;
        // The event may bring no reply; an empty buffer then takes its place.
        reply = event.reply() ? *event.reply() : client::IoBuffer();
        failure = event.errorMessage();
    }
    void clear() override { }
    bool isThere = false;
    client::IoBuffer reply;
    std::string failure;
};

class Device {
public:
    explicit Device(const practice::PracticeServer& server, std::size_t realm = 0)
        : Device(server.gameAddress(realm))
    {
    }
    explicit Device(std::string address)
        : m_address(std::move(address))
        , m_connection(engine::make<client::TcpConnectProducer>(m_address))
    {
    }
    // Logs an account in. Returns the role's id, 0 if the account has no role, or -1 if the login has failed.
    int logIn(const std::string& account, const std::string& password)
    {
        auto witness = engine::make<Witness>();
        auto attempt = engine::make<client::Certify>(m_connection.get(), account + "|device", password, witness.get(), m_address);
        attempt->run();
        EXPECT_TRUE(witness->hears(" "));
        // Hearing 303:12 gives 12, the number after the four characters of the prefix.
        return witness->heard.starts_with("303:") ? std::stoi(witness->heard.substr(4)) : -1;
    }
    engine::Ref<Answer> ask(int port, const std::vector<Field>& fields)
    {
        client::IoBuffer request;
        // A field's type decides its width: char(1) is written as one byte, a plain 1 as four.
        for (const Field& field : fields) {
            if (auto* byte = std::get_if<char>(&field))
                request.writeByte(*byte);
            else if (auto* number = std::get_if<int>(&field))
                request.writeInt(*number);
            else
                request.writeUtf(std::get<std::string>(field));
        }
        auto answer = engine::make<Answer>();
        client::dataAccessHandler()->access(m_connection.get(), port, &request, answer.get(), 0);
        // After a failed wait, the caller still gets the object, but with isThere false.
        EXPECT_TRUE(pumpUntil([&] { return answer->isThere; }));
        return answer;
    }

private:
    // Must stay before m_connection, which is made from it, as members are initialized in the
    // order of their declaration.
    std::string m_address;
    engine::Ref<client::TcpConnectProducer> m_connection;
};
