"""The guild's shop. A sign-in earns 50 contribution and a flag 120."""

# price in contribution, item, name
GOODS = [
    (40, 21104, '兵法残卷'),
    (50, 21105, '领悟果'),
    (60, 21133, '灵羽'),
    (80, 21100, '初阶点化符'),
    (100, 20100, '首领挑战卷'),
    (120, 20016, '1级赤玉'),
    (120, 20019, '1级墨玉'),
    (150, 21130, '兵法心得'),
    (240, 20000, '进阶丹'),
    (240, 21125, '银钥匙'),
    (300, 21109, '通脉散'),
    (360, 21128, '功勋令'),
    (360, 21134, '凤翎'),
    (480, 21101, '中阶点化符'),
    (600, 21124, '金钥匙'),
]

TABLES = {'Game_gangstorageconfigxml':
          ('dict', lambda: ((key, *good) for key, good in enumerate(GOODS, 1)))}
