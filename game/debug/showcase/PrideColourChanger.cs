using Voriz;

/// <summary>Tints bruisers by the coloured band that they stand on. Bands are ranges of the x axis.</summary>
public sealed class PrideColourChanger : Component
{
    const float FirstLook = 5, Rate = 2, NearEnough = 0.004f;

    public Actor[]? actors;
    public Colour[] actorsStartColor = [], actorsTargetColor = [];

    /// <summary>The start of each band. The last one ends at minus <see cref="blackX"/>.</summary>
    public float blackX, brownX, redX, orangeX, yellowX, greenX, blueX, purpleX, lightBlueX, whiteX, pinkX;

    public Colour black, brown, red, orange, yellow, green, blue, purple, lightBlue, white, pink;

    /// <summary>The box that limits the bands. Without one they cross the whole stage.</summary>
    public Bounds? area;

    Colour[] lastColours = [];

    /// <summary>Updates the list of bruisers. Those that are already in it keep their original colour.</summary>
    public void GetActors()
    {
        Actor[] known = actors ?? [], found = [.. Actor.CachedActors];
        actorsStartColor = Array.ConvertAll(found, actor => Array.IndexOf(known, actor) is >= 0 and var i ? actorsStartColor[i] : actor.primaryColor);
        actors = found;
        actorsTargetColor = new Colour[found.Length];
        lastColours = Array.ConvertAll(found, static actor => actor.primaryColor);
    }

    protected override void OnStarted() => Later(GetActors, FirstLook);

    protected override void OnFrame()
    {
        if (actors is null) return;
        for (var i = 0; i < actors.Length; i++)
            if (actors[i] != null) Tint(actors[i], i);
        if (actors.Length != Actor.CachedActors.Count || Array.Exists(actors, static actor => actor == null)) GetActors();
    }

    void Tint(Actor actor, int i)
    {
        // Another component has changed the colour, which is the original one from now on.
        if (actor.primaryColor != lastColours[i]) actorsStartColor[i] = actor.primaryColor;
        var target = actorsTargetColor[i] = BandAt(actor.bodyHandeler.Chest.Position) ?? actorsStartColor[i];
        // The target must be reached exactly, because special skins are recognised by their colour.
        var isNear = Vector4.Distance(actor.primaryColor, target) < NearEnough;
        lastColours[i] = isNear ? target : Colour.Lerp(actor.primaryColor, target, Rate * Clock.Delta);
        if (!lastColours[i].Equals(actor.primaryColor)) actor.primaryColor = lastColours[i];
    }

    Colour? BandAt(Vector3 place)
    {
        if (area is { } box && !box.Intersects(new Bounds(place, default))) return null;
        ReadOnlySpan<float> edges = [blackX, brownX, redX, orangeX, yellowX, greenX, blueX, purpleX, lightBlueX, whiteX, pinkX, -blackX];
        ReadOnlySpan<Colour> colours = [black, brown, red, orange, yellow, green, blue, purple, lightBlue, white, pink];
        for (var i = 0; i < colours.Length; i++)
            if (edges[i] < place.X && place.X < edges[i + 1]) return colours[i];
        return null;
    }
}
