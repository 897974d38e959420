/*
 * Shows burnt rings by swapping the renderer's whole material array. At the start it prepares one
 * array for each ring, and breaking a ring shows that ring's array after marking the damage in the
 * other's, so the breaks can come in either order. A game start may schedule either break, while a
 * broken joint causes both at once.
 */
using Audio;
using Skein.Components;

/// <summary>
/// A sign with two rings of bulbs, the material slots 1 and 2 of its renderer. Each ring may burn out; both break with the sign's joint.
/// </summary>
public sealed class SignBulbBreaker : Component
{
    const int InnerSlot = 1, OuterSlot = 2;
    const float BurnOutChance = 0.3f;

    public Material? brokenMaterial;
    public GeneralAudioData? bulbBreakAudioData;

    MeshRenderer? thisRenderer;
    ParticleSystem? thisParticleSystem;
    Material[] m_InnerBulbMaterials = [], m_OuterBulbMaterials = [];
    int waitBreakOuterBulb, waitBreakInnerBulb;

    /// <summary>Whether the outer ring is broken.</summary>
    public bool broken1 { get; private set; }

    /// <summary>Whether the inner ring is broken.</summary>
    public bool broken2 { get; private set; }

    public void BreakOuterBulb()
    {
        broken1 = true;
        // Without this, a later break of the inner ring would show the outer one whole again.
        m_InnerBulbMaterials = Burnt(m_InnerBulbMaterials, OuterSlot);
        BreakRing(m_OuterBulbMaterials);
    }

    public void BreakInnerBulb()
    {
        broken2 = true;
        m_OuterBulbMaterials = Burnt(m_OuterBulbMaterials, InnerSlot);
        BreakRing(m_InnerBulbMaterials);
    }

    protected override void OnStarted()
    {
        (thisRenderer, thisParticleSystem) = (Get<MeshRenderer>(), Get<ParticleSystem>());
        var whole = thisRenderer.Live()?.SharedMaterials ?? [];
        (m_InnerBulbMaterials, m_OuterBulbMaterials) = (Burnt(whole, InnerSlot), Burnt(whole, OuterSlot));
        // Without an organiser at this moment the sign misses the game start, and no ring burns
        // out by chance.
        NetRoundOrganiser.Instance.Live()?.OnGameStart += OnGameStart;
        (waitBreakOuterBulb, waitBreakInnerBulb) = (StageSound.Dice.Range(0, 300), StageSound.Dice.Range(0, 300));
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        BreakOuterBulb();
        BreakInnerBulb();
    }

    protected override void OnDestroyed() => NetRoundOrganiser.Instance.Live()?.OnGameStart -= OnGameStart;

    void OnGameStart()
    {
        // Each ring draws for itself, so both burn out in about 9 % of cases (0.3 * 0.3). The
        // delay counts from the game start.
        if (StageSound.Dice.Unit() <= BurnOutChance) Later(BreakOuterBulb, waitBreakOuterBulb);
        if (StageSound.Dice.Unit() <= BurnOutChance) Later(BreakInnerBulb, waitBreakInnerBulb);
    }

    /// <summary>
    /// Copies the array with one slot replaced: slot 2 of [a, b, c] gives [a, b, broken]. Without a
    /// broken material, or with too few slots, the copy is unchanged.
    /// </summary>
    Material[] Burnt(Material[] shown, int slot) =>
        [.. shown.Select((own, i) => i == slot && brokenMaterial != null ? brokenMaterial : own)];

    void BreakRing(Material[] shown)
    {
        thisRenderer.Live()?.SharedMaterials = shown;
        thisParticleSystem.Live()?.Emit(StageSound.Dice.Range(20, 30));
        if (bulbBreakAudioData.Live()?.GetClip() is { } pop)
            StageSound.PlayEffect(pop.clip, Transform.Position, pop.volume, pop.pitch, Transform);
    }
}
