#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "game/map/BookMarkHandler.h"
#include "scene/GameScreen.h"
#include "ui/BuildScrollView.h"

// The places on the world map that the player and his alliance have noted. He renames, marks, sorts and deletes them;
// the server hears of it all at once, as he leaves or jumps to one of them.
class CollectScene : public GameScreen<>, public engine::SelectorResolver, public ScrollViewContentProducer, public TextInputDelegate {
public:
    static engine::Ref<CollectScene> create() { return engine::createNode<CollectScene>(); }
    bool init() override;
    void onExit() override;
    void keyBackSingleClicked() override { close(); }

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

    void textChange(TextInputBox* box) override;
    void keyboardWillHide(TextInputBox* box) override;

private:
    using Owner = BookMarkHandler::Owner;

    void close();
    void flush();
    void slideOut();
    void refill();
    bool isStillHis(Owner owner) const;
    void keepChanges();
    void choose(Owner owner);
    void filter(int type);
    void activitySort();
    void showChosen();

    // Rows
    BookMark* bookMarkOf(engine::Object* button) const;
    engine::Ref<engine::Node> rowOf(int cell) const;
    void editBookMark(engine::Object* button);
    void askToDelete(engine::Object* button);
    void toggle(engine::Object* button, int flag);
    void search(engine::Object* button);
    void move(engine::Object* button, bool up);

    engine::Ref<engine::Node> m_root;
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_hint;
    engine::Ref<TextInputBox> m_editor;
    Owner m_owner = BookMarkHandler::Own;
    BookMark::List m_shown[2]; // both lists as they were last shown, by owner
    int m_playerId = 0; // whose they were
    int m_allianceId = 0;
    int m_type = 0; // that is shown; 0 for all
    int m_selected = -1; // the cell of the row that is being moved
    int m_edited = -1; // or renamed
    std::string m_nameBefore;
    int m_saving = 0; // lists whose answer hasn't come
    int m_tries = 0; // since the last answer
    bool m_hasFailed = false; // one of them
    bool m_isSorting = false;
    bool m_isClosing = false;
    bool m_hasLeft = false;
};
