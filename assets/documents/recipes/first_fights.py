"""The eight fights that the client knows by heart, for a new role's first stages.

A script gives the blows by turns, the winner's first, as percents of the target's life; the last
one takes whatever is left. Before a number, ! marks a critical hit and a letter a tactic.
"""

import json

import campaign
import tactics

LIFE, POWER, POWER_REGAINED = 420, 160, 6  # of a new role
# Id, and the field of a line that holds its element's part of the damage.
TACTICS = {'S': (101101, None), 'H': (103401, None), 'F': (110101, 19), 'W': (110901, 20), 'T': (130601, None)}

# Id, monster, its life, script, and what else the record says.
FIGHTS = [
    ('1', 1, 190, '27 5 S38 4 !35', {'warTime': 20}),
    ('2', 2, 230, '26 6 !41 0 S33', {'warTime': 20}),
    ('3', 3, 270, 'S36 7 25 W9 !39', {'warTime': 20}),
    ('4', 4, 420, '18 7 0 8 S26 !11 !30 0 F26', {'warTime': 24}),
    ('boss1', 301, 330, '18 9 S25 H15 !28 0 F29', {'winc': 1}),
    ('boss2', 302, 480, '14 9 S19 W14 0 10 !24 0 15 !16 F28', {'winc': 2}),
    ('boss3', 303, 720, '10 8 S14 T16 9 0 !16 9 0 W12 F15 !14 10 8 11 T15 !S15', {'winc': 3}),
    ('boss3loss', 303, 720, '8 9 10 S12 T17 0 9 8 !15 0 W12 F13 0 !13 11 9 T18', {}),
]


def lines(ids, lives, script):
    costs = {row[0]: row[6] for row in tactics.rows()}
    life, power = list(lives), [POWER, POWER]
    for turn, blow in enumerate(script):
        one, other = turn % 2, 1 - turn % 2
        skill, element = TACTICS.get(blow.strip('!0123456789'), (0, None))
        last = turn == len(script) - 1
        damage = life[other] if last else lives[other] * int(blow.lstrip('!' + ''.join(TACTICS))) // 100
        life[other] -= damage
        assert last or life[other] > 0
        power[one] -= costs.get(skill, 0)
        regained = min(POWER_REGAINED, POWER - power[one])
        line = [ids[one], life[one], power[one], skill, damage, 0, ids[other], life[other],
                power[other], 1, '', '', 1.5 if '!' in blow else 1, 0, 0, regained, 0, 0, 0, 0, 0]
        if element:
            line[element] = damage // 4
        power[one] += regained
        yield ','.join(map(str, line))


def rows():
    monsters = {dict(row)['id']: dict(row) for row in campaign.monsters()}
    for name, number, life, script, more in FIGHTS:
        monster, enemy, won = monsters[number], f'{number}g1', name != 'boss3loss'
        order = 1 if won else -1
        record = {
            'ret': 0, 'warresult': 'win' if won else 'fail', 'usef': 1, **more,
            'warchar': [f'0,主公,1,1,self,{LIFE},{POWER},{LIFE},{POWER}',
                        f'{enemy},{monster["name"]},{monster["headstr"]},{monster["level"]},'
                        f'{"boss" if number > 300 else "monster"},{life},{POWER},{life},{POWER}'],
            'warLog': '|'.join(lines(['0', enemy][::order], [LIFE, life][::order], script.split()))}
        yield [('id', name), ('desc', json.dumps(record, ensure_ascii=False, separators=(',', ':')))]


TABLES = {'Game_qvwarrizhi': ('libs/fuben', rows)}
