#pragma once

#include "decor/TextInputBox.h"
#include "game/map/BookMarkHandler.h"
#include "scene/SlidingScreen.h"
#include "ui/BuildScrollView.h"

// Lists the bookmarks of the player and of his alliance. The player renames, marks, sorts and deletes them; all changes go to the server
// together, when he closes the list, jumps to a place or has finished sorting.
class CollectScene : public SlidingScreen, public ScrollViewContentProducer, public TextInputDelegate {
public:
    static engine::Ref<CollectScene> create() { return engine::createNode<CollectScene>(); }
    bool init() override;
    void onExit() override;
    void close() override; // once the changes are saved

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeI(engine::Object* source, int code, int value) override;

    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

    void textChange(TextInputBox* box) override;
    void keyboardWillHide(TextInputBox* box) override;

private:
    using Owner = BookMarkHandler::Owner;

    void flush();
    void refill();
    bool isStillHis(Owner owner) const;
    void keepChanges(bool isNewLogin);
    void choose(Owner owner);
    void filter(int type);
    void activitySort();
    void showChosen();

    BookMark* bookMarkOf(engine::Object* button) const;
    engine::Ref<engine::Node> rowOf(int cell) const;
    void editBookMark(engine::Object* button);
    void askToDelete(engine::Object* button);
    void toggle(engine::Object* button, int flag);
    void search(engine::Object* button);
    void move(engine::Object* button, bool up);

    engine::Ref<BuildScrollView> m_list;
    engine::Ref<engine::Node> m_hint;
    engine::Ref<TextInputBox> m_editor;
    Owner m_owner = BookMarkHandler::Own;
    BookMark::List m_shown[2]; // both lists as the screen last showed them, by owner
    int m_playerId = 0; // the player whose lists the screen last showed
    int m_allianceId = 0;
    int m_type = 0; // only bookmarks with this mark are shown; 0 for all
    int m_selected = -1; // the map's cell of the bookmark that the player moves up or down the list, -1 for none
    int m_edited = -1; // the map's cell of the bookmark that the player is renaming, -1 for none
    std::string m_nameBefore;
    int m_saving = 0; // number of lists that the server hasn't confirmed yet
    int m_tries = 0; // how often a new login has interrupted saving since the last answer
    bool m_hasFailed = false; // whether the server has refused to save one of the lists
    bool m_isSorting = false;
    bool m_closesWhenSaved = false;
};
