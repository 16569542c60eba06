/*
 * Finds prices that a player paid without having been told. The constructor keeps the visible
 * texts of the running scene and the coins of that moment; findUntold() works out what has gone
 * since and looks for each amount in those earlier texts. So a purse has to be made before the tap
 * that it watches.
 */
#include "stage/Purse.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"
#include "scene/SlidingScreen.h"

#include <cctype>

using namespace engine;

namespace {

void collect(const Node& node, std::string& texts)
{
    // A hidden node hides its children too, so the whole branch is skipped.
    if (!node.isVisible())
        return;
    if (as<const SlidingScreen>(&node) && node.getPosition().y == 0) // the screen has slid in and covers the texts below
        texts.clear();
    if (const auto* label = as<const Label>(&node))
        texts += label->getString() + "\n";
    for (const auto& child : node.getChildren())
        collect(*child, texts);
}

std::string textsOnScreen()
{
    std::string texts;
    if (const Scene* running = Director::instance().getRunningScene())
        collect(*running, texts);
    return texts;
}

// Whether the number stands in the texts by itself, not as a part of a longer one
bool contains(const std::string& texts, const std::string& number)
{
    // For a match at 0, at - 1 wraps round to the largest size_t and fails the bound, which counts
    // as no digit. So 28 is found in "x28", but not in "128".
    auto isDigit = [&](std::size_t place) { return place < texts.size() && std::isdigit(static_cast<unsigned char>(texts[place])); };
    for (std::size_t at = texts.find(number); at != std::string::npos; at = texts.find(number, at + 1))
        if (!isDigit(at - 1) && !isDigit(at + number.size()))
            return true;
    return false;
}

bool tells(const std::string& texts, std::int64_t amount)
{
    return contains(texts, std::to_string(amount)) || contains(texts, str_kit::getLongNumString(amount));
}

std::int64_t coins() { return Global::player ? Global::player->getHonourCoinNum() : 0; }

} // namespace

Purse::Purse(std::int64_t gemsPaid)
    : m_gemsPaid(gemsPaid)
    , m_coins(coins())
    , m_texts(textsOnScreen())
{
}

std::string Purse::findUntold(std::int64_t gemsPaid) const
{
    // Payments raise the gems paid but lower the coins, hence the opposite subtractions: from 500
    // to 450 coins is a price of 50. A gain is negative and isn't checked.
    for (auto [price, name] : { std::pair(gemsPaid - m_gemsPaid, " gems"), { m_coins - coins(), " doubloons" } })
        if (price > 0 && !tells(m_texts, price))
            return "takes " + std::to_string(price) + name + " that nothing has told";
    return {};
}
