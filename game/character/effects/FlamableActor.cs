using Voriz;

/// <summary>When two of a bruiser's parts burn, the whole of it does, and it runs in panic.</summary>
public sealed class FlamableActor : Component
{
    public Flamable[] flamables = [];

    /// <summary>Carried along; the bruiser's driver knows whether it burns.</summary>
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
