"""The tasks. A row: picture, name, from which level, condition, reward, and what it asks. The
condition names the command that the server counts, or a thing that it looks up."""

DAILY = [
    (1, '晨起点卯', 1, 's_sign,1', 'coin,0,5000', '到签到处点一次卯'),
    (2, '沙场练兵', 3, 's_war_fuben,3', 'coin,0,10000', '挑战副本首领三次'),
    (3, '熔旧铸新', 8, 's_zb_rl,5', 'pack,21107,200', '熔炼五件用不着的装备'),
    (4, '市集一游', 10, 's_jysc_buy,1', 'coin,0,10000', '在市集买下一件中意的货物'),
    (5, '同舟共济', 11, 's_fuben_team,1', 'pack,21105,2', '与同伴闯一次组队副本'),
    (6, '军团报到', 15, 's_gang_sign,1', 'sw,0,20', '在军团签到一次'),
    (7, '精雕细琢', 18, 's_gem_uplv,1', 'gem,20016,2', '把一颗宝石提升一级'),
    (8, '兵法日课', 20, 's_jn_up,1', 'pack,21104,5', '把任意一门兵法提升一级'),
    (2, '以武会友', 22, 's_user_qiecuo,1', 'sw,0,20', '与好友切磋一场，点到为止'),
    (3, '神器点化', 25, 's_zb_dh,1', 'pack,21100,1', '为装备点化一次'),
    (1, '为民请命', 30, 's_ty_cq_answer,3', 'coin,0,20000', '在城中听取三位百姓的陈情'),
    (9, '奇遇人间', 30, 'qiyu_open,1', 'pack,20012,1', '出门走走，遇一桩奇事'),
    (5, '八阵迷踪', 35, 'z_bgz_war,1', 'money,0,20', '闯一次八阵图'),
    (10, '入山采矿', 40, 'kuang_wa,1', 'pack,21107,500', '到矿洞占一处矿点'),
]

# Chains: the next task opens when the one before is done.
GROWTH = [
    (4, 'level', [(5, 20), (10, 50), (15, 80), (20, 100), (30, 150), (40, 200), (50, 250), (60, 300),
                  (70, 400), (80, 500), (90, 600), (100, 1000)],
     '{}级英雄', 'money,0,{}', '主公达到{}级'),
    (2, 'stage', [(3, 5000), (6, 10000), (10, 20000), (15, 40000), (20, 60000), (30, 100000),
                  (40, 150000), (50, 200000), (60, 300000)],
     '攻克{}关', 'coin,0,{}', '攻克第{}处副本'),
    (6, 'generals', [(1, 5), (3, 10), (6, 20), (10, 30), (15, 50)],
     '帐下{}将', 'pack,20000,{}', '麾下部将达到{}名'),
    (8, 's_jn_xx', [(1, 10), (3, 20), (6, 30), (10, 50), (20, 80)],
     '通晓{}法', 'pack,21104,{}', '从秘籍中学会{}门兵法'),
    (7, 'gem', [(3, 10), (5, 20), (8, 40), (10, 80), (15, 150)],
     '美玉{}级', 'gem,20019,{}', '拥有一颗{}级宝石'),
    (3, 's_zb_dh', [(1, 1), (10, 3), (50, 5), (100, 10)],
     '点化{}次', 'pack,21101,{}', '为装备点化共{}次'),
    (10, 'minelv', [(40, 500), (50, 1000), (60, 2000), (70, 3000)],
     '深入{}级矿', 'pack,21107,{}', '在{}级矿洞中开采'),
]

ADVENTURES = [
    (9, '桃园结义', 5, 'friends,3', 'coin,0,30000', '结交三位好友，不求同日生，但求常相见'),
    (6, '三顾茅庐', 12, 'get_wj,1', 'pack,50002,3', '以将魂请一位部将出山'),
    (9, '投军报国', 15, 's_gang_jiaru,1', 'money,0,50', '加入一个军团，从此有人并肩'),
    (5, '煮酒论英雄', 16, 's_user_qiecuo,10', 'sw,0,100', '与人切磋共十场，看看天下英雄还有谁'),
    (7, '完璧归赵', 18, 's_gem_xq,4', 'gem,20018,5', '为装备镶嵌四颗宝石'),
    (8, '孟德献刀', 20, 'dz_start,1', 'pack,21107,1000', '在铁匠铺锻造一次套装'),
    (1, '草船借箭', 26, 'qiyu_receive,5', 'pack,20013,2', '了结五桩奇遇，满载而归'),
    (2, '过五关斩六将', 30, 's_war_fuben,100', 'pack,21116,2', '挑战副本首领共一百次'),
    (6, '五虎齐聚', 40, 'class3,5', 'pack,50003,10', '帐下有五位黄金级以上的部将'),
    (10, '木牛流马', 45, 'kuang_wa,30', 'pack,21118,3', '挖矿共三十次，粮饷不愁'),
    (5, '七擒孟获', 50, 'z_bgz_war,49', 'pack,21117,2', '闯八阵图共四十九次，心服口服'),
    (8, '手不释卷', 55, 'jn_max,1', 'pack,21132,2', '把一门兵法修到十级'),
]


def chinese(number):
    """Up to a hundred, as a title writes it: 四十二."""
    if number == 100:
        return '一百'
    digits = ['', *'一二三四五六七八九']
    tens, ones = divmod(number, 10)
    return (digits[tens] if tens > 1 else '') + '十' * (tens > 0) + digits[ones]


def rows():
    for n, (picture, name, level, condition, reward, text) in enumerate(DAILY, 1001):
        yield n, f'level,{level}', name, 1, picture, condition, reward, text, 0
    for chain, (picture, what, steps, name, reward, text) in enumerate(GROWTH):
        for n, (goal, gain) in enumerate(steps, 2001 + 100 * chain):
            first, last = goal == steps[0][0], goal == steps[-1][0]
            yield (n, 'level,1' if first else f'task,{n - 1}', name.format(chinese(goal)), 2, picture,
                   f'{what},{goal}', reward.format(gain), text.format(goal), 0 if last else n + 1)
    for n, (picture, name, level, condition, reward, text) in enumerate(ADVENTURES, 3001):
        yield n, f'level,{level}', name, 3, picture, condition, reward, text, 0


TABLES = {'Game_taskxml': ('dict', rows)}
