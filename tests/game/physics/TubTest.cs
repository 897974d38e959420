using KZ.Objetos;
using KZ.Show;
using Voriz;

namespace Tests.game.physics;

/// <summary>A free match in the tub, on the real host.</summary>
public abstract class TubTest : GameTest
{
    protected static Actor First => Actor.CachedActors[0];
    protected static Actor Second => Actor.CachedActors[1];

    /// <summary>Starts the match, and takes away the shield that free mode has laid down.</summary>
    /// <param name="more">Adds to the stage's recipe.</param>
    protected static void Begin(int players = 1, Action<KZ.Content.Stage>? more = null)
    {
        Physics.Parallel = false;
        Tub.Register(more: more);
        Play(Tub.Key, players: players);
        Wire.NetworkServer.Destroy(Find.First<KZEscudoCapitan>()!.GameObject);
    }

    protected static void Tap(Actor bruiser, string input, double seconds = 0.08)
    {
        bruiser.Press(input);
        Seconds(seconds);
        bruiser.Press(input, false);
    }
}
