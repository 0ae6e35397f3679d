"""The levels of the cultivation hall's eight gates: what each costs, and what it adds to each gate."""

TOP = 200
PILL = 21138
GAINS = ((9, 18), (10, 12), (5, 150), (11, 10), (12, 10), (13, 3), (17, 2), (15, 1))  # attribute, amount


def levels():
    for level in range(1, TOP + 1):
        cost = f'pack,{PILL},{1 + level // 10}|coin,0,{500 * level}'
        yield (level, cost, *(f'{attribute},{amount}' for attribute, amount in GAINS))


TABLES = {'Game_sausantongxml': ('dict', levels)}
