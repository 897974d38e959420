/*
 * Builds four plank spans with railings across the gap between the quays, and brings them down in
 * sequence once a hanging box enters the trigger beneath them. The constructor makes the spans
 * first, since the destroyer needs their bodies and those of the rails. From then on
 * CranePlatformDestroyer does the breaking, while a host script watches its hasTriggered flag and
 * fires the cues for the warning and the sounds. Collapse starts the break without a box.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>
/// The bridge over the gap beside the driven box. It collapses when a box is driven under it, or at its time on the clock.
/// </summary>
sealed class Footbridge
{
    public const float Top = 0.9f;

    const int Spans = 4;
    /// <summary>
    /// The gap is 6.8 wide, so each of the 4 spans gets 1.7. Groaning is both the delay of the
    /// first group and the wait before the crash sound, which keeps the two together.
    /// </summary>
    const float Length = (Quays.East - Quays.West) / Spans, Thick = 0.25f, Groaning = 1.2f, Apart = 0.7f;

    readonly CranePlatformDestroyer destroyer;

    public Footbridge(Stage stage)
    {
        List<Body?> rails = [];
        // ToArray builds the spans here and now, which also fills rails with two bodies for each
        // span before the destroyer copies the list.
        var spans = Enumerable.Range(0, Spans).Select(number => Span(stage, number, rails)).ToArray();
        var trigger = stage.Trigger("Under the bridge", (Quays.West, Quays.East), (-1.5f, 0.5f), Across);
        trigger.Object.Layer = TinBox.CargoLayer;
        destroyer = trigger.Add<CranePlatformDestroyer>(made =>
        {
            // The middle spans go before the ends: span 1 has a delay of 1.2, then spans 2, 0 and
            // 3 have 0.7 each.
            made.Destroyables = [.. ((int[])[1, 2, 0, 3]).Select((span, turn) => new CranePlatformDestroyer.DestroyGroup
            {
                data = [new() { rigidBody = spans[span].Body }],
                Delay = turn == 0 ? Groaning : Apart,
            })];
            made.otherJointsBody = [.. rails];
            made.minBreakGap = 0.1f;
            made.maxBreakGap = 0.3f;
            made.maxVelocityMult = 3;
        });

        Cue groan = stage.Cue(() =>
        {
            Array.ForEach(spans, Shaky.Warn);
            MachineSounds.Play("bridge-groan", trigger.Transform.Position, 0.8f);
        }), crash = stage.Cue(() => MachineSounds.Play("bridge-crash", trigger.Transform.Position, 0.8f));
        stage.HostScript(Announce);

        IEnumerator<Wait> Announce()
        {
            yield return Wait.Until(() => destroyer.hasTriggered);
            groan.Fire();
            yield return Groaning;
            crash.Fire();
        }
    }

    /// <summary>The range of the bridge along z.</summary>
    public static Interval Across => (3.2f, 5.4f);

    public static Stuff Wood => Stuff.Wood.Dyed(Teal);

    /// <summary>Lets the bridge fall as if it had been rammed. Call it in play.</summary>
    public void Collapse() => destroyer.BreakStairs();

    static Piece Span(Stage stage, int number, List<Body?> rails)
    {
        // Leaves 0.03 free at each end, so neighbouring spans lie 0.06 apart.
        const float half = Length / 2 - 0.03f;
        var foot = new Vector3(Quays.West + (number + 0.5f) * Length, Top - Thick, Across.Middle);
        var span = stage.Block("Bridge span", foot, new(2 * half, Thick, Across.Length), Stuff.Planks.Dyed(number % 2 == 0 ? White : Cream))
            .Walkable().Target(false).Nailed(mass: 200).Sinks(Containers.Surface);
        stage.Mirror(side =>
        {
            span.Block("Beam", half, (-Thick, 0), (side * 0.95f, side * 1.14f), Wood).Scenery();
            // The rail is made on the stage, not in the span, as it has a body of its own that is
            // nailed to the span.
            var rail = stage.Group("Bridge rail", foot + new Vector3(0, Thick, side * 1.02f));
            rail.Mirror(end => rail.Rod("Post", new(end * 0.55f, 0.1f, 0), new(end * 0.55f, 0.85f, 0), 0.07f, Wood));
            rail.Rod("Bar", new(0.08f - half, 0.9f, 0), new(half - 0.08f, 0.9f, 0), 0.07f, Stuff.Wood.Dyed(Coral));
            rails.Add(rail.Target(false).Nailed(mass: 20, to: span).Sinks(Containers.Surface).Body);
        });
        return span;
    }
}
