"""What each place in the arena's ladders earns."""

FIELDS = ('money', 'coin', 'coin1', 'coin2', 'rongyu', 'shengwang2')
LAST_WITH_A_ROW_OF_ITS_OWN = 20

# The first and the last place; gold; silver of the personal, the team and the same-nation ladder;
# honour; prestige.
BRACKETS = [
    (1, 1, 300, 200000, 1000000, 120000, 100, 50),
    (2, 2, 260, 170000, 700000, 100000, 80, 40),
    (3, 3, 200, 150000, 450000, 80000, 70, 35),
    (4, 10, 160, 130000, 390000, 50000, 60, 30),
    (11, 20, 90, 100000, 300000, 30000, 50, 25),
    (21, 50, 70, 80000, 240000, 20000, 40, 20),
    (51, 100, 60, 50000, 150000, 15000, 30, 15),
    (101, 200, 50, 30000, 90000, 9000, 30, 10),
    (201, 500, 20, 20000, 60000, 6000, 20, 5),
    (501, 1000, 10, 10000, 30000, 3000, 10, 5),
    (1001, 1000000, 20, 5000, 15000, 1000, 5, 3),
]


def rows():
    for first, last, *amounts in BRACKETS:
        single = last <= LAST_WITH_A_ROW_OF_ITS_OWN
        for start, end in [(n, n) for n in range(first, last + 1)] if single else [(first, last)]:
            yield {'start': start, 'end': end, **dict(zip(FIELDS, amounts))}


TABLES = {'Game_leaderpvpxml': ('datas/data', rows)}
