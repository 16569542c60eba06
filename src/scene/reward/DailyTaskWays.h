#pragma once

// Opens the screen where a daily task is done. The static data gives each task such a flag.
void gotoTaskScene(int flag);
