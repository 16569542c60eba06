#pragma once

#include "game/core/Openable.h"
#include "parser/XmlContext.h"
#include "scene/PagedScreen.h"
#include "scene/settings/FAQText.h"

class ScaleMenuItemSprite;

// Questions that newcomers ask, with their answers, by topic.
class FAQScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* piece) override;

private:
    void showDes(engine::Object* topic);
    ListItems piecesOf(int topic);
    engine::Ref<engine::Node> makeHeading(const std::string& text) const;
    engine::Ref<engine::Node> makeText(const std::string& text) const;

    engine::Ref<XmlContext> m_pieces = engine::make<XmlContext>();
    engine::Ref<engine::Node> m_place; // the node that holds m_list
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<ScaleMenuItemSprite> m_topic; // the button of the topic that shows
};
