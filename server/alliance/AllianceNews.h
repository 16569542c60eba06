#pragma once

#include "common/ClientPort.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"

namespace practice {

// How the game is told of alliances. What a member does, all hear: the pushes go out after the reply to him.
class AllianceNews {
public:
    AllianceNews(RealmState& realm, const AllianceState& alliance, int now)
        : m_realm(realm)
        , m_alliance(alliance)
        , m_now(now)
    {
    }

    // The whole alliance as this member knows it, for a login and for who joins it
    void write(client::IoBuffer& buffer, const PlayerState& member) const;
    void writeEnvelopes(client::IoBuffer& buffer, const PlayerState& member) const;
    int power() const; // of all members

    template <class Write> void tell(int type, Write write, int except = 0) const
    {
        tellAll(pushOf(ClientPort::alliance, type, write), except);
    }
    void tellName(int type, const std::string& name, int except = 0) const;
    void tellAll(const Push& push, int except = 0) const;
    void tellMember(const MemberState& member) const; // who is new
    void tellOffice(const MemberState& member) const;
    void tellDonations(const MemberState& member) const;
    void tellRequest(const RequestState& request) const;
    void tellTexts() const;
    void tellLevel() const;
    void tellSkill(int sid) const;
    void tellJoinRules() const;
    void tellBanner() const;
    void tellEnemy(const AllianceState& enemy) const;
    void tellPeace(int enemy, int except = 0) const;
    void tellEnvelopes() const;
    void tellDoubling() const;

private:
    void writeMember(client::IoBuffer& buffer, const MemberState& member) const;
    void writeRequest(client::IoBuffer& buffer, const RequestState& request) const;
    void writeEnemy(client::IoBuffer& buffer, const AllianceState& enemy) const;
    void writeDoubling(client::IoBuffer& buffer) const;

    RealmState& m_realm;
    const AllianceState& m_alliance;
    int m_now;
};

} // namespace practice
