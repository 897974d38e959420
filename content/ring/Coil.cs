namespace KZ.Content;

/// <summary>A look of height 1 that is stretched from where it stands up to a thing that rises.</summary>
sealed class Coil : Component
{
    public Transform Top { get; set; } = null!;

    protected override void OnLateFrame() => Transform.LocalScale = new Vector3(1, Top.DrawnPosition.Y - Transform.Position.Y, 1);
}
