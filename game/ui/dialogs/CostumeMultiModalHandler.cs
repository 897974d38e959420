using Costumes;
using KZ.UI;
using Skein.Contexts;

namespace KZ.Core.UI;

/// <summary>A dialog with a card for each of eight controllers, its parameters. It confirms itself once all who joined are ready.</summary>
public sealed class CostumeMultiModalHandler : ModalHandler
{
    public sealed class CostumeModalStatus(int controlID)
    {
        public readonly int _controlID = controlID;
        public bool _ready, _nulled = true;

        public bool Settled => _nulled || _ready;
    }

    /// <summary>The key of the dialog's template.</summary>
    public const string Key = "CostumeMultiModal";

    public CostumeSelectModal[] ModalRefs = [];
    public CostumeModalStatus[] ModalStatuses = [];
    public Label CountdownUI = null!;
    public float CountdownTimerLength = 5;

    float countdownTimer;
    Routine? countdownCoroutine;

    bool AllSettled => Array.TrueForAll(ModalStatuses, static status => status.Settled);

    public override void PreInitialise(List<object?>? parameters)
    {
        if (parameters is not { Count: CostumeSelectModal.Controllers })
        {
            LogLV.LogFormatE("Parameters were of a bad length!");
            return;
        }
        NetMemberContext.Clear();
        ModalStatuses = [.. Enumerable.Range(0, parameters.Count).Select(static slot => new CostumeModalStatus(slot))];
        for (var slot = 0; slot < parameters.Count; slot++)
        {
            if (parameters[slot] is not (int controller and >= 0 and < CostumeSelectModal.Controllers))
            {
                LogLV.LogFormatE(WrongParameters);
                return;
            }
            ModalRefs[slot].Initialise(controller, this);
        }
        CountdownUI.GameObject.SetActive(false);
        GlobalCamera.Current.Live()?.EnableTargetOverride();
    }

    /// <summary>A player has joined.</summary>
    public void AlertHandlerUnnulled(int id)
    {
        ModalStatuses[id]._nulled = false;
        if (!AllSettled) StopCountdown();
    }

    public void AlertHandlerPlayerReady(int id)
    {
        ModalStatuses[id]._ready = true;
        CheckStartTimer();
    }

    public void AlertHandlerPlayerUnready(int id)
    {
        ModalStatuses[id]._ready = false;
        StopCountdown();
    }

    /// <summary>A slot is empty. With the last one the dialog closes, and confirms nothing.</summary>
    public void AlertHandlerNulled(int id)
    {
        (ModalStatuses[id]._nulled, ModalStatuses[id]._ready) = (true, false);
        if (Array.TrueForAll(ModalStatuses, static status => status._nulled)) Dismiss();
        else CheckStartTimer();
    }

    /// <summary>Counts down from the top, if every slot is empty or ready.</summary>
    public void CheckStartTimer()
    {
        if (!AllSettled) return;
        Stop(countdownCoroutine);
        countdownTimer = CountdownTimerLength;
        CountdownUI.GameObject.SetActive(true);
        ShowSeconds();
        countdownCoroutine = Run(Countdown());
    }

    /// <summary>Cancel shares its button with Duck, which belongs to the cards.</summary>
    protected override void Cancel() { }

    protected override void OnFrame()
    {
        for (var player = 0; KZUIInputHandler.ActionsOf(player) is { } actions; player++)
        {
            if (actions.SystemButton.Value <= 0) continue;
            Dismiss();
            return;
        }
    }

    IEnumerator<Wait> Countdown()
    {
        while (countdownTimer > 0)
        {
            var shown = MathF.Ceiling(countdownTimer);
            countdownTimer -= Clock.Delta;
            if (MathF.Ceiling(countdownTimer) != shown) ShowSeconds();
            yield return Wait.NextFrame;
        }
        ForceConfirm();
    }

    void StopCountdown()
    {
        if (countdownCoroutine is null) return;
        Stop(countdownCoroutine);
        countdownTimer = CountdownTimerLength;
        CountdownUI.GameObject.SetActive(false);
    }

    void ShowSeconds() => CountdownUI.Text = $"{Math.Max((int)MathF.Ceiling(countdownTimer), 0)}";
}
