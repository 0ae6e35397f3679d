#pragma once

#include <any>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "core/fields.h"
#include "net/form.h"
#include "net/reply.h"
#include "ui/blocks/rules_text.h"
#include "ui/game_window.h"

namespace login {

// What the login's alert is given.
struct Message {
  std::string msg;
  std::function<void()> handlerFun{};
  std::function<void()> cancelhandlerFun{};  // adds a cancel button; the close button calls it too
  std::function<void()> afterwards{};        // called last, whichever button closed the alert

  static Message read(const core::Fields& event) { return {event.text("msg")}; }
};
Message exitQuestion(std::function<void()> stay);

// A screen of the login frame. The frame keeps it: hiding it only makes it invisible.
class Panel : public ui::GameWindow {
 public:
  virtual void open(const std::any& data) = 0;  // called at every `showwin` of its name
  void hide() override { setVisible(false); }

 protected:
  Panel();  // takes the login's own art
  using GameWindow::GameWindow;

  // Asks the login server. `text` is none where no answer came.
  using Answer = std::function<void(const std::optional<std::string>& text)>;
  Listener ask(const std::string& address, const net::Form& form, Answer answer);

 private:
  void onBuilt() final;
};

// Registers a panel by name, in its source: const Panels row{"server", Panels::of<Servers>};
struct Panels {
  using Make = std::unique_ptr<Panel> (*)();
  Panels(std::string name, Make make);

  template <class P>
  static std::unique_ptr<Panel> of() {
    return std::make_unique<P>();
  }
  static std::unique_ptr<Panel> make(std::string_view name);  // none for a name without a row
};

const std::string& currentAtlas();  // the login's atlas, until the game's are loaded

// How the login writes a text from the server.
ui::Paragraph serverText(std::string markup);

// Parses the login server's answer. None if there was no answer, or it is no JSON object.
std::optional<net::Reply> objectOf(const std::optional<std::string>& text);
// What a refusal says; "network error" where it says nothing, or there is no reply.
std::string refusalOf(const std::optional<net::Reply>& reply);

// What the device remembers as {"value": ...}.
void remember(const std::string& name, platform::Json value);
std::int32_t remembered(const std::string& name);

}  // namespace login
