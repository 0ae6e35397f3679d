#!/usr/bin/env python3
"""Writes the source that holds the layouts: build_layouts.py OUTPUT.cpp LAYOUT.xml..."""

import pathlib
import sys

FOLDER = pathlib.Path(__file__).resolve().parent.parent / 'assets/layouts'


def main(output, *paths):
    layouts = {}
    for file in (pathlib.Path(path).resolve() for path in paths):
        if layouts.setdefault(file.stem, file) != file:
            sys.exit(f'{file}: there is another layout of that name, {layouts[file.stem]}')

    # To count the letters of so many texts is more than clang does in a constant: "sv" brings their number.
    pathlib.Path(output).write_text('\n'.join([
        '#include "ui/layouts.h"', '',
        'std::span<const ui::Layouts::BuiltIn> ui::Layouts::builtIn() {',
        '  using namespace std::literals;',
        '  static constexpr BuiltIn ALL[] = {',
        *(f'{{"{name}"sv, "{file.relative_to(FOLDER)}"sv, R"layout({file.read_text(encoding="utf-8")})layout"sv}},'
          for name, file in layouts.items()),
        '  };', '  return ALL;', '}', '']), encoding='utf-8')


main(*sys.argv[1:])
