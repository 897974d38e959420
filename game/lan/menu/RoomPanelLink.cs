using KZ.UI.Menu;

namespace KZ.Online;

/// <summary>Says that its page leaves the top right to the room panel, and leads pads and keys to the panel's button and back.</summary>
public sealed class RoomPanelLink : Component
{
    /// <summary>The controls from which right leads to the button; left leads back to the last of them that had the selection.</summary>
    public Control[] From = [];

    /// <summary>Lies over the page at times; the panel then makes way.</summary>
    public GameObject? Cover;

    Control?[] ownLinks = [];
    BaseMenuScreen page = null!;
    Control? back;

    /// <summary>The link of the page that has the focus, if it has one.</summary>
    public static RoomPanelLink? Focused { get; private set; }

    /// <summary>A page with a link has the focus, and nothing lies over it.</summary>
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
            var (control, links) = (From[i], From[i].Navigation);
            if (links.Right != button) ownLinks[i] = links.Right;
            // A row keeps its order: only its last control leads on.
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
