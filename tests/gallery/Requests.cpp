#include "gallery/GamePage.h"

#include "game/core/Global.h"
#include "game/core/OrderSender.h"
#include "game/core/Tell.h"
#include "scene/GameScreen.h"

using namespace engine;

namespace {

constexpr int echoPort = 9;
constexpr int unknownPort = 8;

// An example of what the game knows of the player. It exists without any screen.
struct SignalMast {
    static constexpr int eventHoisted = 900001;
    static inline std::string flag = "no flag";
};

// An example of a handler: it sends an order, and changes the player's state when the answer comes.
class SignalHandler : public Object, public OrderSender {
public:
    void hoist(const std::string& flag)
    {
        client::IoBuffer payload;
        payload.writeUtf(flag);
        order(echoPort, payload, 0);
    }

private:
    void action(client::ActionEvent& event) override
    {
        if (!event.reply())
            return tellFailure(event);
        SignalMast::flag = event.reply()->readUtf();
        fire(SignalMast::eventHoisted, this);
    }
};

// An example of a screen: it asks the server questions, sends orders and shows the results of both.
class Lookout : public GameScreen<> {
public:
    bool init() override
    {
        if (!GameScreen::init())
            return false;
        m_answer->setPosition(320, 420);
        addChild(m_answer);
        m_flag->setPosition(320, 340);
        addChild(m_flag);
        addButton(*this, "Hail a ship", { 130, 240 }, [this] { hail(echoPort); });
        addButton(*this, "Hail nobody", { 320, 240 }, [this] { hail(unknownPort); });
        addButton(*this, "Hoist a flag", { 510, 240 }, [] { make<SignalHandler>()->hoist("the blue flag"); });
        return true;
    }

private:
    static constexpr int actionHail = 1;

    void hail(int serverPort)
    {
        client::IoBuffer request;
        request.writeUtf("Ship ahoy!");
        access(serverPort, request, actionHail);
    }
    void action(client::ActionEvent& event) override
    {
        if (!event.reply())
            return tellFailure(event);
        m_answer->setString("The answer: " + event.reply()->readUtf());
    }
    void change(Object*, int code) override
    {
        if (code == SignalMast::eventHoisted)
            m_flag->setString("The mast shows " + SignalMast::flag + ".");
    }

    Ref<Label> m_answer = Label::create("Nobody has answered yet.", Global::globalDefaultFont, 26);
    Ref<Label> m_flag = Label::create("The mast shows no flag.", Global::globalDefaultFont, 26);
};

Page requests("Requests", [](Layer& stage) {
    prepareOnlineGame(stage);
    stage.addChild(createNode<Lookout>());
});

} // namespace
