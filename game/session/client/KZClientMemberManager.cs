using KZ.Config;
using KZ.Core;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using LV.CorePlatform;
using Skein.Components;
using Skein.Components.Client;
using Skein.Messaging.Messages;
using Skein.Objects;
using Skein.Threading;
using Skein.Utils;
using Wire;

namespace KZ.Networking.Components.Client;

/// <summary>Sends this game's version and user to the server, and shows name bars for spectators in a corner.</summary>
public sealed class KZClientMemberManager : NetClientMemberManager
{
    const string NAMEBAR_PATH = "NameBar";

    /// <summary>Seconds between the arrival of the model and the bars.</summary>
    const float BarDelay = 3;

    /// <summary>The most bars that fit into the picture, however many members a server reports.</summary>
    const int MostBars = 16;

    /// <summary>
    /// The origin of the bars in shares of the picture, the first bar's offset from it, and each further bar's from the one before.
    /// </summary>
    static readonly Vector3 TOP_LEFT_DUMMY_POS = new(0.05f, 0.95f, 5), FirstBar = new(0, 0, 3), NextBar = new(0, -0.05f, 0);

    readonly List<(int ConnectionId, NameBarHandler Bar)> spawnedSpectatorBars = [];
    Routine? comingBars;

    public void ClearSpawnedBars() => RemoveBars(static _ => true);

    protected override NetAuthMessage CreateAuthMessage(bool clientAuthPassed, string password)
    {
        var message = base.CreateAuthMessage(clientAuthPassed, password);
        message.PlatformID = BasePlatformManager.Instance.Live()?.GetUserID.ToString() ?? "";
        message.Version = KZConfigResourceLoader.ConfigData.Live()?.NetworkVersion ?? 0;
        return message;
    }

    protected override void OnRequestPlayers(NetNullMessage message, NetworkConnection connection)
    {
        base.OnRequestPlayers(message, connection);
        SendSetupComplete();
    }

    protected override void OnMemberUpdated(NetMember member)
    {
        if (NetUtils.GetMembers().TrueForAll(static one => one.Spectating)) ClearSpawnedBars();
    }

    protected override void OnMemberRemoved(NetMember member)
    {
        if (NetUtils.GetPlayers<NetBruiser>(member).Count == 0) RemoveBars(connectionId => connectionId == member.ConnectionId);
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnPostGameEnded += ClearSpawnedBars;
        NetClientCatchUp.OnModelCatchupComplete += CatchupSpectatorBars;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        NetClientCatchUp.OnModelCatchupComplete -= CatchupSpectatorBars;
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnPostGameEnded -= ClearSpawnedBars;
        // The bars hang below the global object, and would stay in the menu.
        ClearSpawnedBars();
    }

    void CatchupSpectatorBars()
    {
        if (comingBars is not { Finished: false }) comingBars = Run(EngineThreadHandler.DelayAction(BarDelay, ShowBarsOfAll));
    }

    void ShowBarsOfAll()
    {
        ClearSpawnedBars();
        var own = NetUtils.GetLocalNetMember();
        foreach (var member in NetUtils.GetMembers())
            if (member.Spectating && !member.Equals(own) && KZNetUtils.GetPlatformForMember(member) is { } platform) ShowBars(platform);
    }

    void ShowBars(NetPlatform platform)
    {
        if (SessionInterface.Template(NAMEBAR_PATH).Live() is not { } template) return;
        foreach (var controller in platform.overrideNames.Keys.Prepend(platform.mainController).Distinct())
        {
            if (spawnedSpectatorBars.Count == MostBars) return;
            var made = template.Instantiate(TOP_LEFT_DUMMY_POS, Quaternion.Identity, Global.Instance.Transform);
            if (made == null) return;
            if (made.Get<NameBarHandler>() is not { } bar)
            {
                made.Destroy();
                return;
            }
            bar.SetToUser(platform, TOP_LEFT_DUMMY_POS + FirstBar + NextBar * spawnedSpectatorBars.Count, controller);
            spawnedSpectatorBars.Add((platform.ConnectionId, bar));
        }
    }

    void RemoveBars(Predicate<int> ofConnection)
    {
        foreach (var (connectionId, bar) in spawnedSpectatorBars)
            if (ofConnection(connectionId) && bar != null) bar.GameObject.Destroy();
        spawnedSpectatorBars.RemoveAll(entry => ofConnection(entry.ConnectionId));
    }
}
