/*
 * Defines two pages that log in the admiral account and then open a game screen by name. One opens
 * its screen straight away, while the other adds a node that sends a request and opens its screen
 * once the matching event comes back.
 */
#include "gallery/GamePage.h"

#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerChallengeHandler.h"

using namespace engine;

namespace {

Page king("King of the server", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("KingOfServerChallengeScene"); }); });

// Asks the server for the ladder, and opens its screen when the answer has come.
class Ladder : public Node, public client::ChangeListener {
public:
    void onEnter() override
    {
        Node::onEnter();
        // Listens before the request goes out, so an answer can't arrive unheard. The list is
        // global, hence the matching removal in onExit.
        Global::globalListenerList->addListener(this);
        make<CrossServerChallengeHandler>()->getChallengeData();
    }
    void onExit() override
    {
        Global::globalListenerList->removeListener(this);
        Node::onExit();
    }
    void change(Object*, int code) override
    {
        // Other events may come through the same list, so the code is checked first.
        if (code == CrossServerChallenge::eventLoaded)
            openScreen("ServerWarPer");
    }
};

Page ladder("War: the ladder", [](Layer& stage) { asAdmiral(stage, [](Node& page) { page.addChild(createNode<Ladder>()); }); });

} // namespace
