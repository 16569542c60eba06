#include "game/login/Certify.h"

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "client/Credential.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "common/ServerPort.h"
#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/TempPlayer.h"

namespace client {

using engine::make;
using engine::Ref;

namespace {

constexpr int actionSeed = 301;
constexpr int actionCredential = 302;
constexpr const char* damagedReply = "connect server error";

} // namespace

// A pending request keeps this object alive and not the Certify, so that an attempt can be dropped at any time.
struct Certify::Reply : engine::Object, DataAccessCallBack {
    explicit Reply(Certify* owner)
        : owner(owner)
    {
    }
    void action(ActionEvent& event) override
    {
        if (Ref<Certify> attempt = owner.lock())
            attempt->action(event);
    }
    void clear() override { dataAccessHandler()->clearCallBack(this); }
    engine::Weak<Certify> owner;
};

Certify::Certify(DataSender* sender, std::string account, std::string password, ChangeListener* listener, const std::string& url)
    : m_sender(sender)
    , m_account(std::move(account))
    , m_password(std::move(password))
    , m_listener(listener)
    , m_url(url)
    , m_reply(make<Reply>(this))
{
}

Certify::~Certify() { clear(); }

void Certify::clear() { m_reply->clear(); }

std::string Certify::getAddress() const { return m_url.protocol() + URL::HOST_SEPARATOR + m_url.address() + ":" + m_url.port(); }

void Certify::ask(int serverPort, IoBuffer* payload, int action)
{
    dataAccessHandler()->access(m_sender.get(), serverPort, payload, m_reply.get(), action);
}

void Certify::run() { ask(ServerPort::seed, nullptr, actionSeed); }

void Certify::action(ActionEvent& event)
{
    if (event.code == ActionEvent::failed)
        return fail(event.parameter());
    IoBuffer& reply = *event.reply();
    if (event.actionId() == actionCredential)
        return readResult(reply);
    int seed = reply.readInt();
    if (reply.hasFailed())
        return fail(make<ServerException>(damagedReply).get());
    sendCredential(seed);
}

void Certify::fail(engine::Object* exception)
{
    if (Ref<ChangeListener> listener = m_listener.lock())
        listener->changeO(this, eventFailed, exception);
}

void Certify::sendCredential(int seed)
{
    bool isGuest = m_account.find(DEFAULT_ID) != std::string::npos;
    IoBuffer payload;
    payload.writeUtf(encodeCredential(m_account + ":" + (isGuest ? m_password : md5(m_password)), seed));
    ask(ServerPort::credential, &payload, actionCredential);
}

// Gives the listener the player's id and an Array: two texts of the server's, the login sid, the account as the server
// knows it, another text, and the role to bind: an Array that is empty or holds its id, picture, level and name.
void Certify::readResult(IoBuffer& reply)
{
    auto result = make<engine::Array>();
    auto addText = [&reply](engine::Array& list) { list.add(make<engine::String>(reply.readUtf())); };
    for (int i = 0; i < 3; ++i)
        addText(*result);
    auto playerId = make<engine::Integer>(reply.readInt());
    for (int i = 0; i < 2; ++i)
        addText(*result);
    Global::readPlayersInfo(&reply);

    auto roleToBind = make<engine::Array>();
    bool hasRoleToBind = reply.readBoolean();
    engine::logInfo("是否有角色需要绑定=%d", hasRoleToBind);
    if (hasRoleToBind) {
        roleToBind->add(make<engine::Integer>(reply.readInt()));
        roleToBind->add(make<engine::String>(TempPlayer::pictureOf(reply.readUnsignedShort())));
        roleToBind->add(make<engine::Integer>(reply.readUnsignedShort()));
        addText(*roleToBind);
    }
    result->add(roleToBind);
    if (reply.hasFailed()) // a damaged answer mustn't pass for an account without a role
        return fail(make<ServerException>(damagedReply).get());
    if (Ref<ChangeListener> listener = m_listener.lock())
        listener->changeOO(this, eventSucceeded, playerId.get(), result.get());
}

} // namespace client
