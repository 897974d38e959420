namespace KZ.Content;

/// <summary>Stretches a mesh of height 1 from its place up to an object that rises.</summary>
sealed class StretchedSpring : Component
{
    public Transform Top { get; set; } = null!;

    protected override void OnLateFrame() => Transform.LocalScale = new Vector3(1, Top.DrawnPosition.Y - Transform.Position.Y, 1);
}
