#pragma once

#include "client/ClientHelpers.h"
#include "server/Command.h"
#include "server/login/Accounts.h"
#include "server/player/Looks.h"
#include "server/sea/Voyages.h"

#include <memory>
#include <string>

// Plays on a practice server without a network or a game, and so can send requests that no game would send.
class ServerGuest {
public:
    using Begin = practice::PlayerState (*)(int now);
    explicit ServerGuest(practice::World& world, std::string name = "anna", Begin begin = practice::PlayerState::settled)
        : m_world(world)
        , m_name(std::move(name))
        , m_begin(begin)
    {
        player();
    }

    // The guest's role. If a request has deleted his account or logged him out, he gets a new one.
    practice::PlayerState& player()
    {
        if (!m_line->account)
            practice::enter(m_world.accounts[m_name], m_line);
        if (practice::PlayerState* role = practice::roleOn(*m_line->account, 0))
            return *role;
        return practice::addRole(m_world, *m_line->account, 0, m_name, m_begin(client::currentTimeSeconds()));
    }

    bool isPlaying() const { return m_line->account != nullptr; }

    // Sends a request. Returns why the server refuses it, or an empty text.
    std::string ask(int port, std::string_view body)
    {
        client::IoBuffer request(body);
        reply.clear();
        practice::CommandRequest command { m_world, m_line, request, reply };
        try {
            practice::commandFor(practice::everyCommand(), port, request)(command);
        } catch (const practice::Refusal& refusal) {
            return refusal.what();
        }
        return request.hasFailed() ? "it is too short" : "";
    }

    // Sends the guest and the other players the news that follow a request
    void hearNews()
    {
        const int now = client::currentTimeSeconds();
        practice::tellNews(*m_line, player(), now);
        practice::tellNewLooks(m_world, 0);
        practice::Voyages(m_world, 0).tellOthers(m_line.get(), now);
    }

    client::IoBuffer reply;

private:
    struct Line : practice::Session {
        void push(int, const client::IoBuffer&) override { }
    };

    practice::World& m_world;
    std::string m_name;
    Begin m_begin;
    std::shared_ptr<practice::Session> m_line = std::make_shared<Line>();
};
