namespace KZ.Game;

/// <summary>Calls <see cref="KZFutbolBots"/> in each frame.</summary>
public sealed class KZFutbolBotsDirector : Component
{
    protected override void OnFrame() => KZFutbolBots.Actualizar(Clock.Delta);
}
