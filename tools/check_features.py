#!/usr/bin/env python3
"""Refuses an include that reaches into another feature: check_features.py FOLDER_OF_THE_FEATURES

A feature shows its commands.h and its folder shared/. Those headers may not include the rest of
their own feature either, since they would pass it on.
"""

import pathlib
import re
import sys


def is_shown(path):
    return path.parts[1:] == ('commands.h',) or path.parts[1:2] == ('shared',)


def faults(folder):
    for file in sorted([*folder.rglob('*.h'), *folder.rglob('*.cpp')]):
        own = file.relative_to(folder)
        passes_on = file.suffix == '.h' and is_shown(own)
        for number, line in enumerate(file.read_text(encoding='utf-8').splitlines(), 1):
            include = re.match(r'\s*#\s*include\s*["<](.*?)[">]', line)
            if not include:
                continue
            path = pathlib.PurePosixPath(include[1])
            if '..' in path.parts:
                yield f'{file}:{number}: name {path} from its layer on, without ".."'
            elif path.parts[0] == 'features':
                other = path.relative_to('features')
                if not is_shown(other) and (passes_on or other.parts[0] != own.parts[0]):
                    yield f'{file}:{number}: {path} is private: a feature shows only commands.h and shared/'


sys.exit('\n'.join(faults(pathlib.Path(sys.argv[1]))) or None)
