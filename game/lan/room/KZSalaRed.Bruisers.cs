using System.Text;
using Costumes;
using KZ.Config;
using KZ.Data;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using KZ.UI;
using KZ.UI.Bruisers;
using Voriz;
using Wire;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Online;

// Synchronises the room with the menu: own choices are sent, those of others become the lobby's remote players, and the host's set-up is
// shown to everybody.
partial class KZSalaRed
{
    readonly Dictionary<int, Actor.Voice> _vocesFijas = [];
    readonly Dictionary<int, (byte[]? Bytes, string Key)> _trajesAplicados = [];
    readonly HashSet<int> _visibles = [];
    RoomProtocol.Options hostOptions = RoomProtocol.Options.None;
    string _firmaLocal = "";
    double _proximaLectura, _proximasOpciones;
    BruiserMenuManager? stand;
    MenuHandlerGamemodes? setUp;
    PlaylistMenuHandler? cups;

    /// <summary>The mode, the stage and the target of the match, as texts. A row that the set-up lacks is empty.</summary>
    public string OpcionModo { get; private set; } = "";
    public string OpcionMapa { get; private set; } = "";
    public string OpcionVictorias { get; private set; } = "";

    /// <summary>The unit of <see cref="OpcionVictorias"/>, such as minutes.</summary>
    public string TargetTitle { get; private set; } = "";

    BruiserMenuManager? Stand => stand != null ? stand : stand = Find.All<BruiserMenuManager>(inactive: true).FirstOrDefault();

    /// <summary>A key that is equal for bytes that describe the same costume.</summary>
    public static string ClaveTraje(byte[]? traje)
    {
        if (traje is null or []) return "";
        if (ReadCostume(traje, out _) is not { } costume) return $"?{HuellaBytes(traje)}";
        return $"{(int)costume.Voice}|{string.Concat(costume.NetCostumeArticles.Select(static item => $"{item.ItemId}:{item.ColorId},"))}";
    }

    public static int HuellaBytes(byte[] bytes) => bytes.Aggregate(17, static (hash, next) => unchecked(hash * 31 + next));

    public static bool MismosBytes(byte[]? one, byte[]? other) =>
        one == other || (one is not null && other is not null && one.AsSpan().SequenceEqual(other));

    public static CostumeSaveEntry? TrajeDesdeBytes(byte[]? traje) => TrajeDesdeBytes(traje, complain: true);

    /// <summary>A costume of the pool as bytes for the wire. A costume without a voice keeps the first one that it gets.</summary>
    public byte[]? TrajeSerializado(int indice)
    {
        if (CostumePool.I.Live()?.GetCostumeEntry(indice) is not { } entry) return null;
        var costume = new NetCostume(entry);
        if (Actor.GetVoiceString(costume.Voice) != entry.Voice && !_vocesFijas.TryAdd(indice, costume.Voice)) costume.Voice = _vocesFijas[indice];
        var writer = new NetworkWriter();
        costume.Serialize(writer);
        if (writer.Written.Length <= RoomProtocol.LongestCostume) return writer.ToArray();
        Log.Warning($"[Sala] No se pudo preparar el traje {indice}: {writer.Written.Length} bytes");
        return null;
    }

    /// <summary>Updates this machine's member with the players' choices; true when they have changed.</summary>
    public bool LeerBrutasLocales(bool forzar)
    {
        if (!forzar && Now < _proximaLectura) return false;
        _proximaLectura = Now + ReadInterval;
        if (LobbyParts.Local.Live() is not { } players) return false;

        var signature = new StringBuilder();
        _yo.brutas = [];
        _yo.nombre = Nombre;
        _yo.grupo = MiGrupo;
        foreach (var player in players.PlayerInfo)
        {
            if (player.CurrentState == PlayerState.InActive) continue;
            var own = new Bruta((byte)player.CurrentState, player.ColourIndex, player.TeamIndex, TrajeSerializado(player.CostumeIndex));
            _yo.brutas.Add(own);
            signature.Append($"{player.PlayerID}:{own.estado},{own.color},{own.equipo},{player.CostumeIndex},{ClaveTraje(own.traje)};");
        }
        if (signature.Equals(_firmaLocal.AsSpan())) return false;
        _firmaLocal = signature.ToString();
        Revision++;
        return true;
    }

    /// <summary>The member with the bruiser of this player id, or null.</summary>
    public Miembro? MemberOf(int playerID) => PlayerIDLobby(playerID) ? _miembros.GetValueOrDefault((playerID - PlayerID_Lobby) / BlockSize) : null;

    /// <summary>Makes the lobby's remote players and the bruisers of the menu match the other members.</summary>
    public void AplicarMiembrosRemotos()
    {
        membersChanged = false;
        Revision++;
        if (LobbyParts.Remote.Live() is not { } tracker) return;
        // Members that have left are removed first, to make room.
        foreach (var group in tracker.KZGrupos())
            if (!_miembros.ContainsKey(group)) QuitarGrupo(tracker, Stand, group);
        foreach (var member in _miembros.Values)
            foreach (var player in tracker.KZGrupo(member.grupo))
            {
                if (player.ControllerID < member.brutas.Count) Show(player, member.brutas[player.ControllerID]);
                else if (player.State != PlayerState.InActive || _visibles.Contains(player.PlayerID)) Hide(player, Stand);
            }
        YieldColours();
    }

    public void QuitarGrupo(OnlineBruiserSetupTracker tracker, BruiserMenuManager? menu, int grupo)
    {
        foreach (var player in tracker.KZGrupo(grupo)) Hide(player, menu);
        tracker.KZQuitarGrupo(grupo);
    }

    public void QuitarBrutasRemotas()
    {
        if (LobbyParts.Remote.Live() is not { } tracker) return;
        foreach (var group in tracker.KZGrupos()) QuitarGrupo(tracker, Stand, group);
    }

    /// <summary>Reads the host's set-up, and returns whether it has changed. On a joiner, shows the host's set-up instead.</summary>
    public bool LeerOpciones()
    {
        if (setUp == null) setUp = Find.All<MenuHandlerGamemodes>(inactive: true).Find(static menu => menu.type == MenuType.Local);
        if (setUp == null) return false;
        if (cups == null) cups = Find.All<PlaylistMenuHandler>(inactive: true).Find(static menu => menu.type == MenuType.Local);

        var before = hostOptions;
        if (RolActual == Rol.Cliente && before.Mode >= 0) setUp.KZAplicarOpcionesRed((GameModeEnum)before.Mode, before.Map, before.Wins);
        var maps = setUp.mapSetup.Live();
        var wins = setUp.winsSetup.Live() is { GameObject.ActiveSelf: true } row ? row : null;
        var shown = cups.Live()?.ChosenCup is { } cup ? OptionsOf(cup)
            : new((int)setUp.CurrentGamemode, maps.Live()?.KZClaveActual ?? "", wins.Live()?.CurrentValue ?? -1);
        if (RolActual != Rol.Cliente) hostOptions = shown;
        Describe(shown);
        return hostOptions != before;
    }

    /// <summary>The options of a cup, as the set-up would show its first stage.</summary>
    static RoomProtocol.Options OptionsOf(RotationConfig cup)
    {
        var first = cup.GameConfigs![0];
        var mode = GameModes.Of(first.Mode);
        var value = mode.Target?.Sets switch
        {
            ModeTarget.Setting.Wins => cup.Wins,
            ModeTarget.Setting.Score => first.Score,
            ModeTarget.Setting.Minutes => cup.StageTimeLimit / 60,
            ModeTarget.Setting.EndlessWaves => 0,
            _ => -1,
        };
        return new((int)mode.Mode, first.Map ?? "", value);
    }

    void Describe(RoomProtocol.Options options)
    {
        var mode = (GameModeEnum)options.Mode;
        var target = GameModes.Of(mode).Target;
        // The set-up has no value until its page has been opened for the first time.
        if (options.Wins < (target?.Labels is null ? 1 : 0)) target = null;
        var texts = (
            StringLoader.LoadString(mode.GetDescription()) ?? "",
            options.Map == "" ? "" : StringLoader.LoadString("STAGE_" + options.Map.ToUpperInvariant()) ?? "",
            target is null ? "" : target.Labels is { } labels ? StringLoader.LoadString(labels[options.Wins]) ?? "" : $"{options.Wins}",
            StringLoader.LoadString(target?.Title) ?? "");
        if (texts != (OpcionModo, OpcionMapa, OpcionVictorias, TargetTitle)) Revision++;
        (OpcionModo, OpcionMapa, OpcionVictorias, TargetTitle) = texts;
    }

    static CostumeSaveEntry? TrajeDesdeBytes(byte[]? traje, bool complain)
    {
        if (traje is null or []) return null;
        if (ReadCostume(traje, out var fault) is { } costume) return costume.ExtractCostumeEntry();
        if (complain) Log.Warning($"[Sala] Traje no valido: {fault}");
        return null;
    }

    static NetCostume? ReadCostume(byte[] bytes, out string fault)
    {
        var costume = new NetCostume();
        try
        {
            costume.Deserialize(new NetworkReader(bytes));
        }
        catch (IndexOutOfRangeException error)
        {
            fault = error.Message;
            return null;
        }
        fault = "";
        return costume;
    }

    /// <summary>
    /// Resolves a colour that two machines have taken at the same time, or before they met: the one with the lower group number keeps it.
    /// </summary>
    void YieldColours()
    {
        if (LobbyParts.Local.Live() is not { } players || LobbyParts.Colours.Live() is not { } colours) return;
        foreach (var player in players.PlayerInfo)
            if (player.CurrentState != PlayerState.InActive && _miembros.Values.Any(member => member.grupo < MiGrupo && member.Wears(player.ColourIndex)))
                colours.ForceColourRequest(player.PlayerID, ColourChange.Move, 1);
    }

    void Show(OnlinePlayerInfomationCache player, Bruta bruiser)
    {
        CostumeSaveEntry? costume = null;
        var known = _trajesAplicados.TryGetValue(player.PlayerID, out var applied);
        if (!known || !MismosBytes(applied.Bytes, bruiser.traje))
        {
            var key = ClaveTraje(bruiser.traje);
            // Only one warning for each player, however many broken costumes follow.
            if (!known || key != applied.Key) costume = TrajeDesdeBytes(bruiser.traje, complain: !known || !applied.Key.StartsWith('?'));
            _trajesAplicados[player.PlayerID] = (bruiser.traje, key);
        }
        var state = bruiser.Ready ? PlayerState.Ready : PlayerState.Designing;
        player.KZAplicarRed(state, Math.Max(bruiser.color, 0), Math.Max(bruiser.equipo, 0), player.Voice, costume, costume is not null);
        _visibles.Add(player.PlayerID);
        if (Stand.Live() is { ActiveAndEnabled: true } menu && !menu.KZTienePunto(player.PlayerID))
            menu.SpawnBruiser(player.PlayerID, player.TeamIndex);
    }

    void Hide(OnlinePlayerInfomationCache player, BruiserMenuManager? menu)
    {
        _trajesAplicados.Remove(player.PlayerID);
        _visibles.Remove(player.PlayerID);
        player.KZAplicarRed(PlayerState.InActive, player.Colour, player.TeamIndex, player.Voice, null, false);
        menu.Live()?.DespawnBruiser(player.PlayerID);
    }
}
