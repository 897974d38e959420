using KZ.Content;

namespace KZ.Show;

// The station of what belongs to lifts and volumes, and plays no part in any stage.
public sealed partial class Workshop
{
    /// <summary>A cabin whose parts do nothing, and a cube that hovers in an updraught until that fades, and then freezes.</summary>
    static void Idlers(Station at)
    {
        var stage = at.Stage;
        var site = at.Site;
        var middle = at.Middle;
        var floors = stage.Mirror(side => stage.Block("Cabin", middle + new Vector3(-2 + side * 0.6f, 0.02f, 1), new(1.2f, 0.1f, 2), Stuff.Tin).Kinematic());
        site.Trigger("Cabin", (-3.2f, -0.8f), (0.2f, 2), (0, 2)).With<PushCollision>(static push => push.pushDirection = Vector3.UnitY)
            .Add<ElevatorStabilityHack>(hack => (hack.elevatorA, hack.elevatorB) = (floors[0].Body, floors[1].Body));
        site.Block("Door", foot: new(-2, 0, 2.2f), size: new(2.4f, 2.2f, 0.15f), Stuff.Tin.Dyed(Dyes.Slate)).With<LiftDoor>();
        at.Bulb(-3.6f, 2.2f).Add<LightBehavior>().blinkDuration = 200;
        at.Visit((-2, -2, 1), (-2, 1, 2));

        site.Cylinder("Vent", new(2, 0, 1), 0.8f, 0.06f, Stuff.Steel).Scenery();
        site.Trigger("Updraught", (1.2f, 2.8f), (0, 3), (0.2f, 1.8f)).Add<GradientPushVolume>(static volume =>
            (volume.pushDirection, volume.AnimatedElsewhere) = (Vector3.UnitY * 220, false));
        var cube = stage.Block("Cube", middle + new Vector3(2, 1, 1), new(0.5f), Stuff.Ice).Loose(5).With<PushVolumeClient>(static client =>
        {
            client.degradeAfterFirstForce = true;
            client.degradationDelayTime = 10;
            client.degradationTime = 1;
        });
        cube.Body.Drag = 6;
    }
}
