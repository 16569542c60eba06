#include "engine/file/Files.h"
#include "game/alliance/AllianceRules.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "parser/Attributes.h"
#include "parser/Factories.h"
#include "parser/XOREncrypt.h"
#include "sample/building/CommandCenter.h"
#include "sample/campaign/Chapter.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"
#include "sample/role/Player.h"
#include "stage/Assets.h"
#include "stage/LogCapture.h"

#include <gmock/gmock.h>

#include <functional>
#include <set>

using namespace engine;

namespace {

std::vector<std::string> dataFiles() { return str_kit::split(Global::translate("sampleConfig"), ","); }

void forEachElement(const tinyxml2::XMLElement& element, const std::function<void(const tinyxml2::XMLElement&)>& look)
{
    look(element);
    for (auto* child = element.FirstChildElement(); child; child = child->NextSiblingElement())
        forEachElement(*child, look);
}

void forEachElement(const std::function<void(const tinyxml2::XMLElement&)>& look)
{
    for (std::string path : dataFiles()) {
        std::string text = Files::instance().read(path.replace(path.size() - 3, 3, "dat")).value_or("");
        XOREncrypt::forDataFiles().decrypt(text);
        tinyxml2::XMLDocument document;
        ASSERT_EQ(document.Parse(text.c_str()), tinyxml2::XML_SUCCESS) << path;
        forEachElement(*document.RootElement(), look);
    }
}

// What the data fills beside the templates.
std::vector<std::size_t> sizesOfTables()
{
    return { Role::getExpArray().size(), Player::playerReputationArray.size(), Player::GEM_FOR_VIP.size(),
        Island::m_pIndexForBuildType.size(), Island::m_pIndexArrayByLevel.size(), Island::m_pIndexArrayForPosition.size(),
        Island::m_pScoutMoneyConsume.size(), Island::m_fRepairRateArray.size(), Island::m_iTroopLimitArray.size(),
        CommandCenter::capacityArray.size(), AllianceRules::DonateArray.size(), AllianceRules::exps.size(), Chapter::chapterList.size() };
}

} // namespace

// A misspelt element or attribute vanishes without a word everywhere else.
TEST(ShippedDataTest, IsReadWholeAndEachTimeTheSame)
{
    useGameTexts();
    std::set<std::pair<std::string, std::string>> asked;
    attribute::asked = &asked;
    LogCapture log;
    Global::parseContextOnce(false);
    attribute::asked = nullptr;
    std::vector<std::size_t> first = sizesOfTables();
    Global::parseContextOnce(true);
    EXPECT_EQ(sizesOfTables(), first);
    EXPECT_THAT(first, testing::Each(testing::Gt(0u)));
    std::erase_if(log.lines, [](const std::string& line) { return line.starts_with("path="); });
    EXPECT_THAT(log.lines, testing::IsEmpty());

    std::set<std::string> unread;
    forEachElement([&](const tinyxml2::XMLElement& element) {
        for (auto* attribute = element.FirstAttribute(); attribute; attribute = attribute->Next())
            if (std::string name = attribute->Name();
                name != "sid" && name != "id" && name != "load" && name != "content" && !asked.contains({ element.Name(), name }))
                unread.insert(std::string(element.Name()) + " " + name);
    });
    EXPECT_THAT(unread, testing::IsEmpty());
}

// Each template's copy is of its own kind, or the server's records of it would count as damaged.
TEST(ShippedDataTest, TemplatesAreCopiedAsWhatTheyAre)
{
    useGameTexts();
    Global::parseContextOnce(false);
    int count = 0;
    forEachElement([&](const tinyxml2::XMLElement& element) {
        auto* parent = element.Parent() ? element.Parent()->ToElement() : nullptr;
        SampleFactory* factory
            = parent && std::string_view(parent->Name()).ends_with("actory") ? XmlContext::getSampleFactory(parent->Name()) : nullptr;
        int sid = element.IntAttribute("sid");
        if (!factory || sid == 0 || std::string_view(element.Name()).starts_with("great"))
            return;
        Sample* sample = factory->getSample(sid);
        ASSERT_TRUE(sample) << element.Name() << " " << sid;
        Ref<Sample> copy = factory->createSample(sid);
        EXPECT_EQ(classNameOf(*copy), classNameOf(*sample)) << element.Name() << " " << sid;
        ++count;
    });
    EXPECT_GT(count, 500);
}
