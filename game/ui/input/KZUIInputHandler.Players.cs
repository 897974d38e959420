using KZ.Core;
using KZ.Input;
using KZ.Movil;
using KZ.UI.Menu;

namespace KZ.UI;

// Moves the selection, submits and cancels with the gamepads and keys of the allowed players.
public sealed partial class KZUIInputHandler
{
    const double Released = double.NegativeInfinity;

    /// <summary>Real seconds for which whoever steers a bruiser when a page comes up steers on, and may also turn round.</summary>
    const double Reaction = 0.3;

    /// <summary>Turns off the repetition of held directions.</summary>
    public bool moveOncePerAxisPress;

    public float movementRepeatDelayX = 0.4f, movementRepeatDelayY = 0.4f;
    public float thumbstickDeadzone = 0.5f;

    int[] allowedBefore = [];

    /// <summary>When letting go counts, for a direction that was held before there was a page. Null once moves count.</summary>
    double? restCountsFrom;

    double lastMovePropagateTimeX = Released, lastMovePropagateTimeY = Released;
    InterfaceEvent? updateEvent;

    int[] CurrentPlayers => allowedChangedIn == Clock.Frame ? allowedBefore : _allowInputPlayers;

    /// <summary>The menu actions of a player, or null if there is no such player.</summary>
    public static UIActions? ActionsOf(int player) =>
        EngineInputSystemManager.HasInstance && EngineInputSystemManager.Instance.TryGetUser(player, out var user)
            ? (user.Actions as KerfuffleZooInputControls)?.UI
            : null;

    bool UpdateSelectedObject()
    {
        updateEvent ??= new InterfaceEvent(System);
        updateEvent.Used = false;
        Events.Send(Target, EventKind.UpdateSelected, updateEvent);
        return updateEvent.Used;
    }

    /// <summary>
    /// Selects a first control on phones when a gamepad is used in a menu without a selection. That input has no other effect.
    /// </summary>
    bool SeleccionarPrimeroConMandoVirtual()
    {
        if (!KZPlataforma.EsMovil || OverrideUIInput || System == null || System.Selected != null) return false;
        if (Scenes.Active.Name != Global.MENU_SCENE_NAME) return false;
        foreach (var player in CurrentPlayers)
        {
            if (ActionsOf(player) is not { } actions) continue;
            if (actions.Navigate.Vector.LengthSquared() <= 0.25f && !actions.Submit.PerformedNow) continue;
            var first = Control.All.FirstOrDefault(static one => one.IsInteractable && one.Navigation.Mode != NavigationMode.None);
            if (first != null) first.Select();
            // Counts the push as used, so that it repeats only after the delay.
            GetNonMouseMove();
            return true;
        }
        return false;
    }

    bool ProcessNonMouseMoveEvent()
    {
        var move = GetNonMouseMove();
        var direction = MoveEvent.DirectionOf(move, thumbstickDeadzone);
        if (direction == MoveDirection.None) return false;
        var data = new MoveEvent(System, direction, move);
        Events.Send(Target, EventKind.Move, data);
        return data.Used;
    }

    Vector2 GetNonMouseMove()
    {
        var (move, isFresh) = (Vector2.Zero, false);
        foreach (var player in CurrentPlayers)
        {
            if (!PauseManager.Heeds(player) || ActionsOf(player) is not { } actions || actions.Navigate.VectorOrTap == Vector2.Zero) continue;
            if (move == Vector2.Zero) LastActiveUIPlayer = player;
            (move, isFresh) = (actions.Navigate.VectorOrTap, actions.Navigate.StartedNow);
        }
        if (StillSteers(!isFresh && move.Length() >= thumbstickDeadzone)) return default;
        // Between two quick taps, there may be no frame without input.
        if (isFresh) lastMovePropagateTimeX = lastMovePropagateTimeY = Released;
        return new Vector2(
            CheckMovePropagation(move.X, ref lastMovePropagateTimeX, movementRepeatDelayX),
            CheckMovePropagation(move.Y, ref lastMovePropagateTimeY, movementRepeatDelayY));
    }

    /// <summary>Whether a move is still meant for a bruiser. On a page it would choose something unseen, such as leaving the match.</summary>
    bool StillSteers(bool holds)
    {
        if (restCountsFrom is not { } time) return false;
        if (holds && time == 0) restCountsFrom = Clock.RealNow + Reaction;
        if (holds || Clock.RealNow < time) return true;
        restCountsFrom = null;
        return false;
    }

    /// <summary>Lets a new push through at once, and a held one again after each delay.</summary>
    float CheckMovePropagation(float value, ref double lastTime, float delay)
    {
        if (MathF.Abs(value) < thumbstickDeadzone)
        {
            lastTime = Released;
            return 0;
        }
        if (lastTime != Released && (moveOncePerAxisPress || Clock.RealNow - lastTime <= delay)) return 0;
        lastTime = Clock.RealNow;
        return Math.Clamp(value, -1, 1);
    }

    void ProcessNonMouseSubmitEvent()
    {
        foreach (var player in CurrentPlayers)
        {
            if (!PauseManager.Heeds(player) || ActionsOf(player) is not { } actions) continue;
            var submit = actions.Submit.PerformedNow;
            if (!submit && !actions.Cancel.PerformedNow) continue;
            LastActiveUIPlayer = player;
            if (submit) ForceClick();
            else ForceCancel();
            return;
        }
    }
}
