namespace KZ.Content;

/// <summary>The source of a felt's colour; the names are also those of its materials.</summary>
enum Tint { Costume, User, Fixed }

/// <summary>The material of a part of an item.</summary>
/// <param name="Colour">Depending on the tint: a shade of the crew's cloth, the colour of an item without a dye, or a fixed colour.</param>
readonly record struct Felt(Tint Tint, Colour Colour, Marking Marking = Marking.Plain)
{
    public static readonly Felt Fur = new(Tint.Costume, Colour.White), DarkFur = new(Tint.Costume, new(0.66f, 0.62f, 0.66f));

    public static readonly Felt Cream = Fixed("F6EDD8"), Charcoal = Fixed("3B3A45"), Wood = Fixed("B98A5A"), Cocoa = Fixed("6E5546");
    public static readonly Felt Brass = Fixed("E0B458"), Rose = Fixed("E3A3A3"), Coral = Fixed("D4705F"), Steel = Fixed("A9B4BF");
    public static readonly Felt Moss = Fixed("75865A");

    /// <summary>The material of shiny eyes and noses.</summary>
    public static readonly Felt Bead = Fixed("1C1117") with { Marking = Marking.Bead };

    /// <summary>The felt that most items offer for dyeing.</summary>
    public static readonly Felt Trim = Cream.Dyeable;

    /// <summary>The same felt in the item's dye. An item has one colour that can be dyed.</summary>
    public Felt Dyeable => this with { Tint = Tint.User };

    static Felt Fixed(string hex) => new(Tint.Fixed, Colour.FromHex(hex)!.Value);
}
