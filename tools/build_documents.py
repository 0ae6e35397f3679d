#!/usr/bin/env python3
"""Writes the source that holds the client's documents: build_documents.py OUTPUT.cpp

They are the files of assets/documents and the tables that its recipes make. The tables are also
written to the folder `tables` beside OUTPUT, to be looked at.
"""

import importlib
import pathlib
import re
import sys
from xml.sax.saxutils import escape, quoteattr

FOLDER = pathlib.Path(__file__).resolve().parent.parent / 'assets/documents'


def element(tag, content):
    if isinstance(content, dict):
        return f'<{tag} ' + ' '.join(f'{k}={quoteattr(str(v))}' for k, v in content.items() if v) + '/>'
    if isinstance(content, list):
        return f'<{tag}>' + ''.join(element(*child) for child in content) + f'</{tag}>'
    return f'<{tag}>{escape(str(content))}</{tag}>'


def lines(path, rows):
    """The rows as elements at `path`. One with names becomes attributes, without those that are 0 or
    empty, since the client reads them so; a list of pairs becomes children, each with its text or its
    attributes; and under `dict` a row becomes a key and its strings."""
    *outer, tag = path.split('/')
    yield from (f'<{name}>' for name in ['main', *outer])
    if tag == 'dict':
        yield '<dict>'
        for key, *strings in rows:
            yield f'<key>{key}</key><dict>' + ''.join(
                f'<string>{escape(str(s))}</string>' for s in strings) + '</dict>'
        yield '</dict>'
    else:
        for row in rows:
            yield element(tag, row)
    yield from (f'</{name}>' for name in [*reversed(outer), 'main'])


def recipes():
    sys.dont_write_bytecode = True
    sys.path.insert(0, str(FOLDER / 'recipes'))
    return [importlib.import_module(file.stem) for file in sorted((FOLDER / 'recipes').glob('*.py'))]


def tables():
    for recipe in recipes():
        for name, (path, rows) in recipe.TABLES.items():
            yield name, '\n'.join([*lines(path, rows()), ''])


def with_made_texts(document):
    """Adds the texts that recipes make from their rows: `TEXTS` gives pairs of an id and a text."""
    made = (element('item', {'id': id, 'text': text}) + '\n'
            for recipe in recipes() if hasattr(recipe, 'TEXTS') for id, text in recipe.TEXTS())
    return document.replace('</lang>', ''.join(made) + '</lang>')


def check_texts(file):
    """Ends the build unless each id is there once, and in its place."""
    def place(id):
        return [int(part) if at % 2 else part for at, part in enumerate(re.split(r'(\d+)', id))]

    ids = re.findall(r'<item id="([^"]*)"', file.read_text(encoding='utf-8'))
    for before, id in zip(ids, ids[1:]):
        if id == before:
            sys.exit(f'{file}: the text {id} is given twice')
        if place(id) < place(before):
            sys.exit(f'{file}: the text {id} belongs before {before}')


def main(output):
    check_texts(FOLDER / 'Game_langxml.xml')
    documents = {file.stem: file.read_text(encoding='utf-8') for file in sorted(FOLDER.glob('*.xml'))}
    documents['Game_langxml'] = with_made_texts(documents['Game_langxml'])
    shown = output.parent / 'tables'
    shown.mkdir(exist_ok=True)
    for name, text in tables():
        if name in documents:
            sys.exit(f'{FOLDER}: there are two documents {name}')
        documents[name] = text
        (shown / f'{name}.xml').write_text(text, encoding='utf-8')

    output.write_text('\n'.join([
        '#include "core/documents.h"', '', 'namespace core {',
        'std::optional<std::string_view> builtInDocument(std::string_view name) {',
        *(f'  if (name == "{name}") return R"document({text})document";' for name, text in documents.items()),
        '  return std::nullopt;', '}', '}  // namespace core', '']))


main(pathlib.Path(sys.argv[1]))
