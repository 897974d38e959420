/*
 * Drives the room menus by pressing buttons on a virtual pad, so that a whole LAN session runs
 * without a person. Way picks one script, Host, Look or Join, and runs it on the room object
 * beside Watch, which reports changes and dismisses modals. The scripts go forward by waiting for
 * a state of menu, room or match and then pressing. Each step is told on the console, where
 * another process can follow it.
 */
using KZ.Core;
using KZ.Game;
using KZ.Networking.Utils;
using KZ.Online;
using KZ.UI;
using Voriz;
using static KZ.Show.Guest;

namespace KZ.Show;

/// <summary>A machine in a LAN room whose menus are operated by a script. It reports on the console what happens.</summary>
public sealed class LanMachine : TitleScene
{
    public override string Name => "lan-machine";

    public override string Shows =>
        "plays in a room by itself: joins the first that it finds, or -ip ADDRESS; -members N hosts for so many machines and -matches N, " +
        "the first after -linger SECONDS; -looks N only opens the list of rooms so often; " +
        "-network 1 uses the real network, else it listens on loopback at -port";

    static KZSalaRed Room => KZSalaRed.Instancia;
    /// <summary>
    /// The level loader is asked last, only once a room is active and the Local page is there.
    /// </summary>
    static bool InLocal => KZSalaRed.Activa && Takes("Local") && Global.Instance.LevelLoadSystem!.IsClear;
    static Button? Button(string name) => Find.All<Button>().Find(button => button.Name == name);

    /// <summary>
    /// Ends at once without yielding; the routines started here live on in the room object.
    /// </summary>
    protected override IEnumerable<bool> Way()
    {
        // Any value that isn't empty counts, so "-network 0" opens the real network too.
        if (Option("-network", "") != "") LanReach.Open();
        else LanReach.DiscoveryPort = int.Parse(Option("-port", "0"));
        KZSalaRed.Nombre = Option("-name", "Guest");
        Application.FrameCap = 30;
        Room.Run(Watch());
        // -members wins over -looks, and without either the machine joins a room.
        Room.Run(Option("-members", "") is { Length: > 0 } members ? Host(int.Parse(members), int.Parse(Option("-matches", "1")))
            : Option("-looks", "") is { Length: > 0 } looks ? Look(int.Parse(looks)) : Join());
        yield break;
    }

    /// <summary>
    /// Polls every 0.05 s of real time, so a state that comes and goes between two looks isn't
    /// reported.
    /// </summary>
    IEnumerator<Wait> Watch()
    {
        var status = "";
        var row = "";
        var scores = "";
        while (true)
        {
            Changed(ref status, $"status {Room.Estado}");
            // "no row" is told only after a row has been seen; until then the text stays empty and
            // nothing is told.
            Changed(ref row, Button("Sala").Live() is { } found ? $"row {found.Caption().Text}" : row == "" ? "" : "no row");
            var crews = KZNetUtils.GetActiveCrewIDs();
            var won = crews.Exists(static crew => KZNetUtils.GetCrewPlaylistScore(crew) > 0);
            // Told once for each playlist: the text stays set until the menu is back, which clears
            // it for the next winner.
            if (won && scores == "") Tell(scores = $"winner {crews.MaxBy(KZNetUtils.GetCrewPlaylistScore)} of {crews.Count}");
            if (KZConexionDirecta.EnMenu) scores = "";
            // Presses whatever the modal has selected, which lets the other script go on without
            // knowing of modals.
            if (Core.UI.UIDirector.Current!.ShowingModal) yield return Push();
            yield return Wait.RealSeconds(0.05f);
        }

        static void Changed(ref string told, string now)
        {
            if (now != told) Tell(told = now);
        }
    }

    /// <summary>
    /// Selects the button immediately, so it must exist when this is called, then spends a frame on
    /// each step of the press. Without a name the press goes to the current selection.
    /// </summary>
    Wait Push(string? button = null)
    {
        if (button is not null) Button(button)!.Select();
        return Wait.For(Press(Pads[0], GamepadButton.South).Select(static _ => Wait.NextFrame).GetEnumerator());
    }

    // Opens the list of rooms again and again. The last time the list stays open, until the room vanishes from it.
    IEnumerator<Wait> Look(int times)
    {
        for (var look = 0; look < times; look++)
        {
            // Closes the list only before opening it again, so it is still open after the last
            // round and can show the room vanish.
            if (look > 0) KZMenuRed.Instancia.Mostrar(KZMenuRed.Pantalla.Cerrada);
            yield return Wait.RealSeconds(Dice.Shared.Range(0.2f, 1.2f));
            Tell("searching");
            yield return Push("Online");
            yield return Wait.Until(static () => Button("Sala").Live() is not null);
            Tell("listed");
        }
        yield return Wait.Until(static () => Button("Sala").Live() is null);
        Tell("gone");
    }

    IEnumerator<Wait> Join()
    {
        Tell("searching");
        yield return Push("Online");
        if (Option("-ip", "") is { Length: > 0 } address)
        {
            yield return Wait.RealSeconds(3);
            yield return Push("por_ip");
            Find.First<InputField>()!.Text = address;
            yield return Push("conectar");
        }
        else
        {
            // Joining needs a row that can be pressed, whereas Look is content with one that is
            // there.
            yield return Wait.Until(static () => Button("Sala").Live() is { Interactable: true });
            Tell("listed");
            yield return Push("Sala");
        }
        // One round for each match: back on the Local page, press to be ready, then wait until the
        // menu has gone and a local player exists.
        while (true)
        {
            yield return Wait.Until(static () => InLocal && Room.MiGrupo > 0);
            yield return Push();
            Tell("ready");
            yield return Wait.Until(static () => !KZConexionDirecta.EnMenu && Actor.LocalPlayers.Count > 0);
            Tell($"playing {Scenes.Active.Name}");
        }
    }

    IEnumerator<Wait> Host(int members, int matches)
    {
        yield return Push("Online");
        yield return Push("crear");
        // The loop has no condition because the count is checked in the middle: after the last
        // match the room still fills once more. With one match, "ready" and "full" are told twice
        // and "hosting" once.
        for (var match = 0; ; match++)
        {
            yield return Wait.Until(static () => InLocal);
            yield return Push();
            Tell("ready");
            // The number must match exactly, and everyone must be ready, before the start button
            // is pressed.
            yield return Wait.Until(() => Room.Miembros.Count == members && Room.Miembros.TrueForAll(static member => member.Listo));
            Tell("full");
            if (match == matches) yield break;
            // Only the first match waits for -linger, which keeps the full room open for a while.
            yield return Wait.RealSeconds(match == 0 ? int.Parse(Option("-linger", "0")) : 0);
            Find.First<MenuHandlerWins>()!.KZSeleccionar(1);
            Find.First<MenuHandlerMaps>()!.KZSeleccionar(Content.Arena.Key);
            yield return Push(StartGameCountdown.StartButtonName);
            yield return Wait.Until(static () => Wire.NetworkServer.active);
            Tell("hosting");
            yield return Wait.Until(static () => GameManagerNew.Instance is { CurrentState: GameManagerNew.GameState.Active });
            Tell($"playing {Scenes.Active.Name}");
            yield return Wait.RealSeconds(2);
            // Ends the match by killing all crews but one, and the survivor changes in turn: with
            // three members, matches 0, 1, 2 and 3 go to crews 0, 1, 2 and 0.
            foreach (var loser in KZNetUtils.GetAllBruisers().Where(bruiser => bruiser.CrewId != match % members))
                KZNetUtils.GetActor(loser)!.actorState = Actor.ActorState.Dead;
        }
    }
}
