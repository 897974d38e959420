using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>What a stage gives to king of the hill. It holds no templates yet.</summary>
public sealed class KingOfTheHillData : Asset, IDataRegister
{
    public void Register() { }
    public void Unregister() { }
}
