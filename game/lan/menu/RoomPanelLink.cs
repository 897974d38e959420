using KZ.UI.Menu;

namespace KZ.Online;

/// <summary>
/// Marks a page that leaves the top right to the room panel, and connects its controls with the panel's button for gamepads and keys.
/// </summary>
public sealed class RoomPanelLink : Component
{
    /// <summary>The controls from which right leads to the panel's button. Left leads back to the one that was selected last.</summary>
    public Control[] From = [];

    /// <summary>An object that covers the page at times, during which the panel is hidden.</summary>
    public GameObject? Cover;

    Control?[] ownLinks = [];
    BaseMenuScreen page = null!;
    Control? back;

    /// <summary>The link on the page that has the focus, if there is one.</summary>
    public static RoomPanelLink? Focused { get; private set; }

    /// <summary>Whether the focused page has a link and is not covered.</summary>
    public static bool PanelFits => Focused.Live() is { Covered: false };

    bool Covered => Cover != null && Cover.Active;

    protected override void OnCreated() => (page, ownLinks) = (Get<BaseMenuScreen>()!, new Control?[From.Length]);

    protected override void OnFrame()
    {
        if (page.HasFocus) Focused = this;
        else if (Focused == this) Focused = null;
        if (KZMenuRed.PanelButton.Live() is not { } button) return;

        var linked = Focused == this && !Covered && button.GameObject.Active;
        for (var i = 0; i < From.Length; i++)
        {
            var control = From[i];
            var links = From[i].Navigation;
            if (links.Right != button) ownLinks[i] = links.Right;
            // Within a row only the last control leads to the panel.
            var next = ownLinks[i];
            var leadsOn = linked && !(next != null && next.GameObject.Active && Array.IndexOf(From, next) > i);
            if ((links.Right == button) != leadsOn) control.Navigation = links with { Right = leadsOn ? button : next };
            if (control.IsSelected || back == null || !back.GameObject.Active) back = control;
        }
        if (Focused != this || Covered) return;
        if (linked && button.Navigation.Left != back) button.Navigation = new Navigation(NavigationMode.Explicit, Left: back, Up: back, Down: back);
        if (!linked && KZMenuRed.TakeOrphanedSelection()) back.Live()?.Select();
    }

    protected override void OnDisabled()
    {
        if (Focused == this) Focused = null;
    }

    internal static void ResetStatics() => Focused = null;
}
