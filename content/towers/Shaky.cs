namespace KZ.Content;

/// <summary>Marks ground that is about to fall.</summary>
static class Shaky
{
    /// <summary>Lets a piece rattle, and keeps paths off it from now on. Call it in play.</summary>
    public static void Warn(Piece ground)
    {
        ground.Rattle();
        if (!Stage.HasAuthority) return;
        var (centre, half) = ground.Bounds;
        var hole = new GameObject("Shaky ground");
        hole.Transform.Position = ground.Transform.PointToWorld(centre);
        hole.Add<NavHole>(gap => gap.Size = half * 2 + Vector3.UnitY * 0.3f);
    }
}
