using KZ.Data;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.Platform.Lobby;
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Networking.Components.Server;

/// <summary>Gives every joining player a colour that nobody else has, and with it a crew.</summary>
/// <remarks>Computer bruisers keep the colours that their mode has given them.</remarks>
public sealed class KZServerColourMaster : NetComponent
{
    /// <summary>
    /// The colours that each player has taken. A mode may have changed those of the record by the time the player leaves.
    /// </summary>
    readonly Dictionary<NetBruiser, ColorCache> taken = [];

    /// <summary>Whether the players have chosen teams, in a room or for a private game, which they keep.</summary>
    static bool TeamsAreChosen => KZConexionDirecta.AnfitrionEnRed
        ? LobbyManager.Instance.Live()?.LocalBruisers.Live()?.MaxTeam > 1
        : KZNetUtils.IsPrivateGame && GameModes.Current.Crews > 1;

    /// <summary>Whether a room's match has already assigned crews, so that the crew of a colour may be somebody else's.</summary>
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
        else if (!TeamsAreChosen) bruiser.CrewId = pair.DatabaseIndex;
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
