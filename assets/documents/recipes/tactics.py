"""What the player fights with: six tactics of each of the eight portraits, and the stratagems,
formations and celestial books that are learnt from books.

A row: name, role, the number at level 0 and at level 10, perhaps a second such pair, and the text
that shows them as {a} and {b}. Roles: F hits by force, W by wits, A aids, H hinders, C cures.
"""

PORTRAITS = [
    [  # the wandering swordsman
        ('拔剑出鞘', 'F', (120, 220), '拔剑疾刺，对一名敌人造成{a}%武力伤害。'),
        ('快意恩仇', 'F', (105, 185), (15, 45), '还敌一剑，造成{a}%武力伤害，{b}%几率再补一剑。'),
        ('侠骨丹心', 'A', (12, 32), '豪气护身，三回合内受到的伤害减少{a}%。'),
        ('剑气如虹', 'F', (85, 165), '剑气横空，对三名敌人造成{a}%武力伤害。'),
        ('拔刀相助', 'A', (60, 140), '替伤势最重的同袍挡下一击，并还以{a}%武力伤害。'),
        ('白虹贯日', 'F', (180, 330), (10, 40), '人剑合一，对一名敌人造成{a}%武力伤害，无视其{b}%防御。'),
    ],
    [  # the general's daughter with two swords
        ('燕子回翔', 'A', (8, 28), '身轻如燕，三回合内闪避率提高{a}%。'),
        ('双燕齐飞', 'F', (65, 120), '双剑并出，连击两次，每次造成{a}%武力伤害。'),
        ('落英剑舞', 'F', (80, 150), (6, 20), '剑落如花，对两名敌人造成{a}%武力伤害，命中率降低{b}%。'),
        ('巾帼不让', 'A', (8, 26), '一声清叱，全军攻击提高{a}%，持续两回合。'),
        ('剪水断流', 'F', (140, 260), '剑光贴地而来，对速度最快的敌人造成{a}%武力伤害。'),
        ('凤舞九天', 'F', (85, 175), '凤影掠过敌阵，对全体敌人造成{a}%武力伤害。'),
    ],
    [  # the warrior of Yan with his halberd
        ('横扫千军', 'F', (80, 155), '长戟抡圆，对三名敌人造成{a}%武力伤害。'),
        ('虎啸山林', 'H', (8, 24), '一声虎吼，敌方全体攻击降低{a}%，持续两回合。'),
        ('铜筋铁骨', 'A', (15, 40), '咬牙站定，三回合内防御提高{a}%。'),
        ('力劈华山', 'F', (145, 265), '高高跃起，对一名敌人造成{a}%武力伤害。'),
        ('破釜沉舟', 'F', (190, 340), (20, 10), '舍去自身{b}%气血，对一名敌人造成{a}%武力伤害。'),
        ('斩将夺旗', 'F', (160, 300), (12, 36), '直取敌将，造成{a}%武力伤害，{b}%几率令其一回合不能出手。'),
    ],
    [  # the archer from the Yangtze
        ('百步穿杨', 'F', (115, 205), '一箭必中，对一名敌人造成{a}%武力伤害。'),
        ('连珠三箭', 'F', (45, 85), '弦声三响，每箭造成{a}%武力伤害。'),
        ('鹰眼', 'A', (8, 26), '凝神远望，三回合内命中率与暴击率提高{a}%。'),
        ('箭如飞蝗', 'F', (65, 130), '箭雨遮天，对全体敌人造成{a}%武力伤害。'),
        ('火矢燎原', 'W', (75, 140), (15, 40), '火箭落处，两名敌人受{a}%兵法伤害，并连烧两回合，每回合{b}%。'),
        ('辕门射戟', 'F', (170, 310), (15, 45), '一箭中的，造成{a}%武力伤害，{b}%几率令敌将收兵一回合。'),
    ],
    [  # the scholar of Longzhong
        ('锦囊妙计', 'W', (120, 215), '拆开锦囊，对一名敌人造成{a}%兵法伤害。'),
        ('舌战群儒', 'H', (10, 28), '一席话说得敌军哑口无言，全体兵法防御降低{a}%。'),
        ('运筹帷幄', 'A', (8, 26), '胜负已在胸中，全军兵法攻击提高{a}%，持续三回合。'),
        ('借东风', 'W', (80, 155), '东风忽起，火势扑向三名敌人，造成{a}%兵法伤害。'),
        ('观星望气', 'A', (10, 30), '夜观天象，预知敌意，全军受到的伤害减少{a}%。'),
        ('八阵迷局', 'W', (85, 175), (8, 28), '乱石成阵，对全体敌人造成{a}%兵法伤害，{b}%几率将其困住一回合。'),
    ],
    [  # the healer from the mountains
        ('妙手回春', 'C', (18, 40), '为伤势最重的同袍疗伤，恢复其{a}%气血。'),
        ('以毒攻毒', 'W', (40, 80), '毒药入口，一名敌人三回合内每回合受{a}%兵法伤害。'),
        ('银针渡穴', 'C', (8, 20), '银针一刺，解去一名同袍的所有不利，并恢复{a}%气血。'),
        ('麻沸散', 'H', (20, 55), '药香所至，{a}%几率令一名敌人昏睡一回合。'),
        ('青囊济世', 'C', (10, 25), '青囊一开，全军恢复{a}%气血。'),
        ('起死回生', 'C', (25, 60), '唤醒一名倒下的同袍，并恢复其{a}%气血。'),
    ],
    [  # the rider of Xiliang
        ('铁骑突击', 'F', (120, 215), '策马直冲，对一名敌人造成{a}%武力伤害。'),
        ('尘沙蔽日', 'H', (8, 26), '马蹄扬尘，敌方全体命中率降低{a}%，持续两回合。'),
        ('长枪透甲', 'F', (130, 230), (15, 45), '枪尖透甲，造成{a}%武力伤害，无视其{b}%防御。'),
        ('奔袭千里', 'A', (12, 36), '衔枚疾走，全军速度提高{a}%，持续三回合。'),
        ('羌笛夜袭', 'F', (90, 170), '笛声一停，杀声四起，对两名敌人造成{a}%武力伤害。'),
        ('万马奔腾', 'F', (85, 180), '西凉铁骑尽出，对全体敌人造成{a}%武力伤害。'),
    ],
    [  # the zither player of Luoyang
        ('高山流水', 'C', (10, 25), '琴遇知音，全军恢复{a}%法力。'),
        ('广陵散', 'W', (115, 210), '杀伐之声骤起，对一名敌人造成{a}%兵法伤害。'),
        ('四面楚歌', 'H', (8, 24), '乡音入耳，敌方全体攻击与防御降低{a}%。'),
        ('清商引', 'A', (10, 30), '心定则神安，全军三回合内韧性提高{a}%。'),
        ('胡笳悲歌', 'H', (12, 35), '闻者落泪，两名敌人速度降低{a}%，持续三回合。'),
        ('余音绕梁', 'W', (85, 170), (8, 28), '余音不绝，对全体敌人造成{a}%兵法伤害，{b}%几率令其忘了兵法。'),
    ],
]

# With the title of the book that teaches it, and the tactic that it goes with.
STRATAGEMS = [
    ('火攻计', 'W', (90, 170), '火借风势，对两名敌人造成{a}%兵法伤害。', '火攻秘本', '连环计'),
    ('连环计', 'H', (10, 30), '铁索连舟，敌方全体速度与闪避率降低{a}%。', '连环秘本', '火攻计'),
    ('空城计', 'A', (15, 45), '城门大开，{a}%几率令敌军疑而不攻。', '空城秘本', '疑兵计'),
    ('反间计', 'H', (12, 36), '一封书信，{a}%几率令一名敌人转攻其友。', '反间秘本', '诈降计'),
    ('苦肉计', 'A', (12, 34), '周瑜打黄盖，自损一成气血，全军攻击提高{a}%。', '苦肉秘本', '诈降计'),
    ('疑兵计', 'H', (10, 28), '树枝扫尘，虚张声势，敌方全体命中率降低{a}%。', '疑兵秘本', '空城计'),
    ('诈降计', 'W', (110, 200), '降书送到，刀兵随后，对防备最松的敌人造成{a}%兵法伤害。', '诈降秘本', '苦肉计'),
    ('骄兵计', 'H', (12, 36), '示敌以弱，敌方攻击最高者防御降低{a}%。', '骄兵秘本', '伏兵计'),
    ('水攻计', 'W', (70, 140), '决堤放水，对全体敌人造成{a}%兵法伤害。', '水攻秘本', '缓兵计'),
    ('伏兵计', 'F', (95, 180), '一声炮响，伏兵四起，对两名敌人造成{a}%武力伤害。', '伏兵秘本', '骄兵计'),
    ('劫粮计', 'H', (10, 30), '火烧乌巢，敌方全体法力减少{a}%。', '劫粮秘本', '火攻计'),
    ('缓兵计', 'C', (6, 16), '高挂免战牌，全军每回合恢复{a}%气血，持续三回合。', '缓兵秘本', '水攻计'),
    ('激将计', 'H', (15, 45), '几句冷语，{a}%几率令敌将舍阵而出，只攻一人。', '激将秘本', '十面埋伏'),
    ('十面埋伏', 'F', (85, 175), '十路兵马齐出，对全体敌人造成{a}%武力伤害。', '埋伏秘本', '激将计'),
]
FORMATIONS = [
    ('鹤翼阵', 'A', (6, 20), '两翼张开如鹤，全军攻击提高{a}%。', '鹤翼阵图', '雁行阵'),
    ('锋矢阵', 'A', (8, 24), '如箭离弦，全军暴击率提高{a}%。', '锋矢阵图', '长蛇阵'),
    ('雁行阵', 'A', (8, 24), '雁过长空，弓兵伤害提高{a}%。', '雁行阵图', '鹤翼阵'),
    ('方圆阵', 'A', (8, 26), '外方内圆，全军防御提高{a}%。', '方圆阵图', '鱼鳞阵'),
    ('长蛇阵', 'A', (8, 26), '击首则尾应，全军速度提高{a}%。', '长蛇阵图', '锋矢阵'),
    ('偃月阵', 'A', (8, 24), '弯如新月，骑兵伤害提高{a}%。', '偃月阵图', '八卦阵'),
    ('鱼鳞阵', 'A', (8, 24), '层层相护，步兵受到的伤害减少{a}%。', '鱼鳞阵图', '方圆阵'),
    ('八卦阵', 'H', (10, 32), '生门难觅，敌方全体每回合有{a}%几率迷失方向。', '八卦阵图', '偃月阵'),
]
CELESTIAL = [
    ('呼风唤雨', 'W', (85, 175), '风雨应声而至，对全体敌人造成{a}%兵法伤害。', '风雨天书', '五雷正法'),
    ('撒豆成兵', 'A', (12, 40), '豆落成军，替全军承受{a}%伤害，持续两回合。', '撒豆天书', '缩地成寸'),
    ('飞沙走石', 'H', (12, 36), '天昏地暗，敌方全体命中率降低{a}%。', '飞沙天书', '呼风唤雨'),
    ('奇门遁甲', 'A', (12, 38), '隐入八门，全军闪避率提高{a}%，持续两回合。', '遁甲天书', '移星换斗'),
    ('七星续命', 'C', (20, 55), '七盏明灯不灭，全军将倒之时恢复{a}%气血，每战一次。', '七星天书', '奇门遁甲'),
    ('五雷正法', 'W', (190, 360), '雷霆落下，对一名敌人造成{a}%兵法伤害。', '五雷天书', '呼风唤雨'),
    ('缩地成寸', 'A', (15, 45), '千里如咫尺，全军速度提高{a}%，抢先出手。', '缩地天书', '撒豆成兵'),
    ('移星换斗', 'H', (12, 40), '星位一转，将所受兵法伤害的{a}%还给敌人。', '星斗天书', '七星续命'),
]

ROLES = 'FWAHC'
GAIN = {'F': '伤害', 'W': '兵法伤害', 'A': '效果', 'H': '效果', 'C': '恢复'}
# For each kind: the first book's item, the power used at level 0, the player's level and aptitude
# that it asks of who learns it, and the notes that the last step takes.
KINDS = {
    11: (STRATAGEMS, 20211, 20, 20, 5, '21130,10'),
    12: (FORMATIONS, 20225, 30, 28, 12, '21131,10'),
    13: (CELESTIAL, 20233, 40, 36, 20, '21132,10'),
}


def tactics():
    """Number, name, role, pairs of numbers, text, book, partner, power, player level, aptitude,
    notes for the last step."""
    for portrait, six in enumerate(PORTRAITS, 1):
        for n, (name, role, *pairs, text) in enumerate(six, 1):
            partner = six[n % 6][0]
            yield 1000 + 10 * portrait + n, name, role, pairs, text, 0, partner, 10 + 4 * n, 5 * n, 0, '21130,5'
    for kind, (rows, book, power, level, aptitude, notes) in KINDS.items():
        for n, (name, role, *pairs, text, _, partner) in enumerate(rows):
            yield (100 * kind + n + 1, name, role, pairs, text, book + n, partner, power + 2 * n,
                   level + n, aptitude + n, notes)


def at(level, pairs, text):
    """What the tactic's numbers are at a level, and its text with them."""
    values = [round(low + (high - low) * level / 10) for low, high in pairs] + [0]
    return values, text.format(a=values[0], b=values[1])


def books():
    """Item, title, tactic's name, text and base id, and its kind."""
    for kind, (rows, book, *_) in KINDS.items():
        for n, (name, _, *pairs, text, title, _) in enumerate(rows):
            yield book + n, title, name, at(0, pairs, text)[1], (100 * kind + n + 1) * 100, kind


def asked(number, aptitude):
    """Comprehension, fortune, will and luck: each book asks for two of them."""
    return ','.join(str(aptitude if (number + place) % 4 < 2 else 0) for place in range(4))


def proficiency(level):
    """What the next level takes. The step from 9 to 10 takes notes in its place."""
    return 20 * (level + 1) * (level + 2) if level < 9 else 0


def rows():
    for number, name, role, pairs, text, book, _, power, study, aptitude, notes in tactics():
        for level in range(11):
            last = level == 10
            values, told = at(level, pairs, text)
            yield (number * 100 + level, book, level, 100, 100, number, power + 2 * level,
                   ROLES.index(role) + 1, 0, number // 10 % 10 if number < 1100 else 0,
                   proficiency(level), values[0], 0, values[1], 0,
                   0 if last else number * 100 + level + 1, 0 if last else 1000 * (level + 1) ** 2,
                   'FW'.find(role) + 1, f'{name}LV.{level}', number, study, asked(number, aptitude),
                   number // 100, notes if level == 9 else '0,0', told)


def pairings():
    """What a tactic gains when its partner has been learnt too; its number is the tactic's."""
    bases = {name: number * 100 for number, name, *_ in tactics()}
    for number, _, role, *_, partner, _, _, _, _ in tactics():
        percent = 6 + 2 * (number % 4)
        yield number, bases[partner], f'{partner}：{GAIN[role]}提高{percent}%', f'{ROLES.index(role) + 1},{percent}'


TABLES = {'Game_warskillxml': ('dict', rows), 'Game_skillscompconfigxml': ('dict', pairings)}
