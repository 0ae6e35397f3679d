"""The 82 stages of the campaign and those who hold them.

Stage n is roamed by monster n; its boss is 300 + n, and 400 + n when he is fought as an elite.
"""

# Their heads are charhead_10001 and on, in this order.
TROOPS = ['黄巾兵', '西凉铁骑', '山贼', '刀盾兵', '长枪兵', '弓弩手',
          '虎豹骑', '水军', '术士', '蛮兵', '藤甲兵', '禁卫军']

# Place, boss, troops. The bosses' heads are charhead_10013 and on, in this order.
STAGES = [line.split() for line in '''
涿郡 程远志 黄巾兵
长社 张梁 黄巾兵
广宗 张角 术士
汜水关 华雄 西凉铁骑
虎牢关 吕布 西凉铁骑
荥阳 徐荣 刀盾兵
洛阳 李儒 术士
郿坞 李傕 西凉铁骑
长安 董卓 禁卫军
北海 管亥 山贼
界桥 公孙瓒 弓弩手
濮阳 陈宫 长枪兵
宛城 典韦 刀盾兵
神亭岭 太史慈 弓弩手
小沛 高顺 刀盾兵
寿春 袁术 禁卫军
白马 颜良 长枪兵
下邳 吕布 西凉铁骑
延津 文丑 长枪兵
乌巢 淳于琼 刀盾兵
仓亭 张郃 弓弩手
官渡 袁绍 禁卫军
白狼山 蹋顿 山贼
博望坡 夏侯惇 虎豹骑
新野 曹仁 刀盾兵
长坂坡 赵云 长枪兵
江夏 黄祖 水军
三江口 蔡瑁 水军
夏口 甘宁 水军
乌林 黄盖 弓弩手
赤壁 周瑜 水军
长沙 黄忠 弓弩手
华容道 关羽 刀盾兵
潼关 马超 西凉铁骑
渭水 许褚 虎豹骑
葭萌关 张飞 长枪兵
落凤坡 庞统 术士
逍遥津 张辽 虎豹骑
濡须口 孙权 水军
定军山 夏侯渊 弓弩手
汉水 曹操 虎豹骑
樊城 庞德 西凉铁骑
罾口川 于禁 刀盾兵
偃城 徐晃 长枪兵
荆州 吕蒙 水军
麦城 潘璋 刀盾兵
秭归 沙摩柯 蛮兵
猇亭 周泰 水军
夷陵 陆逊 弓弩手
白帝城 刘备 禁卫军
广陵 徐盛 水军
越巂 高定 山贼
泸水 孟获 蛮兵
秃龙洞 朵思大王 蛮兵
八纳洞 木鹿大王 术士
银坑山 祝融 蛮兵
盘蛇谷 兀突骨 藤甲兵
凤鸣山 韩德 西凉铁骑
天水 姜维 长枪兵
上庸 孟达 山贼
街亭 马谡 刀盾兵
箕谷 曹真 虎豹骑
石亭 曹休 虎豹骑
陈仓 郝昭 弓弩手
武都 郭淮 长枪兵
卤城 王平 弓弩手
上方谷 司马懿 禁卫军
五丈原 诸葛亮 术士
南谷口 魏延 刀盾兵
襄平 公孙渊 山贼
高平陵 司马师 禁卫军
东兴 丁奉 水军
合肥新城 诸葛恪 水军
乐嘉 文鸯 虎豹骑
洮西 陈泰 西凉铁骑
淮南 诸葛诞 刀盾兵
剑阁 钟会 弓弩手
阴平 邓艾 长枪兵
绵竹 诸葛瞻 禁卫军
西陵 陆抗 水军
襄阳 羊祜 长枪兵
建业 司马炎 禁卫军
'''.strip().splitlines()]


def needlevel(stage):
    return stage if stage < 5 else min(150, round(1.8 * stage - 3))


def force(stage):
    """The fighting power of the stage's boss."""
    return round(340 + 40 * (stage - 1) + 4.6 * (stage - 1) ** 3.03, -1)


def boss_head(stage):
    return f'charhead_{10012 + stage}'


def position(stage):
    """On the campaign's map, which is walked from east to west in a winding line."""
    column, row = divmod(stage - 1, 6)
    return 2812 - 200 * column, 607 + 150 * (5 - row if column % 2 else row)


def stages():
    for stage, (place, boss, troops) in enumerate(STAGES, 1):
        level = needlevel(stage)
        yield [
            ('id', stage), ('name', place), ('level', f'{level},{level + 1}'), ('taskid', 0),
            ('winexp', round(30 + 6 * level ** 1.3)), ('lostexp', round(6 + level ** 1.3)),
            ('coin', 20 + 20 * level), ('pos', '%d,%d' % position(stage)), ('zhenqi', 1 + 2 * level),
            ('needlevel', level), ('monsterhead', boss_head(stage)),
            ('monster1', {'monsterid': stage}), ('monster2', {'monsterid': 300 + stage}),
            ('monster3', {'monsterid': 400 + stage}), ('miaoshu', f'{boss}率{troops}据守{place}。')]


def monsters():
    def monster(id, name, level, power, head):
        return [('id', id), ('name', name), ('level', level), ('force', round(power)), ('headstr', head)]

    for stage, (_, boss, troops) in enumerate(STAGES, 1):
        level = needlevel(stage)
        yield monster(stage, troops, level, 0.4 * force(stage), f'charhead_{10001 + TROOPS.index(troops)}')
        yield monster(300 + stage, boss, level + 1, force(stage), boss_head(stage))
        yield monster(400 + stage, f'精英·{boss}', level + 5, 1.5 * force(stage), boss_head(stage))


TABLES = {'Game_stagesxml': ('stage', stages), 'Game_monstersxml': ('monster', monsters)}
