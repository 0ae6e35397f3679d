"""The 82 stages of the campaign and those who hold them.

Stage n is roamed by monster n; its boss is 300 + n, and 400 + n when he is fought as an elite.
"""

# Their heads are charhead_10001 and on, in this order; those named together share one.
TROOPS = ['黄巾兵', '西凉铁骑 并州狼骑 飞熊军 乌桓突骑', '山贼 锦帆贼', '刀盾兵 陷阵营', '长枪兵 校刀手',
          '弓弩手 白马义从 无当飞军', '虎豹骑', '水军', '术士', '蛮兵', '藤甲兵', '禁卫军 大戟士 白毦兵']
TROOP_HEADS = {name: f'charhead_{n}' for n, names in enumerate(TROOPS, 10001) for name in names.split()}

# Place, boss, troops, description. The bosses' heads are charhead_10013 and on, in this order.
STAGES = [line.split() for line in '''
涿郡 程远志 黄巾兵 黄巾五万来犯涿郡，桃园里的三兄弟正等着第一场仗。
长社 张梁 黄巾兵 人公将军依草结营，只差一夜大风，一把好火。
广宗 张角 术士 大贤良师登坛作法，满城都在喊苍天已死，黄天当立。
汜水关 华雄 西凉铁骑 华雄在关前连斩数将，帐中那杯酒还是温的。
虎牢关 吕布 并州狼骑 方天画戟横在关前，十八路诸侯无人敢再出马。
荥阳 徐荣 刀盾兵 追兵过了汴水，才知道山坳里早有埋伏。
洛阳 李儒 术士 一条迁都的毒计，把两百年的宫阙烧成了焦土。
郿坞 李傕 飞熊军 坞墙高如长安，三千飞熊军守着吃不完的粮。
长安 董卓 禁卫军 千里草，何青青，满街的童谣都在数太师的日子。
北海 管亥 山贼 黄巾余党围住北海，开口便要借粮一万石。
界桥 公孙瓒 白马义从 白马三千列阵磐河，远望如一道雪线。
濮阳 陈宫 长枪兵 城门大开，密信在手，陈宫只等来客入瓮。
宛城 典韦 刀盾兵 淯水边火光冲天，典韦一个人堵住了寨门。
神亭岭 太史慈 弓弩手 岭上一骑飞来，指名要与小霸王分个高下。
小沛 高顺 陷阵营 七百陷阵营甲坚刃利，所攻之处无有不破。
寿春 袁术 禁卫军 得了一方玉玺，袁公路便在淮南做起了皇帝。
白马 颜良 长枪兵 河北精兵十万列成阵势，麾盖之下便是颜良。
下邳 吕布 并州狼骑 沂泗之水灌满了城，白门楼上的猛虎仍不肯低头。
延津 文丑 长枪兵 文丑渡河来为颜良报仇，一路辎重丢得蹊跷。
乌巢 淳于琼 刀盾兵 袁军的粮草尽在此处，守将却已醉卧帐中。
官渡 张郃 大戟士 乌巢火起，张郃奉命猛攻大营，身后已无援兵。
仓亭 袁绍 禁卫军 袁本初再聚四州之众，要在河上讨回官渡的旧账。
白狼山 蹋顿 乌桓突骑 出塞五百里，登上山头，迎面是数万乌桓骑兵。
博望坡 夏侯惇 虎豹骑 独眼将军领兵十万，追进了芦苇丛生的窄路。
新野 曹仁 刀盾兵 曹仁进了一座空城，入夜之后，四门只剩一门无火。
长坂坡 赵云 长枪兵 白袍小将怀抱幼主，在万军之中杀了个七进七出。
江夏 黄祖 水军 两艘蒙冲横锁江口，千张弓弩等着江东来的仇家。
三江口 蔡瑁 水军 荆州水军扎下二十四座水门，灯火照得江面通红。
夏口 甘宁 锦帆贼 江上铜铃一响，来往的船都知道锦帆到了。
乌林 黄盖 弓弩手 二十条粮船顺风来降，吃水却浅得出奇。
赤壁 周瑜 水军 东风已起，周郎谈笑之间，满江都是火光。
长沙 黄忠 弓弩手 老将年近六旬，弓弦响了两次，第三次才有箭来。
华容道 关羽 校刀手 泥泞小路的尽头，五百校刀手簇拥着一口青龙刀。
潼关 马超 西凉铁骑 西凉兵马尽打白旗，锦马超为报父仇而来。
渭水 许褚 虎豹骑 虎痴杀得性起，卸了盔甲，赤膊再战。
葭萌关 张飞 长枪兵 天黑了便点起火把，张翼德不分胜负决不回关。
落凤坡 庞统 术士 山路狭窄，树木丛杂，凤雏骑着白马走在前头。
逍遥津 张辽 虎豹骑 八百壮士直冲十万大军，江东小儿从此不敢夜啼。
濡须口 孙权 水军 舟船齐整，旗号分明，难怪人说生子当如孙仲谋。
定军山 夏侯渊 弓弩手 夏侯渊在山下骂阵半日，对面山头的红旗还没有动。
汉水 曹操 虎豹骑 魏王亲统大军隔水相拒，今夜的口令是鸡肋。
樊城 庞德 西凉铁骑 庞令明抬着棺木出阵，没打算空着抬回去。
罾口川 于禁 刀盾兵 秋雨连绵，汉水暴涨，七军还扎在低洼的谷口。
偃城 徐晃 长枪兵 徐公明长驱直入，十重鹿角也拦不住那柄大斧。
荆州 吕蒙 水军 摇橹的都是白衣客商，沿江的烽火台一座也没点着。
麦城 潘璋 刀盾兵 孤城北面只有一条小路，芦苇里藏满了长钩套索。
五溪 沙摩柯 蛮兵 番王披发赤足，提着铁蒺藜骨朵出山助战。
猇亭 周泰 水军 周幼平满身伤疤，每一道都是替主公挨的。
夷陵 陆逊 弓弩手 书生拜将，半年不出，等的是七百里连营入林避暑。
白帝城 刘备 白毦兵 永安宫外江声不息，白毦精兵守着迟暮的先主。
广陵 徐盛 水军 一夜之间，江岸立起数百里城楼，真假难辨。
越嶲 高定 蛮兵 夷王据山而反，同他起兵的人却各怀心思。
泸水 孟获 蛮兵 五月渡泸，瘴气正毒，对岸的蛮王擒一次不服一次。
秃龙洞 朵思大王 蛮兵 洞前四眼毒泉，朵思大王说不必动一刀一枪。
八纳洞 木鹿大王 术士 蒂钟一摇，狂风大作，虎豹豺狼乘风而来。
银坑山 祝融 蛮兵 火神的后裔背插五口飞刀，从不落空。
盘蛇谷 兀突骨 藤甲兵 三万藤甲刀箭不入，渡水不沉，只怕一样东西。
凤鸣山 韩德 西凉铁骑 韩德手提开山大斧，四个儿子分列两旁。
天水 姜维 长枪兵 小小一座天水城，竟有个少年识破了丞相的计。
上庸 孟达 山贼 孟达算定援兵一个月才到，第八天城下就有了旗号。
街亭 马谡 刀盾兵 马参军熟读兵书，偏把大营扎在没有水的山上。
箕谷 曹真 虎豹骑 大都督坐镇关右，把出山的谷口守得严严实实。
石亭 曹休 虎豹骑 曹家的千里驹信了一绺断发，领兵深入皖城。
陈仓 郝昭 弓弩手 守军不过千余，云梯冲车却二十天攻不进去。
武都 郭淮 长枪兵 郭伯济久镇雍凉，陇右的每条山路都在他心里。
卤城 王平 无当飞军 王子均识字不过十个，扎下的营却无人撼得动。
上方谷 司马懿 禁卫军 谷口已封，烈火已起，天边偏偏飘来一片乌云。
五丈原 诸葛亮 术士 秋风吹过渭水，中军帐里的七星灯还亮着。
南谷口 魏延 刀盾兵 魏文长烧绝栈道，横刀大叫：谁敢杀我？
襄平 公孙渊 山贼 公孙渊自立为燕王，倚仗的是辽水和一个月的大雨。
高平陵 司马师 禁卫军 三千死士散在民间，一朝聚齐，洛阳便换了主人。
东兴 丁奉 水军 大雪之中，老将脱去衣甲，只带短刀便上了岸。
合肥新城 诸葛恪 水军 太傅挟新胜之威，起兵二十万，听不进一句劝。
乐嘉 文鸯 虎豹骑 十八岁的少年单骑回马，杀得追兵不敢近前。
狄道 陈泰 西凉铁骑 陈玄伯连夜翻过高岭，山头忽然满是烽火鼓角。
淮南 诸葛诞 刀盾兵 寿春被围经年，麾下数百人没有一个肯降。
剑阁 钟会 弓弩手 十万大军顿在雄关之前，主帅想的却不止灭蜀。
阴平 邓艾 长枪兵 七百里无人之地，老将裹一条毡毯滚下了摩天岭。
绵竹 诸葛瞻 禁卫军 武侯之子斩了来使，要守成都最后一道门。
西陵 陆抗 水军 陆幼节筑起长围，对内攻城，对外拒敌，两不相误。
襄阳 羊祜 长枪兵 轻裘缓带的羊叔子，连对岸的敌人也敬他三分。
太极殿 司马炎 禁卫军 一片降幡出了石头城，三分天下只剩这最后一战。
'''.strip().splitlines()]


def needlevel(stage):
    return stage if stage < 5 else min(150, round(1.8 * stage - 3))


def force(stage):
    """The fighting power of the stage's boss: that of a role a little above the stage's level, as
    the practice server lets it grow. The first two are easier."""
    return {1: 330, 2: 470}.get(stage) or round(412 * ((1.073 * needlevel(stage) + 7) / 8) ** 2.84, -1)


def boss_head(stage):
    return f'charhead_{10012 + stage}'


def position(stage):
    """On the campaign's map, which is walked from east to west in a winding line."""
    column, row = divmod(stage - 1, 6)
    return 2812 - 200 * column, 607 + 150 * (5 - row if column % 2 else row)


def stages():
    for stage, (place, _, _, told) in enumerate(STAGES, 1):
        level = needlevel(stage)
        yield [
            ('id', stage), ('name', place), ('level', f'{level},{level + 1}'), ('taskid', 0),
            ('winexp', round(40 + 4 * level ** 1.25)), ('lostexp', round(10 + level ** 1.25)),
            ('coin', 20 + 20 * level), ('pos', '%d,%d' % position(stage)), ('zhenqi', 3 + level // 2),
            ('needlevel', level), ('monsterhead', boss_head(stage)),
            ('monster1', {'monsterid': stage}), ('monster2', {'monsterid': 300 + stage}),
            ('monster3', {'monsterid': 400 + stage}), ('miaoshu', told)]


def monsters():
    def monster(id, name, level, power, head):
        return [('id', id), ('name', name), ('level', level), ('force', round(power)), ('headstr', head)]

    for stage, (_, boss, troops, _) in enumerate(STAGES, 1):
        level = needlevel(stage)
        yield monster(stage, troops, level, 0.7 * force(stage), TROOP_HEADS[troops])
        yield monster(300 + stage, boss, level + 1, force(stage), boss_head(stage))
        yield monster(400 + stage, f'精英·{boss}', level + 5, 1.15 * force(stage), boss_head(stage))


TABLES = {'Game_stagesxml': ('stage', stages), 'Game_monstersxml': ('monster', monsters)}
