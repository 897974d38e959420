using KZ.Movil;
using KZ.Networking.Messaging.Messages;
using KZ.Networking.Utils;
using KZ.UI;
using KZ.Utils;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.UI;
using Skein.Threading;

/// <summary>A line of text over the match, at a position on the screen or on the stage. It fades out in real time.</summary>
[CallOrder(UIController.AfterCamera)]
public sealed class DegradingTextMessage : Component
{
    const float WorldScale = 0.0025f, OwnLife = 5, SmallestOnPhone = 18;

    // Limits for messages from a server, which could otherwise stay for ever, be endless or lie far away.
    const float LongestLife = 60, Farthest = 10_000;
    const int LongestText = 200;

    public Label? _textComp;
    public Canvas? _canvas;

    /// <summary>Places a message on the screen in front of a headset.</summary>
    public UIControllerFallback? _vrFallback;

    /// <summary>Metres between the camera and a message on the stage.</summary>
    public float _uiDeapth = 8;

    float _lifeTimer = 1, _fadeTimer = 1;
    Vector3 _cachedOffset;
    Routine? activeMoveRoutine;
    bool _worldSpace;

    /// <summary>Whether the message is at a position on the stage.</summary>
    public bool InWorld => _worldSpace;

    public void StartLife(NetServerMessage message)
    {
        if (_textComp == null) return;
        var text = KZUtils.StringConvert(message.message);
        _cachedOffset = Maths.IsFinite(message.offSet) ? Vector3.Clamp(message.offSet, new(-Farthest), new(Farthest)) : Vector3.Zero;
        _worldSpace = message.world;
        Dress(_textComp, text == "" ? message.message : text, message.colour, float.IsFinite(message.lifeTime) ? message.lifeTime : 0);
        if (_worldSpace)
        {
            if (_canvas != null) _canvas.Mode = CanvasMode.World;
            OnLateFrame();
        }
        else
        {
            PlaceOnScreen(_textComp);
            CameraAnchors.OnAnchorChanged += OnAnchorChanged;
            if (_vrFallback != null) _vrFallback.Enabled = true;
        }
        Run(Life(_textComp));
    }

    /// <summary>Shows a text of this machine for five seconds.</summary>
    public void StartLife(string customMessage, Colour colour)
    {
        if (_textComp == null) return;
        Dress(_textComp, customMessage, colour, OwnLife);
        PlaceOnScreen(_textComp);
        Run(Life(_textComp));
    }

    protected override void OnLateFrame()
    {
        if (!_worldSpace) return;
        ViewPlane.Place(Transform, _cachedOffset, _uiDeapth);
        Transform.LocalScale = new Vector3(WorldScale * ViewPlane.DepthOf(Transform, _uiDeapth) / _uiDeapth);
    }

    protected override void OnDisabled()
    {
        CameraAnchors.OnAnchorChanged -= OnAnchorChanged;
        Stop(activeMoveRoutine);
        GameObject.Destroy();
    }

    void Dress(Label label, string text, Colour colour, float life)
    {
        label.Text = ForeignText.Cut(text, LongestText);
        label.Colour = float.IsFinite(colour.R + colour.G + colour.B + colour.A) ? colour : Colour.White;
        _lifeTimer = Math.Min(life, LongestLife);
        _fadeTimer = Math.Max(_lifeTimer, 0.001f);
    }

    void PlaceOnScreen(Label label)
    {
        label.Transform.LocalPosition = _cachedOffset;
        if (KZPlataforma.EsMovil) AjustarAPantallaMovil(label, label.Area!);
    }

    IEnumerator<Wait> Life(Label label)
    {
        while (_lifeTimer > 0)
        {
            _lifeTimer -= Clock.RealDelta;
            if (_fadeTimer > _lifeTimer) label.Alpha = Math.Max(_lifeTimer / _fadeTimer, 0);
            yield return Wait.NextFrame;
        }
        GameObject.Destroy();
    }

    void OnAnchorChanged()
    {
        if (_lifeTimer <= 0.15f) return;
        activeMoveRoutine = Run(EngineThreadHandler.DelayAction(0.1f, () =>
        {
            if (ViewController.Instance.Live() is { } view) Transform.SetPose(view.GetUIPosition(1.2f), view.GetUIRotation());
        }));
    }

    /// <summary>Keeps the text inside the safe area of a phone's screen.</summary>
    void AjustarAPantallaMovil(Label label, RectArea area)
    {
        var screen = ScreenArea.Size;
        var safe = ScreenArea.Safe;
        var reference = new Vector2(1024, 768);
        if (screen.X < 1 || screen.Y < 1) return;
        if (Get<CanvasScaler>() is { Mode: not ScaleMode.Fixed } scaler) (reference, scaler.Mode) = (scaler.Reference, ScaleMode.Expand);
        var scale = Math.Min(screen.X / reference.X, screen.Y / reference.Y);
        if (!(scale > 0)) return;
        var room = Vector2.Min(screen / 2 - safe.Min, safe.Max - screen / 2) / scale - new Vector2(16, 8);
        if (room.X <= 0 || room.Y <= 0) return;

        var place = area.LocalPosition;
        area.Size = area.Size with { X = Math.Min(area.Size.X, 2 * room.X) };
        label.FitBetween(Math.Min(label.Size, SmallestOnPhone), label.Size);
        label.Wrap = false;
        var play = Vector2.Max(room - area.Size / 2, Vector2.Zero);
        area.LocalPosition = new Vector3(Vector2.Clamp(place.AsVector2(), -play, play), place.Z);
    }
}
