#include "stage/Screens.h"

#include "classLoad/ClassLoader.h"
#include "classLoad/ClassNames.h"
#include "game/core/Openable.h"

#include <set>

using namespace engine;

namespace {

// Factories aren't screens. None may be made here, since the game uses the factory that was made last.
bool isFactory(std::string_view name)
{
    static const std::set<std::string_view> others { "BigShipWar", "SpySkill", "allianceWar", "allianceWarNew" };
    return name.ends_with("Factory") || others.contains(name);
}

} // namespace

const std::vector<std::string>& screensByName()
{
    static const std::set<std::string_view> ofBeginning { "AccountLoginScene", "BindRoleBorder", "CreateRoleScene", "GuideIntro",
        "RealLoginScene", "ServerList", "ServerListNode" };
    static const std::vector<std::string> all = [] {
        std::vector<std::string> found;
        for (std::string_view name : classNames())
            if (!ofBeginning.contains(name) && !isFactory(name) && as<Openable>(ClassLoader::findClass(name)->newInstance()))
                found.emplace_back(name);
        return found;
    }();
    return all;
}
