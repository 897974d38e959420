namespace KZ.UI.Utils;

/// <summary>Fades a panel in and out; it takes input from the end of the one to the end of the other.</summary>
[Needs(typeof(ControlGroup))]
public sealed class UIFader : Component
{
    public bool fadeOnEnable = true;
    public float fadeTime = 1;

    /// <summary>Has no effect.</summary>
    public bool disableButtonsImmediately;

    readonly AnimFloat alphaAnim = new();
    ControlGroup cg = null!;

    public void FadeIn() => FadeIn(null);

    /// <summary>Selects a control when the panel is there.</summary>
    public void FadeIn(Control? toSelect) => FadeTo(1, () =>
    {
        TakeInput(true);
        if (toSelect != null) toSelect.Select();
    });

    /// <summary>Takes input at once, while it still fades in.</summary>
    public void FadeInAndEnableInput(Control? toSelect)
    {
        TakeInput(true);
        KZUIInputHandler.OverrideUIInput = false;
        if (toSelect != null)
        {
            toSelect.Interactable = true;
            if (toSelect.GameObject.Active) toSelect.Select();
        }
        FadeTo(1, null);
    }

    public void FadeOut() => FadeTo(0, () => TakeInput(false));

    protected override void OnCreated()
    {
        cg = Get<ControlGroup>()!;
        if (!fadeOnEnable) return;
        TakeInput(false);
        cg.Opacity = 0;
    }

    protected override void OnEnabled()
    {
        if (fadeOnEnable) FadeIn();
    }

    protected override void OnFrame() => cg.Opacity = alphaAnim.Update();

    protected override void OnDisabled()
    {
        TakeInput(false);
        alphaAnim.Value = 0;
    }

    void FadeTo(float opacity, Action? arrived)
    {
        alphaAnim.AnimateTo(opacity, fadeTime);
        alphaAnim.OnComplete = arrived;
    }

    void TakeInput(bool on)
    {
        if (cg != null) cg.Interactive = cg.TakesHits = on;
    }
}
