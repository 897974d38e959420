namespace KZ.Game;

/// <summary>Gives <see cref="KZFutbolBots"/> its frames.</summary>
public sealed class KZFutbolBotsDirector : Component
{
    protected override void OnFrame() => KZFutbolBots.Actualizar(Clock.Delta);
}
