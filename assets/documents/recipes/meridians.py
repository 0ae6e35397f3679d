"""The grades of a meridian: the bonus of each, and what the advance to the next one takes."""

TOP = 20
MEDICINE = 21109


def chance(grade):
    """In percent. It falls fast up to the grade at which the common bonus begins, then slowly."""
    return 100 - 10 * grade if grade <= 4 else 68 - 2 * grade


def grades():
    for grade in range(TOP + 1):
        if grade < TOP:
            percent, success = chance(grade), f'成功几率{chance(grade)}%'
            failure = '此阶必定功成' if percent == 100 else '失败不降阶，所耗不退还'
        else:
            percent, success, failure = 0, '已臻化境', '此脉无须再进阶'
        silver = 1000 * (grade + 1) * (grade + 2)
        yield (grade, grade, success, MEDICINE, 20 + 10 * grade, percent, failure, MEDICINE, silver,
               5 * grade, f'本脉属性提高{5 * grade}%')


TABLES = {'Game_jingmai_upxml': ('dict', grades)}
