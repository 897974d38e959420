/*
 * Builds a train for the pool and runs its sound. Make puts the hit box, two air triggers, the
 * mover and this component on one object, and leaves the bodywork to Dress, which is visual only.
 * OnAttached looks up the Train and the AudioSource, and OnFrame then follows Train.Active to
 * start or stop the loop. The origin is the middle of the train at platform height, so TrackSignal
 * finds the tail at z plus half of Length.
 */
using Audio;
using KZ.Content.Sounds;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A tin train of three cars that heads for -z. Its collider is one box down to the track, so that nobody gets under it.</summary>
[Needs(typeof(AudioSource))]
sealed class ElectricTrain : Component
{
    public const float Length = 18;

    /// <summary>
    /// Flank is half the width; Roof and Skirt are heights from the origin. The hit box thus runs
    /// from -1.08 to 1.6, which makes it 2.68 high with its centre at 0.26. Nose is negative
    /// because the front faces -z.
    /// </summary>
    const float Flank = 1.3f, Roof = 1.6f, Skirt = Subway.Floor + 0.02f, Nose = -Length / 2, Draught = 1;

    Train train = null!;
    AudioSource loop = null!;
    /// <summary>
    /// The state for which the sound was last set.
    /// </summary>
    bool running;

    public static GameObject Make(Colour paint) => Piece.Make("Train", train =>
    {
        // The zone that returns the train to its pool expects the component on the collider's own object.
        train.Add<BoxCollider>(static box =>
            (box.Centre, box.Size) = (new(0, (Roof + Skirt) / 2, 0), new(Flank * 2, Roof - Skirt, Length)));
        train.Kinematic(2000).Ungrabbable().Interactable.damageModifier = InteractableObject.Damage.Special_Train;
        train.Trigger("Slipstream", Flank + Draught, (Skirt, Roof), Length / 2)
            .Add<TrainPush>(static push => (push.direction, push.force) = (-Vector3.UnitZ, 25));
        // Begins at the tail, from z = 9 to 11, just where the slipstream along the flanks ends.
        train.Trigger("Vortex", Flank + Draught, (Skirt, Roof), (Length / 2, Length / 2 + 2)).With<TrainVortex>();
        // ElectricTrain comes after the two components that its OnAttached looks up.
        train.With<AudioSource>().With<Train>(static mover => mover.moveAmount = new(0, 0, -24)).With<ElectricTrain>();
        train.VisualOnly(() => Dress(train, paint));
    });

    protected override void OnAttached() => (train, loop) = (Get<Train>()!, Get<AudioSource>()!);

    protected override void OnFrame()
    {
        // Only a change of state gets past this line; otherwise the loop would start anew in each
        // frame.
        if (running == train.Active || Application.Headless) return;
        running = train.Active;
        loop.Stop();
        if (!running) return;

        loop.Clip = SoundContent.Clip("subway-loop");
        loop.Loop = true;
        loop.Output = StageSound.GroupOf(AudioMixerController.MixerGroup.SFX);
        loop.SpatialBlend = 1;
        loop.MinDistance = 16;
        loop.DopplerLevel = 1.5f;
        StageSound.SetVolume(loop, 0.25f);
        loop.Play();
    }

    static void Dress(Piece train, Colour paint)
    {
        const float car = Length / 3;
        var window = Stuff.China.Dyed(Butter).Glowing(1.8f);
        for (var i = 0; i < 3; i++)
        {
            // Leaves 0.3 between the cars but none at the ends: -9 to -3.15, -2.85 to 2.85, and
            // 3.15 to 9. The bellows show in these gaps.
            Interval z = (Nose + i * car + (i == 0 ? 0 : 0.15f), Nose + (i + 1) * car - (i == 2 ? 0 : 0.15f));
            train.Block("Car", Flank, (-0.6f, Roof - 0.1f), z, Stuff.Tin.Dyed(paint) with { Bevel = 0.25f });
            train.Block("Roof", Flank - 0.15f, (Roof - 0.4f, Roof), (z.From + 0.15f, z.To - 0.15f),
                Stuff.Tin.Dyed(Cream).Printed(Print.Stripes(Silver.Toned(0.8f), 0.3f, share: 0.2f).On(Faces.Top)) with { Bevel = 0.15f });
            train.Block("Band", Flank + 0.015f, (-0.05f, 0.2f), (z.From + 0.3f, z.To - 0.3f), Stuff.Tin.Dyed(Cream));
            // One block goes right through the car and stands out by 0.02 on both flanks, so it
            // makes a window on either side.
            train.Row(4, new(0, 0.45f, z.From + 1), new(0, 0.45f, z.To - 1),
                (at, _) => train.Block("Window", at, new Vector3(Flank * 2 + 0.04f, 0.65f, 0.85f), window));
        }
        train.Block("Bellows", Flank - 0.25f, (-0.6f, Roof - 0.3f), Length / 2 - 1, Stuff.Rubber.Dyed(Ink));
        train.Block("Skirt", Flank - 0.02f, (Skirt, -0.5f), Length / 2 - 0.02f, Stuff.Tin.Dangerous());

        // The front of the train has an angry face.
        train.Mirror(side =>
        {
            train.Egg("Eye", new(side * 0.55f, 0.75f, Nose), new(0.4f, 0.4f, 0.14f), Stuff.China.Dyed(Cream).Glowing(3));
            train.Egg("Pupil", new(side * 0.48f, 0.7f, Nose - 0.11f), new(0.16f, 0.18f, 0.07f), Stuff.China.Dyed(Ink));
            train.Rod("Brow", new(side * 0.15f, 1.03f, Nose - 0.1f), new(side * 0.92f, 1.27f, Nose - 0.06f), 0.09f, Stuff.Rubber.Dyed(Ink));
        });
        train.Block("Grille", 0.75f, (-0.35f, 0.08f), (Nose - 0.05f, Nose + 0.2f),
            Stuff.China.Printed(Print.Stripes(Ink, 0.13f, share: 0.2f)));
        // Turned by 180 degrees, since a lamp shines along its own +z while the train runs towards
        // -z.
        train.Group("Headlamp", new(0, 0.7f, Nose - 0.5f), new(6, 180, 0)).Add<Light>(static lamp =>
        {
            lamp.Kind = LightKind.Spot;
            lamp.Colour = new(1, 0.93f, 0.75f);
            lamp.Intensity = 160;
            lamp.Range = 42;
            lamp.SpotAngle = 34;
        });
        train.Group("Sparks", new(0, Roof, Nose + 2), new(-20, 0, 0)).Add<ParticleSystem>(static sparks =>
        {
            sparks.SharedMaterial = ParticleMaterials.Glow;
            sparks.Colour = Frost;
            sparks.Shape = EmissionShape.Cone(35);
            sparks.Rate = 50;
            sparks.Lifetime = (0.2f, 0.4f);
            sparks.Speed = (8, 14);
            sparks.Size = (0.15f, 0.3f);
            // Sparks move along with the train instead of staying behind where they were emitted.
            sparks.Local = true;
            sparks.TrailTime = 0.08f;
        });
    }
}
