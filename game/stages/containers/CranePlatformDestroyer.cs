using Audio;
using Wire;

/// <summary>
/// Collapses a platform, group by group, once something enters its trigger, while further joints break at random. Runs on the host.
/// </summary>
public sealed class CranePlatformDestroyer : Component
{
    /// <summary>A piece of the platform. Its joints are collected after the start.</summary>
    public sealed class DestroyData
    {
        public Body? rigidBody;
        public Joint?[]? joints;
    }

    /// <summary>Pieces that break together, and the delay in seconds after the previous group.</summary>
    public sealed class DestroyGroup
    {
        public List<DestroyData?>? data;
        public float Delay;
    }

    const float CollectDelay = 0.3f, FirstGap = 3;

    public List<DestroyGroup?> Destroyables = [];

    /// <summary>Range of the greatest spin of a piece, which is drawn once.</summary>
    public float minVelocityMult = 1, maxVelocityMult = 10;

    public float breakingJointsVolume = 0.5f;

    /// <summary>Range of the seconds between two random breaks.</summary>
    public float minBreakGap, maxBreakGap;

    public AudioGroup? mixerGroup;

    /// <summary>Sounds of a break. If there are several, the last one is never played.</summary>
    public AudioClip[] breakingAudioClips = [];

    /// <summary>Joints that break at random. If there are several, the last one never does.</summary>
    public List<Joint?>? otherJoints;

    /// <summary>Bodies whose joints are added to <see cref="otherJoints"/>.</summary>
    public Body?[] otherJointsBody = [];

    /// <summary>Range of a random change to each delay, drawn when the stage loads.</summary>
    public float minVariance, maxVariance;

    float breakTimer, breakTime;

    public bool hasTriggered { get; private set; }

    public bool lastBreakHappend { get; private set; }

    /// <summary>Whether the joints have been collected.</summary>
    public bool ready { get; private set; }

    /// <summary>Index of the next group to break.</summary>
    public int breakIndex { get; private set; }

    /// <summary>Starts the collapse, only on the host, and only once.</summary>
    public void BreakStairs()
    {
        if (hasTriggered || !NetworkServer.active) return;
        hasTriggered = true;
        breakTime = FirstGap;
        Run(BreakJointsLogic());
    }

    /// <summary>Collects the joints of all pieces. If a group or body is missing, the platform never becomes ready.</summary>
    public void DelayGetJoints()
    {
        foreach (var group in Destroyables)
        {
            if (group?.data is null) return;
            foreach (var piece in group.data)
            {
                if (piece is null || piece.rigidBody == null) return;
                piece.joints = [.. piece.rigidBody.GetAll<Joint>()];
            }
        }
        PopulateOtherJoints();
        hasTriggered = false;
        ready = true;
    }

    public void PopulateOtherJoints() =>
        (otherJoints ??= [])
            .AddRange(otherJointsBody.TakeWhile(static body => body != null).SelectMany(static body => body!.GetAll<Joint>()));

    public void BreakRandomJoint()
    {
        if (otherJoints is { Count: > 0 })
            BreakJoint(otherJoints[Dice.Shared.Range(0, otherJoints.Count - 1)], playAudio: false, setAngular: false);
    }

    public void BreakJoint(Joint? target, Body? body, bool playAudio, bool setAngular, float velocityMultiplier)
    {
        if (target == null) return;
        target.BreakForce = target.BreakTorque = 0;
        body.Live()?.Wake();
        if (playAudio) PlayBreakSound(target);
        if (setAngular && body != null) body.Spin = Dice.Shared.InSphere() * velocityMultiplier;
    }

    /// <summary>Breaks a joint without spinning a body.</summary>
    public void BreakJoint(Joint? target, bool playAudio, bool setAngular) => BreakJoint(target, null, playAudio, setAngular, 0);

    public void PlayBreakSound(Joint joint)
    {
        if (breakingAudioClips.Length == 0 || !AudioController.HasInstance) return;
        AudioController.Instance.Play3DAt(breakingAudioClips[StageSound.Dice.Range(0, breakingAudioClips.Length - 1)], joint.Transform,
            volume: breakingJointsVolume, pitch: StageSound.Dice.Range(0.3f, 0.6f), minDistance: 4, maxDistance: 500,
                mixerGroup: mixerGroup);
    }

    public IEnumerator<Wait> BreakJointsLogic()
    {
        var spin = Dice.Shared.Range(minVelocityMult, maxVelocityMult);
        for (breakIndex = 0; breakIndex < Destroyables.Count; breakIndex++)
        {
            if (Destroyables[breakIndex] is not { data: { } pieces } group) yield break;
            yield return group.Delay;
            foreach (var piece in pieces)
            {
                if (piece?.joints is null) yield break;
                foreach (var joint in piece.joints) BreakJoint(joint, piece.rigidBody, playAudio: false, setAngular: true, spin);
            }
        }
        lastBreakHappend = true;
    }

    protected override void OnAttached()
    {
        foreach (var group in Destroyables) group?.Delay = Math.Max(group.Delay + Dice.Shared.Range(minVariance, maxVariance), 0);
        if (!NetworkServer.active) Enabled = false;
    }

    protected override void OnStarted() => Later(DelayGetJoints, CollectDelay);

    protected override void OnTriggerEntered(Collider other)
    {
        if (other.Transform.Root != Transform.Root) BreakStairs();
    }

    protected override void OnFrame()
    {
        if (!ready || !hasTriggered || lastBreakHappend) return;
        if (breakTimer <= breakTime)
        {
            breakTimer += Clock.Delta;
            return;
        }
        (breakTimer, breakTime) = (0, Dice.Shared.Range(minBreakGap, maxBreakGap));
        BreakRandomJoint();
    }
}
