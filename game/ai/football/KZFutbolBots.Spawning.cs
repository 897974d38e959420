using Costumes;
using KZ.Data;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.Game;

// The costumes, home positions and respawns of the bots.
partial class KZFutbolBots
{
    static readonly List<ushort> _pelosPartida = [];

    /// <summary>The costume items of the rival team, and the hair styles for all bots.</summary>
    static ReadOnlySpan<ushort> TrajeEquipoRival => [275, 25];
    static ReadOnlySpan<ushort> Pelos => [128, 48, 93, 89, 32, 125, 91, 198, 57];

    /// <summary>Respawns the bots that have been dead for long enough.</summary>
    public static void Actualizar(float dt)
    {
        if (!NetworkServer.active || Terminado) return;
        for (var i = 0; i < _bots.Count; i++)
        {
            var bot = _bots[i];
            if (bot.Bruiser is not { } record) continue;
            var actor = KZNetUtils.GetActor(record);
            if (actor != null && actor.actorState != Actor.ActorState.Dead)
            {
                (bot.TiempoMuerto, bot.UltimaPosicion) = (0, PosicionDe(actor));
                continue;
            }
            if ((bot.TiempoMuerto += dt) < ESPERA_REAPARICION) continue;

            bot.TiempoMuerto = 0;
            Log.Warning($"[KZ Futbol] Reaparece bot {i} ({bot.Rol}, crew {bot.Crew}): {(actor == null ? "sin instancia" : "muerto")}"
                + $" | ultima posicion {bot.UltimaPosicion} | vivio {Clock.Now - bot.VivoDesde:0.0} s");
            RemoveFigure(record);
            Aparecer(bot, bloquear: false);
        }
    }

    static void BarajarPelos()
    {
        _pelosPartida.Clear();
        _pelosPartida.AddRange(Pelos);
        Dice.Shared.Shuffle(_pelosPartida);
    }

    static void CrearBot(int crew, Rol role, Vector3 centre)
    {
        var bot = new Bot { Crew = crew, EquipoHumano = crew == _crewHumano, Rol = role };
        List<ushort> items = [.. bot.EquipoHumano ? TeamKit.Items : TrajeEquipoRival, _pelosPartida[_bots.Count % _pelosPartida.Count]];
        items.RemoveAll(static id => CostumePool.I.Live()?.CostumeDatabase.Live()?.GetCostumeObjectWithID(id) == null);
        var entry = new CostumeSaveEntry([.. items], includesColorIds: false) { Name = "KZ Futbolista" };
        var costume = new NetCostume(entry) { Voice = Actor.GetRandomVoice(player: false, ai: true) };

        var colours = ColorCacheHandler.GetColourAtIndex(crew);
        bot.Bruiser = new NetBruiser(
            CONTROLLER_INICIAL + _bots.Count, costume, colours.PlayerColour, colours.CostumeColour, crew, NetPlayer.PlayerType.AI);
        CalcularCasa(bot, centre);
        _bots.Add(bot);
        Aparecer(bot, bloquear: true);
    }

    static void CalcularCasa(Bot bot, Vector3 centre)
    {
        var (goal, ahead, length) = PitchOf(bot.Crew);
        var aside = RightOf(ahead) * (bot.EquipoHumano ? 1 : -1);
        var home = bot.Rol switch
        {
            Rol.Defensa => centre + (aside * 0.12f - ahead * 0.32f) * length,
            Rol.Atacante => centre + (aside * 0.08f - ahead * 0.12f) * length,
            Rol.Apoyo => centre - (aside * 0.12f + ahead * 0.25f) * length,
            _ => goal + ahead * KeeperDistance(length),
        };
        // The players already stand on their points, and their heads must not count as ground.
        var ground = Physics.SeenLayers & ~Layers.Mask("Actor");
        var found = Physics.Ray(home with { Y = centre.Y + 6 }, -Vector3.UnitY, out var hit, 30, ground);
        bot.Casa = home with { Y = found ? hit.Point.Y : centre.Y };
        bot.Giro = Maths.LookRotation(ahead, Vector3.UnitY);
    }

    /// <param name="bloquear">Whether the bot waits for the kick-off.</param>
    static void Aparecer(Bot bot, bool bloquear)
    {
        if (KZNetUtils.LoadPlayerPrefab().Live()?.Instantiate(bot.Casa + Vector3.UnitY * 1.5f, bot.Giro) is not { } figure) return;
        if (figure.Get<Actor>() is not { } actor)
        {
            figure.Destroy();
            return;
        }
        var record = bot.Bruiser!;
        record.Instance = figure;
        record.Alive = true;
        bot.VivoDesde = Clock.Now;
        bot.UltimaPosicion = bot.Casa;
        actor.ControlledBy = Actor.ControlledTypes.AI;
        actor.playerID = -1;
        actor.IsAI = true;
        (actor.controllerID, actor.crewID) = (record.ControllerId, bot.Crew);

        var model = NetUtils.Model!;
        if (NetUtils.GetPlayers<NetBruiser>().Contains(record)) model.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, record);
        else model.Add(NetModelKeys.NET_PLAYERS, record);
        NetworkServer.Spawn(figure);
        KZNetUtils.SetBruisersCrew(record);
        if (bloquear) actor.inputHandler.Live()?.LockInput();

        bot.Cerebro = figure.Add<KZBotFutbol>();
        bot.Cerebro.Configurar(bot);
        Modo?.BruiserSpawned(record, actor);
    }

    static void RemoveFigure(NetBruiser record)
    {
        if (record.Instance != null) NetworkServer.Destroy(record.Instance);
        record.Instance = null;
    }
}
