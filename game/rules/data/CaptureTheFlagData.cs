using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>What a stage gives to capture the flag. It holds no templates yet.</summary>
public sealed class CaptureTheFlagData : Asset, IDataRegister
{
    public void Register() { }
    public void Unregister() { }
}
