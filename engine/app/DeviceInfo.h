#pragma once

#include <string>

class Window;

// A line for the log that describes the device. Anything that can't be found out is "unknown".
std::string DeviceInfo(Window& window);
