/*
 * Plays a scripted scene through a virtual gamepad. Launch plugs the pad in for player 1, the
 * lion, and dresses both players. Play, started by Build, waits until both are dressed, tells them
 * apart by the hat, punches until it falls and calls Throw until it is below the edge. Walk and
 * Throw are nested routines; they steer through Towards and Hold, which need the lion and pad
 * fields set first.
 */
using System.Globalization;
using Costumes;
using KZ.Content;
using KZ.Core;
using KZ.Input;
using KZ.Networking.Objects;
using KZ.Tour;
using Voriz;

namespace KZ.Show;

/// <summary>A match in which a lion, by a made-up pad alone, punches the keeper's hat off and throws it over the edge.</summary>
public sealed class HatScene : GameScene
{
    /// <summary>The z from which a hat that is thrown towards the viewer clears the arena's edge.</summary>
    const float Brink = -4.6f;

    Gamepad pad = null!;
    Actor lion = null!;

    public override string Name => "hat";
    public override string Shows => "a hat that is punched off, picked up and thrown over the edge; -seed N";
    public override string Stage => Arena.Key;

    public override void Build() => Global.Instance.Run(Play());

    protected override void Launch(string stage)
    {
        // A fixed seed, 4 unless given, makes the dice fall the same way in each run.
        Dice.StartRun(int.Parse(Given("-seed") ?? "4", CultureInfo.InvariantCulture));
        pad = InputDevices.Plug(new Gamepad("pad"));
        EngineInputSystemManager.Instance.AddDevice(pad, 1, clearOld: true);
        foreach (var (player, preset) in new[] { (1, "LION"), (0, "KEEPER") })
            LocalGame.Enter(player).Costume = new NetCostume(CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName(preset)!);
        base.Launch(stage);
    }

    /// <summary>
    /// An actor without costume items is skipped, since before it is dressed it would pass for the
    /// hatless one. The comparison reads as (Hat != null) == hat.
    /// </summary>
    static Actor? Wearing(bool hat) =>
        Find.All<Actor>().Find(actor => actor.CostumeCompRef!.Items.Any() && actor.CostumeCompRef.Hat != null == hat);

    IEnumerator<Wait> Play()
    {
        yield return Wait.Until(static () => Wearing(hat: true) != null && Wearing(hat: false) != null);
        (lion, var keeper) = (Wearing(hat: false)!, Wearing(hat: true)!);
        var hat = keeper.CostumeCompRef!.Hat!;
        // From the outside, or the punch alone would send it overboard.
        var stand = Pilot.PlaceOf(keeper);
        // With the keeper at x 3 this is (2, 0, 0), so the lion ends at x 5 and punches towards
        // the middle.
        var outwards = new Vector3(Math.Sign(stand.X) * 2, 0, 0);
        // A detour by 2 towards the viewer takes the lion round the keeper instead of into him.
        yield return Wait.For(Walk(() => stand + outwards / 2 - 2 * Vector3.UnitZ, 0.5f));
        yield return Wait.For(Walk(() => stand + outwards, 0.5f));
        for (var punch = 0; !hat.HasFallen; punch++)
        {
            // Either may be gone by now, and then the scene ends without a throw.
            if (keeper == null || lion == null) yield break;
            // The keeper's place is looked up again before each punch, as he may have moved.
            yield return Wait.For(Walk(() => Pilot.PlaceOf(keeper), 0.8f));
            // Even punches use the left hand and odd ones the right. The pause after it releases
            // the button, so that the next press counts as new.
            yield return Hold(default, 0.06f, punch % 2 == 0 ? GamepadButton.LeftShoulder : GamepadButton.RightShoulder);
            yield return Hold(default, 0.7f);
        }
        Console.WriteLine($"{Clock.Now:0.0} s: the hat is off");

        var body = hat.Get<Body>()!;
        while (body != null && body.Position.Y > -2)
        {
            yield return Hold(default, 1.5f);
            // The hat may have fallen or vanished during the 1.5 s pause, so both tests are
            // repeated.
            if (body != null && body.Position.Y > -2) yield return Wait.For(Throw(body));
        }
        Console.WriteLine($"{Clock.Now:0.0} s: the hat has gone over the edge");
    }

    /// <summary>
    /// One attempt: walk up, grab, lift, carry towards the viewer past Brink, let go. If the grip
    /// fails or slips, Play waits and tries again.
    /// </summary>
    IEnumerator<Wait> Throw(Body hat)
    {
        GamepadButton[] grab = [GamepadButton.LeftShoulder, GamepadButton.RightShoulder], lift = [.. grab, GamepadButton.North];
        yield return Wait.For(Walk(() => hat.WorldCentreOfMass, 1.4f));
        // Creeps at 0.6 of full stick with both hands grabbing, for 3 s at most. Within 0.8
        // Towards gives zero, and the lion stands still and keeps grabbing.
        for (var end = Clock.Now + 3; Clock.Now < end && !Held();)
            yield return Hold(Towards(hat.WorldCentreOfMass, 0.8f) * 0.6f, 0.02f, grab);
        // The grab buttons are still down here; the pause in Play releases them.
        if (!Held()) yield break;
        yield return Hold(default, 1.2f, lift);
        while (Held() && Pilot.PlaceOf(lion).Z > Brink) yield return Hold(-Vector3.UnitZ, 0.02f, lift);
        // Releasing every button at once is the throw. No time passes before the next test, so it
        // still tells whether the hat was in hand.
        pad.Queue(default);
        if (Held()) Console.WriteLine($"{Clock.Now:0.0} s: the hat is thrown, from {hat.WorldCentreOfMass:0.0}");

        bool Held() => Pilot.HandsOn(lion, hat.Transform) > 0;
    }

    /// <summary>
    /// Asks for the place again every 0.02 s, so a moving target is followed, and gives up after 3
    /// s. It does not centre the stick at the end; the caller's next Hold replaces that last
    /// direction.
    /// </summary>
    IEnumerator<Wait> Walk(Func<Vector3> place, float near)
    {
        for (var end = Clock.Now + 3; Clock.Now < end && Towards(place(), near) is var way && way != default;)
            yield return Hold(way, 0.02f);
    }

    /// <summary>The direction to a place; zero once the lion is near.</summary>
    Vector3 Towards(Vector3 place, float near) =>
        (place - Pilot.PlaceOf(lion)) with { Y = 0 } is var way && way.Length() > near ? Vector3.Normalize(way) : default;

    /// <summary>
    /// Turns a world direction into a stick position by undoing the camera's yaw: with the camera
    /// at 90°, looking along +X, a way of +X becomes stick (0, 1), straight ahead. The state stays
    /// on the pad until the next Queue, while the caller yields the returned wait.
    /// </summary>
    Wait Hold(Vector3 way, float seconds, params GamepadButton[] buttons)
    {
        var stick = Vector3.Transform(way, Maths.FromEuler(0, -Camera.Main!.Transform.EulerAngles.Y, 0));
        pad.Queue(buttons.Aggregate(new GamepadState { LeftStick = new(stick.X, stick.Z) }, static (state, button) => state.With(button)));
        return seconds;
    }
}
