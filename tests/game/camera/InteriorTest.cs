using KZ.Camara;
using KZ.Content;
using KZ.Gamemodes;
using Voriz;

namespace Tests.game.camera;

/// <summary>A game on the toy town, whose rooms have cameras of their own.</summary>
public abstract class InteriorTest : GameTest
{
    protected static KZCamarasInteriores Rooms => KZCamarasInteriores.Instancia!;
    protected static KZAjustesCamaraLibre Settings => KZAjustesCamaraLibre.Actual;
    protected static CameraBrain Brain => Find.First<CameraBrain>()!;

    protected static KZCamarasInteriores.Interior Room(string name) => Rooms.Interiores.Single(room => room.nombre == name);

    /// <summary>Moves a room's zone onto the first player, or away from all.</summary>
    protected static void Cover(KZCamarasInteriores.Interior room, bool inside = true) => room.marcador.Position +=
        Actor.CachedActors[0].GetTrackingTransform().Position - KZCamarasInteriores.Zona(room).Centre + Vector3.UnitY * (inside ? 0 : 30);

    protected static void Begin(int players = 1, GameModeEnum mode = GameModeEnum.Libre)
    {
        Play(StreetsRemake.Key, mode, players);
        Seconds(1);
    }
}
