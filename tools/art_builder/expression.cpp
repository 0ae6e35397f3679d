/*
 * Replaces the expressions in braces within a text by their values. Expression reads and computes
 * in one go, without building a tree: choice, comparison, sum, product and single call each other
 * from the loosest to the tightest binding, and all move the same position at_ forward. Values are
 * numbers or texts and change into each other as an operator needs. The scope supplies the named
 * values, and its dice advance with each random(), so the order of evaluation affects the result.
 */
#include "art_builder/expression.h"

#include <algorithm>
#include <cctype>
#include <charconv>
#include <cmath>
#include <variant>
#include <vector>

#include "art_builder/ridge.h"

namespace art {
namespace {

using Value = std::variant<double, std::string>;

// Numbers are rounded to three decimals and written without trailing zeros: 2.0 gives "2" and 1 /
// 3 gives "0.333".
std::string toText(const Value& value) {
  if (auto* text = std::get_if<std::string>(&value)) return *text;
  char digits[32];
  double rounded = std::round(std::get<double>(value) * 1000) / 1000;
  // Rounding -0.0001 gives a negative zero, which would be written as "-0" and then count as a yes
  // in choice().
  auto end = std::to_chars(digits, digits + sizeof digits, rounded == 0 ? 0 : rounded).ptr;
  return {digits, end};
}

// Named values are stored as texts, so this is where they become numbers; a text that isn't one
// throws a Fault.
double toNumber(const Value& value) {
  if (auto* figure = std::get_if<double>(&value)) return *figure;
  return number(std::get<std::string>(value));
}

// The text cut into its characters.
std::vector<std::string> letters(std::string_view text) {
  std::vector<std::string> result;
  for (char c : text) {
    // In UTF-8 every byte after a character's first has the form 10xxxxxx, so any other byte
    // starts a new character.
    if ((c & 0xC0) != 0x80) result.emplace_back();
    if (!result.empty()) result.back() += c;
  }
  return result;
}

class Expression {
 public:
  Expression(std::string_view text, Scope& scope) : text_(text), scope_(scope) {}

  Value value() {
    Value result = choice();
    skipBlanks();
    // Catches what the grammar leaves over, such as the second = in a = b = c.
    if (at_ < text_.size()) fault("doesn't go on after");
    return result;
  }

 private:
  [[noreturn]] void fault(std::string_view what) {
    throw Fault("{" + std::string(text_) + "} " + std::string(what) + " \"" +
                std::string(text_.substr(0, at_)) + "\"");
  }
  void skipBlanks() {
    while (at_ < text_.size() && std::isspace(static_cast<unsigned char>(text_[at_]))) ++at_;
  }
  bool take(char c) {
    skipBlanks();
    if (at_ >= text_.size() || text_[at_] != c) return false;
    ++at_;
    return true;
  }

  // a ? b : c, where an empty text and 0 mean no.
  Value choice() {
    Value condition = comparison();
    if (!take('?')) return condition;
    // Both branches are computed whichever is chosen, so an unknown name in the unused one is
    // still a fault, and a random() there still uses up a throw of the dice.
    Value yes = choice();
    if (!take(':')) fault("wants a : after");
    Value no = choice();
    std::string text = toText(condition);
    return text.empty() || text == "0" ? no : yes;
  }
  Value comparison() {
    Value left = sum();
    // Equality compares the texts, hence rounded values: 1 / 3 = 0.333 holds. The two comparisons
    // below use the unrounded numbers.
    if (take('=')) return toText(left) == toText(sum()) ? 1.0 : 0.0;
    if (take('<')) return toNumber(left) < toNumber(sum()) ? 1.0 : 0.0;
    if (take('>')) return toNumber(left) > toNumber(sum()) ? 1.0 : 0.0;
    return left;
  }
  Value sum() {
    Value left = product();
    // The loop groups from the left: 10 - 4 - 3 is 3, not 9.
    while (true) {
      if (take('+')) {
        left = toNumber(left) + toNumber(product());
      } else if (take('-')) {
        left = toNumber(left) - toNumber(product());
      } else {
        return left;
      }
    }
  }
  Value product() {
    Value left = single();
    while (true) {
      if (take('*')) {
        left = toNumber(left) * toNumber(single());
      } else if (take('/')) {
        left = toNumber(left) / toNumber(single());
      } else if (take('%')) {
        // The result takes the sign of the left side: -7 % 3 is -1.
        left = std::fmod(toNumber(left), toNumber(single()));
      } else {
        return left;
      }
    }
  }
  Value single() {
    if (take('-')) return -toNumber(single());
    if (take('(')) {
      Value inner = choice();
      if (!take(')')) fault("wants a ) after");
      return inner;
    }
    if (take('\'')) {
      // There is no escape, so a quoted text can't contain a quote itself.
      std::size_t end = text_.find('\'', at_);
      if (end == std::string_view::npos) fault("wants a ' after");
      std::string quoted(text_.substr(at_, end - at_));
      at_ = end + 1;
      return quoted;
    }
    skipBlanks();
    // Digits, letters, dots and underscores are read as one word, and its first character then
    // decides: a digit or dot makes it a number, otherwise a ( after it makes it a call, and the
    // rest are names.
    std::size_t start = at_;
    while (at_ < text_.size() && (std::isalnum(static_cast<unsigned char>(text_[at_])) ||
                                  text_[at_] == '.' || text_[at_] == '_')) {
      ++at_;
    }
    std::string_view word = text_.substr(start, at_ - start);
    if (word.empty()) fault("wants a value after");
    if (std::isdigit(static_cast<unsigned char>(word[0])) || word[0] == '.') return number(word);
    if (take('(')) return call(word);
    auto found = scope_.values.find(word);
    if (found == scope_.values.end()) throw Fault("there is no value " + std::string(word));
    return found->second;
  }

  Value call(std::string_view name) {
    std::vector<Value> given;
    if (!take(')')) {
      do given.push_back(choice());
      while (take(','));
      if (!take(')')) fault("wants a ) after");
    }
    // Arguments become numbers only when a function asks for them, so letters and letter can take
    // any text.
    auto at = [&](std::size_t index) { return toNumber(given.at(index)); };
    const std::size_t count = given.size();
    if (name == "min" && count == 2) return std::min(at(0), at(1));
    if (name == "max" && count == 2) return std::max(at(0), at(1));
    if (name == "round" && count == 1) return std::round(at(0));
    // Angles are in degrees.
    if (name == "sin" && count == 1) return std::sin(at(0) * std::acos(-1) / 180);
    if (name == "cos" && count == 1) return std::cos(at(0) * std::acos(-1) / 180);
    // 7 becomes "07", while 12 stays "12".
    if (name == "padded" && count == 1) return (at(0) < 10 ? "0" : "") + toText(given[0]);
    if (name == "letters" && count == 1) {
      return static_cast<double>(letters(toText(given[0])).size());
    }
    if (name == "letter" && count == 2) {
      const auto all = letters(toText(given[0]));
      // Letters count from 0, and a fraction is cut off: letter('abc', 1.9) is "b".
      if (at(1) < 0 || at(1) >= double(all.size()))
        throw Fault("there is no letter " + toText(given[1]) + " in \"" + toText(given[0]) + "\"");
      return all[std::size_t(at(1))];
    }
    if (name == "random" && count == 2) {
      // The generator yields 1 to 2147483646, so the share runs from 0 to just under 1.
      double share = static_cast<double>(scope_.dice() - 1) / 2147483646.0;
      return at(0) + (at(1) - at(0)) * share;
    }
    if (name == "ridge" && count == 4) {
      return ridge(at(0), at(1), at(2), static_cast<unsigned>(at(3)));
    }
    throw Fault("there is no function " + std::string(name) + " of " + std::to_string(count) +
                " values");
  }

  std::string_view text_;
  Scope& scope_;
  std::size_t at_ = 0;
};

}  // namespace

double number(std::string_view text) {
  double value = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  // The whole text has to be used up, so "12px" is refused, and so are blanks around a number.
  if (error != std::errc() || end != text.data() + text.size() || text.empty()) {
    throw Fault("\"" + std::string(text) + "\" is no number");
  }
  return value;
}

std::string fill(std::string_view text, Scope& scope) {
  std::string result;
  while (true) {
    std::size_t open = text.find('{');
    result += text.substr(0, open);
    if (open == std::string_view::npos) return result;
    // The first } ends the expression, even inside quotes.
    std::size_t close = text.find('}', open);
    if (close == std::string_view::npos) throw Fault("a { without its }");
    result += toText(Expression(text.substr(open + 1, close - open - 1), scope).value());
    // Goes on behind the }, so braces within an inserted value are not filled again. With w as
    // 100, "{w / 2 - 4}px" gives "46px".
    text.remove_prefix(close + 1);
  }
}

}  // namespace art
