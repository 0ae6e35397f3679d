#pragma once

#include <string>
#include <string_view>

namespace net::HTMLUtil {

// Turns rich text out of a web page into the markup of text fields: one line, styles as attributes
// of "font". The pictures in it may be scaled.
std::string convertUselessTag(std::string_view html, bool dropClasses = true, double scale = 1);

}  // namespace net::HTMLUtil
