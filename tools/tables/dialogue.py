"""What is said before and after story stages."""
from .common import table


def make():
    lines = [("kestor", "We have landed. Keep your eyes open."), ("sklor", "This valley is ours, Lumaron!"),
             ("pellan", "Then we must ask you to move."), ("pyrrox", "Burn, little lights!"),
             ("astoven", "Stay together and nobody falls."), ("umbrak", "You came far. You will go no further."),
             ("isembar", "Darkness is only a place without us."), ("tanklor", "Rrrraaah!"),
             ("emberlyn", "Wait. Something is wrong here."), ("morgrath", "My storm remembers your names."),
             ("vitreon", "I fight for nobody. Today I fight with you."), ("zirel1", "The gate is open. Hurry!")]
    rows = []
    for stage_ in range(1, 55):
        chapter = "%d-%d" % ((stage_ - 1) // 9 + 1, (stage_ - 1) % 9 + 1)
        if (stage_ - 1) % 9 not in (0, 4, 8):
            continue
        for point in (1, 2):
            for i in range(2):
                who, line = lines[(stage_ + point * 3 + i) % 12]
                rows.append(
                    dict(ID=len(rows) + 1, MapChapter=chapter, Icon="无", Describe=line, Point=point, Position=1 + i,
                         Model=who))
    table("Dialogue", rows)
