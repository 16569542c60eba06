#pragma once

#include "decor/TextInputBox.h"
#include "game/chat/MessagePort.h"
#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "ui/BuildScrollView.h"

#include <map>

class BlackListPane;

// The chats: of the world, of the player's alliance, and what is whispered to him. There is at most one such screen.
//   openScreen("MessageScene");
//   openScreen("MessageScene", make<String>(name).get());   to whisper to somebody
class MessageScene : public PagedScreen, public ScrollViewContentProducer, public TextInputDelegate, public Openable {
public:
    void open(engine::Object* name) override;
    bool init() override;
    void onExit() override;
    void close() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* message) override;
    int hasNode(engine::Object* message, const Cells& cells) override;
    void EnterKey(TextInputBox*) override { sendMessage(); }
    void textChange(TextInputBox*) override { showHint(); }
    void change(engine::Object* source, int code) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    struct Look;
    static const Look looks[];

    const Look& look() const;
    void show(Page page);
    void tapAlliance();
    void whisper(const std::string& name);
    void showFoot();
    void showHint();
    void clearText();
    void showUnread();
    void flush(Page page, bool goesToEnd = false);
    void flushWaiting();
    void flushAll();
    bool isSaid(const std::string& text) const;
    void take(const Message& message);
    void leaveAlliance();
    void sendMessage();
    void useBigHorn();
    void showBlackList();

    static inline engine::Weak<MessageScene> shown;

    engine::Ref<engine::Node> m_foot;
    engine::Ref<BuildScrollView> m_lists[3];
    engine::Ref<engine::Node> m_quiet[3]; // signs that tell that a list is empty
    int m_allianceId = 0; // the alliance whose chat the list shows
    std::map<Page, bool> m_waiting; // pages that change when the finger lets go; true: the list goes to its end then
    engine::Ref<TextInputBox> m_text;
    engine::Ref<TextInputBox> m_target;
    engine::Weak<BlackListPane> m_blackList;
};
