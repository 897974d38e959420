/*
 * Wires up four stations of level scripting from triggers, checks, timers and actions that set one
 * another off. A component is made before whatever refers to it, and each method ends with the
 * route its pilot walks, so the stops in Visit must move along with the pads. The stations share
 * no fields, but the director station reaches out to the chaser camera among the screens.
 */
using KZ.Achievements;
using KZ.Content;
using KZ.Game;
using KZ.Game.AI;
using KZ.Game.Objective;
using KZ.Game.Tool;
using KZ.Game.Tool.ActorEvents;
using KZ.View.Utils;

namespace KZ.Show;

// The stations of level scripting.
public sealed partial class Workshop
{
    /// <summary>A bruiser that dies on the stripes respawns after a countdown, and stays invulnerable until the blue pad.</summary>
    static void SecondWind(Station at)
    {
        var site = at.Site;
        site.Block("Stripes", x: (1, 3), y: (0, 0.05f), z: 1, Stuff.Tin.Dangerous()).Scenery();
        site.KillVolume("Stripes", x: (1.8f, 3), y: (0, 1), z: 1).Object.Get<KillVolume>()!._killImmortal = false;
        var blessing = site.Add<HealthPowerupSetter>(static gift => gift._setImmortal = gift._giveImmortal = true);
        var count = site.Add<OnTriggerTimedEvent>(count =>
        {
            count._timer = 3;
            count._showIfUnder = 3;
            count._triggerLimit = OnActorEventBase.TriggerLimits.None;
            count._bruiserEventsSerializable = [site.Add<Resurrector>(), blessing];
        });
        var nobodys = site.Add<TriggerEnterCheckActorChecker>(static check => check._needNetBruiser = check._neededNetBruiserNull = true);
        // A death that passes the nobodys check starts count, and when its 3 have run out the
        // Resurrector and blessing respond.
        site.Add<OnDeathTriggerEvent>(death => (death._triggerCheckCustomeBehaviour, death._bruiserEventsSerializable) = (nobodys, [count]));
        // Unlike blessing, this setter leaves _giveImmortal alone, and that is what ends the
        // invulnerability.
        at.Pad(-2.5f, 0, Dyes.Sky, site.Add<HealthPowerupSetter>(static taken => taken._setImmortal = true));
        // The blue pad comes before the stripes because the kill volume spares immortals: a
        // bruiser still blessed after its last death would otherwise stand at x 2.2, inside 1.8 to
        // 3, unharmed.
        at.Visit((-2.5f, 0, 1), (2.2f, 0, 1));
    }

    /// <summary>The shutter rises only for who has been on the yellow pad, and comes down again after a while.</summary>
    static void Gate(Station at)
    {
        var site = at.Site;
        site.Mirror(side => site.Block("Post", foot: new(1 + side * 1.3f, 0, 1), size: new(0.4f, 2.2f, 0.5f), Stuff.Wood.Dyed(Dyes.Brick)));
        site.Block("Lintel", foot: new(1, 2.2f, 1), size: new(3.2f, 0.6f, 0.7f), Stuff.Wood.Dyed(Dyes.Cream));
        var shutter = site.Group("Shutter", new(1, 0, 1));
        // Five feet spread from 0.02 to 1.78 lie 0.44 apart, so slats 0.42 high leave gaps of
        // 0.02, and the top one ends at 2.2, right under the lintel.
        shutter.Row(5, new(0, 0.02f, 0), new(0, 1.78f, 0), (foot, i) => shutter.Block("Slat", foot, new(2.15f, 0.42f, 0.1f), Stuff.Tin.Dyed(Dyes.InTurn(i)))
            .With<ShutterDoorPanel>(static slat => slat.hiddenHeight = 2.4f).Renderer());
        shutter.Kinematic(synced: false);

        var motor = site.Add<MapFeatures.Activator>(motor =>
        {
            (motor.ActivationType, motor.TriggerEnterCollider) = (AchievementTriggerType.OnSpecificItemEnter, at.Pad(1, 2.6f, Dyes.Cream).Object.Get<Collider>()!);
            // The target is reckoned from where the shutter stands now, so this must run while it
            // is down. The lowest slat goes from 0.02 to 2.42, clear of the opening's 2.2.
            motor.Targets = [new() { ActivateTarget = shutter.Object, TargetPosition = shutter.Transform.Position + new Vector3(0, 2.4f, 0), ActivationPosSpeed = 3 }];
        });
        var (open, lamp) = (at.Bulb(2.9f, 0.6f), at.Bulb(-0.9f, 0.6f));
        // The second bulb is not wired to the motor; it follows the first one through this
        // component.
        site.Add<EnableIfAnyActive>(second => (second.toActivate, second.checkForActive) = (lamp, [open]));
        var timer = site.Add<TimedEvent>(static timer => timer._waitTime = 3);
        // The timer drives the motor both ways: up when it starts, down when it completes.
        timer._onStart.Add(motor.Activate);
        timer._onComplete.Add(motor.Deactivate);
        motor.ActivationActions.Add(() => open.SetActive(true));
        motor.DeactivationActions.Add(() => open.SetActive(false));

        var list = site.Add<TriggerCheckerListed>();
        at.Pad(-2.8f, -1.5f, Dyes.Butter, list);
        var bell = at.Pad(1, -1, Dyes.Teal, responders: []);
        // One list serves twice: the yellow pad has it as a responder, which enters the bruiser,
        // and this pad asks it as a check.
        bell._triggerCheckCustomeBehaviour = list;
        // Without a restart, another step on the pad while the timer runs does not put off the
        // closing.
        bell._event.Add(() => timer.StartTimer(restart: false));
        // The pilot tries the teal pad before it is listed, to show the refusal, then goes to the
        // yellow pad, back to the teal one, through the opening to z 2.6, and home round the posts
        // at x 3.6.
        at.Visit((1, -1, 1.5f), (-2.8f, -1.5f, 0.3f), (1, -1, 0.8f), (1, 2.6f, 0), (3.6f, 2.4f, 0), (3.6f, -1, 0));
    }

    /// <summary>The red pad takes over and walks the bruiser to the green one, which throws it back.</summary>
    static void Director(Station at)
    {
        var site = at.Site;
        var walk = site.Add<AIMoveObjective>(walk => (walk._aiMoveNodes, walk.distanceToNodeThreshold) = ([at.Point(2.6f, 0.3f, 1.8f)], 1.2f));
        // The queue does not begin on spawn, so the red pad has to start it. The wait comes after
        // the walk, and the green pad's stop action ends the director's hold.
        var director = site.Add<BruiserDirector>(director =>
            (director._doOnSpawn, director._aiObjectivesQueue) = (false, [walk, site.Add<AITimedWaitObjective>()]));
        at.Pad(-2.6f, 1.8f, Dyes.Coral, director);
        // The landing point has the x and z of the route's first stop, so the throw brings the
        // bruiser back to where it set out.
        var spring = site.Add<JumpPad>(pad => (pad._landTarget, pad._force) = (at.Point(-1, 2, -1.8f), new(250, 800)));
        at.Pad(2.6f, 1.8f, Dyes.Moss, spring, site.Add<BruiserDirectorStopAction>());
        // The chaser is looked up on arrival and not while building, because Screens makes it only
        // after the stations.
        at.Visit((-1, -1.8f, 1), (-2.6f, 1.8f, 1.2f), (2.6f, 1.8f, 2.5f)).Arrived.Add(static bruiser =>
            Find.First<DampenedChaserCamera>()!._target = [bruiser.bodyHandeler.Hips.PartTransform]);
    }

    /// <summary>Four parts, each with a bulb, and the objective's big one: stand, stay, bring the ball, break the post.</summary>
    static void Objectives(Station at)
    {
        var site = at.Site;
        var safe = at.Pad(-3, -0.5f, Dyes.Mint).Add<ObjectivePartInAreaSafe>();
        var stay = site.Add<ObjectivePartInAreaStay>(static area => area.stayTime = 1);
        // Entering and leaving both go to the same part, since stay sits on the site and not on
        // this pad.
        at.Pad(-1, -0.5f, Dyes.Lilac).Add<ObjectiveTriggerPass>(pass => (pass._passOn, pass._exitOn) = (stay, stay));
        var goal = at.Pad(1, 1.2f, Dyes.Apricot).Add<ObjectiveObjectTrigger>();
        // The ball lies at z 0.1, between the pilot's stop at -1.6 and the goal at 1.2, so walking
        // on to 0.4 pushes it forward.
        at.Stage.Ball("Ball", at.Middle + new Vector3(1, 0.36f, 0.1f), 0.35f, Stuff.Rubber.Dyed(Dyes.Cherry)).Loose(4).With<ObjectiveObject>().Body.Drag = 2;
        var post = at.Stage.Block("Post", at.Middle + new Vector3(3, 0.05f, 0), new(0.4f, 1.3f, 0.4f), Stuff.Wood.Dyed(Dyes.Ochre)).Nailed(400, mass: 8)
            .Add<ObjectiveJointBreak>();

        ObjectivePart[] parts = [safe, stay, goal, post];
        for (var i = 0; i < parts.Length; i++)
        {
            // Gives x -3, -1, 1 and 3, in line with the parts. The variable is declared inside the
            // loop, so each handler lights its own bulb.
            var bulb = at.Bulb(2 * i - 3, 2.9f);
            parts[i]._retractable = false;
            parts[i]._onComplete.Add(() => bulb.SetActive(true));
        }
        var all = at.Bulb(3.9f, -2.9f, 0.45f);
        site.Add<Objective>(objective =>
        {
            objective._active = true;
            objective._objectiveLevel = ObjectiveLevel.GameTargeted;
            objective._objectives = parts;
            objective._completeTarget = parts.Length;
        })._onComplete.Add(() => all.SetActive(true));
        at.Visit((-3, -2.5f, 0), (-3, -0.5f, 1), (-1, -0.5f, 1), (1, -1.6f, 0.5f), (1, 0.4f, 0), (3, -1.6f, 0.5f), (3, 0.6f, 0));
    }
}
