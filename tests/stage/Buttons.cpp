/*
 * Searches the running scene for buttons that a test can tap, and tells where they are and what
 * they are called. The searches for buttons and captions walk the node tree depth first, looking
 * at a parent before its children.
 */
#include "stage/Buttons.h"

#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"

#include <cstdlib>
#include <cxxabi.h>
#include <memory>
#include <typeinfo>

using namespace engine;

namespace {

void collectButtons(Node& node, const Rect& screen, std::vector<Weak<MenuItem>>& buttons)
{
    // An invisible node hides its whole branch, so its children aren't looked at either.
    if (!node.isVisible())
        return;
    // The centre decides: a button that is partly off the screen counts only if its centre is
    // inside.
    if (auto* item = as<MenuItem>(&node); item && item->isEnabled() && item->getHandler() && screen.contains(centreOf(*item)))
        buttons.emplace_back(item);
    for (const auto& child : node.getChildren())
        collectButtons(*child, screen, buttons);
}

} // namespace

std::vector<Weak<MenuItem>> buttonsOnScreen()
{
    std::vector<Weak<MenuItem>> found;
    Director& director = Director::instance();
    if (Scene* running = director.getRunningScene())
        collectButtons(*running, { {}, director.getDesignSize() }, found);
    return found;
}

Point centreOf(const MenuItem& item)
{
    const Size& size = item.getContentSize();
    return item.toWorld({ size.width / 2, size.height / 2 });
}

std::string captionOf(const Node& node)
{
    if (const auto* label = as<const Label>(&node); label && !label->getString().empty())
        return label->getString();
    for (const auto& child : node.getChildren())
        if (std::string caption = captionOf(*child); !caption.empty())
            return caption;
    return {};
}

std::string nameOfClass(const Node& node)
{
    // __cxa_demangle returns memory from malloc, hence std::free, or null on failure; then the raw
    // name is used.
    const std::unique_ptr<char, decltype(&std::free)> whole(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, nullptr), &std::free);
    const std::string name = whole ? whole.get() : typeid(node).name();
    // Cuts the namespaces off: engine::MenuItem becomes MenuItem.
    const std::size_t room = name.rfind("::");
    return room == std::string::npos ? name : name.substr(room + 2);
}
