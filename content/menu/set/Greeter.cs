using Costumes;
using KZ.Core;
using Voriz;
using Side = Voriz.MovementHandeler.Side;

namespace KZ.Content;

/// <summary>A real bruiser who stands at the gate, looks at the viewer and waves now and then.</summary>
sealed class Greeter : Component
{
    const float WaveTime = 2.2f;

    Colour colour;
    Dice dice = null!;
    Actor? actor;

    // The time relative to the start of the next wave.
    float time;

    public static void Build(Vector3 at, Colour colour, float firstWave)
    {
        var mat = new GameObject("Greeter");
        mat.Transform.SetPose(at with { Y = 0.03f }, Maths.FromEuler(0, 180 + at.X * 7, 0));
        mat.Add<BoxCollider>(static box => (box.Size, box.Centre) = (new Vector3(2, 1, 2), new Vector3(0, -0.5f, 0)));
        mat.Add<Greeter>(greeter =>
        {
            greeter.colour = colour;
            greeter.dice = Dice.Own($"Greeter {at}");
            greeter.time = -firstWave;
        });
    }

    // The bruiser is made here and not in the recipe, whose networked objects a session would claim.
    protected override void OnStarted()
    {
        GlobalCamera.Current.Live()?.EnableTargetOverride();
        var bruiser = CostumePool.I.Live()?.BruiserResources.Live()?.GetData<Template>(BruiserTemplate.Key).Live()?.Instantiate();
        if (bruiser == null) return;
        bruiser.Transform.SetPose(Transform.Position, Transform.Rotation);
        actor = bruiser.Get<Actor>()!;
        actor.ControlledBy = Actor.ControlledTypes.Animation;
        actor.IgnoreNetworkSetup = true;
        actor.isTrackedByCamera = false;
        actor.primaryColor = colour;
        actor.bodyHandeler.LeftFoot.PartRigidbody!.Kinematic = actor.bodyHandeler.RightFoot.PartRigidbody!.Kinematic = true;
    }

    protected override void OnStep()
    {
        if (actor == null) return;
        time += Clock.Step;
        if (time > WaveTime) time = -dice.Range(2f, 6f);
        actor.inputHandler!.SetDigitalInput("Lift", time > 0, forceOverride: true);
        if (time <= 0) return;

        var sway = Transform.Right * MathF.Sin(time * 9);
        for (var side = Side.Left; side <= Side.Right; side++)
        {
            var (_, forearm, _) = actor.bodyHandeler.Arm(side);
            actor.movementHandeler.AlignToVector(forearm.PartRigidbody, forearm.Up, sway, stability: 0.01f, speed: 6);
        }
    }
}
