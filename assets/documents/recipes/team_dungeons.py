"""The 18 team dungeons, for the levels 30 to 200. Their rewards are told from the lists that the server draws on."""

import campaign
import items

# A name, and the three stages of the campaign whose bosses hold the dungeon. It shows the last one's head.
DUNGEONS = [line.split() for line in '''
三英战吕布 汜水关 荥阳 虎牢关
官渡之战 白马 延津 仓亭
长坂坡 博望坡 新野 汉水
赤壁之战 夏口 乌林 赤壁
潼关之战 樊城 渭水 潼关
夜战葭萌关 落凤坡 长沙 葭萌关
威震逍遥津 罾口川 偃城 逍遥津
定军山 武都 官渡 定军山
水淹七军 罾口川 樊城 华容道
白衣渡江 麦城 猇亭 荆州
夷陵之战 广陵 东兴 夷陵
七擒孟获 银坑山 盘蛇谷 泸水
街亭之战 卤城 南谷口 街亭
陈仓之围 武都 箕谷 陈仓
火烧上方谷 狄道 高平陵 上方谷
秋风五丈原 天水 南谷口 五丈原
偷渡阴平 绵竹 剑阁 阴平
三分归晋 西陵 襄阳 太极殿
'''.strip().splitlines()]
OWN_HEADS = {1: 'charhead_52021', 2: 'charhead_10008', 3: 'charhead_20009'}
LU_BU = 2001  # grown to the first dungeon's level, he holds it himself
STAGE_NUMBERS = {stage[0]: number for number, stage in enumerate(campaign.STAGES, 1)}
DIFFICULTIES = range(1, 6)
NAMES_A_LINE = 4


def drawings(level, difficulty):
    """The forging recipes that may drop. Those of this level and of five above stand in a row, the
    best last; a higher difficulty takes a longer stretch of it, nearer its end."""
    row = [recipe for recipe in items.forging_recipes() if recipe['grade'] in (level, level + 5)]
    row.sort(key=lambda recipe: recipe['type'])
    length = min(len(row), 3 + difficulty)
    start = (len(row) - length) * (difficulty - 1) // 4
    return row[start:start + length]


def told(experience, silver, count, recipes):
    names = [recipe['title'].removesuffix('图') for recipe in recipes]
    lines = ['、'.join(names[first:first + NAMES_A_LINE]) for first in range(0, len(names), NAMES_A_LINE)]
    return '%'.join([f'经验{experience}、银币{silver}、下列图样{count}张', *lines])


def monsters():
    yield campaign.monster(LU_BU, '吕布', 30, campaign.force_at(30), OWN_HEADS[1])


def rows():
    for number, (name, *places) in enumerate(DUNGEONS, 1):
        level = 20 + 10 * number
        stages = [STAGE_NUMBERS[place] for place in places]
        bosses = [300 + stage for stage in stages]
        if number == 1:
            bosses[-1] = LU_BU
        experience = [20 * level * (1 + difficulty) for difficulty in DIFFICULTIES]
        silver = [100 * level * (1 + difficulty) for difficulty in DIFFICULTIES]
        row = [('id', number), ('winexp', ','.join(map(str, experience))), ('lostexp', 0),
               ('coin', ','.join(map(str, silver))), ('title', f'{name}:{level}级'),
               ('iconname', OWN_HEADS.get(number) or campaign.boss_head(stages[-1]))]
        for difficulty in DIFFICULTIES:  # a clear brings as many drawings as its difficulty
            recipes = drawings(level, difficulty)
            row += [(f'monster{difficulty}', {'monsterid': ','.join(map(str, bosses)),
                                              'gettujian': ','.join(str(recipe['id']) for recipe in recipes),
                                              'gettujianrand': difficulty}),
                    (f'desc{difficulty}', told(experience[difficulty - 1], silver[difficulty - 1], difficulty, recipes))]
        yield row


TABLES = {'Game_map1xml': ('fubenlist/fuben', rows)}
