using KZ.Camara;
using KZ.Content;
using KZ.Gamemodes;
using Tests.game.props;
using Voriz;

namespace Tests.game.camera;

/// <summary>A game on the toy town, whose rooms have cameras of their own.</summary>
public abstract class InteriorTest : GameTest
{
    protected static readonly Vector3 InKitchen = new(-11, 0.12f, 9), InShop = new(11, 0.12f, 9), Outdoors = new(-11, 0, -8);

    protected static KZCamarasInteriores Rooms => KZCamarasInteriores.Instancia!;
    protected static KZAjustesCamaraLibre Settings => KZAjustesCamaraLibre.Actual;
    protected static CameraBrain Brain => Find.First<CameraBrain>()!;

    protected static KZCamarasInteriores.Interior Room(string name) => Rooms.Interiores.Single(room => room.nombre == name);

    protected static void Put(int player, Vector3 place) => Actor.CachedActors[player].Put(place);

    protected static void Begin(int players = 1, GameModeEnum mode = GameModeEnum.Libre)
    {
        Play(StreetsRemake.Key, mode, players);
        Seconds(1);
    }
}
