#pragma once

#include "decor/TextInputBox.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/alliance/AllianceRanking.h"

// Lists all alliances for a player who looks for one. He can search them by name, and sees which he has asked to join.
class AllianceFinder : public AllianceRanking, public engine::SelectorResolver {
public:
    static engine::Ref<AllianceFinder> create(engine::Size size) { return engine::createNode<AllianceFinder>(size); }
    bool init(engine::Size size);
    void setVisible(bool isVisible) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeO(engine::Object* source, int code, engine::Object* object) override;

private:
    enum Shown { All, Searching, Found };

    void show(Shown shown);
    void search();
    void showAll();

    engine::Ref<engine::Node> m_bar;
    engine::Ref<TextInputBox> m_searchInputBox;
    engine::Ref<PagedList> m_searchListView;
    engine::Ref<engine::Label> m_searching;
};
