using KZ.Data.Loading;

namespace KZ.Game.Data;

/// <summary>A stage's data for football: the ball's template.</summary>
public sealed class FootballData : Asset, IDataRegister
{
    public Template? Football { get; init; }

    public void Register() => NetObjectRegistery.Register(Football);
    public void Unregister() => NetObjectRegistery.Unregister(Football);
}
