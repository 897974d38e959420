namespace Wire;

/// <summary>Marks a place where the manager lets players appear.</summary>
public class NetworkStartPosition : Component
{
    protected override void OnAttached() => NetworkManager.RegisterStartPosition(Transform);
    protected override void OnDestroyed() => NetworkManager.UnRegisterStartPosition(Transform);
}
