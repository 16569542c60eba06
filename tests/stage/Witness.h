#pragma once

#include "client/ChangeListener.h"

#include <gtest/gtest.h>

#include <string>
#include <string_view>

// Writes down every event that it hears, with its values: "104 250:another ship ".
class Witness : public engine::Object, public client::ChangeListener {
public:
    void change(engine::Object*, int code) override { note(code, {}); }
    void changeO(engine::Object*, int code, engine::Object* o) override { note(code, { o }); }
    void changeOO(engine::Object*, int code, engine::Object* o1, engine::Object* o2) override { note(code, { o1, o2 }); }

    // Lets the network run until `heard` contains the part. Gives up if that doesn't happen in time.
    testing::AssertionResult hears(std::string_view part) const;

    std::string heard;

private:
    void note(int code, std::initializer_list<const engine::Object*> values);
};
