namespace KZ.Content;

/// <summary>Ground that is about to go.</summary>
static class Shaky
{
    /// <summary>In play: the piece rattles, and from now on no path leads over it.</summary>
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
