"""The eight-trigram formation: eight formations of eight layers each.

The boss of stage n is monster 6000 + n, and his guards are 6100 + n.
"""

import campaign

# Name, boss, guards, description. The bosses' heads are charhead_11001 and on.
FORMATIONS = [line.split() for line in '''
天覆阵 乾天阵主 禁卫军 外方内圆，如天之覆，入阵者仰不见日。
地载阵 坤地阵主 刀盾兵 四方端正，厚重如地，撼之不动，攻之不破。
风扬阵 巽风阵主 弓弩手 风无正形，绕阵而行，箭矢自八面而来。
云垂阵 坎云阵主 术士 云附于地，聚散无常，十步之外不辨敌我。
龙飞阵 震龙阵主 长枪兵 潜则不测，动则无穷，枪林起伏如龙脊。
虎翼阵 艮虎阵主 虎豹骑 伏虎将搏，两翼齐张，专噬孤军深入之敌。
鸟翔阵 离鸟阵主 白马义从 势凌霄汉，一击即走，轻骑往来如飞鸟。
蛇蟠阵 兑蛇阵主 藤甲兵 击首则尾应，击尾则首应，愈战愈紧。
'''.strip().splitlines()]
LAYERS = 8
PILL, IRON, FRAGMENT = 21138, 21107, 21116


def layers():
    for place, formation in enumerate(FORMATIONS):
        for layer in range(1, LAYERS + 1):
            yield place * LAYERS + layer, place, layer, formation


def stages():
    for stage, place, layer, (name, _, _, told) in layers():
        rewards = [(PILL, 2 + place), (IRON, 100 + 20 * stage)]
        if layer == LAYERS:
            rewards.append((FRAGMENT, 1 + place))
        following = stage + 1 if stage < len(FORMATIONS) * LAYERS else 0
        guards = [6100 + stage] * (1 if layer <= 4 else 2)
        yield (stage, name, layer, told, following, ','.join(map(str, [6000 + stage, *guards])),
               '|'.join(f'pack,{item},{count}' for item, count in rewards))


def monsters():
    for stage, place, _, (_, boss, guards, _) in layers():
        level = 30 + stage * 3 // 4
        power = campaign.force_at(level)
        yield campaign.monster(6000 + stage, boss, level, power, f'charhead_{11001 + place}')
        yield campaign.monster(6100 + stage, guards, level, 0.7 * power, campaign.TROOP_HEADS[guards])


TABLES = {'Game_baguazhenxml': ('dict', stages)}
