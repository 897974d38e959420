using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>What a stage gives to king of the hill.</summary>
public sealed class KingOfTheHillData : Asset, IDataRegister
{
    public Template? Hill { get; init; }

    public void Register() => NetObjectRegistery.Register(Hill);
    public void Unregister() => NetObjectRegistery.Unregister(Hill);
}
