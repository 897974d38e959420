using KZ.Core.UI;
using KZ.Data;
using KZ.Input;
using KZ.Networking.Objects;
using KZ.UI;
using Skein.Contexts;
using Skein.Objects;
using static KZ.UI.Bruisers.BruiserUtils;

namespace Costumes;

/// <summary>A controller's card in a costume dialog. Jump joins and then confirms, Duck steps back.</summary>
/// <remarks>
/// While designing, sideways changes the costume, and the grab buttons step through the free colours. Ready players are registered for the
/// next match.
/// </remarks>
public sealed class CostumeSelectModal : Component
{
    public const int Controllers = 8;

    const float Push = 0.5f;

    CostumeMultiModalHandler? owner;
    int pushed;
    long setUpIn;

    /// <summary>Raised when controller, state, costume or colour has changed.</summary>
    public event Action? OnChanged;

    /// <summary>The controller; -1 until the card is set up.</summary>
    public int ControlID { get; private set; } = -1;

    public PlayerState State { get; private set; }

    /// <summary>An index of the costume pool.</summary>
    public int CostumeIndex { get; private set; }

    /// <summary>The colour that the card holds; -1 while it is empty.</summary>
    public int ColourIndex { get; private set; } = -1;

    /// <param name="parent">The dialog, which is told of every change of state; may be null.</param>
    public void Initialise(int controlID, CostumeMultiModalHandler? parent)
    {
        ControlID = controlID;
        owner = parent;
        State = PlayerState.InActive;
        setUpIn = Clock.Frame;
        CostumeIndex = Math.Max(LobbyParts.Local.Live()?.GetPlayerInfo(controlID)?.CostumeIndex ?? 0, 0);
        Hold(-1);
        OnChanged?.Invoke();
    }

    protected override void OnFrame()
    {
        // The press that opened the dialog must not join anybody.
        if (ControlID < 0 || setUpIn == Clock.Frame || !EngineInputSystemManager.Instance.TryGetUser(ControlID, out var user)) return;
        if (user.Actions is not KerfuffleZooInputControls controls) return;
        var before = (State, CostumeIndex, ColourIndex);
        var sideways = controls.UI.Navigate.Vector.X is var x && MathF.Abs(x) >= Push ? Math.Sign(x) : 0;

        if (controls.Player.Jump.PerformedNow) Advance();
        else if (controls.Player.Duck.PerformedNow) StepBack();
        else if (State == PlayerState.Designing) Design(controls, sideways == pushed ? 0 : sideways);
        pushed = sideways;
        if (this != null && before != (State, CostumeIndex, ColourIndex)) OnChanged?.Invoke();
    }

    protected override void OnDestroyed() => Hold(-1);

    void Advance()
    {
        if (State == PlayerState.InActive)
        {
            State = PlayerState.Designing;
            Hold(ColorCacheHandler.GetNextFreeIndex(ControlID - 1));
            owner.Live()?.AlertHandlerUnnulled(ControlID);
        }
        else if (State == PlayerState.Designing)
        {
            State = PlayerState.Ready;
            Enter();
            owner.Live()?.AlertHandlerPlayerReady(ControlID);
        }
    }

    void StepBack()
    {
        if (State == PlayerState.Ready)
        {
            State = PlayerState.Designing;
            NetMemberContext.RemovePlayer(ControlID);
            owner.Live()?.AlertHandlerPlayerUnready(ControlID);
            return;
        }
        State = PlayerState.InActive;
        Hold(-1);
        owner.Live()?.AlertHandlerNulled(ControlID);
    }

    void Design(KerfuffleZooInputControls controls, int step)
    {
        if (step != 0 && CostumePool.I.Live() is { CostumeCount: > 0 and var count }) CostumeIndex = (CostumeIndex + step + count) % count;
        var free = controls.Player.GrabRight.PerformedNow ? ColorCacheHandler.GetNextFreeIndex(ColourIndex)
            : controls.Player.GrabLeft.PerformedNow ? ColorCacheHandler.GetPrevFreeIndex(ColourIndex)
            : -1;
        if (free >= 0) Hold(free);
    }

    void Hold(int colour)
    {
        ColorCacheHandler.UnlockColourAtIndex(ColourIndex);
        ColorCacheHandler.LockColourAtIndex(ColourIndex = colour);
    }

    void Enter()
    {
        var colours = ColorCacheHandler.GetAllColourAtIndex(ColourIndex);
        var costume = new NetCostume(CostumePool.I.Live()?.GetCostumeEntry(CostumeIndex) ?? new CostumeSaveEntry());
        NetMemberContext.RemovePlayer(ControlID);
        NetMemberContext.AddPlayer(ControlID, new NetBruiser(
            ControlID, costume, colours.PlayerColour, colours.CostumeColour, Math.Max(ColourIndex, 0), NetPlayer.PlayerType.Player));
    }
}
