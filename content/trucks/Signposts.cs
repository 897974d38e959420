/*
 * Makes two pools of moving road signs, high boards and low bars, and sends them down the road on
 * the host's timetable. Build sets up the pools, starts Traffic and returns the signs' Gantry
 * components, which the roof rails watch. Traffic reads two flags that stage events raise: one
 * lets the bars in, the other shortens the waits. Make assembles a sign from unseen solid shapes
 * and a look added through Dress, then gives its Sign component the route, the speed and three
 * switchable boards.
 */
using KZ.Game;
using Skein.Pooling;
using Voriz;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The signs that sweep the roofs, and their timing.</summary>
public static class Signposts
{
    /// <summary>The boards of each sign, by the lorry that they pass over.</summary>
    public const int Near = 0, Far = 1, Both = 2;

    /// <summary>
    /// At 16 metres a second a sign needs about 5.6 seconds from -90 to the middle of the stage, so
    /// it arrives well after it is sent.
    /// </summary>
    const float From = -90, To = Lorry.Tail + 3, Posts = 6.6f, Underside = 4.05f, BoardTop = 5.7f, Beam = 6.1f, BarHeight = 3.52f;

    /// <summary>The least and greatest seconds between two signs, and those between two signs of either kind at the end.</summary>
    const float Soonest = 9, Latest = 15, Rush = 3;

    /// <summary>The seconds by which the first sign is delayed, so that a round begins with a fight.</summary>
    const float Peace = 5;

    internal static Gantry[] Build(Stage stage)
    {
        var bonk = stage.Cue(static () => MachineSounds.Play("sign-bonk", Vector3.UnitY * 4, 0.7f));
        PoolSpawner signs = Pool("Signs", low: false, bonk), bars = Pool("Bars", low: true, bonk);
        var withBars = false;
        var rush = false;
        stage.At(40, Escalation.Major, warn: null, () => withBars = true);
        stage.At(100, Escalation.Final, warn: null, () => rush = true);
        stage.HostScript(Traffic);
        // Idle signs may be inactive, so they are asked for too, or the rails would not know of
        // them.
        return [.. signs.GetAllInChildren<Gantry>(inactive: true), .. bars.GetAllInChildren<Gantry>(inactive: true)];

        // Both kinds share a timetable, so that nobody has to duck and jump at once.
        IEnumerator<Wait> Traffic()
        {
            yield return Peace;
            while (true)
            {
                // One draw is split in two, so signs come 9 to 15 seconds apart with a bar half
                // way between. In the rush each half is 3 seconds, which puts 6 between signs of
                // one kind. The flag is read as a wait begins, so a wait under way is not cut
                // short.
                var half = Dice.Shared.Range(Soonest, Latest) / 2;
                yield return rush ? Rush : half;
                if (withBars) Send(bars);
                yield return rush ? Rush : half;
                Send(signs);
            }
        }
    }

    /// <summary>Puts a sign over the road, for a picture.</summary>
    internal static void Pose(float x)
    {
        // This borrows a pooled sign, so Build must have run first.
        var sign = Find.First<Sign>(inactive: true)!;
        sign.Transform.Position = new Vector3(x, 0, 0);
        sign.Boards[Both].SetActive(true);
    }

    static void Send(PoolSpawner spawner)
    {
        // Outside active play a turn is skipped, not saved up, while the timetable runs on.
        if (GameManagerNew.Instance is { CurrentState: GameManagerNew.GameState.Active }) spawner.ForceSpawn();
    }

    static PoolSpawner Pool(string name, bool low, Cue bonk) =>
        Pools.Synced<Sign>(name, 4, () => Piece.Make(low ? "Bar" : "Sign", sign => Make(sign, low, bonk)))
            .Spawning(new(From, 0, 0), -1, -1);

    static void Make(Piece sign, bool low, Cue bonk)
    {
        var gantry = sign.With<Sign>().Add<Gantry>(made => made.IsLow = low);
        var top = low ? BarHeight + 0.5f : Beam;
        sign.Mirror(side => sign.Cylinder("Post", new(0, 0.02f, side * Posts), 0.17f, top, Stuff.Tin).Unseen());
        Dress(sign, gantry, look => look.Mirror(side =>
        {
            look.Cylinder("Post", new(0, 0, side * Posts), 0.17f, top,
                Stuff.Tin.Dyed(White).Printed(Print.Stripes(Cherry, 0.5f, slant: 90)));
            look.Cylinder("Foot", new(0, 0, side * Posts), 0.6f, 0.3f, Stuff.Tin.Dyed(Slate), top: 0.3f);
            look.Ball("Beacon", new(0, top + 0.25f, side * Posts), 0.34f, Stuff.China.Dyed(low ? Coral : Butter).Glowing(4))
                .Animated((lamp, time) => lamp.LocalScale = new Vector3(1 + 0.25f * side * MathF.Sin(time * 14)));
            if (!low) look.Rod("Beam", new(0, Beam - 0.15f, 0), new(0, Beam - 0.15f, side * Posts), 0.11f, Stuff.Steel);
        }));

        // The order must match Near, Far and Both, which index this array. The lone 5.2 spans -5.2
        // to 5.2.
        GameObject[] boards =
            [.. ((Interval[])[(-5.2f, -0.3f), (0.3f, 5.2f), 5.2f]).Select(z => low ? Bar(sign, gantry, z) : Board(sign, gantry, z))];
        sign.Kinematic().Ungrabbable().Interactable.damageModifier = InteractableObject.Damage.Special_Road;
        // The test passes for bodies that belong to an Actor, so a crate or toy does not set off
        // the bonk.
        sign.Add<Bumping>(bumping => (bumping.Into, bumping.Cue) = (static body => body.GetInParents<Actor>() != null, bonk));
        var mover = sign.Object.Get<Sign>()!;
        mover.StartPos = new(From, 0, 0);
        mover.EndPos = new(To, 0, 0);
        // This is the road's own speed, so the sign seems planted in it.
        mover.Speed = Trucks.Speed;
        mover.Boards = boards;
    }

    static GameObject Board(Piece sign, Gantry gantry, Interval z)
    {
        var board = sign.Group("Board");
        board.Block("Board", x: 0.15f, (Underside, BoardTop), z, Stuff.Tin).Unseen();
        Dress(board, gantry, look =>
        {
            // Players see only the back of the sign, so both sides say "duck".
            look.Block("Face", x: 0.15f, (Underside + 0.35f, BoardTop), z,
                Stuff.Tin.Dyed(Pine).Glowing(0.45f).Printed(Print.Picture("Duck sign", Duck).Repeated(1.65f).On(Faces.Left | Faces.Right)));
            // The edge is slightly thicker than the face and overlaps it by 0.01, so no gap shows
            // between them.
            look.Block("Edge", x: 0.16f, (Underside, Underside + 0.36f), z, Stuff.Tin.Dangerous().Glowing(0.45f));
            look.Mirror(end => look.Rod("Hanger", new(0, BoardTop, z.Middle + end * 2), new(0, Beam - 0.15f, z.Middle + end * 2), 0.06f,
                Stuff.Steel));
        });
        board.Object.SetActive(false);
        return board.Object;
    }

    /// <summary>Adds a barrier that reaches in from one post, or from one to the other.</summary>
    static GameObject Bar(Piece sign, Gantry gantry, Interval z)
    {
        var bar = sign.Group("Board");
        // An end more than 1 from the middle is stretched to its post: (-5.2, -0.3) becomes (-6.6,
        // -0.3), while the inner end stays.
        Interval span = (z.From < -1 ? -Posts : z.From, z.To > 1 ? Posts : z.To), height = (BarHeight - 0.11f, BarHeight + 0.11f);
        bar.Block("Bar", x: 0.2f, height, span, Stuff.Tin).Unseen();
        Dress(bar, gantry, look => look.Block("Bar", x: 0.2f, height, span, Stuff.Tin.Dangerous().Glowing(0.7f)));
        bar.Object.SetActive(false);
        return bar.Object;
    }

    /// <summary>
    /// Visible parts get a group of their own, listed in the gantry's Looks, so it can handle them
    /// apart from the solid shapes. The gantry must therefore exist before anything is dressed.
    /// </summary>
    static void Dress(Piece part, Gantry gantry, Action<Piece> build) => part.VisualOnly(() =>
    {
        var look = part.Group("Popping up");
        gantry.Looks.Add(look.Transform);
        build(look);
    });

    static void Duck(Drawing tin) => tin.Oval(new(0.05f, -0.2f), new(0.5f, 0.32f), Butter)
        .Fill([new(0.3f, -0.1f), new(0.72f, 0.14f), new(0.52f, -0.32f)], Butter)
        .Oval(new(-0.55f, 0.2f), new(0.2f, 0.08f), Coral).Disc(new(-0.22f, 0.26f), 0.26f, Butter).Disc(new(-0.28f, 0.33f), 0.05f, Ink)
        .Arc(new(0.12f, -0.08f), 0.24f, 200, 340, 0.05f, Ochre);
}
