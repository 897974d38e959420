using KZ.Data;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Platform.Lobby;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Networking.Components.Server;

/// <summary>Gives every player who joins a colour, and with it a crew, that nobody else has.</summary>
/// <remarks>Computer bruisers keep what their mode has given them.</remarks>
public sealed class KZServerColourMaster : NetComponent
{
    /// <summary>What each has taken: a mode may have changed the colours of its record by the time it leaves.</summary>
    readonly Dictionary<NetBruiser, ColorCache> taken = [];

    /// <summary>A room whose players have chosen teams keeps them.</summary>
    static bool RoomHasTeams => KZConexionDirecta.AnfitrionEnRed && LobbyManager.Instance.Live()?.LocalBruisers.Live()?.MaxTeam > 1;

    /// <summary>A room's match has numbered its crews anew, so a colour's crew may be somebody else's by now.</summary>
    static bool RoomHasDealt => KZConexionDirecta.AnfitrionEnRed && KZNetUtils.GetActiveCrewIDs().Count > 0;

    protected override void OnAttached()
    {
        base.OnAttached();
        Model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnBruiserAdded, null, OnBruiserRemoved);
    }

    protected override void OnDestroyed()
    {
        Model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnBruiserAdded, null, OnBruiserRemoved);
        ColorCacheHandler.ResetColours();
    }

    void OnBruiserAdded(NetBruiser bruiser)
    {
        if (NetUtils.IsLocalGame || bruiser.playerType == NetPlayer.PlayerType.AI) return;
        var pair = ColorCacheHandler.TakeColour(bruiser.PrimaryColor, bruiser.CostumeColor);
        if (pair.DatabaseIndex < 0)
        {
            if (NetUtils.GetConnection(bruiser.ConnectionId) is { } connection)
                NetUtils.DisconnectPlayer(connection, KZJSONKeys.Disconnect_Broken_Colour);
            return;
        }
        taken[bruiser] = pair;
        bruiser.PrimaryColor = pair.PlayerColour;
        bruiser.CostumeColor = pair.CostumeColour;
        if (RoomHasDealt) bruiser.CrewId = FreeCrewFor(bruiser, pair.DatabaseIndex);
        else if (!RoomHasTeams) bruiser.CrewId = pair.DatabaseIndex;
        Model.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, bruiser);
    }

    void OnBruiserRemoved(NetBruiser bruiser)
    {
        if (taken.Remove(bruiser, out var pair)) ColorCacheHandler.ReturnColour(pair.PlayerColour, pair.CostumeColour);
    }

    static int FreeCrewFor(NetBruiser newcomer, int crew)
    {
        var others = KZNetUtils.GetAllBruisers().FindAll(other => other != newcomer);
        while (others.Exists(other => other.CrewId == crew)) crew++;
        return crew;
    }
}
