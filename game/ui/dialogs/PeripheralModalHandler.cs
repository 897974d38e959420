using KZ.Utils;
using KZ.View;
using KZ.View.Controllers;

namespace KZ.Core.UI;

public enum PeripheralFailure { NO_HEADSET = 1, NO_FOCUS, NO_TRACKER, NO_PROXIMITY, NO_CONTROLLER }

/// <summary>
/// Waits for a missing device, and closes when all devices are connected. Parameters: the <see cref="PeripheralFailure"/>, and the monitor
/// of the devices.
/// </summary>
public sealed class PeripheralModalHandler : ModalHandler
{
    PeripheralFailure _cachedFailure;
    PeripheralMonitoring? perMon;

    public override void PreInitialise(List<object?>? parameters)
    {
        if (parameters is not [var failure, ..])
        {
            LogLV.LogFormatI("Failed to parse PeripheralFailureModal parameters.");
            return;
        }
        if (failure is not (int or PeripheralFailure))
        {
            LogLV.LogFormatI("Failed to cast pre-init parameters - PeripheralFailureModal requires an integer");
            return;
        }
        _cachedFailure = (PeripheralFailure)failure;
        perMon = parameters.ElementAtOrDefault(1) as PeripheralMonitoring;
    }

    public override void Initialise(
        string? title, string? body, string? confirm, bool showModalImmedietly, params Action?[]? additionalConfirmActions)
    {
        base.Initialise(title, body, confirm, showModalImmedietly, additionalConfirmActions);
        Show(SelfBodyReference, _cachedFailure switch
        {
            PeripheralFailure.NO_HEADSET => "Please connect a headset, and restart the game",
            PeripheralFailure.NO_FOCUS => "Awaiting focus...",
            PeripheralFailure.NO_TRACKER => "Please connect the tracker to continue",
            PeripheralFailure.NO_PROXIMITY => "Please put the headset back on to continue",
            PeripheralFailure.NO_CONTROLLER => "Please reconnect a controller to continue",
            _ => null,
        });
    }

    // Without a monitor, nothing else would close the dialog.
    protected override void Cancel()
    {
        if (perMon == null) Confirm();
    }

    protected override void OnFrame()
    {
        // On a flat screen the dialog is on the director's canvas, like any other.
        if (VRUtils.IsVR && ViewController.Instance.Live() is { } view) Transform.SetPose(view.GetUIPosition(1.2f), view.GetUIRotation());
        if (perMon == null || !perMon.allPresent) return;
        Confirm();
        DestroyModal();
    }
}
