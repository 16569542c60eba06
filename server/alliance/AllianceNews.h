#pragma once

#include "common/ClientPort.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"

namespace practice {

// Tells the game about an alliance. All members hear what one of them does; the pushes go out after the reply to him.
class AllianceNews {
public:
    AllianceNews(RealmState& realm, const AllianceState& alliance, int now)
        : m_realm(realm)
        , m_alliance(alliance)
        , m_now(now)
    {
    }

    // Writes the whole alliance as this member knows it, for his login or when he joins.
    void write(client::IoBuffer& buffer, const PlayerState& member) const;
    void writeEnvelopes(client::IoBuffer& buffer, const PlayerState& member) const;
    int power() const; // the power of all members together

    template <class Write> void tell(int type, Write write, int except = 0) const
    {
        tellAll(pushOf(ClientPort::alliance, type, write), except);
    }
    void tellName(int type, const std::string& name, int except = 0) const;
    void tellAll(const Push& push, int except = 0) const;
    void tellMember(const MemberState& member) const; // tells the others about a new member, or about a member's new level or power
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
