/*
 * Turns one user's actions into the motion of one toy. OnCreated subscribes to the player's action
 * map and builds mesh and materials; Act answers jump events by setting rise or spin, and OnFrame
 * uses those up while it reads the stick directly. No physics is involved: height, speed and
 * bounds are all worked out here.
 */
using KZ.Input;

namespace KZ.Show;

/// <summary>A vinyl toy that does what one player's actions say.</summary>
sealed class InputToy : Component
{
    static readonly Colour[] colours =
    [
        new(0.96f, 0.36f, 0.2f), new(0.2f, 0.5f, 0.95f), new(0.99f, 0.78f, 0.15f), new(0.3f, 0.74f, 0.36f),
        new(0.62f, 0.36f, 0.86f), new(0.98f, 0.5f, 0.68f), new(0.15f, 0.75f, 0.78f), new(0.98f, 0.58f, 0.16f), new(0.55f, 0.4f, 0.3f),
    ];

    /// <summary>
    /// Must be set before OnCreated, which takes the actions from it.
    /// </summary>
    public InputUser User = InputUser.None;
    public int Number;

    PlayerActions player = null!;
    Material skin = null!;
    /// <summary>
    /// Metres above the resting place, never below 0.
    /// </summary>
    float height;
    /// <summary>
    /// Upward speed in metres a second; minus while falling.
    /// </summary>
    float rise;
    float heading = 180;
    /// <summary>
    /// Degrees still to turn, counted down to 0 on top of heading.
    /// </summary>
    float spin;

    protected override void OnCreated()
    {
        player = ((KerfuffleZooInputControls)User.Actions!).Player;
        player.Get().Triggered += Act;
        skin = Material.Make("KerfuffleZoo/Surface/VinylOrMetal")!;
        var cream = Material.Lit(new Colour(0.98f, 0.93f, 0.84f), "Cream");
        var beads = Material.Lit(new Colour(0.06f, 0.06f, 0.08f), "Beads");
        beads.SetFloat("_Smoothness", 0.9f);

        var renderer = GameObject.Add<MeshRenderer>();
        renderer.Mesh = Shape();
        // The order matches the Slot numbers in Shape: 0 skin, 1 cream, 2 beads.
        renderer.SharedMaterials = [skin, cream, beads];
        renderer.ShadesGround = true;
        // Four to a row, by whole-number division: number 5 starts at x -1.05, z -1.1.
        Transform.Position = new Vector3((Number % 4 - 1.5f) * 2.1f, 0.06f, Number / 4 * -2.2f + 1.1f);
    }

    protected override void OnFrame()
    {
        var push = new Vector3(player.MoveHorizontal.Value, 0, player.MoveVertical.Value);
        var at = Transform.Position + push * (2.5f * Clock.Delta);
        // This also flattens Y to 0; the height is put back further down.
        at = Vector3.Clamp(at, new Vector3(-5.6f, 0, -3.2f), new Vector3(5.6f, 0, 3.2f));

        // Speed before height: a hop of 4.6 against a pull of 14 rises about 0.75 m and lasts
        // about 0.66 s.
        rise -= 14 * Clock.Delta;
        height = Math.Max(0, height + rise * Clock.Delta);
        // On the ground the falling speed is dropped, or it would pile up and swallow the next
        // hop. Max leaves an upward speed alone.
        if (height == 0) rise = Math.Max(rise, 0);
        at.Y = 0.06f + height;
        Transform.Position = at;

        // A stick near its middle gives no clear direction, so the toy keeps the last one. Pushing
        // right gives 90 degrees.
        if (push.Length() > 0.1f) heading = float.RadiansToDegrees(MathF.Atan2(push.X, push.Z));
        spin = Math.Max(0, spin - 900 * Clock.Delta);
        Transform.EulerAngles = new Vector3(push.Length() * 14, heading + spin, 0);
        // Rising at 4.6 stretches the toy to about 1.18 of its height; the sides shrink by the
        // root of that, which keeps the volume.
        var stretch = 1 + Math.Clamp(rise * 0.04f, -0.1f, 0.2f);
        Transform.LocalScale = new Vector3(1 / MathF.Sqrt(stretch), stretch, 1 / MathF.Sqrt(stretch));

        // A user without devices has lost the cable: the toy turns grey, and gets its colour back
        // once a device is there again.
        var away = User.Devices.Count == 0;
        skin.SetColour("_BaseColor", away ? new Colour(0.6f, 0.6f, 0.6f) : colours[Number % colours.Length]);
    }

    protected override void OnDestroyed() => player.Get().Triggered -= Act;

    void Act(ActionContext context)
    {
        // The map reports all of its actions in all phases; only a completed jump counts.
        if (context.Action != player.Jump || context.Phase != ActionPhase.Performed) return;
        // 720 degrees at 900 a second make two turns in 0.8 s. A spin may start in the air, a hop
        // only from the ground.
        if (context.Interaction == Interaction.MultiTap) spin = 720;
        else if (height == 0) rise = 4.6f;
    }

    /// <summary>
    /// The feet are at height 0 and the face looks along plus z, so a heading of 180 shows it to
    /// the camera.
    /// </summary>
    static Mesh Shape() => MeshKit.Merge("Toy",
        new MeshPart(MeshKit.Lathe([new(0, 0), new(0.26f, 0.02f), new(0.4f, 0.14f), new(0.42f, 0.32f),
            new(0.33f, 0.55f), new(0.2f, 0.68f), new(0, 0.72f)], 32), Vector3.Zero),
        new MeshPart(MeshKit.Sphere(0.36f, 32), new Vector3(0, 0.98f, 0)),
        new MeshPart(MeshKit.Sphere(0.12f), new Vector3(-0.27f, 1.27f, 0)),
        new MeshPart(MeshKit.Sphere(0.12f), new Vector3(0.27f, 1.27f, 0)),
        new MeshPart(MeshKit.Capsule(0.09f, 0.42f, 16), new Vector3(-0.42f, 0.46f, 0.06f)) { Angles = new Vector3(0, 0, -28) },
        new MeshPart(MeshKit.Capsule(0.09f, 0.42f, 16), new Vector3(0.42f, 0.46f, 0.06f)) { Angles = new Vector3(0, 0, 28) },
        new MeshPart(MeshKit.Sphere(0.25f, 32), new Vector3(0, 0.34f, 0.33f)) { Scale = new Vector3(1, 1.05f, 0.55f), Slot = 1 },
        new MeshPart(MeshKit.Sphere(0.15f, 24), new Vector3(0, 0.9f, 0.28f)) { Scale = new Vector3(1.1f, 0.8f, 0.9f), Slot = 1 },
        new MeshPart(MeshKit.Sphere(0.055f), new Vector3(-0.14f, 1.05f, 0.315f)) { Slot = 2 },
        new MeshPart(MeshKit.Sphere(0.055f), new Vector3(0.14f, 1.05f, 0.315f)) { Slot = 2 },
        new MeshPart(MeshKit.Sphere(0.045f), new Vector3(0, 0.95f, 0.41f)) { Scale = new Vector3(1.3f, 0.9f, 1), Slot = 2 });
}
