#pragma once

#include <string>

namespace engine::host {

// Starts a Java virtual machine in this process, once, with the classes of the jar. A relative path counts from the
// folder of the program's library. Java finds this library by its name, and the folder for Java's own files in the
// property "host.data". Returns false, and writes a line to the log, if the machine can't start.
bool startJava(const std::string& jar);

} // namespace engine::host
