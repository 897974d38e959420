namespace KZ.View.Effects;

/// <summary>Fades its camera's picture to a colour and back, in real time. A new component starts with the picture covered.</summary>
public class Fade : Effect, IImageStep
{
    public delegate void OnFadeCreated(Fade fade);

    /// <summary>Called with each new fade component when it starts.</summary>
    public static OnFadeCreated? onFadeCreatedDel;

    public Colour Color = Colour.Black;

    /// <summary>The share of the colour: 0 shows only the picture, 1 only the colour.</summary>
    public float Amount;

    public Curve _AnimationCurve = Curve.Linear(0, 0, 1, 1);

    readonly AnimFloat _FloatAnim = new(1);
    Material? _Material;

    public override string GetEffectKey() => EffectKeys.EFFECT_FADE;

    /// <summary>
    /// Starts a fade. The arguments are floats: seconds, from, to. Any other type counts as 0. If a fade is already running, only the
    /// callback is called, at once.
    /// </summary>
    public override void Play(Action? onComplete, params object?[]? args)
    {
        if (_FloatAnim.animating)
        {
            LogLV.LogFormatW("Fade was asked to begin while processing another request! Immediately triggering incoming callback...");
            onComplete?.Invoke();
            return;
        }
        if (args is not [var time, var from, var to, ..])
        {
            LogLV.LogFormatE("[ERROR] [EFFECTS] Fade effect requires 3 float args: fadeTime, from value and to value");
            return;
        }
        PlayFade(time as float? ?? 0, from as float? ?? 0, to as float? ?? 0, onComplete);
    }

    public void PlayFade(float time, float from, float to, Action? onComplete)
    {
        if (to == _FloatAnim.Target)
        {
            LogLV.LogFormatI("Already animating to this value, calling callback");
            if (_FloatAnim.animating) _FloatAnim.OnComplete += onComplete;
            else onComplete?.Invoke();
            return;
        }
        _FloatAnim.Value = from;
        _FloatAnim.AnimateTo(to, time);
        // Cleared first, because the callback may start the next fade.
        _FloatAnim.OnComplete = () =>
        {
            _FloatAnim.OnComplete = null;
            onComplete?.Invoke();
        };
    }

    /// <summary>Sets the amount at once. A running fade stops, and its callback is not called.</summary>
    public void ForceFadeToValue(float value) => Amount = _FloatAnim.Value = value;

    public void Draw(CameraPicture picture)
    {
        if (Amount == 0 || _Material == null) return;
        _Material.SetFloat("_fadeAmount", Amount);
        _Material.SetColour("_fadeColor", Color);
        picture.Draw(_Material);
    }

    protected override void OnStarted()
    {
        _Material = Material.Make("Hidden/Fade");
        _FloatAnim.Interpolate = AnimFloat.SmoothStep;
        onFadeCreatedDel?.Invoke(this);
    }

    protected override void OnFrame() => Amount = _FloatAnim.Update();

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (_Material != null) _Material.Destroy();
        if (_FloatAnim.OnComplete is not { } pending) return;

        LogLV.LogFormatW("Fade had a callback pending during destruction. Triggering now...");
        EffectsRegistry.SilenciarEfectosFaltantes = true;
        try
        {
            pending();
        }
        finally
        {
            EffectsRegistry.SilenciarEfectosFaltantes = false;
        }
    }

    internal static void ResetStatics() => onFadeCreatedDel = null;
}
