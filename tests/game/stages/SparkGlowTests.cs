/*
 * Checks that a glow's renderer is on only while the particle system above it has living sparks,
 * and that a glow without such a parent keeps its state.
 */
using KZ.Stages.Elevators;

namespace Tests.game.stages;

public sealed class SparkGlowTests : GameTest
{
    [Fact]
    public void A_glow_lives_as_long_as_the_sparks_above_it_and_one_without_sparks_is_left_alone()
    {
        var sparks = new GameObject("Sparks").Add<ParticleSystem>(static made =>
        {
            made.PlayAtStart = false;
            made.Rate = 100;
            made.Lifetime = 1;
        });
        MeshRenderer glow = Glow(sparks.Transform), beam = Glow(new GameObject("Lamp").Transform);
        KZVolumeLightChispas.Preparar(Scenes.Active);
        // Preparing the same scene again must not add a second component to the glow.
        KZVolumeLightChispas.Preparar(Scenes.Active);
        Assert.Single(glow.GetAll<KZVolumeLightChispas>());
        Assert.Equal((false, true), (glow.Enabled, beam.Enabled));

        sparks.Play();
        Seconds(0.5);
        sparks.Stop();
        // Sparks live for one second, so the last ones, born at about 0.5 s, are still there at
        // 1.2 s and gone at 1.7 s.
        Seconds(0.7);
        Assert.True(glow.Enabled);
        Seconds(0.5);
        Assert.False(glow.Enabled);
    }

    /// <summary>
    /// Both renderers use the same shader, so only the parent can tell the glow from the beam.
    /// </summary>
    static MeshRenderer Glow(Transform parent) => new GameObject("Glow", parent)
        .Add<MeshRenderer>(static cone => cone.SharedMaterial = Material.Make(KZVolumeLightChispas.NombreShader));
}
