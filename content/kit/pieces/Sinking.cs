using Wire;

namespace KZ.Content;

/// <summary>Removes what has sunk in water that has no floor.</summary>
public static class Sinking
{
    /// <summary>Removes a synced thing from all machines once it has fallen below a height.</summary>
    public static GameObject DespawnsBelow(this GameObject thing, float height) => thing.Add<LowestHeight>(made => made.Height = height).GameObject;

    /// <summary>Makes a piece splash and sink, and removes it a little below the surface. It must already have its body.</summary>
    public static Piece Sinks(this Piece piece, float surface)
    {
        piece.Object.Floating(0.3f).DespawnsBelow(surface - 2.5f - piece.Bounds.Max.Y);
        return piece;
    }

    sealed class LowestHeight : Component
    {
        public float Height { get; set; }

        protected override void OnStep()
        {
            if (Transform.Position.Y < Height && Stage.HasAuthority) NetworkServer.Destroy(GameObject);
        }
    }
}
