"""The sets of gear and the pages of their gallery: a page for every fifth level from 30 to 200."""

PAGES = ('砂尘 熔火 冰陨 雷鸣 苍穹 蜂鸣,蛛网 流萤,魅狐 火鸟,蝮蛇 苍鹰,孤狼 伏虎,巨熊 翼狮,璇龙 樱花,玫瑰,红莲 '
         '灵叶,兰魅,竹魂 无畏,凯旋,荣耀 猎手,漫游,屠戮 织木,炙金,琉璃 碧蓝,璀璨,星辰 晶铸,光铸,魂铸 '
         '耀日,暗幕,破晓 冷月,风暴,獠牙 血牙,红炎,骨镰 血染,光魂,灰烬 灵风,寒月,碎空 追猎,缚灵,虚空 '
         '情痕,魂引,梦魇 恶冥,罗刹,修罗 天脊,地灵,海魂 秩序,复仇,终结 圣言,涅槃,审判 逐风,霜火,死雾 '
         '雪魔,夜鬼,恶枭 神御,光誓,炎祭 时空,碎魂,无尽 绝界,命运,永恒 冥王,海王,天王').split()
FIRST_SET = 1001
POSITIONS = '头盔 护腕 战靴 武器 玉佩 铠甲 项链 腰带 戒指'.split()

# A page's first, second and third set: the quality of its pieces and their positions. The first
# two together fill all nine positions.
SHAPES = [(4, (1, 2, 6, 9)), (4, (3, 4, 5, 7, 8)), (5, (1, 4, 6))]

# The bonus for the first to the fifth worn part: an attribute, and its points for each level.
BONUSES = [('防御', 1), ('气血', 10), ('攻击', 3), ('暴击', 1), ('兵法攻击', 4)]


def pages():
    """Each page's number, level and sets; a set is its number, its name and its shape."""
    number = FIRST_SET
    for page, names in enumerate(PAGES, 1):
        sets = [(number + place, f'{name}套装', SHAPES[place]) for place, name in enumerate(names.split(','))]
        number += len(sets)
        yield page, 25 + 5 * page, sets


def piece(level, quality, position):
    """The item that is this part."""
    return 10000 + 100 * (level // 5) + 10 * quality + position


def parts():
    """Key, name, level, the set's name, item and bonus."""
    for _, level, sets in pages():
        for number, name, (quality, positions) in sets:
            for count, (position, (attribute, points)) in enumerate(zip(positions, BONUSES), 1):
                yield (100 * number + count, POSITIONS[position - 1], level, name,
                       piece(level, quality, position), f'{count}件：{attribute}+{points * level}')


def gallery():
    for page, level, sets in pages():
        keys = '|'.join(','.join(str(100 * number + count + 1) for count in range(len(positions)))
                        for number, _, (_, positions) in sets)
        yield [('id', page), ('lvname', f'{level}级套装'),
               ('taozhuang1', {'des': ','.join(name for _, name, _ in sets), 'getitem': keys})]


TABLES = {'Game_suitconfigxml': ('dict', parts), 'Game_suitconfig2xml': ('taozhuanglist/taozhuang', gallery)}
