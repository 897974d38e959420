/*
 * Shows the online pages without a real platform, by adding a DebugLobby when the platform has
 * initialised and feeding it events and made-up members. Way picks a route by -page: Lobbies and
 * Rooms stop in the list, Waiting and Failed raise the joining events alone, and other names
 * create a lobby and go on in InLobby. The routes are lazy sequences joined with Concat, so a
 * later button is clicked only once the page before it takes input.
 */
using KZ.App;
using KZ.Platform.Lobby;
using KZ.UI;
using Lumbervane.Platform.Systems.Online;
using LV.CorePlatform;
using LV.CorePlatform.Helpers.Client.Part;

namespace KZ.Show;

/// <summary>The pages of a platform's lobby, on a debug lobby with made-up members, voices and rooms.</summary>
public sealed class OnlineScene : TitleScene
{
    static readonly string[] Names = ["Ann", "Bartholomew the Great", "Cleo", "Dai", "Émile", "Fay", "Gus"];

    public override string Name => "online";

    public override string Shows =>
        "a platform's lobby: -page Host|Private|Members|Client|Quick|Direct|Rooms|Lobbies|Waiting|Failed, -members N, -language CODE";

    /// <summary>Puts a debug lobby beside the platform manager, before the menu is built.</summary>
    public static EngineOptions WithDebugLobby(EngineOptions options) => options.Before(static () =>
        PlatformEvents.OnPlatformInitializedEvent += static () => BasePlatformManager.Instance.Live()?.GameObject.Add<DebugLobby>());

    public override EngineOptions Options(params string[] arguments) => WithDebugLobby(base.Options(arguments));

    /// <summary>
    /// Raises the click directly, so the button needs no focus; a name that no button has ends in
    /// an exception.
    /// </summary>
    static void Click(string button) => Find.All<Button>().Find(one => one.Name == button)!.Clicked.Raise();

    /// <summary>
    /// Nothing is clicked until the sequence is enumerated; after that it waits, without a limit,
    /// until the page has focus and input.
    /// </summary>
    static IEnumerable<bool> Reach(string page, string by)
    {
        // As if the pad had pressed it.
        KZUIInputHandler.Current!.LastActiveUIPlayer = 1;
        Click(by);
        while (!Takes(page)) yield return false;
    }

    protected override IEnumerable<bool> Way() => Option("-page", "Host") switch
    {
        "Lobbies" => Reach("Lobbies", by: "Lobby"),
        "Rooms" => Reach("Lobbies", by: "Lobby").Concat(Rooms()),
        "Waiting" => Joining(fails: false),
        "Failed" => Joining(fails: true),
        var page => Reach("Lobbies", by: "Lobby").Concat(Reach("Lobby host", by: "MENU_LOBBY_CREATE")).Concat(InLobby(page)),
    };

    static IEnumerable<bool> Joining(bool fails)
    {
        PlatformEvents.LobbyJoining();
        // A frame passes between the two events, so the menu can show the joining before it is
        // told of the failure.
        yield return false;
        if (fails) PlatformEvents.LobbyJoiningFailed(ErrorCode.LOBBY_JOIN_FULL);
    }

    static IEnumerable<bool> Rooms()
    {
        var lobby = Find.First<DebugLobby>()!;
        // The wireless switch and the found rooms are set before the page opens, so they are there
        // when it first shows. Names holds seven entries, so -members 20 still gives seven rooms.
        lobby.Wireless = true;
        lobby.FoundLobbies.AddRange(Names.Take(int.Parse(Option("-members", "1"))).Select(static (name, i) => new LobbyInformation(
            new MadeUpMember(i + 1, name).User, 8, (uint)i + 3, LOBBY_TYPE.PUBLIC, new LobbyLongID((ulong)i, default!), null)));
        foreach (var frame in Reach("Rooms", by: "MENU_LOBBY_NEARBY")) yield return frame;
    }

    IEnumerable<bool> InLobby(string page)
    {
        BasePlatformManager.Instance.VoiceEnabled = true;
        // The local player counts as one of -members: 4 makes three members, numbered from 1, and
        // 1 makes none. With seven names the lobby ends at eight.
        var members = Names.Take(int.Parse(Option("-members", "4")) - 1).Select(static (name, i) => new MadeUpMember(i + 1, name)).ToList();
        members.ForEach(static member => member.Join());
        foreach (var frame in Press(Pads[0], GamepadButton.South)) yield return frame;
        foreach (var member in members.Take(2)) member.Talk();
        // The second member talks and is muted as well; it takes -members 3 or more to have one.
        if (members.Count > 1) BasePlatformManager.Instance.SetVoiceMuted(members[1].User, true);

        var menu = Find.First<UI.Menu.OnlineMenuController>()!;
        if (page == "Private") Find.First<MenuHandlerGamemodes>()!.SetPrivateGame(true);
        if (page == "Members")
        {
            // The pad's press goes to what is selected, so the selection has to come first.
            Find.First<BruiserBasedSelection>()!.Get<Control>()!.Select();
            foreach (var frame in Press(Pads[0], GamepadButton.DpadRight)) yield return frame;
        }
        // The host's role can only pass to a made-up member; without one the page stays as the
        // host sees it.
        if (page == "Client" && members.Count > 0)
        {
            PlatformEvents.LobbyNewHost(members[0].User);
            menu.ChangeActiveScreen(menu.defaultClientScreen);
        }
        if (page is not ("Quick" or "Direct")) yield break;
        Click("MENU_LOBBY_MORE");
        Click(page == "Quick" ? "MENU_LOBBY_QUICK" : "MENU_LOBBY_DIRECT");
    }
}
