#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace platform {

// Stands for every byte that is no part of a well-formed character.
inline constexpr char32_t REPLACEMENT = 0xFFFD;

// The character that begins at `at`, which moves on to the next one. `at` must be inside the text.
char32_t nextCharacter(std::string_view utf8, std::size_t& at);

std::u32string fromUtf8(std::string_view utf8);
void appendUtf8(std::string& text, char32_t character);
std::string toUtf8(std::u32string_view text);
std::size_t utf16Length(std::u32string_view text);  // as servers count
// The longest prefix of at most `units` UTF-16 units that doesn't split a character.
std::string_view utf16Prefix(std::string_view utf8, std::size_t units);

// Between character sets that the system knows by their names. What is damaged, or doesn't exist in
// the other one, is left out; an unknown set leaves the text as it is.
std::string recode(std::string_view text, const std::string& from, const std::string& to);

}  // namespace platform
