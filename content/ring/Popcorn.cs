namespace KZ.Content;

/// <summary>A piece of popcorn that hops out of its box. It has no collider.</summary>
sealed class Popcorn : Decoration
{
    Vector3 velocity;

    public static Stuff Stuff => Stuff.Cotton.Dyed(new Colour(0.9f, 0.84f, 0.64f));

    /// <summary>The shape of the popcorn, about a hand wide.</summary>
    public static StuffSet Puff() => new StuffSet().Ball(Stuff, default, 0.22f, 8).Ball(Stuff, new(0.18f, 0.1f, 0), 0.16f, 8)
        .Ball(Stuff, new(-0.1f, 0.14f, 0.13f), 0.15f, 8);

    public static GameObject Build()
    {
        var piece = new GameObject("Popcorn");
        piece.Add<MeshRenderer>(static look =>
            (look.Mesh, look.SharedMaterial) = (SharedAssets.GetOrAdd("Popcorn", static () => Puff().Join("Popcorn").Mesh), Stuff.Material));
        piece.Add<RotateOverTime>().rotationSpeed = new Vector3(300, 0, 170);
        piece.Add<DespawnTimer>().delay = 1.6f;
        return piece.Add<Popcorn>().GameObject;
    }

    protected override void OnStarted() => velocity = Seats.PointAt(Dice.Range(0f, 360f), Dice.Range(0.5f, 1.6f), Dice.Range(7f, 10f));

    protected override void OnFrame()
    {
        velocity += Physics.Gravity * Clock.Delta;
        Transform.Position += velocity * Clock.Delta;
    }
}
