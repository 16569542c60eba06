#include "stage/Purse.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "game/core/Global.h"
#include "kit/str_kit.h"
#include "sample/role/Player.h"

#include <cctype>
#include <cstdlib>

using namespace engine;

namespace {

void collect(const Node& node, std::string& texts)
{
    if (!node.isVisible())
        return;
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

// As a number of its own, not as a part of another one
bool contains(const std::string& texts, const std::string& number)
{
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

std::int64_t gems() { return Global::player ? Global::player->getGemNum() : 0; }
std::int64_t coins() { return Global::player ? Global::player->getHonourCoinNum() : 0; }

} // namespace

Purse::Purse()
    : m_gems(gems())
    , m_coins(coins())
    , m_texts(textsOnScreen())
{
}

std::string Purse::findUntold() const
{
    const std::string now = textsOnScreen();
    // A price can bring some back: "x15" among the rewards.
    auto isTold = [&](std::int64_t change) {
        if (change == 0 || (change < 0 && tells(m_texts, -change)) || (change > 0 && (tells(m_texts, change) || tells(now, change))))
            return true;
        for (std::size_t at = now.find('x'); at != std::string::npos; at = now.find('x', at + 1))
            if (const std::int64_t price = std::atoll(now.c_str() + at + 1) - change; price > 0 && tells(m_texts, price))
                return true;
        return false;
    };
    for (auto [change, name] : { std::pair(gems() - m_gems, " gems"), { coins() - m_coins, " honour coins" } })
        if (!isTold(change))
            return (change < 0 ? "takes " : "brings ") + std::to_string(std::abs(change)) + name + " that nothing tells of";
    return {};
}
