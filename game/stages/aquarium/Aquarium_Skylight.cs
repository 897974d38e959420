/// <summary>Shows the tank's lid only while the camera is low enough to look under it.</summary>
public sealed class Aquarium_Skylight : Component
{
    public Transform? gameCamera;
    public float showHeight;
    public MeshRenderer? skylight;

    protected override void OnStarted() => gameCamera = Camera.Main.Live()?.Transform;

    protected override void OnFrame()
    {
        if (gameCamera != null && skylight != null) skylight.Enabled = gameCamera.Position.Y <= showHeight;
    }
}
