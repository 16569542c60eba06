/*
 * Holds weak references to labels until paint empties the list; labels that are gone, not running
 * or hidden are dropped unpainted.
 */
#include "engine/text/ChangedTexts.h"

#include "engine/text/Label.h"
#include "engine/text/TextTexture.h"

#include <vector>

namespace engine {

namespace {

std::vector<Weak<Label>>& changed()
{
    static auto* labels = new std::vector<Weak<Label>>; // never deleted, since labels can live until the process ends
    return *labels;
}

} // namespace

void ChangedTexts::add(Label& label) { changed().emplace_back(&label); }

void ChangedTexts::paint()
{
    // The list is emptied before the loop, so a label added meanwhile waits for the next call.
    for (const Weak<Label>& one : std::exchange(changed(), {}))
        if (Ref<Label> label = one.lock(); label && label->isRunning() && label->isVisibleWithAncestors())
            if (auto* text = as<TextTexture>(label->getTexture()))
                text->getSpot();
}

} // namespace engine
