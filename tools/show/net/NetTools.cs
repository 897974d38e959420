/*
 * Adds the network tools to the running game and opens the one that -page names. The lobby object
 * carries three of them, the model's object carries NetDebugUI, and the server panel is built from
 * a template. They are added whatever the page is; the page decides only what is opened.
 */
using KZ.Content;
using KZ.Core;
using KZ.Online;
using KZ.Platform.Lobby;
using Skein.Utils;

namespace KZ.Show;

/// <summary>The developers' network tools that the game leaves switched off, added by hand.</summary>
public sealed class NetTools : TitleScene
{
    public override string Name => "net-tools";
    public override string Shows => "tools that stay off: -page Server (Shift and L) | Address (F9) | Members (in a match)";

    protected override IEnumerable<bool> Way()
    {
        var page = Option("-page", "Server");
        var tools = LobbyManager.Instance!.LobbyObject;
        tools.Add<KZRedDiag>();
        tools.Add<KZPanelRed>()._abierto = page == "Address";
        tools.Add<DevelopmentTestServer>();
        new Template("Development server", TestServerPanel.Build).Instantiate();
        Global.Instance.Model!.GameObject.Add<NetDebugUI>();
        if (page == "Server") DevelopmentTestServerUI.ToggleUI();
        if (page != "Members") yield break;
        // The members' view needs a match, so two players enter and the arena starts; the scene is
        // done when the arena is active and loading is clear.
        LocalGame.EnterMany(2);
        LocalGame.Start(Arena.Key);
        while (Scenes.Active.Name != Arena.Key || !Global.Instance.LevelLoadSystem!.IsClear) yield return false;
    }
}
