"""The levels of the mine, and the seven bosses who guard each of them."""

import campaign

LEVELS = range(40, 201, 5)

# Name and blessing. Their heads are charhead_11011 and on, their figures kuangBoos_1 and on.
BOSSES = [line.split() for line in '''
赤焰魔君 焰力加身，攻击提高3%
玄铁牛王 铁骨护体，防御提高3%
碧磷蛇母 蛇血续命，气血提高3%
金睛虎煞 虎目如电，暴击提高3%
紫电鬼将 雷行无迹，速度提高3%
寒晶尸王 寒气凝神，法力提高3%
黄泉山魈 鬼影难捉，闪避提高3%
'''.strip().splitlines()]


def boss_id(level, number):
    return 5000 + len(BOSSES) * LEVELS.index(level) + number


def stage_for(level):
    """The stage that a player must have cleared to dig on this level."""
    return (level - 40) // 5 * 2 + 18


def levels():
    for key, level in enumerate(LEVELS, 1):
        boss = {number: boss_id(level, number) for number in range(1, 8)}
        needlv, team = campaign.needlevel(stage_for(level)), 0
        yield key, needlv, boss[1], boss[5], boss[4], level, boss[3], team, boss[2], boss[7], boss[6]


def places():
    for number, (name, blessing) in enumerate(BOSSES, 1):
        yield number, f'第{"一二三四五六七"[number - 1]}位', blessing, name


def monsters():
    for level in LEVELS:
        for number, (name, _) in enumerate(BOSSES, 1):
            power = campaign.force(stage_for(level)) * (1.12 - 0.04 * number)
            yield campaign.monster(boss_id(level, number), name, level, power, f'charhead_{11010 + number}')


TABLES = {'Game_kuangdongxml': ('dict', levels), 'Game_kuangdongboss': ('dict', places)}
