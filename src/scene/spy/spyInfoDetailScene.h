#pragma once

#include "engine/draw/ProgressBar.h"
#include "game/core/Openable.h"
#include "scene/PopupScreen.h"

class spyInfo;

// A spy's level, values and talents. Here the player buys experience for the spy, or promotes him at the last level of his
// rank. Opens with the spy's id.
class spyInfoDetailScene : public PopupScreen, public Openable {
public:
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void flushNode();
    void showTalents(spyInfo& spy) const;
    void showValues(const spyInfo& spy) const;
    void showGrowing(const spyInfo& spy);
    void showReady(spyInfo& spy);
    void showAtTop(const spyInfo& spy);
    void showLimit(const char* text, int level) const;
    void showProgress(const char* picture, float percent, const std::vector<std::pair<std::string, engine::Color3>>& text);
    void showButton(const char* text, int price, bool isEnabled = true);
    void addGetExpOrRank();
    void rank(const spyInfo& spy);
    void buyExperience();
    static void offerVip();
    void sureAddGetExp();

    int m_spyId = 0;
    engine::Ref<engine::ProgressBar> m_bar;
};
