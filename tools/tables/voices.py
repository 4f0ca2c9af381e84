"""Each hero's call: a few notes of its own, played when it joins, advances or enters the team."""
from .common import chance, content_file
from .roster import HERO_IDS, HEROES

# By a hero's kind: the instrument and the notes that it chooses from.
KINDS = {
    "1": ('overtones="1 0.8 0.5 0.35 0.2 0.1" attack="0.03" decay="0.5" sustain="0.7" release="0.15" volume="0.36"',
          ["G3", "C4", "E4", "G4", "A4", "C5"]),
    "2": ('overtones="1 0.1 0.4 0 0.2" attack="0.02" decay="0.5" sustain="0.6" release="0.2" vibrato="2.5" volume="0.42"',
          ["D4", "F4", "A4", "B4", "D5", "E5"]),
    "3": ('overtones="1 0.9 0.7 0.6 0.5 0.4" attack="0.04" decay="0.6" sustain="0.7" release="0.2" vibrato="5" noise="0.2" '
          'volume="0.45"', ["E2", "G2", "A2", "B2", "D3", "E3"]),
}


def call(hero):
    name, kind = HEROES[hero - 5001][:2]
    notes = "%s:0.5 %s %s %s:2.5" % tuple(chance(hero).sample(KINDS[kind][1], 4))
    return '  <sound name="%s%d" seconds="1" tempo="320"><voice instrument="kind%s" notes="%s"/></sound>' % (name, hero, kind, notes)


def make():
    instruments = ['  <instrument name="kind%s" %s/>' % (kind, sound) for kind, (sound, _) in KINDS.items()]
    calls = [call(hero) for hero in HERO_IDS]
    content_file("voices.xml", "\n".join(["<sounds>", *instruments, *calls, "</sounds>"]))
