using Audio;
using KZ.Networking.Components.Client;

namespace KZ.Content;

/// <summary>
/// Shows the malfunction on every machine: the shaft races in step with the host's, an alarm rises, and the lift music slurs.
/// </summary>
sealed class LiftRace : Component
{
    /// <summary>The speed at which the alarm falls silent, a second before the jolt.</summary>
    const float LastAlarm = Elevators_Chunk.TopSpeed - 1;

    Elevators_Logic logic = null!;
    Light[] beacons = [];
    double nextAlarm;
    float flash, slur;
    bool racing, over, decided;

    float Speed => logic.chunks[0].speed * logic.chunks[0].speedMod;

    public static void Add(Stage stage, Elevators_Logic logic)
    {
        var race = logic.GameObject.Add<LiftRace>(made => made.logic = logic);
        Cue ended = stage.Cue(() => race.End(stage.CatchingUp), lasts: true);
        stage.HostScript(() => race.AwaitEnd(ended));
        stage.VisualOnly(() => race.beacons = stage.Mirror(side => stage.Group("Alarm", new(side * 4, Elevators.Middle + 7, -4)).Add<Light>(
            static lamp =>
            {
                lamp.Kind = LightKind.Point;
                lamp.Colour = new Colour(1, 0.15f, 0.1f);
                lamp.Range = 24;
                lamp.Intensity = 0;
            })));
    }

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    protected override void OnFrame()
    {
        if (!racing && !over && logic.cars[0].malfunctioning) Begin();
        if (racing && !Stage.HasAuthority && Speed >= Elevators_Chunk.TopSpeed) End(missed: false);
        if (racing && !decided && Speed < LastAlarm && Clock.Now >= nextAlarm)
        {
            var haste = Speed / LastAlarm;
            MachineSounds.Play("belt-hooter", Vector3.UnitY * Elevators.Middle, 0.5f + 0.5f * haste, 0.8f + haste);
            nextAlarm = Clock.Now + Maths.Lerp(1.4f, 0.45f, haste);
            flash = 1;
        }

        flash = Math.Max(flash - 2.5f * Clock.Delta, 0);
        foreach (var beacon in beacons) beacon.Intensity = flash * 45;
        if (slur == 0 && !racing) return;
        slur = Maths.MoveTowards(slur, racing ? 1 : 0, Clock.Delta / 6);
        SetMusicPitch(1 - slur * (0.16f + 0.09f * MathF.Sin((float)Clock.Now * 2.3f)));
    }

    protected override void OnDestroyed()
    {
        if (slur > 0) SetMusicPitch(1);
    }

    // Nobody is left to warn.
    void OnRoundDecided() => decided = true;

    static void SetMusicPitch(float pitch)
    {
        foreach (var layer in (ReadOnlySpan<AudioSource?>)[MusicController._aSideSource, MusicController._bSideSource, MusicController._drumsSource])
            layer.Live()?.Pitch = pitch;
    }

    /// <summary>Waits for the end of the race. A car that falls during the race ends it too, without a jolt.</summary>
    IEnumerator<Wait> AwaitEnd(Cue ended)
    {
        yield return Wait.Until(() => racing && logic.state != Elevators_Logic.State.Malfunction);
        ended.Fire();
    }

    void Begin()
    {
        racing = true;
        if (Stage.HasAuthority) return;
        // A machine that joins late learns from the cars' speed how far the race has come.
        var speed = Math.Clamp(logic.cars[0].totalSpeed - 1.5f, 0, LastAlarm);
        foreach (var chunk in logic.chunks)
        {
            chunk.state = Elevators_Chunk.State.Up;
            chunk.speed = speed;
            chunk.speedMod = 1;
        }
    }

    void End(bool missed)
    {
        if (over) return;
        racing = false;
        over = true;
        foreach (var chunk in logic.chunks) chunk.state = Elevators_Chunk.State.ForcedStop;
        if (!missed) MachineSounds.Play("metal-hard-1", Vector3.UnitY * Elevators.Middle, 1, 0.5f);
    }
}
