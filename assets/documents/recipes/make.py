#!/usr/bin/env python3
"""Writes the tables whose rows follow a rule into the folder above: run it after a change here."""

import pathlib
import sys
from xml.sax.saxutils import escape, quoteattr

sys.dont_write_bytecode = True
import generals
import items
import levels
import tactics
import tasks
import wings

FOLDER = pathlib.Path(__file__).resolve().parent.parent
NOTE = '<!-- Written by recipes/make.py: change the recipe, not this. -->'


def attributes(tag, rows):
    """One element a row. What is 0 or empty is left out, since the client reads it so."""
    for row in rows:
        yield f'<{tag} ' + ' '.join(f'{k}={quoteattr(str(v))}' for k, v in row.items() if v) + '/>'


def property_list(rows):
    """A key and its strings a row; the client reads the strings by their place."""
    yield '<dict>'
    for key, *strings in rows:
        yield f'<key>{key}</key><dict>' + ''.join(
            f'<string>{escape(str(s))}</string>' for s in strings) + '</dict>'
    yield '</dict>'


def write(name, *lines):
    (FOLDER / f'{name}.xml').write_text('\n'.join([NOTE, '<main>', *lines, '</main>', '']))


write('Game_itemdataxml', '<items>', *attributes('item', items.rows()), '</items>')
write('Game_upgradeexpconfig', *property_list(levels.rows()))
write('Game_warskillxml', *property_list(tactics.rows()))
write('Game_skillscompconfigxml', *property_list(tactics.pairings()))
write('Game_wj_personxml', '<values>', *attributes('value', generals.rows()), '</values>')
write('Game_wj_skill', '<values>', *attributes('value', generals.skills()), '</values>')
write('Game_wingsxml', *property_list(wings.rows()))
write('Game_wings_stagexml', *property_list(wings.stages()))
write('Game_wings_levelxml', *property_list(wings.levels()))
write('Game_taskxml', *property_list(tasks.rows()))
