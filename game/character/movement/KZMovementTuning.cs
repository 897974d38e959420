namespace Voriz;

/// <summary>Four values of the movement that designers may change without touching the code.</summary>
public sealed class KZMovementTuningAsset : Asset
{
    public const string ResourcePath = "KZMovementTuning";

    public float JumpImpulse = 0.8f;
    public float JumpAirControl = 0.6f;
    public float GrabReachForce = 0.7f;

    /// <summary>The share by which a reaching hand turns to its new direction in each step.</summary>
    public float GrabReachSmoothing = 0.2f;
}

/// <summary>The movement values in force: those of the optional asset, else the built-in ones.</summary>
public static class KZMovementTuning
{
    static KZMovementTuningAsset? _asset;
    static bool _searched;

    public static KZMovementTuningAsset? Asset
    {
        get
        {
            if (_asset != null || _searched) return _asset;
            _searched = true;
            return _asset = BuiltIn.Get<KZMovementTuningAsset>(KZMovementTuningAsset.ResourcePath);
        }
    }

    public static float JumpImpulse => Asset.Live() is { } asset ? asset.JumpImpulse : 0.8f;
    public static float JumpAirControl => Asset.Live() is { } asset ? asset.JumpAirControl : 0.6f;
    public static float GrabReachForce => Asset.Live() is { } asset ? asset.GrabReachForce : 0.7f;
    public static float GrabReachSmoothing => Asset.Live() is { } asset ? asset.GrabReachSmoothing : 0.2f;

    internal static void ResetStatics()
    {
        _asset = null;
        _searched = false;
    }
}
