using Audio;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Plays the sounds of a vehicle: engine, brakes, skid, crash and reversing beep. They follow from the motion, which every machine has.
/// </summary>
sealed class VehicleSounds : Component
{
    /// <summary>The losses of speed within a moment, in metres a second, that count as braking and as a crash.</summary>
    const float Braking = 0.9f, Crashing = 4;

    /// <summary>The seconds for which it must lose speed to be braking. A guest sees shorter losses all the time, as corrections.</summary>
    const float Lasting = 0.2f;

    /// <summary>The distance in one step from which a motion counts as a teleport.</summary>
    const float LongestWay = 1;

    Vector3 last, velocity;
    float lately;
    double quietUntil, lastSteady;
    bool running;

    public SceneAudioClip Engine { get; set; } = null!;

    /// <summary>The driver's seat. A vehicle with one runs its engine only while somebody drives.</summary>
    public Transform? Seat { get; set; }

    protected override void OnStep()
    {
        var way = Transform.Position - last;
        last = Transform.Position;
        if (way.Length() < LongestWay) velocity = Vector3.Lerp(velocity, Transform.DirectionToLocal(way / Clock.Step) with { Y = 0 }, 0.4f);
        var speed = velocity.Length();
        lately = float.Lerp(lately, speed, 0.12f);

        if (running != (Seat == null || IsDriven()))
        {
            if (running = !running) Engine.Play();
            else Engine.Stop();
        }
        Engine.SetPitch(0.7f + lately * 0.09f);

        if (lately - speed <= Braking) lastSteady = Clock.Now;
        if (lately - speed > Crashing) Crash(speed);
        else if (Clock.Now < quietUntil) return;
        else if (Clock.Now - lastSteady >= Lasting && speed > 3) Sound("brake-squeal", 0.5f, seconds: 1.2f);
        else if (MathF.Abs(velocity.X) > 2.2f) Sound("tyre-skid", 0.45f, seconds: 0.45f);
        else if (running && velocity.Z < -0.5f) Sound("reverse-beep", 0.35f, seconds: 0.6f);
    }

    bool IsDriven()
    {
        foreach (var actor in Actor.CachedActors)
            if (actor.actorState == Actor.ActorState.Drive
                && Vector3.Distance(actor.bodyHandeler.Hips.Position, Seat!.Position) < 2) return true;
        return false;
    }

    void Crash(float speed)
    {
        lately = speed;
        Sound("tin-crash", 0.9f, seconds: 0.8f);
    }

    void Sound(string clip, float volume, float seconds)
    {
        quietUntil = Clock.Now + seconds;
        MachineSounds.Play(clip, Transform.Position, volume);
    }
}
