using Audio;

/// <summary>A big rotor that spins up, coasts down and reverses as the stage says. It runs on every machine, and pushes nothing.</summary>
public sealed class VentsMechanics : Component
{
    public enum State { Stop, Clockwise, Anticlockwise }

    /// <summary>At this speed the loop has its own pitch, and the wind rises by so many metres a second.</summary>
    const float FullSpeed = 300, FullRise = 20;

    /// <summary>Their motors reverse with each new direction.</summary>
    public HingeJoint[] blades = [];

    public AudioClip? startSound;
    public AudioClip[] runningLoopSound = [];

    /// <summary>Its vertical drift and its rate follow the speed.</summary>
    public ParticleSystem? windEffect;

    /// <summary>Kinematic; it turns about its own z.</summary>
    public Body fanAxle = null!;

    public State state;

    /// <summary>Seconds for which the axle holds still at a new direction, and until the blades are heard.</summary>
    public float spinDelay = 2, bladeTurnAudioDelay = 1.5f;

    /// <summary>Degrees a second, and by how many it gains and loses in a second.</summary>
    public float maxSpeed = 300, spinUpSpeed = 50, spinDownSpeed = 200;

    State lastState;
    float delayTimer;
    AudioSource runningLoopSource = null!, startStopSoundSource = null!;

    /// <summary>Degrees a second; below 0 anticlockwise.</summary>
    public float speed { get; private set; }

    /// <summary>It is silent unless the stage gives it a clip.</summary>
    public AudioSource bladeSoundSource { get; private set; } = null!;

    protected override void OnStarted()
    {
        runningLoopSource = AddSource();
        startStopSoundSource = AddSource();
        bladeSoundSource = AddSource();
        runningLoopSource.Clip = runningLoopSound.FirstOrDefault();
        runningLoopSource.Loop = true;
        runningLoopSource.Volume = 0;
        runningLoopSource.Play();
        if (windEffect != null) windEffect.VelocityOverLife.Y ??= Curve.Linear(0, 1, 1, 1);
    }

    protected override void OnStep()
    {
        if (delayTimer <= spinDelay) delayTimer += Clock.Step;
        else Spin();
        if (state != State.Stop && state != lastState) Reverse();

        runningLoopSource.Pitch = MathF.Abs(speed / FullSpeed);
        StageSound.SetVolume(runningLoopSource, runningLoopSource.Pitch);
        if (windEffect == null) return;
        (windEffect.VelocityScale.Y, windEffect.Rate) = (speed / FullSpeed * FullRise, Math.Clamp(MathF.Abs(speed) - 50, 0, 250));
    }

    AudioSource AddSource() =>
        GameObject.Add<AudioSource>(static source => source.Output = StageSound.GroupOf(AudioMixerController.MixerGroup.SFX));

    void Spin()
    {
        speed = state == State.Stop
            ? Maths.MoveTowards(speed, 0, spinDownSpeed * Clock.Step)
            : Math.Clamp(speed + (state == State.Clockwise ? spinUpSpeed : -spinUpSpeed) * Clock.Step, -maxSpeed, maxSpeed);
        if (speed != 0) fanAxle.TurnTo(fanAxle.Rotation * Maths.FromEuler(0, 0, speed * Clock.Step));
    }

    void Reverse()
    {
        (delayTimer, lastState) = (0, state);
        foreach (var blade in blades) blade.Motor = blade.Motor with { Speed = -blade.Motor.Speed };
        StageSound.SetVolume(bladeSoundSource, 1);
        bladeSoundSource.Play(bladeTurnAudioDelay);
        StageSound.SetVolume(startStopSoundSource, 1);
        startStopSoundSource.Clip = startSound;
        startStopSoundSource.Play();
    }
}
