using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Plays the sounds of a car: winch, bell, doors, brakes and crash. They follow from state that every machine has.</summary>
sealed class LiftSounds : Component
{
    const float Moving = 0.3f;

    Elevators_Car lift = null!;
    SceneAudioClip winch = null!;
    double nextSqueal, nextDoor, nextGear;
    float door, height;
    int gear;

    protected override void OnStarted()
    {
        lift = Get<Elevators_Car>()!;
        height = Transform.Position.Y;
        door = lift.innerLeftDoor!.Position.X;
        winch = GameObject.Add<SceneAudioClip>(static hum =>
        {
            hum.clip = SoundContent.Clip("lift-loop");
            hum.loop = true;
            hum.volume = 0.25f;
            hum.minDistance = 10;
        });
    }

    protected override void OnStep()
    {
        var at = Transform.Position;
        if (height > Elevators.Ground + 3 && at.Y <= Elevators.Ground + 3) MachineSounds.Play("metal-hard-1", at with { Y = 20 }, 1, 0.35f);
        height = Math.Min(height, at.Y);
        Shift(lift.hasPower && lift.totalSpeed > Moving ? 1 + (int)(lift.totalSpeed / 3) : 0);

        var slides = lift.hasPower && MathF.Abs(lift.innerLeftDoor!.Position.X - door) > Moving * Clock.Step;
        if (slides && Clock.Now >= nextDoor) MachineSounds.Play("door-slide", at, 0.2f, 1.15f);
        (door, nextDoor) = (lift.innerLeftDoor!.Position.X, slides ? Clock.Now + 0.25 : nextDoor);

        if (!lift.sparks[0].Emitting || Clock.Now < nextSqueal) return;
        MachineSounds.Play("whistle", at, Math.Min(0.1f + lift.totalSpeed / 50, 0.45f), 0.7f + lift.totalSpeed / 30);
        nextSqueal = Clock.Now + 0.4;
    }

    void Shift(int wanted)
    {
        if (wanted == gear || Clock.Now < nextGear) return;
        gear = wanted;
        nextGear = Clock.Now + 0.5;
        winch.pitch = 0.7f + wanted * 0.2f;
        if (gear > 0) winch.Play();
        else winch.Stop();
        if (gear == 0 && lift is { hasPower: true, malfunctioning: false }) MachineSounds.Play("lift-ding", Transform.Position, 0.7f);
    }
}
