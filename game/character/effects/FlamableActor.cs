using Voriz;

/// <summary>Sets the whole bruiser on fire when two of its parts burn. It then runs about in panic.</summary>
public sealed class FlamableActor : Component
{
    public Flamable[] flamables = [];

    /// <summary>Free for tools. The game reads <see cref="ControlHandeler.burning"/>.</summary>
    public bool burning;

    public Actor actor = null!;

    protected override void OnFrame()
    {
        var alight = 0;
        foreach (var part in flamables)
            if (part.burning) alight++;
        if (alight < 2 || actor.controlHandeler is not { } driver) return;
        driver.burning = true;
        foreach (var part in flamables) part.burning = true;
    }
}
