using Costumes;
using static Costumes.CostumeSlot;

namespace KZ.Content;

/// <summary>What can be worn, and the costumes that ship with the game.</summary>
public static class Wardrobe
{
    /// <summary>One row for each item. Its id is saved and sent to peers: never renumber.</summary>
    /// <remarks>An item that belongs to one costume goes by that costume's name.</remarks>
    public static CostumeDatabase Items() => new(
        Hood(1, "bearHood", "COSTUME_BEAR", Hoods.Bear),
        Hood(2, "chickenHood", "COSTUME_CHICKEN", Hoods.Chicken),
        Hood(3, "dinoHood", "COSTUME_DINO", Hoods.Dino),
        Hood(4, "catHood", "COSTUME_CAT", Hoods.Cat),
        Hood(5, "lionHood", "COSTUME_LION", Hoods.Lion),
        Hood(6, "elephantHood", "COSTUME_ELEPHANT", Hoods.Elephant),
        Hood(7, "giraffeHood", "COSTUME_GIRAFFE", Hoods.Giraffe),
        Hood(8, "penguinHood", "COSTUME_PENGUIN", Hoods.Penguin),
        Hood(9, "frogHood", "COSTUME_FROG", Hoods.Frog),
        Hood(10, "rabbitHood", "COSTUME_RABBIT", Hoods.Rabbit),
        Hood(11, "sharkHood", "COSTUME_SHARK", Hoods.Shark),
        Hood(12, "monkeyHood", "COSTUME_MONKEY", Hoods.Monkey),

        Item(300, "furrySuit", Top, "COSTUME_BEAR", Suits.Furry),
        Item(301, "scalySuit", Top, "COSTUME_DINO", Suits.Scaly),
        Item(302, "spottedSuit", Top, "COSTUME_GIRAFFE", Suits.Spotted),
        Item(303, "featheredSuit", Top, "COSTUME_CHICKEN", Suits.Feathered),
        Item(304, "finnedSuit", Top, "COSTUME_PENGUIN", Suits.Finned),

        Item(400, "furryLegs", Bottom, "COSTUME_BEAR", Suits.Legwarmers),

        Item(500, "paws", Feet, "COSTUME_BEAR", Suits.Paws),
        Item(501, "birdFeet", Feet, "COSTUME_CHICKEN", Suits.BirdFeet),
        Item(502, "frogFeet", Feet, "COSTUME_FROG", Suits.FrogFeet),

        Tail(600, "stubTail", "COSTUME_BEAR", Tails.Stub),
        Tail(601, "chickenTail", "COSTUME_CHICKEN", Tails.Chicken),
        Tail(602, "dinoTail", "COSTUME_DINO", Tails.Dino),
        Tail(603, "catTail", "COSTUME_CAT", Tails.Cat),
        Tail(604, "lionTail", "COSTUME_LION", Tails.Lion),
        Tail(605, "tasselTail", "COSTUME_ELEPHANT", Tails.Tassel),
        Tail(606, "penguinTail", "COSTUME_PENGUIN", Tails.Penguin),
        Tail(607, "rabbitTail", "COSTUME_RABBIT", Tails.Rabbit),
        Tail(608, "sharkTail", "COSTUME_SHARK", Tails.Shark),
        Tail(609, "monkeyTail", "COSTUME_MONKEY", Tails.Monkey));

    /// <summary>One row for each preset. Players' saved choices are places in this list: a new one goes to the end.</summary>
    public static CostumePresetDatabase Presets() => new(
        Preset("PLAIN", "COSTUME_PLAIN"),
        Preset("BEAR", "COSTUME_BEAR", 1, 300, 400, 500, 600),
        Preset("CHICKEN", "COSTUME_CHICKEN", 2, 303, 400, 501, 601),
        Preset("DINO", "COSTUME_DINO", 3, 301, 400, 500, 602),
        Preset("CAT", "COSTUME_CAT", 4, 300, 400, 603),
        Preset("LION", "COSTUME_LION", 5, 300, 400, 500, 604),
        Preset("ELEPHANT", "COSTUME_ELEPHANT", 6, 300, 400, 605),
        Preset("GIRAFFE", "COSTUME_GIRAFFE", 7, 302, 400, 605),
        Preset("PENGUIN", "COSTUME_PENGUIN", 8, 304, 400, 501, 606),
        Preset("FROG", "COSTUME_FROG", 9, 301, 400, 502, 600),
        Preset("RABBIT", "COSTUME_RABBIT", 10, 300, 400, 607),
        Preset("SHARK", "COSTUME_SHARK", 11, 304, 400, 608),
        Preset("MONKEY", "COSTUME_MONKEY", 12, 300, 400, 609));

    static CostumeObject Item(ushort id, string name, CostumeSlot slot, string textKey, Action<Tailor> recipe) =>
        new(id, name, slot, textKey, () => Tailor.Sew(name, recipe));

    static CostumeObject Hood(ushort id, string name, string textKey, Action<Tailor> recipe) =>
        Item(id, name, Head, textKey, recipe) with { Hides = CostumeHides.Ears };

    static CostumeObject Tail(ushort id, string name, string textKey, Action<Tailor> recipe) =>
        Item(id, name, Back, textKey, recipe) with { Hides = CostumeHides.Tail };

    static CostumePreset Preset(string name, string textKey, params ushort[] items) =>
        new(new CostumeSaveEntry(items, includesColorIds: false) { Name = name }, textKey);
}
