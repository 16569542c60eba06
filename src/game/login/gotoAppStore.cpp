#include "game/login/gotoAppStore.h"

#include "extHelper/exthelper.h"

void gotoAppStore(const std::string& url) { exthelper::OpenURL(url); }
