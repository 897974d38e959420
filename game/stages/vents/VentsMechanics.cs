using Audio;

/// <summary>A big rotor that spins up, slows down and reverses on command. Runs on every machine, and pushes nothing.</summary>
public sealed class VentsMechanics : Component
{
    public enum State { Stop, Clockwise, Anticlockwise }

    /// <summary>
    /// Speed at which the sound loop has its normal pitch, and the speed of the rising wind particles there, in metres a second.
    /// </summary>
    const float FullSpeed = 300, FullRise = 20;

    /// <summary>Hinges of the blades, whose motors reverse with each new direction.</summary>
    public HingeJoint[] blades = [];

    public AudioClip? startSound;
    public AudioClip[] runningLoopSound = [];

    /// <summary>Wind particles, whose vertical speed and rate follow the rotor's speed.</summary>
    public ParticleSystem? windEffect;

    /// <summary>Kinematic body of the rotor, which turns about its own z axis.</summary>
    public Body fanAxle = null!;

    public State state;

    /// <summary>Seconds for which the rotor stands still after a change of direction, and until the blades are heard.</summary>
    public float spinDelay = 2, bladeTurnAudioDelay = 1.5f;

    /// <summary>Top speed in degrees a second, and its gain and loss in a second.</summary>
    public float maxSpeed = 300, spinUpSpeed = 50, spinDownSpeed = 200;

    State lastState;
    float delayTimer;
    AudioSource runningLoopSource = null!, startStopSoundSource = null!;

    /// <summary>Speed in degrees a second; negative for anticlockwise.</summary>
    public float speed { get; private set; }

    /// <summary>Source of the blades' sound. Silent unless the stage sets a clip.</summary>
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
        windEffect.VelocityScale.Y = speed / FullSpeed * FullRise;
        windEffect.Rate = Math.Clamp(MathF.Abs(speed) - 50, 0, 250);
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
        delayTimer = 0;
        lastState = state;
        foreach (var blade in blades) blade.Motor = blade.Motor with { Speed = -blade.Motor.Speed };
        StageSound.SetVolume(bladeSoundSource, 1);
        bladeSoundSource.Play(bladeTurnAudioDelay);
        StageSound.SetVolume(startStopSoundSource, 1);
        startStopSoundSource.Clip = startSound;
        startStopSoundSource.Play();
    }
}
