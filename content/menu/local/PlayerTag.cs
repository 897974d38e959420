using KZ.Content.Interface;
using KZ.Core;
using KZ.Data;
using KZ.Input;
using KZ.Menu;
using KZ.MobileControls;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.View;
using KZ.View.UI;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Content;

/// <summary>
/// The tag of a bruiser on a reel: its player, how ready they are and what they can change. On the next free reel, the tag says how to
/// join.
/// </summary>
/// <remarks>Tags of the front row hang below the feet and those of the back row above the heads, so that none hides a face.</remarks>
[CallOrder(UIController.AfterCamera)]
sealed partial class PlayerTag : Component
{
    const float AboveHead = 1.78f, BelowFeet = -0.1f, SignHeight = 0.7f;

    /// <summary>The greatest width of a tag in metres in a room, where the bruisers look smaller.</summary>
    const float WidthInRoom = 1.47f;

    enum Device { Pad, Keys, Screen }

    /// <param name="Member">The name of the player's machine; null for this one.</param>
    readonly record struct Choices(int Player, PlayerState State, int Colour, int Costume, int Team, Device Plays, string? Member = null);

    NamebarHandler bar = null!;
    BruiserCostumeApplicatorBase slots = null!;
    RoomLayout? room;
    Transform reel = null!;
    bool inFront;
    Choices shown;

    static LocalBruiserSetupTracker Players => LobbyManager.Instance!.LocalBruisers;

    protected override void OnLateFrame()
    {
        var choices = ChoicesOf(bar.PlayerID);
        card.GameObject.SetActive(choices is not null);
        if (choices is not null)
        {
            Show(choices.Value);
            Follow(card, inFront ? BelowFeet : AboveHead);
        }
        if (!sign.GameObject.ActiveSelf) return;
        joinGlyph.Sprite = JoinGlyph();
        Follow(sign, SignHeight + 0.05f * MathF.Sin((float)(Clock.RealNow * 4 % Math.Tau)));
    }

    static Choices? ChoicesOf(int id)
    {
        if (Players.GetPlayerInfo(id) is { } own)
            return new Choices(id, own.CurrentState, own.ColourIndex, own.CostumeIndex, Team(own.TeamIndex), DeviceOf(id));
        if (LobbyManager.Instance!.OnlineBruisers.GetPlayerInfo(id) is not { } remote) return null;
        // In a lobby, names have a line of their own.
        var name = "";
        if (KZSalaRed.Activa)
        {
            if (KZSalaRed.Instancia.MemberOf(id) is not { } member) return null;
            name = member.nombre == "" ? KZTextosRed.T("jugador") : member.nombre;
        }
        return new Choices(id, remote.State, remote.Colour, 0, Team(remote.TeamIndex), Device.Pad, name);

        static int Team(int index) => Players.MaxTeam >= 2 ? TeamLoop(index, Players.MaxTeam) : -1;
    }

    static Device DeviceOf(int player)
    {
        if (!EngineInputSystemManager.Instance.TryGetUser(player, out var user)) return Device.Pad;
        var byTouch = false;
        for (var i = 0; i < user.Devices.Count; i++)
        {
            if (user.Devices[i] is not Gamepad pad) continue;
            if (pad != VirtualGamepadFeed.Device) return Device.Pad;
            byTouch = true;
        }
        return byTouch ? Device.Screen : InputDevices.Keyboard?.User == user ? Device.Keys : Device.Pad;
    }

    // Once the keyboard has its bruiser, the next player must have a gamepad.
    static Sprite? JoinGlyph()
    {
        if (PersistantButtonController.Current.Live() is not { } prompts) return null;
        if (prompts.ShownController != ControllerType.KBM) return prompts.GlyphOf(InputMapActions.Accept);
        return prompts.buttons.Find(static entry => entry.action == InputMapActions.Accept)?.element.xboxSprite;
    }

    void Follow(RectArea thing, float height)
    {
        if (GlobalCamera.Current.Live()?.CameraRef.Live() is not { } camera) return;
        var onScreen = camera.WorldToScreen(reel.Position + new Vector3(0, height, 0));
        var across = (Place(camera, camera.WorldToScreen(reel.Position + new Vector3(WidthInRoom, height, 0))) - Place(camera, onScreen)).X;
        var scale = float.Lerp(1, Math.Clamp(across / Width, 0.5f, 1), room.Live()?.Share ?? 0);
        if (MathF.Abs(scale - Transform.LocalScale.X) > 0.002f) Transform.LocalScale = new Vector3(scale, scale, 1);
        // The camera is still turned away while the page opens.
        thing.AnchoredPosition = (onScreen.Z > 0 ? Place(camera, onScreen) : -Area!.Size) / Transform.LocalScale.X;
    }

    Vector2 Place(Camera camera, Vector3 onScreen) => VRUtils.IsVR
        ? HeadsetPanel.Under((RectArea)Transform.Parent!, camera, onScreen.AsVector2())
        : onScreen.AsVector2() * Area!.Size / ScreenArea.Size;

    void Show(Choices now)
    {
        if (now == shown) return;
        shown = now;
        var designing = now.State == PlayerState.Designing;
        var own = now.Member is null;
        foreach (var arrow in arrows) arrow.SetActive(designing && own);

        number.Code = own ? $"MENU_PLAYER_SHORT:{now.Player + 1}" : "";
        member.Text = now.Member ?? "";
        device.Enabled = own;
        MenuKit.Sized(header.Transform.Parent!.Get<LayoutSize>()!.Area!, height: now.Member == "" ? 20 : 48);
        header.Area!.Stretch(own ? 30 : 8, 0, own ? 30 : 8, 0);
        device.Sprite = now.Plays switch { Device.Keys => Signs.Keyboard, Device.Screen => Signs.Finger, _ => Signs.Pad };
        device.Colour = number.Colour = member.Colour = Paint(header, now.Colour);

        costume.GameObject.SetActive(designing);
        ready.GameObject.SetActive(!designing);
        if (own) costume.ShowCostumeName(now.Costume);
        else costume.ShowKey("MENU_CHOOSING");

        crew.Transform.Parent!.GameObject.SetActive(now.Team >= 0);
        if (now.Team < 0) return;
        crewName.Code = ColorCacheHandler.GetColourLocCode(now.Team);
        crewName.Colour = Paint(crew, now.Team);

        // Paints a plate, and returns the text colour that can be read on it.
        static Colour Paint(Image plate, int colour)
        {
            var paint = plate.Colour = ColorCacheHandler.GetAllColourAtIndex(colour).PlayerColour;
            return 0.3f * paint.R + 0.6f * paint.G + 0.1f * paint.B > 0.62f ? HouseStyle.Ink : HouseStyle.Text;
        }
    }

    // The mouse has no stick, so its player may click the arrows of their own slot.
    void Clicked(Action<LocalPlayerInfomationCache> change)
    {
        if (bar.PlayerID == KZUIInputHandler.k_MouseKeyboardPlayerIndex && slots.AllowStateUpdate && slots.IsCostumeChangeAllowed())
            change(Players.PlayerInfo[bar.PlayerID]);
    }
}
