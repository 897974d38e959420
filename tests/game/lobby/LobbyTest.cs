using KZ.Content;
using KZ.Data;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;
using LV.CorePlatform.Utils.Data;

namespace Tests.game.lobby;

/// <summary>An open lobby whose host is Hal. This process is Hal until a test makes it somebody else.</summary>
public abstract class LobbyTest : EngineTest
{
    protected static readonly BaseUserInfo Hal = new(1, PlatformKeys.W10, "Hal"), Ann = new(2, PlatformKeys.W10, "Ann"),
        Bob = new(3, PlatformKeys.W10, "Bob");

    protected LobbyTest()
    {
        Expect("Dialog Setup Failed");
        Begin(Hal);
    }

    protected static MadeUpPlatform Platform => (MadeUpPlatform)BasePlatformManager.Instance;
    protected static LobbyManager Lobby => LobbyManager.Instance!;
    protected static LobbyPlayerManager Players => Lobby.Players;
    protected static LobbyColourLocker Locker => Lobby.ColourLocker;
    protected static LocalPlayerInfomationCache[] Local => Lobby.LocalBruisers.PlayerInfo;

    /// <summary>Starts anew as a member.</summary>
    protected void Become(BaseUserInfo member)
    {
        Restart();
        Begin(member);
    }

    /// <summary>Frames until every message of this member to itself has been answered.</summary>
    protected static void Settle() => Frames(6);

    protected static void AsksForSlot(BaseUserInfo member, int controller, bool join = true, BaseUserInfo? inNameOf = null)
    {
        Platform.Receive(member, new JoinRequest
        {
            MessageType = MessageTypes.LOBBY_CLIENT_MESSAGE,
            UserInfo = inNameOf ?? member,
            ControllerID = controller,
            Allowed = join,
        });
        Settle();
    }

    protected static T Read<T>(byte[] bytes) where T : LobbyMessage, new()
    {
        var message = new T { Flag = bytes[1] };
        message.ApplyData(new DataReader(bytes));
        return message;
    }

    static void Begin(BaseUserInfo member)
    {
        Catalogue.Register();
        new GameObject("Lobby").Add<LobbyManager>();
        new GameObject("PlatformManager").Add<MadeUpPlatform>().Enabled = true;
        (Platform.Me, Platform.Host) = (member, Hal);
        PlatformEvents.LobbyCreating();
        PrefManager.LoadData();
        WardrobeContent.Pool(new GameObject("Costumes"));
        Settle();
    }
}
