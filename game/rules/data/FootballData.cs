using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>What a stage gives to football. It holds no templates yet.</summary>
public sealed class FootballData : Asset, IDataRegister
{
    public void Register() { }
    public void Unregister() { }
}
