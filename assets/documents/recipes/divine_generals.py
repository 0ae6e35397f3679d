"""The divine generals whom a guild challenges, four of each type, at five difficulties.

The monsters of one type and difficulty have consecutive ids: the four generals, and then their guards.
A challenge is three waves of three, and the general leads the last.
"""

import collections

import campaign

Type = collections.namedtuple('Type', 'generals guards first_id level chance counts banners')
TYPES = [
    Type([('马超', 50023, 51018), ('甘宁', 52015, 51019), ('徐晃', 52013, 51017), ('黄忠', 52016, 51020)],
         '西凉铁骑 锦帆贼 刀盾兵 弓弩手 长枪兵 水军 术士'.split(),
         4001, 40, 60, [20, 40, 60, 80, 100], [30, 35, 40, 45, 50]),
    Type([('太史慈', 52024, 51012), ('吕布', 52021, 51009), ('张飞', 50029, 51011), ('典韦', 50030, 51010)],
         '无当飞军 并州狼骑 校刀手 虎豹骑 陷阵营 大戟士'.split(),
         4056, 60, 80, [10, 20, 30, 50, 100], [60, 70, 80, 90, 100])]
DIFFICULTIES = range(5)


def first_id(kind, difficulty):
    return kind.first_id + difficulty * (len(kind.generals) + len(kind.guards))


def waves(kind, difficulty, place):
    first = first_id(kind, difficulty)
    guards = [first + len(kind.generals) + (place + n) % len(kind.guards) for n in range(8)]
    return ','.join(map(str, [*guards[:6], first + place, *guards[6:]]))


def stages():
    for number, kind in enumerate(TYPES, 1):
        for place, (name, head, soul) in enumerate(kind.generals):
            yield [('id', 4 * (number - 1) + place + 1), ('name', f'神·{name}'),
                   ('monsterhead', f'charhead_{head}'), ('type', number),
                   *((f'monster{difficulty + 1}', {'monsterid': waves(kind, difficulty, place),
                                                   'getitem': f'{soul},{kind.chance},{kind.counts[difficulty]}',
                                                   'needitem': kind.banners[difficulty]})
                     for difficulty in DIFFICULTIES),
                   ('miaoshu', f'{name}将魂')]


def monsters():
    for kind in TYPES:
        for difficulty in DIFFICULTIES:
            level = kind.level + 10 * difficulty
            power = campaign.force_at(level)
            rows = [(f'神·{name}', power, f'charhead_{head}') for name, head, _ in kind.generals]
            rows += [(name, 0.7 * power, campaign.TROOP_HEADS[name]) for name in kind.guards]
            for id, (name, force, head) in enumerate(rows, first_id(kind, difficulty)):
                yield campaign.monster(id, name, level, force, head)


TABLES = {'Game_shenjiangstage': ('stage', stages)}
