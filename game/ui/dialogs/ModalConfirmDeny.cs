namespace KZ.Core.UI;

/// <summary>
/// A question with two answers; Cancel denies. Parameters: the caption of the deny button, then the actions to run on denying.
/// </summary>
public sealed class ModalConfirmDeny : ModalHandler
{
    public Button? SelfDenyReference;

    Action? denyActions;

    public override void PreInitialise(List<object?>? parameters)
    {
        if (parameters is not [var caption, ..]) return;
        Caption(SelfDenyReference, caption as string);
        if (caption is string && TryJoinActions(parameters, 1, out var actions)) denyActions = actions;
        else ReportWrongParameters();
    }

    // Denying closes the dialog even if the parameters were wrong.
    protected override void OnCreated() => SelfDenyReference.Live()?.Clicked.Add(Cancel);

    protected override void Cancel() => Answer(denyActions + DestroyModal + TellDirector);
}
