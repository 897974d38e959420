namespace KZ.Content;

/// <summary>What colours a felt; also the name of its material.</summary>
enum Tint { Costume, User, Fixed }

/// <summary>What a part of an item is made of.</summary>
/// <param name="Colour">A shade of the crew's cloth, the colour while it is not dyed, or the colour for good.</param>
readonly record struct Felt(Tint Tint, Colour Colour, Marking Marking = Marking.Plain)
{
    public static readonly Felt Fur = new(Tint.Costume, Colour.White), DarkFur = new(Tint.Costume, new(0.66f, 0.62f, 0.66f));

    public static readonly Felt Cream = Fixed("F6EDD8"), Charcoal = Fixed("3B3A45"), Wood = Fixed("B98A5A"), Cocoa = Fixed("6E5546");
    public static readonly Felt Brass = Fixed("E0B458"), Rose = Fixed("E3A3A3"), Coral = Fixed("D4705F"), Steel = Fixed("A9B4BF");
    public static readonly Felt Moss = Fixed("75865A");

    /// <summary>A shiny eye or nose.</summary>
    public static readonly Felt Bead = Fixed("1C1117") with { Marking = Marking.Bead };

    /// <summary>The felt that most items offer for dyeing.</summary>
    public static readonly Felt Trim = Cream.Dyeable;

    /// <summary>The same, but taking the item's dye. An item has one such colour.</summary>
    public Felt Dyeable => this with { Tint = Tint.User };

    static Felt Fixed(string hex) => new(Tint.Fixed, Colour.FromHex(hex)!.Value);
}
