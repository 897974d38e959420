namespace KZ.Game.Data;

/// <summary>A wave of enemies: the entrants, and the text keys and colours of its banners.</summary>
public sealed class Wave
{
    public string beginCode = "", endCode = "";
    public Colour beginColour = Colour.White, endColour = Colour.White;
    public List<BruiserSetup> bruisers = [];
}
