"""Everybody whom a player may meet in a fight, from the recipes of the places where he meets them."""

import campaign
import divine_generals
import formation
import mine


def monsters():
    for place in campaign, divine_generals, mine, formation:
        yield from place.monsters()


TABLES = {'Game_monstersxml': ('monster', monsters)}
