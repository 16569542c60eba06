#pragma once

// To where a daily task is done; the data tells its flag.
void gotoTaskScene(int flag);
