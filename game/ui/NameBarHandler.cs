using KZ.Networking.Objects;

/// <summary>A player's name in the picture; it shows nothing yet.</summary>
public sealed class NameBarHandler : Component
{
    public void SetToUser(NetPlatform platform, Vector3 screenSpacePos, int controller) { }
}
