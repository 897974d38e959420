using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>A stage's data for capture the flag: the templates of flag and base, and the number of flags of each crew.</summary>
public sealed class CaptureTheFlagData : Asset, IDataRegister
{
    public Template? Flag { get; init; }
    public int FlagCount { get; init; }

    /// <summary>The base that a crew gets on a stage without bases of its own.</summary>
    public Template? CapturePoint { get; init; }

    public void Register()
    {
        NetObjectRegistery.Register(Flag);
        NetObjectRegistery.Register(CapturePoint);
    }

    public void Unregister()
    {
        NetObjectRegistery.Unregister(Flag);
        NetObjectRegistery.Unregister(CapturePoint);
    }
}
