/*
 * Builds a lift that players send between the tray and the oven's roof with buttons, and whose two
 * cables can be worn through. Build makes the stand, its Lift component, three buttons, two
 * cables, sound and scenery. Lift runs only with authority; sound and the yarn's length are worked
 * out on each machine from the positions it sees. Cable links an ElevatorBreak to the Lift by
 * number, and its host script watches lift.broken at that number to tell the others through cues.
 */
using KZ.Gamemodes;
using static KZ.Content.Dyes;
using static KZ.Content.Incinerator;

namespace KZ.Content;

/// <summary>A lift between tray and oven roof: a cake stand on two lengths of yarn. While it is up, its shaft is open.</summary>
static class CakeLift
{
    const float Half = BayHalf - 0.07f, Beam = 6.6f, CableLength = 2, CableHealth = 7;

    public static void Build(Stage stage, Vector3 at)
    {
        // Who holds on to the rim, or to the oven's side, would outlast the others unseen.
        stage.KillVolume("Lift shaft", (at.X - BayHalf, at.X + BayHalf), (Table, -1.2f), (at.Z - BayHalf, at.Z + BayHalf)).With<IncineratorDespawn>();
        var stand = stage.Group("Lift", at);
        var doily = Print.Picture("Doily", static sheet =>
        {
            // The scallops come first, since the large disc has to cover their inner halves. They
            // reach 0.92 from the centre, 0.14 beyond the disc.
            foreach (var scallop in Outline.Circle(0.74f, 14)) sheet.Disc(scallop, 0.18f, White);
            sheet.Disc(default, 0.78f, White).Arc(default, 0.6f, 0, 360, 0.04f, Rose);
        });
        stand.Floor("Plate", Half, Half, 0, Stuff.China.Dyed(Pink).Printed(doily.On(Faces.Top)), thick: 0.25f);
        stand.Lathe("Foot", new(0, -1.05f, 0), Stuff.China.Dyed(Pink), new(0.7f, 0), new(0.2f, 0.25f), new(0.2f, 0.6f), new(0.6f, 0.8f)).Scenery();
        stand.Driven();
        Transform bottom = stage.Group("Floor 0", at).Transform, top = stage.Group("Floor 1", at with { Y = Oven.Roof }).Transform;
        // The lift never chooses the last floor by itself, so the upper one is listed twice.
        var lift = stand.Add<Lift>(made =>
        {
            made.floors = [bottom, top, top];
            made.speed = 2;
            made.Enabled = Stage.HasAuthority;
        });

        Button(stage, lift, new(at.X, 0.9f, Back), floor: 1);
        Button(stage, lift, new(at.X - BayHalf - 0.25f, 0.9f, Back), floor: 0);
        Button(stage, lift, new(at.X + 0.7f, Oven.Roof + 0.4f, Back + 1), floor: 0);
        // The post's radius of 0.3 brings its front to Back + 1, exactly where the button above
        // sits, halfway up the post.
        stage.Cylinder("Button post", new(at.X + 0.7f, Oven.Roof, Back + 1.3f), 0.3f, 0.8f, Stuff.Tin);
        stage.Mirror(side => Cable(stage, lift, stand.Body, at + new Vector3(side * (Half - 0.12f), 0, 0), side < 0 ? 0 : 1));

        var hum = stand.LoopedSound("lift-loop", 0.15f);
        var height = at.Y;
        var moving = 0f;
        stand.Animated((place, _) =>
        {
            var was = moving > 0;
            // A change of height counts as movement for 0.2 seconds more, so frames in which the
            // position stands still don't chop the hum. The sound changes only when this state
            // flips.
            moving = place.Position.Y != height ? 0.2f : moving - Clock.Delta;
            height = place.Position.Y;
            if (moving > 0 == was) return;

            if (was) hum.Stop();
            else hum.Play();
            // Below -1 the stand is down in the shaft, so no bell rings there. The pitch is 0.75
            // on setting off and 1 on arrival.
            if (height > -1) MachineSounds.Play("lift-ding", place.Position, 0.5f, was ? 1 : 0.75f);
        });
        stage.VisualOnly(() =>
        {
            // The top lies at 0.008, just over the baking paper's 0.006, so that the two surfaces
            // don't flicker.
            stage.Block("Warning", (at.X - BayHalf, at.X + BayHalf), (-0.3f, 0.008f), (at.Z - BayHalf - 0.22f, at.Z - BayHalf + 0.008f),
                Stuff.Tin.Dangerous());
            stage.Mirror(side => stage.Tube("Gantry", 0.11f, Stuff.Plastic.Dyed(White).Printed(Print.Stripes(Cherry, 0.25f, slant: 60)),
                new(at.X + side, Oven.Roof - 1, Oven.Rear + 0.15f), new(at.X + side, Beam - 1, Oven.Rear + 0.1f),
                new(at.X + side, Beam + 0.6f, Back + 1.3f), new(at.X + side, Beam + 0.1f, at.Z)));
        });
    }

    static void Button(Stage stage, Lift lift, Vector3 at, int floor)
    {
        var glaze = Stuff.Plastic.Dyed(floor == 0 ? Coral : Sage).Glowing(0.6f);
        var knob = stage.Egg("Lift button", at, new(0.22f, 0.22f, 0.06f), glaze).Ungrabbable().With<LiftButton>(button =>
        {
            button.action = LiftButton.Action.Target;
            button.targetLifts = [lift];
            button.targetFloor = floor;
        });
        knob.Extrusion("Arrow", new(0, 0, -0.06f), Outline.Circle(0.15f, 3), 0.02f, Stuff.Plastic.Dyed(White).Glowing(1))
            .Turned(0, 0, floor == 0 ? -90 : 90).Scenery();
    }

    /// <summary>Hangs the stand on a cable. The part that can be hit stands on the plate; the yarn above it winds in and out.</summary>
    static void Cable(Stage stage, Lift lift, Body stand, Vector3 foot, int number)
    {
        var yarn = Stuff.Yarn.Dyed(Coral);
        var reel = foot with { Y = Beam };
        var knot = stage.Ball("Cable reel", reel, 0.25f, yarn).Loose(5, synced: false).With<FixedJoint>();
        var cable = stage.Rod("Lift cable", foot + Vector3.UnitY * 0.1f, foot + Vector3.UnitY * CableLength, 0.08f, yarn)
            .Loose(10).With<FixedJoint>(joint => joint.Connected = stand);
        var wear = cable.Add<ElevatorBreak>(made =>
        {
            made.lift = lift;
            made.cable = number;
            made.rootItem = knot.Body;
            // Cables start out unbreakable. Watch gives them real health on the host, and only in
            // an elimination mode; elsewhere the value stays infinite.
            made.health = float.PositiveInfinity;
        });

        var left = CableHealth;
        // Each machine keeps its own copy, which the lasting cue below clears.
        var whole = true;
        var struck = stage.Cue(cable.Rattle);
        var parted = stage.Cue(lasts: true, effect: () =>
        {
            whole = false;
            if (!stage.CatchingUp) MachineSounds.Play("twang-1", cable.Transform.Position, 0.8f);
        });
        stage.HostScript(Watch);
        stage.VisualOnly(() =>
        {
            // The yarn is modelled 3 long, hence the division. With the cable at y 1.05 it must
            // span 6.6 - 1.05 - 0.91 = 4.64, a scale of about 1.55; dividing by 2.2 rather than 2
            // lets it overlap the cable's top. Once parted, a stump of 0.8 is left.
            var upper = stage.Group("Yarn", reel).Animated((place, _) =>
                place.LocalScale = new(1, (whole ? Beam - cable.Transform.DrawnPosition.Y - CableLength / 2.2f : 0.8f) / 3, 1));
            upper.Rod("Yarn", default, new(0, -3, 0), 0.07f, yarn);
        });

        IEnumerator<Wait> Watch()
        {
            if (!GameModes.Current.IsElimination) yield break;

            for (wear.health = CableHealth; !lift.broken[number];)
            {
                // Small hits add up until more than 0.875 is lost since the last rattle: from 7, a
                // drop to 6.5 is silent and one to 6 rattles.
                if (wear.health < left - CableHealth / 8)
                {
                    left = wear.health;
                    struck.Fire();
                }
                yield return 0.1f;
            }
            parted.Fire();
        }
    }
}
