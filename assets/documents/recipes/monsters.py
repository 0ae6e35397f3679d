"""Everybody whom a player may meet in a fight, from the recipes of the places where he meets them."""

import campaign
import divine_generals
import formation
import mine
import team_dungeons


def monsters():
    for place in campaign, divine_generals, mine, formation, team_dungeons:
        yield from place.monsters()


TABLES = {'Game_monstersxml': ('monster', monsters)}
