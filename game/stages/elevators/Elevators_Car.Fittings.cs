// Fittings of the car: brakes, sparks, wheels, doors and the lamp.
partial class Elevators_Car
{
    const float DoorForce = 800, SparkingSpeed = 0.4f, ShoeSpeed = 3;

    /// <summary>Brake shoes. They move along their parent's x axis, and in the opposite direction if rotated by 180 degrees.</summary>
    public Transform[] breaks = [];

    public float BrakesActiveDistance = 0.1f, BrakesInactiveDistance;
    public ParticleSystem[] sparks = [];
    public MeshRenderer[] sparkLights = [];

    /// <summary>Guide wheels, which rotate about their own y axes.</summary>
    public Transform[] clockwiseWheels = [], anticlockwiseWheels = [];

    /// <summary>Door leaves. The left ones open along their own x axes, the right ones against them.</summary>
    public Body? outerLeftDoor, innerLeftDoor, outerRightDoor, innerRightDoor;

    public Light? carLight;

    /// <summary>Whether the doors can open at all, and whether they are to be open during the malfunction.</summary>
    public bool doorsActive, doorsToggle;

    public void BreaksCheck()
    {
        var distance = breaksActive ? BrakesActiveDistance : BrakesInactiveDistance;
        foreach (var shoe in breaks)
        {
            var goal = MathF.Abs(shoe.LocalEulerAngles.Y - 180) < 0.01f ? -distance : distance;
            shoe.LocalPosition = shoe.LocalPosition with { X = Maths.Lerp(shoe.LocalPosition.X, goal, ShoeSpeed * Clock.Step) };
        }
    }

    public void SparksCheck() => ShowSparks(breaksActive && totalSpeed >= SparkingSpeed);

    public void DoorsAndLightsCheck()
    {
        if (!hasPower) return;
        if (malfunctioning)
        {
            var (bright, dip) = totalSpeed != 0 ? (8, totalSpeed) : (128, 128);
            carLight.Live()?.Intensity = Math.Clamp(bright - Decoration.Dice.Range(0, dip), 0, 2);
            if (Dice.Shared.Range(0, 100) <= 1) doorsToggle = !doorsToggle;
        }

        var opens = doorsActive && (malfunctioning ? doorsToggle : totalSpeed == 0);
        var push = Vector3.UnitX * (opens ? DoorForce : -DoorForce);
        outerLeftDoor.Live()?.PushLocal(push);
        innerLeftDoor.Live()?.PushLocal(push);
        outerRightDoor.Live()?.PushLocal(-push);
        innerRightDoor.Live()?.PushLocal(-push);
    }

    public void WheelsCheck()
    {
        var shaft = logic.chunks[0];
        var turns = shaft.speed * shaft.speedMod > 0
            ? shaft.lastDirection switch { Elevators_Chunk.State.Down => totalSpeed, Elevators_Chunk.State.Up => -totalSpeed, _ => 0 }
            : -speed;
        if (turns == 0) return;
        Turn(clockwiseWheels, turns);
        Turn(anticlockwiseWheels, -turns);
    }

    static void Turn(Transform[] wheels, float turnsASecond)
    {
        var turn = Maths.FromEuler(0, 360 * Clock.Step * turnsASecond, 0);
        foreach (var wheel in wheels) wheel.LocalRotation = Quaternion.Normalize(wheel.LocalRotation * turn);
    }

    void ShowSparks(bool fly)
    {
        foreach (var glow in sparkLights) glow.Enabled = fly;
        foreach (var system in sparks)
        {
            if (!fly)
            {
                system.Stop(children: false);
                continue;
            }

            system.Emit((int)totalSpeed / 2);
            system.Play();
        }
    }
}
