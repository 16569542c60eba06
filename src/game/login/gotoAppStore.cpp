#include "game/login/gotoAppStore.h"

#include "engine/base/Log.h"

void gotoAppStore(const std::string&) { engine::pending("exthelper::OpenURL"); }
