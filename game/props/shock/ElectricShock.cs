using Audio;
using Voriz;

/// <summary>
/// An electric spark that jumps from body to body in a burst, pushes what it hits, and hurts bruisers. Not synchronised: each machine has
/// its own.
/// </summary>
[Needs(typeof(Body))]
public sealed class ElectricShock : Component
{
    const float BetweenJumps = 0.001f, Afterglow = 1;

    /// <summary>Whether a burst is running.</summary>
    public bool active;

    /// <summary>Range of the number of jumps in a burst. The upper bound is exclusive, unless the two are equal.</summary>
    public int minJumps, maxJumps;

    /// <summary>Longest jump, and search radius for a target, in metres.</summary>
    public float jumpRange, searchRange;

    /// <summary>Change of velocity that a jump gives its target, and that the last jump gives.</summary>
    public float knockback, endKnockback;
    public float damage;
    public AudioClip? zapSound;
    public int targetLayerMask;

    /// <summary>Free for a stage's own use; the spark reads neither.</summary>
    public ElectricShockPool? electricShockPool;
    public bool grounded;

    readonly Collider[] results = new Collider[128];
    readonly List<Vector3> way = [];
    Vector3 lastJump, thisJump, origin;
    Body thisRigidbody = null!;
    ParticleSystem? trail;

    /// <summary>Points of the current burst in order, for drawing.</summary>
    public IReadOnlyList<Vector3> Way => way;

    public int totalJumps { get; private set; }
    public int jumpCount { get; private set; }

    /// <summary>Starts a burst.</summary>
    public void CalculateJumps(Vector3 start)
    {
        lastJump = start;
        thisJump = start;
        active = true;
        MoveWithoutTrail(start);
        way.Add(start);
        trail.Live()?.Play();
        trail.Live()?.Emit(start, 1);

        totalJumps = Dice.Shared.Range(minJumps, maxJumps);
        for (jumpCount = 0; jumpCount < totalJumps; jumpCount++)
            Later(jumpCount == totalJumps - 1 ? EndJump : Jump, jumpCount * BetweenJumps);
        Later(Reset, totalJumps * BetweenJumps + Afterglow);
    }

    public void Jump() => Jump(end: false);

    public void EndJump() => Jump(end: true);

    /// <summary>Ends the burst.</summary>
    public void Reset()
    {
        active = false;
        MoveWithoutTrail(origin);
    }

    protected override void OnStarted()
    {
        thisRigidbody = Get<Body>()!;
        trail = Get<ParticleSystem>();
        origin = Transform.Position;
    }

    void MoveWithoutTrail(Vector3 to)
    {
        way.Clear();
        trail.Live()?.Stop();
        trail.Live()?.Clear();
        Transform.Position = to;
    }

    void Jump(bool end)
    {
        var found = Physics.OverlapSphere(lastJump, searchRange, results, targetLayerMask);
        if (found > 0 && results[Dice.Shared.Range(0, found)] is var target && target.Body != null) TargetedJump(target, end);
        else BlindJump();

        thisRigidbody.MoveTo(thisJump);
        if (zapSound != null && AudioController.HasInstance)
        {
            AudioController.Instance.Play3DAt(zapSound, thisRigidbody.Position, Transform, pitch: StageSound.Dice.Range(0.8f, 1.2f),
                minDistance: 1, maxDistance: 50, mixerGroup: StageSound.GroupOf(AudioMixerController.MixerGroup.SFX));
        }
        way.Add(lastJump = thisJump);
    }

    void TargetedJump(Collider target, bool end)
    {
        var dice = Dice.Shared;
        var body = target.Body!;
        var strength = end ? endKnockback : knockback;
        var leap = target.ClosestPoint(lastJump) - lastJump + dice.InSphere() * jumpRange;
        thisJump = Maths.MoveTowards(lastJump, lastJump + leap, jumpRange);
        body.Push((end ? Maths.Direction(leap) : dice.InSphere()) * strength, PushKind.Velocity);
        body.Twist(dice.InSphere() * strength, PushKind.Velocity);
        if (body.Transform.Root.GameObject.Get<Actor>().Live() is not { } bruiser) return;

        bruiser.statusHandeler.AddDamage(InteractableObject.Damage.Default, damage, GameObject);
        bruiser.inputHandler.Live()?.SetVibration(1, 0, 0.1f);
    }

    void BlindJump() => thisJump = lastJump + Dice.Shared.InSphere() * jumpRange;
}
