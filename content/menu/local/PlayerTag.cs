using KZ.Content.Interface;
using KZ.Core;
using KZ.Data;
using KZ.Input;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using KZ.View.UI;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Content;

/// <summary>Says whose bruiser stands on a reel, how far they are and what they can change; on the next free reel, how to join.</summary>
/// <remarks>The front row's tags hang below the feet and the back row's above the heads, so that none hides a face.</remarks>
[CallOrder(UIController.AfterCamera)]
sealed partial class PlayerTag : Component
{
    const float AboveHead = 1.78f, BelowFeet = -0.1f, SignHeight = 0.7f;

    readonly record struct Choices(int Player, PlayerState State, int Colour, int Costume, int Team, bool OnKeys);

    NamebarHandler bar = null!;
    LocalBruiserCostumeApplicator slots = null!;
    Transform reel = null!;
    bool inFront;
    Choices shown;

    static LocalBruiserSetupTracker Players => LobbyManager.Instance!.LocalBruisers;

    protected override void OnLateFrame()
    {
        var player = Players.GetPlayerInfo(bar.PlayerID);
        card.GameObject.SetActive(player is not null);
        if (player is not null)
        {
            var team = Players.MaxTeam >= 2 ? TeamLoop(player.TeamIndex, Players.MaxTeam) : -1;
            Show(new Choices(player.PlayerID, player.CurrentState, player.ColourIndex, player.CostumeIndex, team, OnKeys(player.PlayerID)));
            Follow(card, inFront ? BelowFeet : AboveHead);
        }
        if (!sign.GameObject.ActiveSelf) return;
        joinGlyph.Sprite = JoinGlyph();
        Follow(sign, SignHeight + 0.05f * MathF.Sin((float)(Clock.RealNow * 4 % Math.Tau)));
    }

    static bool OnKeys(int player)
    {
        if (!EngineInputSystemManager.Instance.TryGetUser(player, out var user)) return false;
        for (var i = 0; i < user.Devices.Count; i++)
            if (user.Devices[i] is Gamepad) return false;
        return InputDevices.Keyboard?.User == user;
    }

    // Once the keyboard has its bruiser, whoever comes next holds a pad.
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
        // The camera is still turned away while the page comes up.
        thing.AnchoredPosition = onScreen.Z > 0 ? onScreen.AsVector2() / ScreenArea.Size * Area!.Size : -Area!.Size;
    }

    void Show(Choices now)
    {
        if (now == shown) return;
        shown = now;
        var designing = now.State == PlayerState.Designing;
        foreach (var arrow in arrows) arrow.SetActive(designing);

        number.Code = $"MENU_PLAYER_SHORT:{now.Player + 1}";
        device.Sprite = now.OnKeys ? Signs.Keyboard : Signs.Pad;
        device.Colour = number.Colour = Paint(header, now.Colour);

        costume.GameObject.SetActive(designing);
        ready.GameObject.SetActive(!designing);
        costume.ShowCostumeName(now.Costume);

        crew.Transform.Parent!.GameObject.SetActive(now.Team >= 0);
        if (now.Team < 0) return;
        crewName.Code = ColorCacheHandler.GetColourLocCode(now.Team);
        crewName.Colour = Paint(crew, now.Team);

        // Gives the colour that can be read on it.
        static Colour Paint(Image plate, int colour)
        {
            var paint = plate.Colour = ColorCacheHandler.GetColourAtIndex(colour).PlayerColour;
            return 0.3f * paint.R + 0.6f * paint.G + 0.1f * paint.B > 0.62f ? HouseStyle.Ink : HouseStyle.Text;
        }
    }

    // The mouse has no stick, so it may click the arrows of its own slot.
    void Clicked(Action<LocalPlayerInfomationCache> change)
    {
        if (bar.PlayerID == KZUIInputHandler.k_MouseKeyboardPlayerIndex && slots.AllowStateUpdate && slots.IsCostumeChangeAllowed())
            change(Players.PlayerInfo[bar.PlayerID]);
    }
}
