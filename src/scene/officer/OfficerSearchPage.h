#pragma once

#include "scene/GameScreen.h"

// The page on which the player searches for officers' chips. He pays with warrants: a plain one, a sealed one, or a
// bundle for ten searches.
class OfficerSearchPage : public GameScreen<engine::Node> {
public:
    static engine::Ref<OfficerSearchPage> create(engine::Size size) { return engine::createNode<OfficerSearchPage>(size); }
    using GameScreen::init;
    bool init(engine::Size size);
    void change(engine::Object* source, int code) override;

private:
    struct Search;
    struct Kind;
    static const Kind kinds[];

    static engine::Ref<engine::Node> createCard(const Kind& kind);
    void flushPropNum() const;
    static void showSearch(engine::Node& place, const Search& search);
    static void send(const Search& search);

    engine::Ref<engine::Node> m_warrants;
    std::vector<engine::Ref<engine::Node>> m_cards; // one card for each kind of search for officers
};
