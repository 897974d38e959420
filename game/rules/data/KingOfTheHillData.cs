using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>A stage's data for king of the hill: the hill's template.</summary>
public sealed class KingOfTheHillData : Asset, IDataRegister
{
    public Template? Hill { get; init; }

    public void Register() => NetObjectRegistery.Register(Hill);
    public void Unregister() => NetObjectRegistery.Unregister(Hill);
}
