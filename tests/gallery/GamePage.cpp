/*
 * Provides the surroundings that game pages need, in layers that build on each other: texts and a
 * timer, then a practice server, then game data and a login. Small nodes on the stage do the
 * continuing work, so it stops when the page goes. The page's content is filled in by a callback
 * after the login, and the helpers at the end add buttons, captions and the sea.
 */
#include "gallery/GamePage.h"

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/widget/Menu.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginTarget.h"
#include "game/shop/ServerCashier.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "stage/Assets.h"
#include "stage/OnlineGame.h"
#include "stage/Pump.h"

#include <chrono>
#include <optional>
#include <thread>

using namespace engine;

namespace {

class Pump : public Node {
public:
    // Runs the client's due work once a frame. Without it, timers and events on the page would
    // stand still.
    void update(float) override { client::run(client::currentTimeMillis()); }
};

// Owns the practice server, which lives as long as this node does and has two accounts, a new
// player and a veteran.
class Server : public Node {
public:
    explicit Server(int weather)
        : m_weather(weather)
    {
    }
    void onEnter() override
    {
        Node::onEnter();
        // not in the constructor, since the server of the page before may still run then
        m_game.emplace(practice::Options { .hasStrangers = true });
        m_game->server.addAccount("practice", "practice", { "Captain Practice" });
        m_game->server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        // The weather applies to the practice account alone, which is why asAdmiral has no such
        // parameter.
        m_game->server.edit("practice", [this](practice::PlayerState& player) { player.weather = m_weather; });
    }
    // While the gallery only counts frames, they take no time, but the server needs some to answer.
    void update(float) override { std::this_thread::sleep_for(std::chrono::milliseconds(2)); }

private:
    int m_weather;
    std::optional<OnlineGame> m_game;
};

// Logs a player in and then shows the page's content.
class Door : public Node {
public:
    Door(const char* account, std::function<void(Node&)> open)
        : m_account(account)
        , m_open(std::move(open))
    {
    }
    void update(float) override
    {
        // Stops at the first call, so the login is tried once. Waiting for a frame at all gives
        // the server node time to enter and create its accounts.
        unscheduleUpdate();
        LoginTarget target;
        // Works because the server's accounts are added with a password equal to their name.
        target.account = target.password = m_account;
        Ref<Player> before = Global::player; // the login replaces the player whom the gallery's last page may have left
        LoginHandle::instance().login(target);
        // Waits until a different player is in place. The reference in `before` keeps the old
        // object alive, so a new one can't get the same address and pass for it. If the wait
        // fails, the page stays empty.
        if (pumpUntil([&before] { return Global::player && Global::player != before; }))
            m_open(*getParent());
    }

private:
    const char* m_account;
    std::function<void(Node&)> m_open;
};

// Server, game data and sheets are set up before the door, whose callback may use them all.
void openAs(const char* account, Layer& stage, std::function<void(Node&)> open, int weather)
{
    prepareOnlineGame(stage, weather);
    useGameData();
    ServerCashier::configer();
    useSharedSheets();
    auto door = make<Door>(account, std::move(open));
    door->scheduleUpdate();
    stage.addChild(door);
}

} // namespace

void prepareGame(Layer& stage)
{
    // The choice depends on the height of the stage: 960 still gives false, 1136 gives true.
    useGameTexts(stage.getContentSize().height > 960);
    auto pump = createNode<Pump>();
    pump->scheduleUpdate();
    stage.addChild(pump);
}

void prepareOnlineGame(Layer& stage, int weather)
{
    prepareGame(stage);
    auto server = make<Server>(weather);
    server->scheduleUpdate();
    stage.addChild(server);
}

void asPlayer(Layer& stage, std::function<void(Node&)> open, int weather) { openAs("practice", stage, std::move(open), weather); }
void asAdmiral(Layer& stage, std::function<void(Node&)> open) { openAs("admiral", stage, std::move(open), 0); }

void addCaption(Node& parent, const std::string& text, Point place)
{
    auto label = Label::create(text, "Helvetica", 20);
    label->setPosition(place);
    label->setColor({ 190, 210, 225 });
    parent.addChild(label);
}

void addButton(Node& parent, const std::string& text, Point place, std::function<void()> tapped)
{
    SpriteFrameCache::instance().addSheet("common.plist");
    auto image = [](const char* frame) {
        // Called once per state, so the normal and the pressed look are two separate nodes of the
        // same size.
        auto slice = NineSlice::createWithSpriteFrameName(frame);
        slice->setContentSize(180, 56);
        return slice;
    };
    auto item = MenuItemSprite::create(image("ty_40.png"), image("ty_41.png"), nullptr, [tapped](Object*) { tapped(); });
    item->setPosition(place);
    auto menu = Menu::createWithItem(item);
    // With the menu at the origin, the item's position counts in the parent's coordinates.
    menu->setPosition(0, 0);
    parent.addChild(menu);
    auto label = Label::create(text, "Helvetica", 22);
    // The middle of the 180 x 56 item, lifted by 2 to 30. The label is a child of the item and so
    // moves with it.
    label->setPosition(90, 30);
    item->addChild(label);
}

Ref<AnimatedBg> addSea(Node& parent)
{
    auto sea = AnimatedBg::createWithFileName_CoveredSize("animatedSeaBg.plist", { 1000, 1400 });
    sea->setPosition(320, 480);
    parent.addChild(sea);
    return sea;
}
