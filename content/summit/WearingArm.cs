using KZ.Stages.Summit;

namespace KZ.Content;

/// <summary>
/// Plays the sounds of a car's arm as it wears out, and throws it clear when it breaks. It watches the health, which every machine has.
/// </summary>
[Needs(typeof(TelefericoSoporte))]
sealed class WearingArm : Component
{
    /// <summary>The seconds in which a machine that joins late receives the current health, without sounds.</summary>
    const float Settling = 1;

    const float BetweenGroans = 2.6f;

    TelefericoSoporte support = null!;
    float health;
    double heardFrom, nextGroan;

    public Vector3 Outwards { get; set; }

    protected override void OnStarted()
    {
        support = Get<TelefericoSoporte>()!;
        health = support.Vida;
        heardFrom = Clock.Now + Settling;
    }

    protected override void OnStep()
    {
        if (support.Vida < health)
        {
            health = support.Vida;
            Play("hatch-shut", 1.9f - 0.7f * support.VidaRelativa);
            if (support.Roto) Break();
        }
        if (support.Roto)
        {
            if (Transform.Position.Y < Summit.Valley) GameObject.SetActive(false);
        }
        else if (support.VidaRelativa <= 0.5f && Clock.Now >= nextGroan)
        {
            nextGroan = Clock.Now + BetweenGroans;
            Play("tin-groan", 1.2f - support.VidaRelativa / 2);
        }
    }

    void Break()
    {
        Play("snap", 0.8f);
        Play(support.cabina!.Caida || support.cabina.SoportesRotos > 1 ? "fall-whistle" : "tin-groan", 0.85f);

        // Each machine drops its own arm, so the arm must not stay where anybody could touch it.
        Grips.Release(GameObject);
        Get<Collider>()!.Enabled = false;
        Get<Body>()!.Push(Outwards * 1.5f + Vector3.UnitY * 3, PushKind.Velocity);
    }

    void Play(string sound, float pitch)
    {
        if (Clock.Now >= heardFrom) MachineSounds.Play(sound, Transform.Position, 0.4f, pitch);
    }
}
