"""The hero's three wings: what they begin with, their ten stages, and their levels."""

# Command, force, intelligence and politics before the wing is raised.
BEGINNINGS = {1: (60, 60, 120, 80), 2: (80, 140, 50, 50), 3: (100, 80, 80, 60)}
HIGHEST = 100
STAGES = 10
# What the stages from the second on teach; texts and icon go by this number.
SKILL = 37000


def four(*values):
    return ','.join(f'{attribute},{value}' for attribute, value in enumerate(values, 1))


def rows():
    for wing, values in BEGINNINGS.items():
        yield wing, 'money,0,50000', 1000 * wing + 1, 1, four(*values)


def stages():
    for wing in BEGINNINGS:
        for stage in range(1, STAGES + 1):
            number = 1000 * wing + stage
            taught = f'{stage},{SKILL + stage}' if stage > 1 else '0,0'
            yield (number, stage, 10 * stage, 100 * stage, f'pack,21134,{2 * stage}', '5,15',
                   number + 1 if stage < STAGES else 0, four(*[20 * stage] * 4), '0,0', taught)


def levels():
    for level in range(1, HIGHEST + 1):
        yield (level, f'pack,21133,{1 + level // 10}', '8,12', 20 + 10 * level, 10 + level // 5,
               four(*[3 + level // 4] * 4))


TABLES = {'Game_wingsxml': ('dict', rows), 'Game_wings_stagexml': ('dict', stages),
          'Game_wings_levelxml': ('dict', levels)}
