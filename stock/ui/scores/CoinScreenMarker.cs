using KZ.Core;

/// <summary>Where the coin screen's root stands on this stage.</summary>
public sealed class CoinScreenMarker : Component
{
    protected override void OnStarted()
    {
        if (Global.HasInstance) Global.Instance.CoinScreenHandler.Live()?.Transform.SetPose(Transform.Position, Transform.Rotation);
    }
}
