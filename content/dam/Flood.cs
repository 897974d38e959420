/*
 * Drives the flood in two steps that Dam.Build schedules together. The constructor prepares the
 * water without running it, Rise lifts the reservoir's surface during the warning, and Spill
 * starts the current and lets its force grow from 8 to 28 over 20 seconds.
 */
using static KZ.Content.Dam;

namespace KZ.Content;

/// <summary>The last event of a brawl: the reservoir fills up, and the stream comes over the whole dam, ever stronger.</summary>
sealed class Flood
{
    /// <summary>The seconds in which the reservoir fills.</summary>
    public const float Rising = 4;

    const float Brim = Crest + 0.55f, FirstForce = 8, LastForce = 28, Swelling = 20;

    readonly Stage stage;
    readonly Transform surface;
    readonly RunningWater water;

    public Flood(Stage stage, Liquid reservoir)
    {
        this.stage = stage;
        surface = reservoir.Transform;
        // The ribbon passes the parapet, whose top is at 3.6, at Brim + 0.1 = 3.65.
        water = new RunningWater(stage, "Flood", HalfWidth, running: false, "flood-loop", 0.45f).Over(0, (Dam.Edge, Back), height: Crest + 2)
            .Show(0.04f, [new(Back + 0.8f, Brim), new(Back, Brim + 0.1f), new(Back - 0.55f, Brim + 0.1f), new(Back - 0.85f, Crest + 0.15f),
                new(Back - 1.2f, Crest), .. RunningWater.DownTheWall]);
        // Must follow Over, since Force reaches only currents already added.
        water.Force = FirstForce;
    }

    public void Rise()
    {
        MachineSounds.Play("oven-breath", stage.Middle, 1, 0.55f);
        stage.Run(Over(Rising, share => surface.Position = surface.Position with { Y = Maths.Lerp(ReservoirLevel, Brim, share) }));
    }

    public void Spill()
    {
        // Sets the exact height, as the last step of Rise may land slightly past it.
        surface.Position = surface.Position with { Y = Brim };
        water.Start();
        stage.Run(Over(Swelling, share => water.Force = Maths.Lerp(FirstForce, LastForce, share)));
    }

    static IEnumerator<Wait> Over(float seconds, Action<float> set)
    {
        for (var gone = 0f; gone < seconds;)
        {
            yield return Wait.NextFrame;
            set((gone += Clock.Delta) / seconds);
        }
    }
}
