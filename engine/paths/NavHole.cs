namespace Toybox;

/// <summary>A box that is cut out of the navigation mesh while this is enabled, where it stood when it was switched on.</summary>
public sealed class NavHole : Component
{
    public Vector3 Size { get; set; } = Vector3.One;

    /// <summary>Takes the cube of side 1 to the hole's place in the world.</summary>
    internal Matrix4x4 Box { get; private set; }

    protected override void OnEnabled()
    {
        Box = Matrix4x4.CreateScale(Size) * Transform.WorldMatrix;
        NavMesh.Switch(this, open: true);
    }

    protected override void OnDisabled() => NavMesh.Switch(this, open: false);
}
