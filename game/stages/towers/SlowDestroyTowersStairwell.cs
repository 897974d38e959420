using Audio;
using Wire;

/// <summary>
/// A staircase that collapses in four timed stages once anything enters its trigger, while further joints break at random.
/// </summary>
/// <remarks>The server breaks the joints. The creaking plays on every machine on which something enters.</remarks>
public sealed class SlowDestroyTowersStairwell : Component
{
    const float FirstGap = 3, MostSpin = 2;

    public Joint? jointA, jointB, jointC, jointD;
    public Body? rigidbodyA, rigidbodyB, rigidbodyC, rigidbodyD;

    /// <summary>Seconds before each stage, counted from the previous one.</summary>
    public float delayA, delayB, delayC, delayD;

    public float breakingJointsVolume = 0.5f;

    /// <summary>Range of the seconds between two random breaks.</summary>
    public float minBreakGap, maxBreakGap;

    public AudioGroup? mixerGroup;
    public float breakTimer, breakTime;
    public SceneAudioClip? creakingSound;

    /// <summary>Free for a stage's own use; the staircase does not read it.</summary>
    public AudioClip[] creakingAudioClips = [];

    /// <summary>Free for a stage's own use; the staircase does not read it.</summary>
    public Transform? breakingPosition;

    public AudioClip[] breakingAudioClips = [];

    /// <summary>Range of a random change to each delay, drawn when the stage loads.</summary>
    public float minVariance, maxVariance;

    public bool hasTriggered, lastBreakHappend, playCreakingSoundsOnce;

    /// <summary>Joints that break at random.</summary>
    public Joint?[] otherJoints
    {
        get;
        set => (field, otherJointsBody) = (value, Array.ConvertAll(value, static joint => joint.Live()?.Get<Body>()));
    } = [];

    /// <summary>The body of each of <see cref="otherJoints"/>.</summary>
    public Body?[] otherJointsBody { get; private set; } = [];

    /// <summary>Starts the collapse on the server, and the creaking on any machine. Each happens only once.</summary>
    public void BreakStairs()
    {
        if (!hasTriggered && NetworkServer.active)
        {
            hasTriggered = true;
            breakTime = FirstGap;
            Run(Collapse());
        }
        if (!playCreakingSoundsOnce) Run(Creak());
    }

    /// <param name="spin">Also spins the body of the first stage, whichever joint breaks.</param>
    public void BreakJoint(Joint? joint, Body? body, bool spin)
    {
        if (joint == null) return;
        joint.BreakForce = joint.BreakTorque = 0;
        if (body == null) return;
        body.Wake();
        if (breakingAudioClips.Length > 0 && AudioController.HasInstance)
        {
            AudioController.Instance.Play3DAt(StageSound.AnyOf(breakingAudioClips), joint.Transform, volume: breakingJointsVolume,
                pitch: StageSound.Dice.Range(0.3f, 0.6f), minDistance: 4, maxDistance: 500, mixerGroup: mixerGroup);
        }
        if (spin && rigidbodyA != null) rigidbodyA.Spin = new Vector3(AnySpin(), AnySpin(), AnySpin());

        static float AnySpin() => Dice.Shared.Range(-MostSpin, MostSpin);
    }

    /// <summary>Breaks one of <see cref="otherJoints"/> at random. Nothing happens if that one is already broken.</summary>
    public void BreakRandomJoint()
    {
        if (otherJoints.Length == 0) return;
        var pick = Dice.Shared.Range(0, otherJoints.Length);
        BreakJoint(otherJoints[pick], otherJointsBody[pick], spin: false);
    }

    protected override void OnAttached()
    {
        delayA = Vary(delayA);
        delayB = Vary(delayB);
        delayC = Vary(delayC);
        delayD = Vary(delayD);
        if (!NetworkServer.active) Enabled = false;

        float Vary(float delay) => Math.Max(0, delay + Dice.Shared.Range(minVariance, maxVariance));
    }

    protected override void OnTriggerEntered(Collider other) => BreakStairs();

    protected override void OnFrame()
    {
        if (!hasTriggered || lastBreakHappend) return;
        if (breakTimer <= breakTime)
        {
            breakTimer += Clock.Delta;
            return;
        }
        (breakTimer, breakTime) = (0, Dice.Shared.Range(minBreakGap, maxBreakGap));
        BreakRandomJoint();
    }

    IEnumerator<Wait> Collapse()
    {
        yield return delayA;
        BreakJoint(jointA, rigidbodyA, spin: true);
        yield return delayB;
        BreakJoint(jointB, rigidbodyB, spin: true);
        yield return delayC;
        BreakJoint(jointC, rigidbodyC, spin: true);
        yield return delayD;
        BreakJoint(jointD, rigidbodyD, spin: true);
        lastBreakHappend = true;
    }

    IEnumerator<Wait> Creak()
    {
        playCreakingSoundsOnce = true;
        creakingSound.Live()?.Play();
        yield return delayA + delayB + delayC + delayD;
        creakingSound.Live()?.Stop();
    }
}
