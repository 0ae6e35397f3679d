/*
 * Supplies what the login's panels have in common: their layout, their creation by name, requests
 * to the server and values kept on the device. Panel sources register themselves through `Panels`
 * objects, and `Loginframe::showwin` later makes them with `Panels::make`. Answers usually go
 * through `objectOf` first, and `refusalOf` then turns a missing or negative one into words for
 * the player.
 */
#include "features/login/panel.h"

#include "core/client_data.h"
#include "core/entry_events.h"
#include "core/game.h"
#include "core/language.h"
#include "core/public_data.h"
#include "features/login/loginframe.h"
#include "model/jdata.h"
#include "net/http_request.h"
#include "ui/blocks/single_line.h"
#include "ui/game_area.h"

namespace login {
namespace {

std::map<std::string, Panels::Make, std::less<>>& rows() {
  // Created on first use, because the rows are added by static objects in other sources, whose
  // order of construction isn't fixed.
  static std::map<std::string, Panels::Make, std::less<>> all;
  return all;
}

}  // namespace

Message exitQuestion(std::function<void()> stay) {
  return {core::Language::getstr("title_tuichu"), [] { core::send(core::EXIT_APPLICATION); },
          std::move(stay)};
}

Panel::Panel() : GameWindow(core::PublicData::getInstance().game_load_ui) {}

void Panel::onBuilt() {
  Loginframe::spread(*ui("cover"));
  ui::BrelPanel& root = *ui<ui::BrelPanel>("rootWin");
  root.moveTo((ui::gameArea().width - root.area().width) / 2,
              (ui::gameArea().height - root.area().height) / 2);
  if (auto* dusk = has("bg1") ? dynamic_cast<display::Image*>(ui("bg1").widget) : nullptr) {
    Loginframe::spreadPicture(*dusk);
    // `spreadPicture` places the picture in the frame's coordinates, but it has to be placed
    // relative to `root`. With `root` at 40, a picture meant for -660 is put at -700, so `root`
    // must be moved first.
    dusk->moveTo(dusk->x() - root.x(), dusk->y() - root.y());
  }
  // Comes last, so a derived panel finds the shared layout finished.
  onInitUIComplete();
}

Panel::Listener Panel::ask(const std::string& address, const net::Form& form, Answer answer) {
  return keep(
      net::HTTPRequest::getInstance().fetchPage(address, net::formBody(form), std::move(answer)));
}

Panels::Panels(std::string name, Make make) {
  // `emplace` keeps the existing row if a name is registered twice.
  rows().emplace(std::move(name), make);
}

std::unique_ptr<Panel> Panels::make(std::string_view name) {
  const auto row = rows().find(name);
  return row == rows().end() ? nullptr : row->second();
}

const std::string& currentAtlas() {
  const core::PublicData& shared = core::PublicData::getInstance();
  return model::JData::getInstance().is_start_game_loading ? shared.game_load_ui : shared.game_ui;
}

ui::Paragraph serverText(std::string markup) {
  return ui::written(std::move(markup), 38, ui::INK);
}

std::optional<net::Reply> objectOf(const std::optional<std::string>& text) {
  auto json = text ? net::parseReply(*text) : std::nullopt;
  // An answer such as "null" or a list gives none here; a caller that accepts one must look at the
  // raw text.
  if (!json || !json->is_object()) return std::nullopt;
  return net::Reply(*std::move(json));
}

std::string refusalOf(const std::optional<net::Reply>& reply) {
  const std::string said = reply ? reply->text("msg") : "";
  return said.empty() ? core::Language::getstr("text_neterror") : said;
}

void remember(const std::string& name, platform::Json value) {
  core::ClientData::getInstance().setObject(name, {{"value", std::move(value)}}, 0, false);
}

std::int32_t remembered(const std::string& name) {
  return core::Fields(core::ClientData::getInstance().getObject(name, false)).integer("value");
}

}  // namespace login
