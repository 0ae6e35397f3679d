/*
 * Carries out the orders that are given to a running server as lines of text. Server::tell splits
 * off the first word and looks it up in the server's own table, then among the orders that
 * features have registered. Many of the table's orders just note in `mischief_` what shall befall
 * a later reply, while others change the world, the clock or the push connections at once.
 * Server::orders lists both sources, for the help text and for the fault that tell throws.
 */
#include "practice_server/orders.h"

#include <map>
#include <sstream>
#include <stdexcept>

#include "practice_server/rules/attributes.h"
#include "practice_server/server.h"

namespace practice {
namespace {

// Throws a std::logic_error of the kind that tell catches, so a malformed object is answered with
// the list of orders.
Json members(const std::string& text) {
  auto json = platform::parseJson(text);
  if (!json || !json->is_object()) throw std::invalid_argument("no object");
  return *std::move(json);
}

// The map is made at the first call, so a FeatureOrder that is constructed during static
// initialisation finds it ready, whatever the order of the source files.
std::map<std::string, const FeatureOrder*>& featureOrders() {
  static std::map<std::string, const FeatureOrder*> all;
  return all;
}

}  // namespace

// The map holds the address, so the object must stay in place as long as orders are taken. If a
// word is registered twice, the first one keeps it.
FeatureOrder::FeatureOrder(const char* word, const char* meaning, CarryOut carryOut)
    : word(word), meaning(meaning), carryOut(carryOut) {
  featureOrders().emplace(word, this);
}

// `rest` is the line without its first word, and empty if nothing follows.
struct Server::Order {
  const char* word;
  const char* meaning;
  void (*carryOut)(Server&, const std::string& rest);
};

const std::vector<Server::Order>& Server::table() {
  static const std::vector<Order> ORDERS{
      {"error", "NUMBER  the next command is answered with this error number",
       [](Server& server, const std::string& rest) { server.mischief_.error = rest; }},
      {"answer", "TEXT   the next command is answered with this text, which may be empty",
       [](Server& server, const std::string& rest) { server.mischief_.text = rest; }},
      {"status", "NUMBER the next command is answered with this status of HTTP",
       [](Server& server, const std::string& rest) {
         // std::stoi throws a std::logic_error for text without a number or for one out of range,
         // and tell catches both.
         server.mischief_.reply.status = std::stoi(rest);
       }},
      {"without", "NAME  the next reply lacks this member, such as netac",
       [](Server& server, const std::string& rest) { server.mischief_.without = rest; }},
      {"with", "JSON     the next reply has these members too, such as {\"isemail\": 1}",
       [](Server& server, const std::string& rest) { server.mischief_.with = members(rest); }},
      {"delay", "MS      the next reply comes so much later",
       [](Server& server, const std::string& rest) {
         server.mischief_.reply.delay = std::chrono::milliseconds(std::stoi(rest));
       }},
      {"break", "BYTES   the connection ends after so many bytes of the next reply",
       [](Server& server, const std::string& rest) {
         server.mischief_.reply.breakAfter = std::stoul(rest);
       }},
      {"at", "KIND       where the next fault strikes: notice, page, servers, join, check or login",
       [](Server& server, const std::string& rest) { server.mischief_.at = rest; }},
      {"notice", "JSON   the announcement takes these members, such as {\"status\": 2}",
       [](Server& server, const std::string& rest) {
         // Members that aren't named keep their values: {"status": 2} leaves the rest of the
         // notice alone.
         server.world_.login["notice"].update(members(rest));
       }},
      {"veteran",
       "JSON  his game data takes these members, such as {\"level\": 63, \"daysign\": 1}",
       [](Server& server, const std::string& rest) {
         Player& veteran = server.world_.player("veteran");
         // Parsed before the role is touched, so a malformed text leaves the veteran as he was.
         // pinAttributes gets the stated members by themselves, because the updated role no longer
         // shows which ones were given.
         const Json stated = members(rest);
         veteran.role.update(stated);
         pinAttributes(veteran, stated);
         storeAttributes(veteran);
       }},
      {"later", "SECONDS  the server's clock moves on",
       [](Server& server, const std::string& rest) { server.ahead_ += std::stoi(rest); }},
      {"seed", "NUMBER   the dice begin anew: the same number gives the same fights and spoils",
       [](Server& server, const std::string& rest) {
         server.world_.chance = Chance(std::stoul(rest));
       }},
      {"again", "        the next idle fight is the last one again, by the code 77",
       [](Server& server, const std::string&) { server.world_.repeatsAFight = true; }},
      {"push", "LINE     everybody on the push socket hears this line, such as 5|text",
       [](Server& server, const std::string& rest) { server.messages_.push(rest); }},
      {"drop", "         every push connection ends",
       [](Server& server, const std::string&) { server.messages_.drop(); }},
  };
  return ORDERS;
}

std::string Server::orders() {
  std::string text;
  for (const Order& order : table()) text += std::string(order.word) + ' ' + order.meaning + '\n';
  for (const auto& [word, order] : featureOrders()) text += word + ' ' + order->meaning + '\n';
  return text;
}

// "later 3600" gives the word "later" and the rest "3600"; "drop" leaves the rest empty. The order
// runs while `guard_` is held.
void Server::tell(const std::string& line) {
  std::istringstream words(line);
  std::string word, rest;
  std::getline(words >> word >> std::ws, rest);
  const std::lock_guard lock(guard_);
  try {
    // The server's own orders come first, so a feature's order with the same word is never
    // reached.
    for (const Order& order : table())
      if (word == order.word) return order.carryOut(*this, rest);
    if (featureOrders().contains(word))
      return featureOrders().at(word)->carryOut(world_, rest, now());
  } catch (const std::logic_error&) {  // a word where a number belongs
  }
  // Reached by an unknown word and by an order whose text was unfit; an order that succeeds has
  // returned before.
  throw std::invalid_argument("no order is \"" + line + "\", but these are:\n" + orders());
}

}  // namespace practice
