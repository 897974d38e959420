/*
 * Moves a player through the steps of a selection screen by matching submit and cancel to the
 * player's state and calling abstract join and leave handlers. Input arrives by two routes:
 * applySubmit and applyCancel act for the mouse and keyboard slot, while OnInactive, OnReady and
 * OnHandedOver check the buttons of a given player. Both routes end in the same handlers, so a
 * subclass defines a step once, however it was triggered.
 */
using KZ.Platform.Lobby;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.UI.Bruisers;

/// <summary>
/// A selection screen with one button for the next step and one for the previous step. Clicks on their prompts do the same.
/// </summary>
public abstract class SteppedCostumeApplicator : BruiserCostumeApplicatorBase
{
    public InputMap _joinButton = new("UISubmit", InputMap.ButtonStyle.button), _leaveButton = new("UICancel", InputMap.ButtonStyle.button);

    // Only the player with mouse or touch screen can click a prompt.
    LocalPlayerInfomationCache Clicker => Slots[KZUIInputHandler.k_MouseKeyboardPlayerIndex];

    public abstract void InactiveJoin(LocalPlayerInfomationCache player);
    public abstract void DesigningJoin(LocalPlayerInfomationCache player);
    public abstract void InactiveLeave(LocalPlayerInfomationCache player);
    public abstract void DesigningLeave(LocalPlayerInfomationCache player);
    public abstract void ReadyLeave(LocalPlayerInfomationCache player);

    protected override void applySubmit()
    {
        // A state without a case here is ignored.
        switch (Clicker.CurrentState)
        {
            case PlayerState.InActive: InactiveJoin(Clicker); break;
            case PlayerState.Designing: DesigningJoin(Clicker); break;
            // A ready player has no further join step, so the submit goes on to the input handler
            // as a click, if there is a live one.
            case PlayerState.Ready: KZUIInputHandler.Current.Live()?.ForceClick(); break;
        }
    }

    protected override void applyCancel()
    {
        switch (Clicker.CurrentState)
        {
            case PlayerState.InActive: InactiveLeave(Clicker); break;
            case PlayerState.Designing: DesigningLeave(Clicker); break;
            case PlayerState.Ready: ReadyLeave(Clicker); break;
        }
    }

    protected override bool OnInactive(LocalPlayerInfomationCache player)
    {
        // Join is tested first, so if both buttons are freshly pressed at the same check, the
        // player joins.
        if (FreshlyPressed(player.PlayerID, _joinButton)) InactiveJoin(player);
        else if (FreshlyPressed(player.PlayerID, _leaveButton)) InactiveLeave(player);
        return false;
    }

    protected override bool OnReady(LocalPlayerInfomationCache player)
    {
        if (FreshlyPressed(player.PlayerID, _leaveButton)) ReadyLeave(player);
        return false;
    }

    protected override void OnHandedOver(LocalPlayerInfomationCache player, int fromUser)
    {
        // The press is read from the user who hands over, but the join is made for the player who
        // now has the slot.
        if (FreshlyPressed(fromUser, _joinButton)) InactiveJoin(player);
    }
}
