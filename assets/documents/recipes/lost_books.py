"""The lost books: copies of a book, remnant scrolls, a pill and silver make the next higher one."""

import tactics

REMNANT_SCROLL, PILL = 21104, 20011

# By the kind of tactic: the lost book that its books yield.
YIELDS = {11: 21130, 12: 21131, 13: 21132}


def row(book, copies, product):
    """The book, its copies, the product, the material, the pill and the silver."""
    rank = product - 21129
    return book, copies, f'{product},1', f'{REMNANT_SCROLL},{10 * rank}', f'{PILL},{rank}', 20000 * rank


def rows():
    yield from (row(book, 2, YIELDS[kind]) for book, *_, kind in tactics.books())
    yield from (row(book, 5, book + 1) for book in (21130, 21131))


TABLES = {'Game_yjbsxml': ('dict', rows)}
