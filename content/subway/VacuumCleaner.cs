using KZ.Game;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The final event of a long round: a vacuum cleaner's nozzle comes in at the near end, and sucks ever harder.</summary>
static class VacuumCleaner
{
    /// <summary>The force in newtons on each part of a bruiser at the start and at the end, and the seconds between these.</summary>
    const float Least = 20, Most = 200, Rising = 25;

    const float Lead = 3;

    static readonly Vector3 Hidden = new(0, -9, -14), Out = new(0, 1.5f, -10.8f);

    /// <summary>The direction of the suction. It lifts a little, or bruisers who lie down would stick to the books.</summary>
    static readonly Vector3 Pull = new(0, 0.4f, -1);

    public static void Build(Stage stage)
    {
        var suction = stage.Trigger("Suction", Subway.Drifts + 1, (Subway.Floor, 8), (-12, Subway.Portal));
        var push = suction.Add<TrainPush>(static made => (made.direction, made.force) = (Pull, Least));
        suction.Object.SetActive(false);
        var motor = stage.Group("Motor", Out).LoopedSound("cleaner-loop", 0.6f);
        Piece? nozzle = null, draught = null;
        stage.VisualOnly(() => (nozzle, draught) = (Nozzle(stage), Draught(stage)));

        stage.At(100, Escalation.Final, lead: Lead, warn: () => stage.Run(LookIn()), then: () =>
        {
            motor.Play();
            nozzle?.Transform.Position = Out;
            draught?.Object.SetActive(true);
            suction.Object.SetActive(true);
            stage.Run(Suck());
        });

        IEnumerator<Wait> LookIn()
        {
            MachineSounds.Play("cleaner-start", Out, 1);
            for (var time = 0f; time < Lead / 2 && nozzle is not null; time += Clock.Delta)
            {
                nozzle.Transform.Position = Vector3.Lerp(Out, Hidden, MathF.Pow(1 - time / (Lead / 2), 2));
                yield return Wait.NextFrame;
            }
        }

        IEnumerator<Wait> Suck()
        {
            // The suction stops when the round is decided, so that the winner can celebrate.
            while (!Stage.HasAuthority || GameManagerNew.Instance is { CurrentState: GameManagerNew.GameState.Active })
            {
                yield return Wait.NextFrame;
                push.force = Maths.MoveTowards(push.force, Most, (Most - Least) / Rising * Clock.Delta);
            }
            push.force = 0;
        }
    }

    /// <summary>Builds the nozzle, which fits between the tracks.</summary>
    static Piece Nozzle(Stage stage)
    {
        var nozzle = stage.Group("Nozzle", Hidden);
        var head = nozzle.Group("Head")
            .Animated(static (place, time) => place.LocalEulerAngles = new(MathF.Sin(time * 31), MathF.Sin(time * 2) * 7, 0));
        var shell = Stuff.Plastic.Dyed(Coral).Glowing(0.25f) with { Bevel = 0.3f };
        head.Block("Shell", x: 2.2f, y: (-0.6f, 0.4f), z: (-1.1f, 0), shell);
        head.Block("Lip", x: 2.25f, y: (-0.65f, 0.45f), z: (-0.15f, 0.2f), Stuff.Rubber.Dangerous().Glowing(0.25f));
        head.Mirror(side => head.Ball("Lamp", new(side * 1.2f, 0.45f, -0.55f), 0.25f, Stuff.China.Dyed(Butter).Glowing(4)));
        head.Tube("Hose", 0.5f, Stuff.Plastic.Dyed(Pebble).Printed(Print.Stripes(Ink, 0.12f, slant: 90)), new(0, 0, -0.9f),
            new(0, -0.1f, -2),
            new(0, -1.6f, -3), new(0, -9, -3.2f));
        return nozzle;
    }

    static Piece Draught(Stage stage)
    {
        var air = stage.Group("Draught", new(0, 1, 4), new(0, 180, 0)).With<ParticleSystem>(static fluff =>
        {
            fluff.SharedMaterial = ParticleMaterials.Puff;
            fluff.Colour = Silver;
            fluff.Shape = EmissionShape.Box(new(20, 3, 12));
            fluff.Rate = 110;
            fluff.Lifetime = 1.1f;
            fluff.Speed = (12, 18);
            fluff.Size = (0.06f, 0.16f);
            fluff.TrailTime = 0.1f;
        });
        air.Object.SetActive(false);
        return air;
    }
}
