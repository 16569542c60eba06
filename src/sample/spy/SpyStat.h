#pragma once

// What a spy fights with, in the order in which skills list what they add.
enum class SpyStat { Hp, Attack, Speed };
