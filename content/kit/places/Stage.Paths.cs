using KZ.Game;

namespace KZ.Content;

/// <summary>The navigation mesh for computer bruisers and pilots.</summary>
public sealed partial class Stage
{
    /// <summary>The cost of a climb for each metre: it takes far longer than a walk.</summary>
    public const float ClimbCost = 2;

    /// <summary>The most by which the navigation mesh exceeds the box round the stage's points, in metres.</summary>
    const float Roaming = 24;

    Bounds? navigationBounds;

    /// <summary>The mesh over all that is fixed, and over ground that can give way. Travelling pieces have meshes of their own.</summary>
    public NavSurface Navigation { get; private set; } = null!;

    /// <summary>Limits the navigation mesh to a box. By default it covers the solid pieces round the stage's points.</summary>
    public Stage NavigationBounds(Interval x, Interval y, Interval z)
    {
        navigationBounds = Box(x, y, z);
        return this;
    }

    /// <summary>
    /// Lets computer bruisers climb between two places. These lie on the ground, at least 0.4 m from edges and walls, and move with it.
    /// </summary>
    public NavLink ClimbLink(Vector3 from, Vector3 to) => Navigation.Link(from, to, ClimbCost);

    /// <summary>
    /// Lets computer bruisers jump between two places. If these are on travelling pieces, set <see cref="NavLink.OpenWithin"/>.
    /// </summary>
    public NavLink JumpLink(Vector3 from, Vector3 to, bool bothWays = true) => Navigation.Link(from, to, 1, NavArea.Jump, bothWays);

    void FinishPaths()
    {
        Bench.AddTravellingNavigation();
        var standing = Bench.Pieces.FindAll(static piece => piece.Collider != null && piece.BodyOwner is null or { Travels: false });
        Navigation.Bounds = navigationBounds ?? WalkedAmong(standing);
        foreach (var piece in standing)
        {
            if (piece is { Area: not null, BodyOwner: not null }) Navigation.Also.Add(piece.Collider!);
            if (piece.Area is { } area and not NavArea.Floor && piece.Collider!.Bounds is var box)
                Navigation.Mark(box.Centre, box.Extents * 2 + Vector3.UnitY * 0.3f, area);
        }
        foreach (var ground in Bench.Grounds.Where(static ground => !ground.Key.Travels).ToList())
            AddFooting(ground.Key, ground.Key.BoundsOf(ground));
        events.Started += () => Run(LayThrowPoints());
    }

    Bounds WalkedAmong(List<Piece> pieces)
    {
        var solid = Bounds.Around([.. pieces.SelectMany(static piece => new[] { piece.Collider!.Bounds.Min, piece.Collider.Bounds.Max })]);
        var near = Bounds.Around([.. Points.Select(static point => point.Transform.Position)]);
        var least = Vector3.Max(solid.Min - new Vector3(0.5f), (near.Min - new Vector3(Roaming)) with { Y = killFloorTop ?? near.Min.Y - Roaming });
        return Bounds.Between(least,
            Vector3.Max(least + Vector3.One, Vector3.Min(solid.Max + new Vector3(0.5f, 2, 0.5f), near.Max + new Vector3(Roaming))));
    }

    static void AddFooting(Piece machine, Bounds ground)
    {
        var hole = new GameObject("Gap").Add<NavHole>(gap => (gap.Size, gap.Enabled) = (ground.Extents * 2 + Vector3.UnitY * 0.3f, false));
        hole.Transform.SetPose(machine.Transform.PointToWorld(ground.Centre), machine.Transform.Rotation);
        machine.Add<Footing>(footing => (footing.Hole, footing.Enabled) = (hole, HasAuthority));
    }

    /// <summary>Lays the points from which computer bruisers throw others off the stage, once every mesh is there.</summary>
    static IEnumerator<Wait> LayThrowPoints()
    {
        yield return Wait.NextFrame;
        // In waves the director lays them, after it has added its own meshes.
        if (Networking.Utils.KZNetUtils.GetCurrentMode() != Gamemodes.GameModeEnum.Waves) KZPuntosLanzamiento.Asegurar();
    }
}
