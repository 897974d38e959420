using Voriz;

namespace KZ.Content;

/// <summary>Shows where a bruiser is dragged along under water, by bubbles in the bruiser's colour on the surface.</summary>
sealed class DrowningBubbles : Component
{
    /// <summary>The height of the chest below which a bruiser counts as under water.</summary>
    const float Under = -1.1f;

    const float Pause = 0.05f;

    ParticleSystem? bubbles;
    float wait;

    protected override void OnCreated()
    {
        bubbles = Sea.Bubbles(spread: 0.5f, rise: 1.1f);
        if (bubbles == null) return;
        bubbles.Transform.SetParent(Transform);
        bubbles.SharedMaterial = ParticleMaterials.Dot;
        bubbles.Size = (0.16f, 0.42f);
    }

    protected override void OnStep()
    {
        if (bubbles == null || (wait -= Clock.Step) > 0) return;
        wait = Pause;
        foreach (var bruiser in Actor.CachedActors)
        {
            if (!bruiser.initialized || bruiser.bodyHandeler.Chest.Position is not { Y: < Under } place) continue;
            bubbles.Colour = bruiser.primaryColor;
            bubbles.Emit(place with { Y = 0.1f }, 1);
        }
    }
}
