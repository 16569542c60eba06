/*
 * Declares the form that open() fills and change() keeps current; rows, coin count, help panel and
 * gem exchange each have a private method.
 */
#pragma once

#include "game/core/Openable.h"
#include "scene/login/FormScreen.h"

// Sells honour coins.
class HonourRechargeBorder : public FormScreen, public Openable {
public:
    void open(engine::Object*) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    void initHonourInfoNode(int tier);
    void showCoins();
    void showInfo();
    void exchangeGem();
};
