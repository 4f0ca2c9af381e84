"""What is said before and after story stages."""
from .common import table

BEFORE, AFTER = 0, 1
# The town's side stands on the left, all others on the right. A line without a speaker is told.
FRIENDS = {"kestor", "astoven", "pellan", "isembar", "emberlyn", "vitreon", "tanklor", "zirel1"}

# Talks by chapter and point. A line is "speaker: words"; "speaker!" says it with a gesture.
TALKS = {
    ("0-1", BEFORE): """
        pyrrox!: Your light goes out tonight, Lumaron.
        kestor!: Not while I can stand. Come and try!""",
    ("0-1", AFTER): """
        pyrrox: Too late. The Spark is already on its way to Dark Umbrak!
        kestor: That fight took all I had. Others must bring the Spark home.
        Three travellers answered his call. One of them will lead your team.""",
    ("1-1", BEFORE): """
        astoven: Hesker guarded this road. Now a spell has turned him against us.
        astoven!: Beat his troop and then him. That will bring him to his senses.""",
    ("1-1", AFTER): """
        astoven!: His eyes are clear again. Well fought!""",
    ("1-2", BEFORE): """
        astoven: Something has dug its way under the old stones. When one of you is hurt, let the next step in.""",
    ("1-3", BEFORE): """
        astoven: Pellan has scouted the valley for us. Let him do the talking.
        sklor!: This valley is ours now. Turn back!
        pellan: Then we must ask you to move.""",
    ("1-4", BEFORE): """
        astoven: The spell has left a shadow of Hesker behind, and it is strong.
        zirel1!: A shadow has one form, and I have six. Let me go in your place.""",
    ("1-4", AFTER): """
        zirel1: The shadow is gone. What it stole belongs to Hesker again.""",
    ("1-5", AFTER): """
        astoven!: We have prisoners. The old keep in town can hold them.""",
    ("1-6", BEFORE): """
        morgrath!: Umbrak promised me a world, and gave me nothing. Today my storm fights for you.
        pellan: Today, then. We shall see about tomorrow.""",
    ("1-7", AFTER): """
        pellan: The way to the Tech Bureau is clear. The cards that you win in the Prison will serve us there.""",
    ("1-8", BEFORE): """
        isembar!: A king walks ahead of his people. I shall clear this grove alone.""",
    ("1-9", BEFORE): """
        pellan: Their chief holds the pass. The way is long, so spare your strength.""",
    ("1-9", AFTER): """
        astoven!: The valley is free! But the Spark has been carried further on.""",
    ("2-1", BEFORE): """
        astoven: Emberlyn grew up in these canyons, and she knows fire. What do you see?
        emberlyn: Wagon tracks, and they still glow. The Spark came this way.
        sklor: Follow them, then. We like our guests to come to us.""",
    ("2-5", AFTER): """
        emberlyn!: A splinter of the Spark! It will light the tower at home again.""",
    ("2-9", BEFORE): """
        pyrrox!: Is there still light in your town? My furnace will see to that.
        emberlyn: I know more about fire than you ever will.""",
    ("2-9", AFTER): """
        astoven: Raiders are slipping past us. The Guard Team will watch the town.""",
    ("3-1", BEFORE): """
        vitreon: This bay was my home. They came in without asking.
        tanklor!: Rrraah! Tanklor asks nobody either. Tanklor goes first.""",
    ("3-5", AFTER): """
        vitreon!: Their airship is whole. Your town has an airport now.""",
    ("3-9", BEFORE): """
        sklor: Umbrak promised me a world if I stop you here.
        vitreon: He promised one to Morgrath too. Ask him how that went.""",
    ("3-9", AFTER): """
        astoven: Other teams have heard of us. It is time to join forces in a guild.""",
    ("4-1", BEFORE): """
        morgrath: Our truce is over. I want the Spark for myself.
        pellan!: So tomorrow has come.""",
    ("4-5", BEFORE): """
        tanklor: Ground is shaking. Not Tanklor. Something bigger.""",
    ("4-9", BEFORE): """
        morgrath!: My storm remembers your names!
        isembar: Then it knows whom to fear.""",
    ("4-9", AFTER): """
        morgrath: Enough. Umbrak is feeding on the Spark. Hurry, or nobody will have it.""",
    ("5-1", BEFORE): """
        kestor!: My wounds have closed. Did you think I would miss the end?
        astoven: Stay together, and nobody falls.""",
    ("5-5", BEFORE): """
        umbrak: I can hear your steps. They are getting slower.
        kestor: They are getting closer.""",
    ("5-9", AFTER): """
        zirel1!: The last gate is open. The Spark is right behind it.""",
    ("6-1", BEFORE): """
        umbrak!: You came far. You will go no further.
        isembar: We have heard that in every land so far.""",
    ("6-5", BEFORE): """
        emberlyn: The Spark is growing dim. There is not much time.""",
    ("6-9", BEFORE): """
        umbrak!: All the light of your world is mine. What can you bring against it?
        kestor!: Everyone we met on the way.""",
    ("6-9", AFTER): """
        astoven!: The Spark is home. Look how the town shines!
        Umbrak’s best troops still hold out in the elite stages.""",
}


def make():
    rows = []
    for (chapter, point), talk in TALKS.items():
        for line in talk.strip().splitlines():
            speaker, _, words = line.strip().rpartition(": ")
            model = speaker.rstrip("!")
            rows.append(dict(ID=len(rows) + 1, MapChapter=chapter, Icon="Talk" if speaker.endswith("!") else "无",
                             Describe=words, Point=point, Position=0 if not model else 1 if model in FRIENDS else 2,
                             Model=model or "null"))
    table("Dialogue", rows)
