using KZ.Content.Interface;
using KZ.Core.Loading;
using KZ.Game.Tool;
using KZ.Game.Tool.ActorEvents;
using KZ.Stages.Ring;

namespace KZ.Content;

/// <summary>The big screen behind the ring, with its parts, its texts and its viewpoints.</summary>
static class RingScreen
{
    /// <summary>The layer of the screen. The back camera does not see it, or it would film its own picture.</summary>
    const int Layer = 22;

    const float UnitsAMetre = 100;

    public static readonly Vector3 Centre = new(0, 5, 13);
    public static readonly Vector2 Size = new(8, 4.5f);

    /// <summary>Builds the screen, and returns the component that takes bruisers for a close-up.</summary>
    public static CloseUp Build(Stage stage)
    {
        var screen = new GameObject("Screen");
        var camera = new GameObject("Back camera", screen.Transform).Add<Camera>(static camera =>
        {
            camera.Enabled = false;
            camera.Effects = false;
            camera.SharesShadows = true;
            camera.Mask = ~(1 << Layer | 1 << LoadScreenSystem.Layer | Layers.Mask("UI"));
        });
        var manager = screen.Add<StageScreenPartManager>(manager => manager._backCamera = camera);
        var texts = Texts(screen.Transform);
        var crane = new GameObject("Crane", screen.Transform).Transform;

        var bruiser = screen.Add<StageScreenBruiser>(part =>
        {
            part._rootObject = Page("Close-up", texts);
            Banner(part._rootObject);
            part._nameBox = Line(part._rootObject, 84, new(0, -172));
            part._cameraPoints = [Viewpoint(crane, new(-2.5f, 2.8f, 10)), Viewpoint(crane, new(2.5f, 2.8f, 10))];
        });
        var countdown = screen.Add<StageScreenCountdown>(part =>
        {
            part._rootObject = Page("Countdown", texts);
            part._showTime = 3;
            part._text = Line(part._rootObject, 380, default);
            (part._timeScaler, part._cameraPoint) = (part._text.Transform, Viewpoint(screen.Transform, new(1.5f, 2.6f, 2), new(0, 1, 9)));
        });
        var rumble = screen.Add<StageScreenRumble>(part =>
        {
            part._rootObject = Page("Default", texts);
            part._show = true;
            (part._timer, part._players) = (Line(part._rootObject, 84, new(-200, -165)), Line(part._rootObject, 84, new(215, -165)));
            part._cameraPoints =
                [.. ((float[])[-135, -70, 70, 135]).Select(angle => Viewpoint(screen.Transform, Seats.PointAt(angle, 8.5f, 4)))];
        });
        manager._parts = [bruiser, countdown, rumble];
        manager._parts.ForEach(part => part._manager = manager);

        var timer = screen.Add<TimedEvent>(static timer => (timer._waitTime, timer._completeIfStopped) = (3, false));
        timer._onComplete.Add(() => bruiser.SetShow(false));
        // No entrant follows the last one, so the timer is hidden.
        timer._onStart.Add(() => rumble._timer.GameObject.SetActive(!rumble.IsFinal));
        var closeUp = screen.Add<CloseUp>(closeUp =>
        {
            closeUp.Part = bruiser;
            closeUp.Timer = timer;
            closeUp.Crane = crane;
        });
        screen.Add<OnDeathTriggerEvent>(death =>
            (death._triggerLimit, death._bruiserEventsSerializable) = (OnActorEventBase.TriggerLimits.None, [closeUp]));
        stage.VisualOnly(() => Glass(manager));
        return closeUp;
    }

    static Transform Viewpoint(Transform parent, Vector3 at, Vector3? lookingAt = null)
    {
        var point = new GameObject("Viewpoint", parent).Transform;
        point.Position = at;
        point.LookAt(lookingAt ?? Vector3.UnitY * 0.4f);
        return point;
    }

    static RectArea Texts(Transform parent)
    {
        var area = RectArea.Create("Texts", parent);
        area.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        area.GameObject.Layer = Layer;
        area.Size = Size * UnitsAMetre;
        (area.Position, area.LocalScale) = (Centre - Vector3.UnitZ * 0.05f, new Vector3(1 / UnitsAMetre));
        return area;
    }

    static GameObject Page(string name, RectArea texts)
    {
        var page = RectArea.Create(name, texts).Stretch().GameObject;
        page.SetActive(false);
        return page;
    }

    /// <summary>Adds a pale strip on which dark colours can be read too.</summary>
    static void Banner(GameObject page) =>
        RectArea.Create("Banner", page.Transform).Pin(new(0.5f, 0), new(0.5f, 0), default, new(Size.X * UnitsAMetre, 104))
            .GameObject.Add<Image>(static strip => (strip.Colour, strip.TakesHits) = (new Colour(1, 0.95f, 0.84f, 0.92f), false));

    /// <summary>Adds a line of text that keeps to the screen, and beside another one to its half.</summary>
    static Label Line(GameObject page, float size, Vector2 at)
    {
        var label = MatchCanvas.Outlined(page.Transform, size);
        label.Area!.Pin(new(0.5f), new(0.5f), at, new(Size.X * UnitsAMetre - 2 * Math.Abs(at.X) - 40, size * 1.3f));
        label.FitBetween(size / 2, size);
        label.Markup = false;
        return label;
    }

    static void Glass(StageScreenPartManager screen)
    {
        screen.BackCamera.Target = new CameraTexture(640, 360);
        screen.GameObject.Add<CameraWork>();
        var (x, y) = (Size.X / 2, Size.Y / 2);
        var glass = new GameObject("Glass", screen.Transform) { Layer = Layer }.Add<MeshRenderer>();
        glass.Mesh = new Mesh
        {
            Positions = [new(-x, -y, 0), new(-x, y, 0), new(x, y, 0), new(x, -y, 0)],
            Coordinates = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            SubMeshes = [[0, 1, 2, 0, 2, 3]],
            Bounds = new Bounds(default, new Vector3(x, y, 0)),
        };
        glass.Transform.Position = Centre;
        glass.CastsShadows = false;
        glass.SharedMaterial = Material.Make("Toybox/Unlit");
        glass.SharedMaterial!.SetTexture("_BaseMap", screen.BackCamera.Target);
    }
}
