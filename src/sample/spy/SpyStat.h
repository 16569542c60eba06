#pragma once

// The values with which a spy fights, in the order in which skills list what they add.
enum class SpyStat { Hp, Attack, Speed };
