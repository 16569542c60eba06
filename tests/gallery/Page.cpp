/*
 * Keeps the list of all pages, which fills itself as Page objects are constructed and stays sorted
 * by name.
 */
#include "gallery/Page.h"

#include <algorithm>

namespace {
std::vector<const Page*>& pages()
{
    // Created on first use, so it exists for pages in other files, whatever order their static
    // objects are initialised in.
    static std::vector<const Page*> pages;
    return pages;
}
} // namespace

Page::Page(std::string name, std::function<void(engine::Layer&)> fill)
    : name(std::move(name))
    , fill(std::move(fill))
{
    // Finds the first page with a greater name, so pages with equal names stay in the order they
    // were registered. Only the address is stored, so a page must not move or die while the list
    // is used.
    auto place = std::find_if(pages().begin(), pages().end(), [this](const Page* other) { return other->name > this->name; });
    pages().insert(place, this);
}

const std::vector<const Page*>& Page::all() { return pages(); }
