#include "gallery/GamePage.h"

#include "game/core/DataAccessCallBack_.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "scene/CustomLayer.h"

using namespace engine;

namespace {

// A request from the tap to the redraw, as every screen does it that asks the server something.
class Lookout : public CustomLayer, public DataAccessCallBack_ {
public:
    bool init() override
    {
        if (!CustomLayer::init())
            return false;
        m_answer->setPosition(320, 340);
        addChild(m_answer);
        addButton(*this, "Hail a ship", { 200, 240 }, [this] { hail(echoPort); });
        addButton(*this, "Hail nobody", { 440, 240 }, [this] { hail(unknownPort); });
        return true;
    }
    // Nobody is there any more to read the answer.
    void onExit() override
    {
        clear();
        CustomLayer::onExit();
    }

private:
    static constexpr int echoPort = 9;
    static constexpr int unknownPort = 8;
    static constexpr int actionHail = 1;

    void hail(int serverPort)
    {
        client::IoBuffer request;
        request.writeUtf("Ship ahoy!");
        access(serverPort, &request, actionHail);
    }
    void action(client::ActionEvent& event) override
    {
        if (!event.reply())
            return PromptManager::instance()->addMsg(Global::translate(event.errorMessage()));
        m_answer->setString("The answer: " + event.reply()->readUtf());
    }

    Ref<Label> m_answer = Label::create("Nobody has answered yet.", Global::globalDefaultFont, 26);
};

Page requests("Requests", [](Layer& stage) {
    prepareOnlineGame(stage);
    stage.addChild(createNode<Lookout>());
});

} // namespace
