"""The experience that fills a level: the first ten together take less than the nineteenth."""

HIGHEST = 200


def rows():
    for level in range(1, HIGHEST + 1):
        experience = 100 * level * (1 + (level / 10) ** 2.5)
        step = 10 ** max(1, len(str(int(experience))) - 3)
        yield level, level, round(experience / step) * step


TABLES = {'Game_upgradeexpconfig': ('dict', rows)}
