/*
 * Lists the chat window as "qvchatwin", to be filled with its opening data.
 */
#include "frame/window_table.h"
#include "ui/chat_window.h"

namespace {

using namespace frame::steps;
const frame::Windows chatRowRows{[](frame::WindowTable& table) {
  table.reuse<ui::QVChatWindow>("qvchatwin").once(add).then(name, setData);
}};

}  // namespace
