#pragma once

#include "parser/XmlContext.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>

#include <string>
#include <string_view>

// Reads elements of static data that are written in the test itself.
class ElementStage : public testing::Test {
protected:
    void load(const std::string& elements) { context->parseText("<objects>" + elements + "</objects>", "the test's elements"); }
    template <class T> engine::Ref<T> get(std::string_view id) { return engine::Ref<T>(engine::as<T>(context->get(id))); }

    LogCapture log;
    engine::Ref<XmlContext> context = engine::make<XmlContext>();
};
