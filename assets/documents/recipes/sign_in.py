"""The thirty days of the monthly sign-in. Only the server reads a day's count."""

# Item, count, and the VIP level from which the day pays double. The items from 40001 on are gift packs.
DAYS = [(41001, 1, 0), (21107, 100, 1), (21104, 10, 0), (41002, 1, 0), (40006, 1, 2),
        (21125, 2, 0), (20036, 1, 3), (21100, 5, 0), (21105, 3, 0), (40009, 1, 4),
        (21120, 3, 0), (20100, 2, 5), (21116, 2, 0), (20038, 1, 0), (40007, 1, 7),
        (21118, 3, 0), (21124, 1, 8), (21101, 3, 0), (20000, 5, 0), (40011, 1, 9),
        (21117, 2, 0), (20011, 1, 10), (21133, 5, 0), (20047, 1, 0), (40005, 1, 11),
        (21119, 2, 0), (21102, 1, 12), (21130, 1, 0), (20003, 1, 0), (40051, 1, 13)]


def rows():
    for day, (item, count, vip) in enumerate(DAYS, 1):
        yield day, day, '', item, count, '', '', vip


TABLES = {'Game_signxml': ('dict', rows)}
