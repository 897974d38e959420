/*
 * Makes a bot into a stationary target. SetUp waits for the actor, makes it mortal, pins it to an
 * anchor and builds the health bar, then sets _listo. From then on OnLateFrame updates the bar
 * until the actor is dead, when Morir dismembers it and Quitar removes it shortly afterwards.
 */
using Voriz;

namespace KZ.Zombis;

/// <summary>
/// Turns a bot into a test target for developers: it stays in place, shows a health bar, and is dismembered when it dies.
/// </summary>
public sealed class KZZombiPrueba : Component
{
    /// <summary>The colours of a zombie's skin and clothes.</summary>
    public static readonly Colour Piel = new(0.47f, 0.62f, 0.36f), Ropa = new(0.26f, 0.3f, 0.22f);

    static readonly Colour Empty = new(0.9f, 0.15f, 0.1f), Full = new(0.35f, 0.85f, 0.25f);

    /// <summary>The speed at which the chunks fly apart.</summary>
    public float fuerzaDesmembrar = 4;

    Actor? _actor;
    Transform? _ancla;
    RectArea? _barra, _relleno;
    Image? _imgRelleno;
    /// <summary>
    /// _listo holds back OnLateFrame until set-up is over, and _muerto makes Morir run just once.
    /// </summary>
    bool _listo, _muerto;

    public bool Listo => _listo;
    public bool Muerto => _muerto;
    public RectArea? Barra => _barra;
    public float Vida => Status.Live()?.health ?? 0;
    public float VidaMaxima => Status.Live()?.maxHealth ?? 1;

    StatusHandeler? Status => _actor.Live()?.statusHandeler;

    protected override void OnStarted() => Run(SetUp());

    protected override void OnLateFrame()
    {
        if (!_listo || _actor == null || _muerto) return;
        if (_actor.actorState == Actor.ActorState.Dead) Morir();
        else if (_barra != null) ShowHealth(_actor, _barra);
    }

    /// <summary>
    /// The anchor is an object of its own and not a child of the zombie, so it must be destroyed
    /// separately.
    /// </summary>
    protected override void OnDestroyed() => _ancla.Live()?.GameObject.Destroy();

    IEnumerator<Wait> SetUp()
    {
        _actor = Get<Actor>();
        // Ends the wait too if the actor vanishes, which the check after the pause then catches.
        while (_actor != null && !(_actor.initialized && Status != null && _actor.bodyHandeler.Live()?.Head is not null))
            yield return Wait.NextFrame;
        yield return 0.5f;
        if (_actor == null || Status.Live() is not { } status) yield break;

        // Makes hits add up to a death: the zombie can die, regains no health, and has a knockout
        // threshold far above its health.
        status.canDie = true;
        status.invulnerable = false;
        status.immortal = false;
        status.healthRegeneration = 0;
        status.knockoutThreshold = 1000000;
        status.health = status.maxHealth;
        // Only a computer-driven bruiser is pinned. Its target becomes an anchor at its own place,
        // so it has nowhere to go.
        if (_actor.controlHandeler is ControlHandeler_Computer driver)
        {
            _ancla = new GameObject("KZ Ancla zombi").Transform;
            _ancla.Position = _actor.bodyHandeler.Ball.Position;
            driver.dormida = true;
            _actor.targetingHandeler.TargetOverride = _ancla;
        }
        CrearBarra();

        // The zombie may have been hurt when it landed, so its health is restored.
        yield return 1;
        // A zombie that died during the pause isn't healed; _listo is still set, so that the next
        // late frame handles the death.
        if (_actor != null && status != null && _actor.actorState != Actor.ActorState.Dead) status.health = status.maxHealth;
        _listo = true;
    }

    void CrearBarra()
    {
        _barra = RectArea.Create("KZ Barra de vida", Transform);
        (_barra.SizeDelta, _barra.LocalScale) = (new Vector2(120, 14), new Vector3(0.01f));
        _barra.GameObject.Add<Canvas>(static canvas => canvas.Mode = CanvasMode.World);
        _barra.GameObject.Add<Image>(static back => back.Colour = Colour.Black.WithAlpha(0.75f));
        _relleno = RectArea.Create("Relleno", _barra).Stretch(2, 2, 2, 2);
        _imgRelleno = _relleno.GameObject.Add<Image>();
        // Placed at once, or the bar would lie at the zombie's feet until that is ready.
        ShowHealth(_actor!, _barra);
    }

    void ShowHealth(Actor actor, RectArea bar)
    {
        // Stays between 0 and 1 even if health falls below zero: 150 of 300 gives 0.5, which fills
        // half the bar in a colour midway between red and green.
        var share = Math.Clamp(Vida / Math.Max(VidaMaxima, 1), 0, 1);
        _relleno!.AnchorMax = new Vector2(share, 1);
        _imgRelleno!.Colour = Colour.Lerp(Empty, Full, share);
        bar.Position = actor.bodyHandeler.Head.PartTransform.DrawnPosition + new Vector3(0, 0.75f, 0);
        // Copies the camera's rotation, so the bar lies parallel to the screen and can be read
        // from any side.
        if (Camera.Main.Live() is { } camera) bar.Rotation = camera.Transform.Rotation;
    }

    /// <summary>
    /// The flag is set first, so the next late frame doesn't start this again. The bar is hidden
    /// because the object remains for another half second.
    /// </summary>
    void Morir()
    {
        _muerto = true;
        _barra.Live()?.GameObject.SetActive(false);
        KZDesmembrar.Desmembrar(_actor, fuerzaDesmembrar);
        Run(Quitar());
    }

    IEnumerator<Wait> Quitar()
    {
        yield return 0.5f;
        // Goes through the sandbox if there is one, so that the zombie also leaves its list of
        // bots; otherwise the object destroys itself.
        if (DebugTools.KZDebugMap.Instance.Live() is { } sandbox && _actor != null) sandbox.RemoveAI(_actor);
        else GameObject.Destroy();
    }
}
