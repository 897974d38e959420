using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>What a stage gives to waves. It holds no templates yet.</summary>
public sealed class WavesData : Asset, IDataRegister
{
    public void Register() { }
    public void Unregister() { }
}
