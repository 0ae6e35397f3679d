"""The item catalogue. An item's kind (`effect`) says what a tap on it in the bag does."""

import pathlib
import xml.etree.ElementTree as xml

import generals
import suits
import tactics

PILL, BOOK, CHARM, TOKEN, SOUL_STONE, FRAGMENT, ORE, CHEST = 3, 4, 6, 7, 9, 12, 13, 16
SOUL, GENERAL_GEAR, FESTIVAL, GIFT_PACK, STUNT_BOOK, LOST_BOOK = 21, 22, 23, 24, 27, 29
MATERIAL, RECIPE, VALUABLE, KEEPSAKE, SOUL_PACK = 1, 10, 26, 32, 33

DOCUMENTS = pathlib.Path(__file__).resolve().parent.parent

# Hero gear by quality, each in the order of the nine slots: helmet, bracers, boots, weapon,
# pendant, armour, necklace, belt, ring. Up to level 60 the first name holds, then the second.
GEAR = [
    ('葛布头巾 麻布护腕 芒草鞋 青铜剑 桃木佩 粗布短褐 骨珠链 麻绳带 铜指环',
     '文士冠 文士护腕 文士履 文士剑 文士佩 文士袍 文士珠链 文士带 文士戒'),
    ('牛皮弁 牛皮护腕 乌皮靴 百炼刀 青石佩 犀皮甲 狼牙链 牛革带 素银戒',
     '虎贲盔 虎贲护腕 虎贲靴 虎贲刀 虎贲佩 虎贲甲 虎贲链 虎贲带 虎贲戒'),
    ('铁胄 铁叶护臂 云头靴 龙雀刀 白玉佩 鱼鳞甲 珊瑚珠链 玉带钩 玛瑙戒',
     '羽林盔 羽林护臂 羽林靴 羽林刀 羽林佩 羽林铠 羽林珠链 羽林玉带 羽林戒'),
    ('虎头盔 兽面护臂 踏雪靴 古锭刀 双鱼佩 明光铠 琥珀璎珞 鎏金带 琅玕戒',
     '凤翅盔 鎏金护臂 凌云靴 七星刀 玲珑佩 锁子黄金甲 七宝璎珞 蟠螭玉带 紫晶戒'),
    ('紫金冠 蟠龙护臂 追风靴 青釭剑 蓝田玉佩 唐猊铠 夜光珠链 玲珑狮蛮带 玄鸟戒',
     '束发金冠 龙鳞护臂 乘云靴 倚天剑 昆冈玉佩 兽面吞头铠 南海明珠 金缕玉带 麒麟戒'),
]
HIGHEST = 200
GRADES = '初良精珍绝极灵玄圣天'  # one for each twenty levels
WEIGHT = [1, .8, .8, 1.3, .9, 1.2, .9, .8, .9]  # of the slots in the score
QUALITY = [1, 1.25, 1.6, 2.1, 2.8]

# General gear by quality: helmet, weapon, ornament, military book.
GENERALS_GEAR = [
    [('铁叶盔', '寻常军中之物，敲一敲，仍有金石之声。'), ('点钢枪', '枪头点钢，三尺之内不容人近身。'),
     ('平安符', '出征前夜，家中老母一针一线缝进衣领。'), ('司马法', '以仁为本，以义治之，兵家入门之书。')],
    [('熟铜盔', '熟铜打就，日光下耀得敌人眯起眼睛。'), ('开山斧', '开山劈石，力气小的人扛不动它。'),
     ('青玉环', '君子佩玉，行止有节，心不慌，阵不乱。'), ('吴子兵法', '吴起与士卒同衣食，这本书里写着缘由。')],
    [('烂银盔', '银光如雪，白袍小将最爱戴它。'), ('丈八蛇矛', '矛头蜿蜒如蛇，一声断喝便先刺到了。'),
     ('调兵虎符', '两半相合，千军听令。'), ('太公六韬', '渭水垂钓的老人，把天下写成了六卷。')],
    [('镔铁盔', '西域镔铁千锤百炼，刀砍上去只留一道白印。'), ('方天画戟', '辕门之外百五十步，它曾一箭息兵。'),
     ('锦绣香囊', '囊中三条妙计，危急之时方可拆看。'), ('孟德新书', '曹操以为烧尽了，不想世间还留着一卷。')],
    [('龙纹金盔', '盔上金龙欲飞，万军之中一眼便认得主将。'), ('青龙偃月刀', '重八十二斤，月下看时，刀上似有龙行。'),
     ('麒麟玉璧', '麒麟现世，必有圣主；此璧随名将而行。'), ('孙子兵法', '十三篇，六千余字，读懂一句便可胜一仗。')],
]

# The last digit of a gem's id: its name and the attribute that it raises.
GEMS = {6: ('赤玉', '统帅'), 7: ('黄玉', '政治'), 8: ('青玉', '智力'), 9: ('墨玉', '武力')}

# Soul stones, one kind for each attribute from 1 to 21.
SOUL_STONES = ('统帅 武力 智力 政治 气血 回春 法力 凝神 攻击 防御 奇谋 明察 命中 闪避 暴击 韧性 速度 '
               '破军 坚守 兵法 识破').split()
SOUL_STONES_RAISE = ('统帅 武力 智力 政治 气血 气血回复 法力 法力回复 攻击 防御 兵法攻击 兵法防御 命中 闪避 '
                     '暴击 韧性 速度 普攻伤害 普攻减伤 兵法伤害 兵法减伤').split()

ORES = ('赤铜矿 青铁矿 黑铁矿 白铜矿 寒铁矿 乌金矿 玄铁矿 紫金矿 星辰矿 龙纹矿 '
        '流火矿 霜银矿 碧血矿 雷泽矿 凤羽矿 月魄矿 日曜矿 昆仑矿 天河矿 混元矿').split()

GIFTS = {40001: '赤玉礼盒', 40002: '墨玉礼盒', 40003: '青玉礼盒', 40004: '黄玉礼盒', 40005: '四色玉匣',
         40006: '点化礼盒', 40007: '百万银箱', 40008: '部将装备箱', 40009: '铸造礼盒', 40010: '千万银箱',
         40011: '陨铁箱', 40051: '青铜厚礼', 40052: '白银厚礼', 40053: '黄金厚礼', 40054: '白璧厚礼',
         40055: '紫晶厚礼', 40056: '麒麟厚礼', 40057: '真龙厚礼'}

# Everything that there is one of: id, kind, quality, price, title, description, and whatever else.
SINGLE = [
    (405, MATERIAL, 1, 10, '催工令', '工匠见了它，手上便快三分。', {'resname': 'item_405'}),
    (425, MATERIAL, 3, 100, '传音海螺', '对它说一句话，全天下都听得见。', {'resname': 'item_425'}),
    (10010, KEEPSAKE, 3, 500, '无名秘籍', '书页虫蛀，已辨不出是哪家兵法，书坊仍肯出价收它。'),
    (20000, MATERIAL, 3, 500, '进阶丹', '部将升至五星后服用，可望更进一阶。'),
    (20001, PILL, 4, 2000, '易筋丹', '易筋改脉，一项资质提高5点，另一项减少2点。'),
    (20002, PILL, 4, 1500, '换骨丹', '脱胎换骨，一项资质提高3点，另一项减少1点。'),
    (20003, PILL, 4, 1800, '大补丸', '人参鹿茸熬成，可任意分配2点资质。'),
    (20004, PILL, 5, 2500, '混天丸', '药性猛烈，随机一项资质提高3点。'),
    (20011, PILL, 3, 500, '悟性丹', '服后耳聪目明，悟性提高1点。'),
    (20012, PILL, 3, 500, '机缘丹', '服后好事自来，机缘提高1点；也可用于奇遇。', {'resname': '10005'}),
    (20013, PILL, 3, 500, '气运丹', '服后鸿运当头，气运提高1点；也可用于奇遇。', {'resname': '10006'}),
    (20014, PILL, 3, 500, '意志丹', '味道极苦，咽得下去，意志提高1点。'),
    (20100, MATERIAL, 3, 200, '首领挑战卷', '挑战次数用尽后，凭此卷可再战首领一次。'),
    (21100, CHARM, 2, 300, '初阶点化符', '为装备点化，神器属性提高1%至3%。'),
    (21101, CHARM, 3, 800, '中阶点化符', '为装备点化，神器属性提高2%至5%。'),
    (21102, CHARM, 4, 2000, '高阶点化符', '为装备点化，神器属性提高6%。'),
    (21108, CHARM, 5, 5000, '神品点化符', '为装备点化，神器属性提高8%。'),
    (21103, TOKEN, 5, 5000, '真龙魂令', '令中宿有龙魂，可注入七枚龙魂石，提炼十次。', {'grade': 2}),
    (21106, TOKEN, 4, 2000, '蛟龙魂令', '令中宿有蛟魂，可注入七枚龙魂石，提炼八次。', {'grade': 2}),
    (21104, TOKEN, 2, 50, '兵法残卷', '缺了首尾的秘籍，细读之下，兵法熟练度仍有进益。', {'grade': 1}),
    (21105, MATERIAL, 3, 100, '领悟果', '树下静坐食之，可得领悟点，用于四项属性。', {'resname': '10046'}),
    (21107, MATERIAL, 2, 1, '陨铁', '天外落下的铁，锻造神兵少不了它。', {'resname': '10109'}),
    (21109, MATERIAL, 4, 400, '通脉散', '服之甘凉，药香浓郁，经脉进阶时用得着。'),
    (21116, FRAGMENT, 4, 200, '阵图残片', '集齐20片，可换一卷阵图。'),
    (21117, FRAGMENT, 5, 500, '天书残片', '集齐50片，可换一卷天书。'),
    (21118, FRAGMENT, 4, 200, 'A级龙魂片', '集齐20片，可换一枚A级龙魂石。'),
    (21119, FRAGMENT, 5, 500, 'S级龙魂片', '集齐50片，可换一枚S级龙魂石。'),
    (21120, FRAGMENT, 3, 200, '丹方残页', '拼起残页，可换各色丹药。'),
    (21122, CHEST, 5, 1000, '金宝箱', '金光隐隐透出，配金钥匙开启。', {'resname': '12125'}),
    (21123, CHEST, 4, 500, '银宝箱', '沉甸甸的一箱，配银钥匙开启。', {'resname': '12126'}),
    (21124, MATERIAL, 5, 1000, '金钥匙', '可开启一只金宝箱。', {'resname': '12127'}),
    (21125, MATERIAL, 4, 500, '银钥匙', '可开启一只银宝箱。', {'resname': '12128'}),
    (21127, MATERIAL, 4, 500, '悬赏信物', '悬赏要的东西一时凑不齐，可用它抵上。'),
    (21128, MATERIAL, 4, 500, '功勋令', '授予部将，增加功勋，功勋满则升官。'),
    (21129, FRAGMENT, 3, 100, '招财币', '招财灵猫所赠，可向它换取宝物。'),
    (21130, LOST_BOOK, 3, 300, '兵法心得', '前人写在书页边上的小字，战法与计略修至十级时用得着。'),
    (21131, LOST_BOOK, 4, 800, '兵法精要', '去尽浮词，只余要害，阵法修至十级时用得着。'),
    (21132, MATERIAL, 5, 2000, '兵法真解', '言尽于此，意在言外，天书修至十级时用得着。'),
    (21133, MATERIAL, 3, 200, '灵羽', '轻若无物，为翅膀升级所用。'),
    (21134, MATERIAL, 4, 500, '凤翎', '余温尚在，为翅膀进阶所用。'),
    (21137, MATERIAL, 5, 1000, '迁籍令', '持此令可改投他国，故人莫怪。'),
    (21138, MATERIAL, 3, 200, '淬体丹', '在修身堂中服用，修炼八门。'),
    (22011, MATERIAL, 4, 1000, '程昱荐书', '见此荐书，谋士程昱便来帐下献策。'),
    (41001, FESTIVAL, 3, 100, '小金囊', '沉甸甸的小囊，打开可得金币。'),
    (41002, FESTIVAL, 3, 100, '银币匣', '上了锁扣的木匣，打开可得银币。'),
    (42001, VALUABLE, 4, 5000, '马蹄金', '前朝府库里的成色，卖给市集，可换一大笔银币。'),
    (42002, KEEPSAKE, 1, 200, '残破的盾牌', '从战场上拾来，已挡不住刀箭，只好论斤卖掉。'),
    (42003, SOUL_PACK, 4, 100, '将魂锦匣', '匣中隐隐有金戈之声，打开可得几枚将魂。'),
    (50001, SOUL, 1, 100, '青铜将魂', '青铜级部将升星，自己的将魂不足时以此补上。'),
    (50002, SOUL, 2, 200, '白银将魂', '白银级部将升星，自己的将魂不足时以此补上。'),
    (50003, SOUL, 3, 400, '黄金将魂', '黄金级部将升星，自己的将魂不足时以此补上。'),
    (50004, SOUL, 4, 800, '紫金将魂', '紫金级部将升星，自己的将魂不足时以此补上。'),
    (50005, SOUL, 5, 1600, '神将之魂', '神将升星，自己的将魂不足时以此补上。'),
    (80009, FESTIVAL, 3, 100, '新春红包', '岁岁平安，打开便有压岁钱。'),
    (80010, FESTIVAL, 3, 100, '元宵花灯', '灯火如昼，灯下藏着几枚银币。'),
    (80011, FESTIVAL, 3, 100, '清明青团', '艾草清香，故人可安好？'),
    (80012, FESTIVAL, 3, 100, '端午香粽', '粽叶里裹着的不只是糯米。'),
    (80013, FESTIVAL, 3, 100, '七夕巧果', '一半自己吃，一半留给心上人。'),
    (80014, FESTIVAL, 3, 100, '中秋月饼', '千里共婵娟，饼中有惊喜。'),
    (80015, FESTIVAL, 3, 100, '重阳菊酒', '登高一杯，祝君长寿。'),
    (80016, FESTIVAL, 3, 100, '冬至饺子', '咬到铜钱的人，来年有福。'),
]


def hero_gear():
    for block in range(HIGHEST // 5 + 1):
        level = max(1, 5 * block)
        for quality, names in enumerate(GEAR, 1):
            for slot, name in enumerate(names[level > 60].split(), 1):
                yield {'itemtype': 'wear', 'id': 10000 + 100 * block + 10 * quality + slot,
                       'title': f'【{GRADES[(level - 1) // 20]}】{name}',
                       'resname': 10100 + 10 * quality + slot, 'type': quality, 'grade': level,
                       'position': slot, 'hole': quality - 1,
                       'score': round((9 * level + 8) * QUALITY[quality - 1] * WEIGHT[slot - 1]),
                       'price': (7 * level + 3) * 2 ** (quality - 1), 'cansell': 1,
                       # The smithy's group of gear, and the smelt value of a piece.
                       'number1': 1000 + level, 'number2': 2 * level, 'number3': '0,0,0'}


def generals_gear():
    for quality, pieces in enumerate(GENERALS_GEAR, 1):
        for slot, (title, text) in enumerate(pieces, 1):
            number = 90000 + 10 * quality + slot
            yield {'itemtype': 'wjwear', 'id': number, 'title': title, 'resname': number,
                   'type': quality, 'grade': 1, 'position': slot, 'hole': quality - 1,
                   'effect': GENERAL_GEAR, 'score': round(300 * QUALITY[quality - 1] ** 2),
                   'price': 500 * 4 ** (quality - 1), 'cansell': 1, 'description': text}


def material(number, kind, quality, price, title, text, more=()):
    return {'itemtype': 'material', 'id': number, 'title': title, 'resname': number, 'type': quality,
            'effect': kind, 'price': price, 'cansell': 1, 'description': text} | dict(more)


def gems():
    """A step up costs as many gems of the first level as taking the gem apart gives back."""
    for level in range(1, 21):
        for kind, (name, attribute) in GEMS.items():
            number = 20000 + 10 * level + kind
            step = {} if level == 20 else {
                'number1': number + 10, 'number2': 20010 + kind, 'number4': 10 * level,
                'neednum': level, 'needmoney': 500 * level}
            yield material(number, 2, (level + 3) // 4, 50 * level * (level + 1) // 2, f'{level}级{name}',
                           f'{attribute}+{level * (level + 7) // 2}',
                           {'grade': level, 'resname': 20010 + kind + 40 * ((level - 1) // 4)} | step)


def soul_stones():
    for kind, (name, raises) in enumerate(zip(SOUL_STONES, SOUL_STONES_RAISE), 1):
        for digit, grade, percent in ((1, 'B', 3), (2, 'A', 6), (3, 'S', 10)):
            yield material(30000 + 100 * kind + digit, SOUL_STONE, digit + 2, 500 * 4 ** (digit - 1),
                           f'{grade}级·{name}', f'注入龙魂令后，{raises}提高{percent}%。',
                           {'resname': 30001 + 100 * kind})


def souls():
    for _, rank, soul, count, (name, *_) in generals.recruits():
        yield material(soul, SOUL, rank, 50 * 2 ** rank, f'{name}将魂', f'集齐{count}枚，可请{name}入帐，也可助他升星。',
                       {'resname': 50000 + rank})


def ores():
    for place, title in enumerate(ORES):
        level = 5 + 10 * place
        yield material(26000 + level, ORE, min(place // 2 + 1, 5), 20 * level, title, f'可在矿洞中合成一件{level}级上下的装备。',
                       {'grade': level, 'number1': 10 * level, 'number2': 500 * level})


def books():
    for number, title, name, told, skill, kind in tactics.books():
        quality = kind - 8
        yield material(number, BOOK, quality, 300 * quality ** 2, title, f'可习得{name}：{told}',
                       {'skillid': skill, 'number1': 40 * quality, 'number2': 5000 * quality,
                        'number4': 10 * quality, 'resname': 20200 + kind})


def forging_recipes():
    """One for each part of a set. Its numbers are the gear, the iron, a gem and the silver."""
    for _, level, sets in suits.pages():
        for number, name, (quality, positions) in sets:
            for part, position in enumerate(positions, 1):
                title = name.removesuffix('套装') + suits.POSITIONS[position - 1]
                yield material(60000 + 10 * (number % 1000) + part, RECIPE, quality, 20 * level, f'{title}图',
                               f'{level}级{name}的图样，依图锻造，可使一件{suits.POSITIONS[position - 1]}归入此套。',
                               {'resname': f'recipe_{quality}{position}', 'grade': level, 'skillid': number,
                                'neednum': len(positions), 'number1': suits.piece(level, quality, position),
                                'number2': 4 * level * (quality - 3), 'number4': 1000 * level * (quality - 3),
                                'number3': 20016 + 10 * (quality - 4) + position % 4})


def stunt_books():
    """One for each stunt; what it is called and does stands among the texts."""
    texts = {text.get('id'): text.get('text') for text in xml.parse(DOCUMENTS / 'Game_langxml.xml').iter('item')}
    for stunt in range(1, 15):
        name, effect = texts[f'qv_ac_{609 + stunt}'], texts[f'qv_ac_{623 + stunt}']
        more = '' if stunt == 4 else '增加'  # the fourth has no number
        yield material(70000 + stunt, STUNT_BOOK, 4, 800, f'{name}要诀', f'部将可习得特技{name}：{effect}{more}。',
                       {'resname': 70000 + stunt})


def amount(count):
    return f'{count // 10000}万' if count % 10000 == 0 else count


def gift_packs(title_of):
    """Their contents stand in the table of offers."""
    offers = xml.parse(DOCUMENTS / 'Game_thlbxml.xml').getroot()
    names = {'money': '金币', 'coin': '银币'}
    for offer in offers:
        inside = [entry.split(',') for entry in offer.get('items').split('|')]
        number = int(offer.get('id'))
        yield material(number, GIFT_PACK, 3 if number < 40050 else 5, 100, GIFTS[number], '内有' + '、'.join(
            f'{names.get(kind) or title_of[int(item)]}x{amount(int(count))}' for kind, item, count in inside) + '。',
            {'resname': 40001 if number < 40050 else 40051})


def rows():
    first = [*hero_gear(), *generals_gear(), *gems(), *(material(*row) for row in SINGLE), *books(),
             *ores(), *soul_stones(), *souls(), *forging_recipes(), *stunt_books()]
    return first + list(gift_packs({row['id']: row['title'] for row in first}))


TABLES = {'Game_itemdataxml': ('items/item', rows)}
