#pragma once

#include "decor/CCScrollMenu.h"
#include "decor/ScrollView.h"
#include "engine/layout/SelectorResolver.h"
#include "scene/GameScreen.h"

#include <string>
#include <vector>

// A wide sea chart with chapters on it, which the player drags along.
class ChapterChart : public GameScreen<>, public engine::SelectorResolver {
public:
    struct Place {
        int sid = 0;
        std::string name;
        std::string picture;
        std::string rank; // picture of a badge beside the name
        engine::Point at;
        engine::Point routeAt; // where the line to the next chapter begins; {0, 0} for no line
        float routeRotation = 0;
        float scale = 1;
        int stars = 0;
        bool isOpen = false;
        bool explainsItself = false; // takes taps while it is locked, since openChapter tells why
        bool hasChest = false; // a chest of this chapter can be opened
    };

    bool init() override;
    void onEnter() override;
    void facus(int chapter); // scrolls the chapter into the middle
    void flashScene();
    void close();
    void keyBackSingleClicked() override { close(); }
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;
    void changeII(engine::Object* source, int code, int x, int y) override;

protected:
    virtual float chartWidth() const = 0;
    virtual std::vector<Place> places() const = 0;
    virtual int current() const = 0; // the chapter that the player has reached; 0 where he is past all
    virtual int rewarded() const = 0; // a chapter with a reward to take, which the chart shows first; 0 for none
    virtual void openChapter(int chapter) = 0;
    virtual void flushed() { }

    engine::Node* chart() const { return m_chart.get(); }
    engine::Node* root() const { return m_root.get(); }
    CCScrollMenu* buttons() const { return m_buttons.get(); }
    engine::Node* buttonOf(int chapter) const { return m_buttons->getChildByTag(chapter); }

private:
    void drawSea();
    void createBackGroudAni();
    void addPlace(const Place& place);
    void addRoute(const Place& place, engine::Point next);
    void choiceChapter(int chapter);

    engine::Ref<engine::Node> m_root;
    engine::Ref<ScrollView> m_view;
    engine::Ref<engine::Node> m_chart;
    engine::Ref<CCScrollMenu> m_buttons;
    engine::Ref<engine::Node> m_marker;
};
