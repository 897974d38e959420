namespace Wire;

/// <summary>Marks a start position of players.</summary>
public class NetworkStartPosition : Component
{
    protected override void OnAttached() => NetworkManager.RegisterStartPosition(Transform);
    protected override void OnDestroyed() => NetworkManager.UnRegisterStartPosition(Transform);
}
