using KZ.Core.UI;
using KZ.Movil;
using KZ.UI;
using KZ.View.UI;
using Voriz;

namespace KZ.Content.Interface;

/// <summary>The displays over a running match: the server's messages, names, the timer and the scores.</summary>
static class MatchDisplays
{
    const float MessageSize = 110, TimerSize = 76, StatusSize = 54, NameSize = 28, BarHeight = 40, TouchControlsHeight = 130;

    /// <summary>The distances in metres from a headset's anchor to the timer with all beside it, and to a message.</summary>
    const float HudDistance = 6, MessageDistance = 1.92f;

    /// <summary>The remaining seconds from which the timer hurries the players.</summary>
    const int LastSeconds = 10;

    public static void Register()
    {
        Assets.Register(UIDirector.FloatingMessageKey, Message, UIDirector.CacheLabel);
        Assets.Register(Actor.NAMEBAR_PATH, NameBar, UIDirector.CacheLabel);
        Assets.Register("VoipUI", static () => new GameObject("VoipUI"), UIDirector.CacheLabel);
        GlobalObject.AddChild("Match displays", static node =>
        {
            var canvas = MatchCanvas.Create("Canvas", node.Transform);
            HeadsetPanel.Place(canvas, HudDistance);
            var room = MenuKit.SafeArea(canvas);
            // On a phone the touch controls use the upper edge.
            if (KZPlataforma.EsMovil) room.OffsetMax = new Vector2(0, -TouchControlsHeight);
            Timer(room);
            ScoreStrip.Build(room, top: TimerSize + 44);
            Spectating(room);
            NetworkDisplays.Ping(room);
        });
    }

    static GameObject Message()
    {
        var canvas = MatchCanvas.Create("Message");
        var text = MatchCanvas.Outlined(canvas, MessageSize).Fitted();
        text.Area!.Size = new Vector2(1560, 460);
        text.GameObject.Add<PopIn>().From = 0.2f;
        text.GameObject.Add<BigWord>();
        text.GameObject.Add<ReadableOutline>();
        // A message fades from its first frame on, and its outline first of all. So both are doubled by labels that stay until the message
        // has been read. The outline's double stays longer, so that the letters never lie on the bare picture.
        Double(outline: true, full: 0.1f, gone: 0.03f);
        Double(outline: false, full: 0.3f, gone: 0.06f);
        var fallback = canvas.GameObject.Add<UIControllerFallback>(static fallback => fallback.Enabled = false);
        HeadsetPanel.Place(fallback, MessageDistance);
        canvas.GameObject.Add<DegradingTextMessage>(message =>
        {
            message._textComp = text;
            message._canvas = canvas.Get<Canvas>();
            message._vrFallback = fallback;
        });
        return canvas.GameObject;

        void Double(bool outline, float full, float gone) => MenuKit.Label(text.Transform, "", MessageSize).Area!.Stretch().GameObject
            .Add<LabelDouble>(echo =>
            {
                echo.Of = text;
                echo.Outline = outline;
                echo.Full = full;
                echo.Gone = gone;
            });
    }

    static void Timer(RectArea canvas)
    {
        var digits = MatchCanvas.Outlined(canvas, TimerSize);
        digits.Style = digits.Style with { EqualDigits = true };
        digits.GameObject.Name = "Round timer";
        digits.Area!.Pin(new Vector2(0.5f, 1), new Vector2(0.5f), new Vector2(0, -24 - TimerSize / 2), new Vector2(320, TimerSize * 1.3f));
        var beat = digits.GameObject.Add<PopIn>(static pop => pop.From = 1.35f);
        digits.GameObject.Add<SimpleTimeDisplay>(timer => timer.textRef = digits).Ticked.Add(seconds =>
        {
            digits.Colour = seconds <= LastSeconds ? HouseStyle.Selected : HouseStyle.Text;
            if (seconds <= LastSeconds) beat.Restart();
        });
    }

    static void Spectating(RectArea canvas)
    {
        var label = MatchCanvas.Outlined(canvas, StatusSize);
        label.GameObject.Name = "Spectating label";
        label.Area!.Pin(new Vector2(0.5f, 0), new Vector2(0.5f), new Vector2(0, 150), new Vector2(1400, StatusSize * 1.3f));
        label.GameObject.Add<TextBinding>();
        canvas.GameObject.Add<CameraTrackingHandler>().spectatingUI = label.GameObject;
    }

    // The origin of the bar is the end of its tip.
    static GameObject NameBar()
    {
        var root = RectArea.Create(Actor.NAMEBAR_PATH);
        root.GameObject.Add<CanvasScaler>();
        var canvas = root.GameObject.Add<Canvas>(static canvas =>
        {
            canvas.Mode = CanvasMode.World;
            canvas.OnTop = true;
            canvas.Enabled = false;
        });

        var plate = RectArea.Create("Plate", root).Pin(new Vector2(0.5f), new Vector2(0.5f, 0), new Vector2(0, 10), new Vector2(120, BarHeight));
        plate.GameObject.Add<Row>(static row => (row.Padding, row.Align) = (new Padding(18, 18, 0, 3), Align.Centre));
        plate.GameObject.Add<FitContent>().Width = true;
        var pill = MenuKit.AddPlate(plate, "Pill", "tag", Colour.White, 0);
        pill.GameObject.Add<LayoutSize>().Ignored = true;
        var tip = RectArea.Create("Tip", pill.Transform).Pin(new Vector2(0.5f, 0), new Vector2(0.5f, 1), new Vector2(0, 5), new Vector2(26, 17));
        tip.GameObject.Add<Image>(static image => image.Sprite = HouseStyle.Picture("tip"));
        tip.GameObject.Add<SameColour>().As = pill;

        var name = MatchCanvas.Outlined(plate, NameSize);
        root.GameObject.Add<NameBarHandler>(bar =>
        {
            bar.CanvasRef = canvas;
            bar.Plate = plate;
            bar.CachedNameText = name;
            bar._NameBarImage = pill;
        });
        return root.GameObject;
    }

    /// <summary>Gives a text in a dark colour a light outline. With a dark one its letters would run together.</summary>
    sealed class ReadableOutline : Component
    {
        const float Darkest = 0.4f;

        protected override void OnStarted()
        {
            var label = Get<Label>()!;
            var brightness = 0.3f * label.Colour.R + 0.59f * label.Colour.G + 0.11f * label.Colour.B;
            if (brightness < Darkest) label.Outline = label.Outline!.Value with { Colour = HouseStyle.Text };
        }
    }

    /// <summary>Lets a number or one short word, as in a countdown, fill the middle of the picture.</summary>
    sealed class BigWord : Component
    {
        const int Longest = 5;
        const float Size = 280;

        protected override void OnStarted()
        {
            var label = Get<Label>()!;
            // A big number over a bruiser's head would hide the bruiser.
            if (label.Text.Length > Longest || GetInParents<DegradingTextMessage>()!.InWorld) return;
            label.Style = label.Style with { Size = Size, LargestSize = Size };
            label.Outline = label.Outline!.Value with { Offset = new Vector2(13) };
        }
    }

    /// <summary>Doubles another label that fades: its outline, or its letters.</summary>
    sealed class LabelDouble : Component
    {
        public Label Of = null!;
        public bool Outline;

        /// <summary>The alpha of the other label down to which the double is opaque, and that at which the double has faded away.</summary>
        public float Full, Gone;

        protected override void OnLateFrame()
        {
            var label = Get<Label>()!;
            (label.Text, label.Style) = (Of.Text, Of.Style);
            if (Outline) label.Outline = Of.Outline;
            label.Colour = (Outline ? Of.Outline!.Value.Colour : Of.Colour).WithAlpha(Math.Clamp((Of.Alpha - Gone) / (Full - Gone), 0, 1));
        }
    }

    /// <summary>Keeps a graphic in the same colour as another.</summary>
    sealed class SameColour : Component
    {
        public Graphic As = null!;

        protected override void OnLateFrame() => Get<Graphic>()!.Colour = As.Colour;
    }
}
