#pragma once

#include "game/core/Openable.h"
#include "game/social/PlayerCard.h"
#include "scene/PopupScreen.h"

// Another player's card: what everybody can know of him, and what the player can do with him.
//   PlayerMessageInfoScene::ask(name);
class PlayerMessageInfoScene : public PopupScreen, public Openable {
public:
    enum Button { Mail = 1, Whisper = 2, Friend = 4, BlackList = 8, Report = 16 };
    static constexpr int everything = Mail | Whisper | Friend | BlackList | Report;

    // Asks the server about a player and shows his card, without the buttons named in `withoutButtons`. The player can
    // report him for a `line` that he has said.
    static void ask(const std::string& name, int withoutButtons = 0, const std::string& line = {});
    void open(engine::Object* name) override;

    // befriend, block and unblock first ask the player whether he is sure.
    static void befriend(const std::string& name);
    static void block(const std::string& name);
    static void unblock(const std::string& name);

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    bool init(const PlayerCard& card, int withoutButtons, const std::string& line);
    void arrange(int withoutButtons);
    bool isOffered(int item) const;
    void flushSocialButton();

    void openEmail();
    void whisper();
    void addFriendList();
    void changeBlackList();
    void inform();
    void invitationAlliance();

    PlayerCard m_card;
    std::string m_line; // what the shown player has said, for which he can be reported
};
