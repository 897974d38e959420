using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>What a stage gives to capture the flag.</summary>
public sealed class CaptureTheFlagData : Asset, IDataRegister
{
    public Template? Flag { get; init; }
    public int FlagCount { get; init; }

    public void Register() => NetObjectRegistery.Register(Flag);
    public void Unregister() => NetObjectRegistery.Unregister(Flag);
}
