using Costumes;
using KZ.UI;
using Skein.Contexts;

namespace KZ.Core.UI;

/// <summary>
/// A dialog in which up to eight players choose costumes and colours. It confirms itself after a countdown, once everybody who has joined
/// is ready. Parameters: the eight controller numbers.
/// </summary>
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

    /// <summary>Called when a player joins.</summary>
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

    /// <summary>Called when a player leaves. If nobody is left, the dialog closes without confirming.</summary>
    public void AlertHandlerNulled(int id)
    {
        ModalStatuses[id]._nulled = true;
        ModalStatuses[id]._ready = false;
        if (Array.TrueForAll(ModalStatuses, static status => status._nulled)) Dismiss();
        else CheckStartTimer();
    }

    /// <summary>Starts the countdown from its full length, if every slot is empty or ready.</summary>
    public void CheckStartTimer()
    {
        if (!AllSettled) return;
        Stop(countdownCoroutine);
        countdownTimer = CountdownTimerLength;
        CountdownUI.GameObject.SetActive(true);
        ShowSeconds();
        countdownCoroutine = Run(Countdown());
    }

    /// <summary>Does nothing: Cancel shares its button with Duck, which the players' cards use.</summary>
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
