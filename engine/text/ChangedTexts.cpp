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

bool isShown(const Node& node) { return node.isVisible() && (!node.getParent() || isShown(*node.getParent())); }

} // namespace

void ChangedTexts::add(Label& label) { changed().emplace_back(&label); }

void ChangedTexts::paint()
{
    for (const Weak<Label>& one : std::exchange(changed(), {}))
        if (Ref<Label> label = one.lock(); label && label->isRunning() && isShown(*label))
            if (auto* text = as<TextTexture>(label->getTexture()))
                text->getSpot();
}

} // namespace engine
