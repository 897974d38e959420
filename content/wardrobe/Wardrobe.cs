/*
 * Holds two tables that belong together: Items describes single pieces of clothing, and Presets
 * combines them into costumes by their ids. Rows of Items go through Item, either directly or by
 * way of Hood, Hat and Tail, which fix the slot and add what such pieces need. CrewOnly then
 * changes one flag on a finished row. The compiler does not check that an id in Presets exists in
 * Items, so compare the two by hand after an edit. Rows of Items are grouped by slot and not
 * sorted by id: 266 and 275 stand between 304 and 305. Each call builds a new database.
 */
using Costumes;
using static Costumes.CostumeSlot;

namespace KZ.Content;

/// <summary>The items that bruisers can wear, and the costumes that ship with the game.</summary>
public static class Wardrobe
{
    /// <summary>The items, one in a row. Their ids are saved and sent to peers: never change them.</summary>
    /// <remarks>An item that belongs to one costume has that costume's name.</remarks>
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

        Hat(13, "tricorn", "COSTUME_PIRATE", Hats.Tricorn, 0.25f) with { Hides = CostumeHides.Ears },
        Hat(14, "crumpledTopHat", "COSTUME_HOBO", Hats.CrumpledTopHat, 0.45f) with { Hides = CostumeHides.Ears },
        Hat(15, "truckerCap", "COSTUME_TRUCKER", Hats.TruckerCap, 0.25f),
        Hat(16, "hardHat", "COSTUME_BUILDER", Hats.HardHat, 0.27f),
        Hat(17, "welderVisor", "COSTUME_WELDER", Hats.WeldersVisor, 0.3f),
        Hat(18, "securityCap", "COSTUME_GUARD", Hats.PeakedCap, 0.26f),
        Hat(19, "chefHat", "COSTUME_CHEF", Hats.ChefsHat, 0.5f),
        Hat(20, "sunHelmet", "COSTUME_KEEPER", Hats.SunHelmet, 0.28f) with { Hides = CostumeHides.Ears },
        Hat(21, "crown", "COSTUME_KING", Hats.KingsCrown, 0.3f),
        Hat(22, "wizardHat", "COSTUME_WIZARD", Hats.WizardsHat, 0.5f) with { Hides = CostumeHides.Ears },
        Hat(23, "partyHat", "COSTUME_PARTY", Hats.PartyHat, 0.45f),

        Hood(26, "divingHood", "COSTUME_DIVER", Wigs.DivingHood),
        Hood(27, "hairnet", "COSTUME_BAKER", Wigs.Hairnet),
        Hood(28, "clownWig", "COSTUME_CLOWN", Wigs.Clown),
        Hood(29, "spaceHelmet", "COSTUME_ASTRONAUT", Wigs.SpaceHelmet),
        Hood(32, "bowlWig", "ITEM_BOWL", Wigs.Bowl).CrewOnly(),
        Hood(48, "longWig", "ITEM_LONG_HAIR", Wigs.LongHair).CrewOnly(),
        Hood(57, "pigtailWig", "ITEM_PIGTAILS", Wigs.Pigtails),
        Hood(89, "bunWig", "ITEM_BUN", Wigs.Bun),
        Hood(91, "ponytailWig", "ITEM_PONYTAIL", Wigs.Ponytail),
        Hood(93, "curlyWig", "ITEM_CURLS", Wigs.Curls).CrewOnly(),
        Hood(125, "spikyWig", "ITEM_SPIKES", Wigs.Spikes).CrewOnly(),
        Hood(128, "crestWig", "ITEM_CREST", Wigs.Crest),
        Hood(198, "quiffWig", "ITEM_QUIFF", Wigs.Quiff).CrewOnly(),

        Item(200, "eyePatch", Face, "COSTUME_PIRATE", Masks.EyePatch),
        Item(201, "divingMask", Face, "COSTUME_DIVER", Masks.DivingMask),
        Item(202, "clownNose", Face, "COSTUME_CLOWN", Masks.ClownNose),
        Item(203, "beard", Face, "COSTUME_WIZARD", Masks.Beard),
        Item(204, "moustache", Face, "COSTUME_KING", Masks.Moustache),
        Item(205, "glasses", Face, "COSTUME_PARTY", Masks.Glasses),

        Item(300, "furrySuit", Top, "COSTUME_BEAR", Suits.Furry),
        Item(301, "scalySuit", Top, "COSTUME_DINO", Suits.Scaly),
        Item(302, "spottedSuit", Top, "COSTUME_GIRAFFE", Suits.Spotted),
        Item(303, "featheredSuit", Top, "COSTUME_CHICKEN", Suits.Feathered),
        Item(304, "finnedSuit", Top, "COSTUME_PENGUIN", Suits.Finned),
        Item(266, "stripedShirt", Top, "ITEM_STRIPES", Tops.Striped).CrewOnly(),
        Item(275, "hoopedShirt", Top, "ITEM_HOOPS", Tops.Hooped).CrewOnly(),
        Item(305, "pirateShirt", Top, "COSTUME_PIRATE", Tops.Pirate),
        Item(306, "wetsuit", Top, "COSTUME_DIVER", Tops.Wetsuit),
        Item(307, "patchedCoat", Top, "COSTUME_HOBO", Tops.PatchedCoat),
        Item(308, "waistcoat", Top, "COSTUME_TRUCKER", Tops.Waistcoat),
        Item(309, "stripedVest", Top, "COSTUME_BUILDER", Tops.StripedVest),
        Item(310, "securityShirt", Top, "COSTUME_GUARD", Tops.Uniform),
        Item(311, "apron", Top, "COSTUME_CHEF", Tops.Apron),
        Item(312, "smock", Top, "COSTUME_BAKER", Tops.Smock),
        Item(313, "keeperShirt", Top, "COSTUME_KEEPER", Tops.Keeper),
        Item(314, "royalRobe", Top, "COSTUME_KING", Tops.RoyalRobe),
        Item(315, "clownSuit", Top, "COSTUME_CLOWN", Tops.Clown),
        Item(316, "wizardRobe", Top, "COSTUME_WIZARD", Tops.WizardsRobe),
        Item(317, "spaceSuit", Top, "COSTUME_ASTRONAUT", Tops.SpaceSuit),
        Item(318, "partyShirt", Top, "COSTUME_PARTY", Tops.PartyShirt),

        Item(700, "welderGloves", Hands, "COSTUME_WELDER", Gear.WeldersGloves),
        Item(701, "whiteGloves", Hands, "COSTUME_CLOWN", Gear.WhiteGloves),
        Item(702, "furryMittens", Hands, "COSTUME_BEAR", Gear.FurryMittens),
        Item(703, "spaceGloves", Hands, "COSTUME_ASTRONAUT", Gear.SpaceGloves),

        Item(400, "furryLegs", Bottom, "COSTUME_BEAR", Suits.Legwarmers).CrewOnly(),
        Item(192, "shorts", Bottom, "ITEM_SHORTS", Gear.Shorts).CrewOnly(),
        Item(25, "longShorts", Bottom, "ITEM_LONG_SHORTS", Gear.LongShorts).CrewOnly(),
        Item(401, "trousers", Bottom, "ITEM_TROUSERS", Gear.Trousers).CrewOnly(),
        Item(402, "securityPants", Bottom, "COSTUME_GUARD", Gear.BeltedTrousers),
        Item(403, "dungarees", Bottom, "COSTUME_WELDER", Gear.Dungarees),

        Item(500, "paws", Feet, "COSTUME_BEAR", Suits.Paws),
        Item(501, "birdFeet", Feet, "COSTUME_CHICKEN", Suits.BirdFeet),
        Item(502, "frogFeet", Feet, "COSTUME_FROG", Suits.FrogFeet).CrewOnly(),
        Item(503, "boots", Feet, "ITEM_BOOTS", Gear.Boots),
        Item(504, "flippers", Feet, "COSTUME_DIVER", Gear.Flippers),
        Item(505, "clownShoes", Feet, "COSTUME_CLOWN", Gear.ClownShoes),

        Item(610, "airTank", Back, "COSTUME_DIVER", Gear.AirTank),
        Item(611, "plait", Back, "ITEM_PLAIT", Wigs.Plait),
        Item(612, "cape", Back, "COSTUME_KING", Gear.Cape),
        Item(613, "rockets", Back, "COSTUME_ASTRONAUT", Gear.Rockets),
        Tail(600, "stubTail", "COSTUME_BEAR", Tails.Stub).CrewOnly(),
        Tail(601, "chickenTail", "COSTUME_CHICKEN", Tails.Chicken),
        Tail(602, "dinoTail", "COSTUME_DINO", Tails.Dino),
        Tail(603, "catTail", "COSTUME_CAT", Tails.Cat),
        Tail(604, "lionTail", "COSTUME_LION", Tails.Lion).CrewOnly(),
        Tail(605, "tasselTail", "COSTUME_ELEPHANT", Tails.Tassel),
        Tail(606, "penguinTail", "COSTUME_PENGUIN", Tails.Penguin).CrewOnly(),
        Tail(607, "rabbitTail", "COSTUME_RABBIT", Tails.Rabbit),
        Tail(608, "sharkTail", "COSTUME_SHARK", Tails.Shark).CrewOnly(),
        Tail(609, "monkeyTail", "COSTUME_MONKEY", Tails.Monkey).CrewOnly());

    /// <summary>The presets, one in a row. Players' saved choices are indexes of this list: add new ones at the end.</summary>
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
        Preset("MONKEY", "COSTUME_MONKEY", 12, 300, 400, 609),
        Preset("KEEPER", "COSTUME_KEEPER", 20, 313, 192, 503),
        Preset("KING", "COSTUME_KING", 21, 204, 314, 400, 612),
        Preset("CLOWN", "COSTUME_CLOWN", 28, 202, 315, 701, 400, 505),
        Preset("WIZARD", "COSTUME_WIZARD", 22, 203, 316),
        Preset("ASTRONAUT", "COSTUME_ASTRONAUT", 29, 317, 703, 400, 503, 613),
        Preset("PARTY", "COSTUME_PARTY", 23, 205, 318, 192),
        Preset("Pirate", "COSTUME_PIRATE", 13, 200, 305, 25, 503),
        Preset("Scuba", "COSTUME_DIVER", 26, 201, 306, 400, 504, 610),
        Preset("Hobo", "COSTUME_HOBO", 14, 307, 401),
        Preset("Trucker", "COSTUME_TRUCKER", 15, 308, 401, 503),
        Preset("Construction 01", "COSTUME_BUILDER", 16, 309, 401, 503),
        Preset("Construction 02", "COSTUME_WELDER", 17, 700, 403, 503),
        Preset("Security", "COSTUME_GUARD", 18, 310, 402, 503),
        Preset("Security female", "COSTUME_WARDEN", 18, 310, 402, 503, 611),
        Preset("FOOD PRODUCTION 1", "COSTUME_CHEF", 19, 311, 401),
        Preset("FOOD PRODUCTION 2", "COSTUME_BAKER", 27, 312, 503));

    /// <summary>
    /// The common way to make an item; Hood, Hat and Tail call it as well. The recipe is not run
    /// here: it is wrapped in a function that has Tailor sew the piece when it is called, so
    /// listing the whole wardrobe builds no clothes. The name serves both as the item's name and as
    /// the one given to Tailor. What an item hides, its hat box and whether it takes dye keep the
    /// defaults of CostumeObject, unless a with expression on the result replaces them. For an item
    /// that sits on the back but is no tail, such as the cape, call this directly.
    /// </summary>
    static CostumeObject Item(ushort id, string name, CostumeSlot slot, string textKey, Action<Tailor> recipe) =>
        new(id, name, slot, textKey, () => Tailor.Sew(name, recipe));

    /// <summary>
    /// Puts the item in the head slot and marks the ears as hidden. Animal hoods, wigs, the hairnet
    /// and the space helmet are all made this way, so choose it by whether the ears must vanish and
    /// not by the look of the piece. No hat box is set here; a piece that needs one goes through
    /// Hat. A later CrewOnly keeps the hidden ears, because a with expression copies all other
    /// values: the bowl wig, for example, ends up with both settings.
    /// </summary>
    static CostumeObject Hood(ushort id, string name, string textKey, Action<Tailor> recipe) =>
        Item(id, name, Head, textKey, recipe) with { Hides = CostumeHides.Ears };

    /// <summary>
    /// Puts the item in the head slot with a box made from the given height, which runs from 0.25
    /// for the tricorn and the trucker cap to 0.5 for the chef's and the wizard's hats. Unlike Hood
    /// it does not hide the ears. A hat that must do so says it in its own row, as the tricorn, the
    /// crumpled top hat, the sun helmet and the wizard's hat do; that addition leaves the box as it
    /// was. If a hat's shape gets taller or flatter, look at its height here too.
    /// </summary>
    static CostumeObject Hat(ushort id, string name, string textKey, Action<Tailor> recipe, float height) =>
        Item(id, name, Head, textKey, recipe) with { HatBox = Hats.Box(height) };

    /// <summary>
    /// Puts the item in the back slot, which it shares with the air tank, the plait, the cape and
    /// the rockets, and marks the tail as hidden. Those four are made by Item and so do not set
    /// that mark here. No preset lists two items for the back: the king has the cape, 612, and the
    /// bear the stub tail, 600. Keep to that when you add a costume. The tasselled tail, 605, shows
    /// that one tail can serve several presets, here the elephant and the giraffe.
    /// </summary>
    static CostumeObject Tail(ushort id, string name, string textKey, Action<Tailor> recipe) =>
        Item(id, name, Back, textKey, recipe) with { Hides = CostumeHides.Tail };

    /// <summary>Marks an item whose colour is always the crew's, so that the editor offers no dye.</summary>
    static CostumeObject CrewOnly(this CostumeObject item) => item with { TakesDye = false };

    /// <summary>
    /// Wraps a list of item ids as a save entry, the same type that the name is set on. The flag
    /// says that the list holds item ids alone, with no colour ids among them, so do not mix dyes
    /// into a row. BEAR, for example, is 1, 300, 400, 500 and 600: hood, suit, legs, paws and tail.
    /// With no ids, as for PLAIN, the array is empty and not null. The name and the text key are
    /// independent: "Scuba" is shown under COSTUME_DIVER, and the two security presets differ by
    /// key and by the plait, 611.
    /// </summary>
    static CostumePreset Preset(string name, string textKey, params ushort[] items) =>
        new(new CostumeSaveEntry(items, includesColorIds: false) { Name = name }, textKey);
}
