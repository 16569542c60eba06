#pragma once

#include "game/core/Openable.h"
#include "sample/role/TittleInfo.h"
#include "scene/PagedScreen.h"

namespace engine {
class Label;
}

// The player's titles: those that he has won, of which he can wear one, and those that he can win.
class TittleSystemScene : public PagedScreen, public ScrollViewContentProducer, public Openable {
public:
    void open(engine::Object* parameter) override;
    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* title) override;

    static void setTittleLabelColor(engine::Label& label, int quality);
    // A plate with the title's name; null where the static data has no such title
    static engine::Ref<engine::Node> createTittleNode(int sid);
    static constexpr int titleCaption = 1, titleName = 2; // the labels that setNodeTittleLabelbySid fills
    static void setNodeTittleLabelbySid(const engine::Node& node, int sid);

private:
    void flushTittleScrollView(int chosenSid = 0);
    void chooseTitle(TittleInfo* title);
    void flushTittleInfo();
    void showState(const TittleInfo& title);

    engine::Ref<engine::Node> m_panel; // shows the chosen title
    engine::Ref<BuildScrollView> m_list;
    engine::Ref<TittleInfo> m_chosen; // null while the list is empty
    int m_wornSid = 0; // the title that the player wears, as the list shows it
};
