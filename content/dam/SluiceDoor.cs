using KZ.Stages;
using KZ.Stages.Dam;
using Voriz;

namespace KZ.Content;

/// <summary>
/// Plays the sounds of a door of the dam, and opens it for whoever steps on the plate behind it, so that nobody is locked in.
/// </summary>
[Needs(typeof(KZPuertaBatiente))]
sealed class SluiceDoor : Component
{
    const float OpenFor = 3;

    KZPuertaBatiente door = null!;
    double? shutsAt;
    bool wasShut = true;

    /// <summary>The box in which a bruiser's hips press the plate.</summary>
    public Bounds Plate { get; set; }

    /// <summary>Whether the water has burst the door, after which nothing shuts it again.</summary>
    public bool HasBurst { get; set; }

    protected override void OnCreated() => door = Get<KZPuertaBatiente>()!;

    protected override void OnStep()
    {
        if (wasShut != (door.Apertura == 0))
        {
            wasShut = !wasShut;
            MachineSounds.Play(wasShut ? "door-flap" : "door-swing", Plate.Centre, 0.6f, 0.8f);
        }
        if (!Stage.HasAuthority || HasBurst) return;
        if (!door.Abierta && IsPressed())
        {
            door.Abrir();
            shutsAt = Clock.Now + OpenFor;
        }
        else if (Clock.Now >= shutsAt && !IsPressed())
        {
            door.Cerrar();
            shutsAt = null;
        }
    }

    bool IsPressed()
    {
        foreach (var actor in Actor.CachedActors)
            if (BruiserBodies.PlaceOfLiving(actor) is { } hips && Plate.Intersects(new Bounds(hips, default))) return true;
        return false;
    }
}
