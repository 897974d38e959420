namespace KZ.UI;

/// <summary>
/// A marquee for a label that is wider than its clipping box: it fades in, scrolls to its end, fades out and starts again.
/// </summary>
public sealed class AutoScrollUI : Component
{
    /// <summary>Units a second.</summary>
    public float scrollSpeed = 2;

    /// <summary>Seconds of rest at either end.</summary>
    public float edgeDelay = 2;

    public RectArea? selfXForm, parentXForm;
    public Graphic? contentRef;

    bool timerActive;
    float timer;

    protected override void OnCreated()
    {
        if (selfXForm == null) selfXForm = Area;
        if (parentXForm == null) parentXForm = Transform.Parent as RectArea;
        if (contentRef == null) contentRef = Get<Graphic>();
    }

    protected override void OnFrame()
    {
        if (selfXForm == null || parentXForm == null || contentRef == null) return;
        var hidden = selfXForm.Size.X - parentXForm.Size.X;
        var x = selfXForm.AnchoredPosition.X;
        if (hidden <= 0)
        {
            contentRef.Alpha = 1;
            selfXForm.AnchoredPosition = Vector2.Zero;
        }
        else if (x > -0.1f)
        {
            contentRef.Alpha = Rest();
            if (timer >= edgeDelay) Scroll(selfXForm);
        }
        else if (-x >= hidden)
        {
            contentRef.Alpha = 1 - Rest();
            if (timer < edgeDelay) return;
            selfXForm.AnchoredPosition = Vector2.Zero;
            timerActive = false;
        }
        else
        {
            timerActive = false;
            Scroll(selfXForm);
        }
    }

    /// <summary>How far the rest at an end has come, from 0 to 1.</summary>
    float Rest()
    {
        timer = timerActive ? timer + Clock.Delta : 0;
        timerActive = true;
        return timer >= edgeDelay ? 1 : timer / edgeDelay;
    }

    void Scroll(RectArea label) => label.AnchoredPosition -= new Vector2(scrollSpeed * Clock.Delta, 0);
}
