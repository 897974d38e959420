using KZ.Content;
using KZ.Content.Interface;
using KZ.Game.Tool.ActorEvents;

namespace KZ.Show;

/// <summary>A mat of the workshop with its sign. All positions are relative to its middle.</summary>
sealed class Station
{
    public Station(Stage stage, Vector3 middle, Colour dye, string sign)
    {
        Stage = stage;
        Middle = middle;
        Site = stage.Group(sign, middle);
        Site.Block("Mat", x: 4.3f, y: (0, 0.02f), z: 3.5f, Stuff.Felt.Dyed(Colour.Lerp(dye, Dyes.Cream, 0.55f))).Scenery();
        Sign(sign, middle + new Vector3(0, 0.3f, -3.85f), tilt: 50);
    }

    public Stage Stage { get; }
    public Vector3 Middle { get; }
    public Piece Site { get; }

    public static void Sign(string text, Vector3 at, float tilt = 0)
    {
        var sign = RectArea.Create("Sign");
        sign.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        sign.SetPose(at, Maths.FromEuler(tilt, 0, 0));
        sign.LocalScale = new Vector3(0.01f);
        var label = MatchCanvas.Outlined(sign, 46);
        label.Text = text;
        label.Area!.Size = new Vector2(900, 70);
    }

    /// <summary>A patch on the mat, and the trigger above it.</summary>
    public Piece Pad(float x, float z, Colour dye)
    {
        Site.Cylinder("Pad", new(x, 0, z), 0.75f, 0.06f, Stuff.Rubber.Dyed(dye)).Scenery();
        return Site.Trigger("Trigger", (x - 0.6f, x + 0.6f), (0.1f, 1.8f), (z - 0.6f, z + 0.6f));
    }

    /// <summary>A pad that hands whoever steps on it to some responders, every time.</summary>
    public OnTriggerEnterEvent Pad(float x, float z, Colour dye, params Component[] responders) =>
        Pad(x, z, dye).Add<OnTriggerEnterEvent>(trigger =>
            (trigger._triggerLimit, trigger._bruiserEventsSerializable) = (OnActorEventBase.TriggerLimits.None, [.. responders]));

    /// <summary>A lamp on a post; gives its glow, which is switched off.</summary>
    public GameObject Bulb(float x, float z, float radius = 0.2f)
    {
        Site.Rod("Post", new(x, 0, z), new(x, 1.2f, z), 0.05f, Stuff.Tin).Scenery();
        Site.Ball("Bulb", new(x, 1.2f + radius, z), radius, Stuff.China.Dyed(Dyes.Pebble)).Scenery();
        var glow = Site.Ball("Glow", new(x, 1.2f + radius, z), radius * 1.15f, Stuff.Plastic.Dyed(Dyes.Butter).Glowing()).Scenery().Unmerged();
        glow.Object.SetActive(false);
        return glow.Object;
    }

    public Transform Point(float x, float y, float z) => Site.Group("Point", new(x, y, z)).Transform;

    /// <summary>A bruiser who walks a round from its first stop on, and rests at each for so many seconds.</summary>
    public Visitor Visit(params (float X, float Z, float Seconds)[] stops) => Site.Add<Visitor>(visitor =>
        visitor.Stops = [.. stops.Select(stop => (Middle + new Vector3(stop.X, 0, stop.Z), stop.Seconds))]);
}
