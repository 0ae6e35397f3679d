"""The VIP levels. Most privileges are rules of other features, and these lines only tell of them."""

# What has been paid in all when a level is reached. A yuan is 200 of VIP experience.
YUAN = [0, 6, 30, 60, 100, 200, 300, 500, 800, 1200, 2000, 3000, 4000, 5000, 7000, 10000, 13000,
        16000, 20000, 25000, 30000]
# What a level opens. The window has room for nine lines, so only the level itself names these.
OPENS = {1: ['可向好友赠送礼物', '可自选一本计略'],
         3: ['可扫荡首领，可购买七日礼包', '可向好友援助粮草'],
         5: ['合成装备时可指定部位'],
         6: ['可向好友援助更多粮草'],
         17: ['可合成神品点化符']}
WITH_A_PACK = {4, 6, 8, 10, 16, 18, 20}


def quick_battles(level):
    return 1 + (level + 1) // 2


def tries(level):
    return 1 + level


def privileges(level):
    yield f'每日可快速战斗{quick_battles(level)}次'
    yield f'每日可购买首领挑战{tries(level)}次'
    yield f'陈情最多可积存{10 + level}件'
    if level >= 5:
        yield f'每种丹药可多服{level - 2}枚'
        yield f'每日可向大商家免费采购{level - 4}次'
    yield from OPENS.get(level, [])
    if level in WITH_A_PACK:
        yield f'可购买VIP{level}专属礼包'


def daily_gift(level):
    yield f'coin,0,{10000 * max(1, 2 * level)}'
    for item, count in (21107, 10 * level), (20100, level // 3), (21105, level // 5):
        if count:
            yield f'pack,{item},{count}'


def rows():
    for level, yuan in enumerate(YUAN):
        yield (level, level, f'VIP{level}', 200 * yuan, '', tries(level), '|'.join(privileges(level)),
               '', '', quick_battles(level), '|'.join(daily_gift(level)))


TABLES = {'Game_vipxml': ('dict', rows)}
