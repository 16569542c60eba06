#pragma once

#include "engine/widget/MenuItem.h"

#include <initializer_list>
#include <string_view>
#include <utility>

namespace engine {

// The owner of a layout document: it has the functions that the document's buttons call. Upper and lower case count as
// equal in their names. A button with an unknown name does nothing, since several screens can share a document.
//
//   MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override
//   {
//       return handlerNamed(name, { { "close", { this, &Shop::close } }, { "buy", { this, &Shop::buy } } });
//   }
class SelectorResolver {
public:
    using Handlers = std::initializer_list<std::pair<std::string_view, MenuItem::Handler>>;

    virtual ~SelectorResolver() = default;
    virtual MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) = 0;

protected:
    static MenuItem::Handler handlerNamed(std::string_view name, Handlers handlers);
};

} // namespace engine
