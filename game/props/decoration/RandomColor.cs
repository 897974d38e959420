/// <summary>Gives the renderer on its object a random colour.</summary>
public sealed class RandomColor : Decoration
{
    protected override void OnStarted() =>
        Get<Renderer>().Live()?.Material.Live()?.SetColour("_BaseColor", new Colour(Dice.Unit(), Dice.Unit(), Dice.Unit()));
}
