#pragma once

#include "engine/draw/ProgressBar.h"
#include "engine/text/Label.h"

// How far a job is that ends then and lasts so many seconds in all.
void showJobProgress(engine::ProgressBar& bar, engine::Label& timeLeft, int endsAt, int duration);
