using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>What a stage gives to rumble. It holds no templates yet.</summary>
public sealed class RumbleData : Asset, IDataRegister
{
    public void Register() { }
    public void Unregister() { }
}
