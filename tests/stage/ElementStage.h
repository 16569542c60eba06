#pragma once

#include "parser/XmlContext.h"
#include "stage/LogCapture.h"

#include <gtest/gtest.h>
#include <tinyxml2.h>

#include <memory>
#include <string>
#include <string_view>

// Reads elements of static data that a test writes down.
class ElementStage : public testing::Test {
protected:
    void load(const std::string& elements)
    {
        auto document = std::make_unique<tinyxml2::XMLDocument>();
        ASSERT_EQ(document->Parse(("<objects>" + elements + "</objects>").c_str()), tinyxml2::XML_SUCCESS);
        context->parse(std::move(document));
    }
    template <class T> engine::Ref<T> get(std::string_view id) { return engine::Ref<T>(engine::as<T>(context->get(id))); }

    LogCapture log;
    engine::Ref<XmlContext> context = engine::make<XmlContext>();
};
