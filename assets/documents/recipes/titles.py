"""The titles, by their type and from the lowest to the highest. A row: name, how it is won, and a
couplet on it. A title counts as held when its name is part of a held one, so no name may be part of another."""

ARENA, VIP, GUILD_WAR, WEI, SHU, WU, RANKING = range(1, 8)

TITLES = {
    ARENA: [
        ('百战老兵', '竞技前五百名', '身经百战，甲上的刀痕便是凭证。'),
        ('折冲校尉', '竞技前二百名', '临阵摧锋，军中渐有威名。'),
        ('破虏将军', '竞技前五十名', '旌旗所指，敌众望风而走。'),
        ('骠骑将军', '竞技前十名', '位列三公之亚，四方豪杰侧目。'),
        ('万人之敌', '竞技前三名', '万军中取上将首级，如探囊取物。'),
        ('天下无双', '竞技第一名', '演武场上再无敌手，独步当世。'),
    ],
    VIP: [
        ('乡里豪杰', '达到VIP1', '仗义疏财，一乡之人皆来相投。'),
        ('一郡名士', '达到VIP3', '声闻州郡，月旦评上有名。'),
        ('名门贵胄', '达到VIP6', '累世簪缨，门生故吏遍于天下。'),
        ('关内侯', '达到VIP8', '金印紫绶，食邑千户。'),
        ('富可敌国', '达到VIP10', '僮仆万人，资财巨亿。'),
        ('王侯之尊', '达到VIP12', '加九锡，剑履上殿，赞拜不名。'),
    ],
    GUILD_WAR: [
        ('陷阵之士', '军团战第三名', '所攻无不破，同袍皆敢死。'),
        ('虎贲之师', '军团战第二名', '进退如一，锐不可当。'),
        ('威震华夏', '军团战第一名', '一军既出，中原震动。'),
    ],
    WEI: [
        ('虎豹骁骑', '魏国前十名', '百里挑一，号为天下骁锐。'),
        ('五子良将', '魏国前五名', '建兹武功，时之良将。'),
        ('大魏柱石', '魏国第一名', '社稷安危，系于一身。'),
    ],
    SHU: [
        ('白毦精兵', '蜀国前十名', '西方上兵，宿卫中军。'),
        ('五虎上将', '蜀国前五名', '强挚壮猛，并作爪牙。'),
        ('汉室栋梁', '蜀国第一名', '鞠躬尽瘁，志在兴复。'),
    ],
    WU: [
        ('解烦锐卒', '吴国前十名', '战无不胜，能解困危。'),
        ('江表虎臣', '吴国前五名', '跨江据险，保有东南。'),
        ('东吴都督', '吴国第一名', '谈笑之间，樯橹灰飞烟灭。'),
    ],
    RANKING: [
        ('陶朱再世', '财富榜第一名', '三致千金，聚散随心。'),
        ('国士之首', '等级榜第一名', '先天下而行，众人望其项背。'),
        ('力拔山河', '战力榜第一名', '气盖当世，莫敢争锋。'),
    ],
}


def rows():
    names = [name for titles in TITLES.values() for name, _, _ in titles]
    assert all(sum(name in other for other in names) == 1 for name in names)
    for kind, titles in TITLES.items():
        for rank, (name, headline, text) in enumerate(titles, 1):
            number = 100 * kind + rank
            couplet = text.replace('，', '，\n', 1)
            yield number, number, rank, name, couplet, kind, headline


TABLES = {'Game_playertitleconfig': ('dict', rows)}
