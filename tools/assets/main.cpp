/*
 * Runs the builder on the two given paths and exits with 0 without faults, 1 after faults or an
 * exception, 2 on wrong usage.
 */
#include "tools/assets/Builder.h"

#include <cstdio>

int main(int argc, char** argv)
{
    if (argc != 3) {
        std::fprintf(stderr, "usage: %s SOURCE OUTPUT\n", argv[0]);
        return 2;
    }
    try {
        assets::Builder::Result result = assets::Builder(argv[1], argv[2]).run();
        for (const std::string& fault : result.faults)
            std::fprintf(stderr, "%s\n", fault.c_str());
        // Reached despite faults, so one run can report both.
        if (result.made > 0)
            std::printf("%d assets made\n", result.made);
        return result.faults.empty() ? 0 : 1;
    } catch (const std::exception& fault) {
        std::fprintf(stderr, "%s\n", fault.what());
        return 1;
    }
}
