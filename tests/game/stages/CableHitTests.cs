/*
 * Measures how much health four kinds of cable and support lose when a ball strikes them. Strike
 * sets up a fixed target and a flying ball, and each entry of users adds one component to the
 * target and returns a function that reads its remaining health. All 36 pairs of user and hit run
 * side by side in the same stretch of time and are judged afterwards.
 */
using KZ.Stages.Summit;
using static InteractableObject;

namespace Tests.game.stages;

public sealed class CableHitTests : GameTest
{
    const float Health = 1000, Speed = 5;

    [Fact]
    public void Every_cable_and_support_loses_what_the_kind_and_mass_of_a_hit_are_worth()
    {
        Play(KZ.Content.Summit.Key, KZ.Gamemodes.GameModeEnum.Melee, players: 2);
        var cableCar = Find.First<TelefericoController>();
        // The var pattern matches whatever Add returns and only names it for the reader function,
        // so the null branch is never taken.
        Func<GameObject, Func<float>>[] users =
        [
            static thing => thing.Add<Gondola_Cable>(static link => link.health = Health) is var link ? () => link.health : null!,
            static thing => thing.Add<RopeBreak>(static rope => rope.health = Health) is var rope ? () => rope.health : null!,
            static thing => thing.Add<Elevators_Cable>(static link => link.Health = Health) is var link ? () => link.Health : null!,
            thing => thing.Add<TelefericoSoporte>(arm =>
            {
                arm.vidaMaxima = Health;
                arm.danoMinimo = 0;
                arm.cabina = cableCar;
            }) is var arm
                ? () => arm.Vida : null!,
        ];
        (Damage? Kind, float Mass, float Lost)[] hits =
        [
            (null, 20, 0), (Damage.Ignore, 20, 0), (Damage.Default, 20, 0.1f), (Damage.Object, 20, 1), (Damage.Punch, 20, 5),
            (Damage.Punch, 400, 10), (Damage.Kick, 20, 15), (Damage.DivingHeadbutt, 20, 20), (Damage.Knockout, 1, Health),
        ];
        // Targets stand 4 apart, so each ball meets its own. ToList matters: a lazy query would
        // set up the balls only at the check, after the time has run.
        var trials = users.SelectMany((user, i) => hits.Select((hit, k) =>
            (User: i, Hit: hit, Left: user(Strike(new Vector3(i * 4, 200, k * 4), hit.Kind, hit.Mass))))).ToList();

        // At speed 5 a ball covers 2, more than the 1.5 between the centres.
        Seconds(0.4);

        // Health driven below zero counts as zero, so a knockout costs exactly 1000. The tolerance
        // grows with the loss: 0.12 for a loss of 5.
        Assert.All(trials, static trial => Assert.Equal(trial.Hit.Lost, Health - Math.Max(trial.Left(), 0), 0.02f + trial.Hit.Lost / 50));
    }

    /// <summary>Gives a target at which a ball is on its way.</summary>
    static GameObject Strike(Vector3 at, Damage? kind, float mass)
    {
        GameObject target = Ball(at), striker = Ball(at - Vector3.UnitX * 1.5f);
        target.Get<Body>()!.Kinematic = true;
        striker.Get<Body>()!.Mass = mass;
        striker.Get<Body>()!.Velocity = Vector3.UnitX * Speed;
        // Without a kind the ball carries no record, and such a hit must cost nothing.
        if (kind is { } deals) striker.Add<InteractableObject>(record => record.damageModifier = deals);
        return target;
    }

    static GameObject Ball(Vector3 at)
    {
        var ball = new GameObject("Ball");
        ball.Transform.Position = at;
        ball.Add<SphereCollider>();
        return ball.Add<Body>(static body => body.UsesGravity = false).GameObject;
    }
}
