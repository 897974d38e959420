/*
 * Cast aims the camera and starts Torment, an endless routine that brings on one zombie at a time,
 * drains its health until it is dead, and goes on to the next preset.
 */
using KZ.Core;
using KZ.Zombis;

namespace KZ.Show;

/// <summary>A test zombie that loses its health and comes apart, and the next one.</summary>
public sealed class ZombieScene : LiveRow
{
    public override string Name => "zombie";
    public override string Shows => "a test zombie that comes apart after some 3 s; -preset N";

    protected override void Cast()
    {
        Look(new Vector3(0, 3, -7), new Vector3(0, 0.9f, 0), 30);
        Global.Instance.Run(Torment());
    }

    IEnumerator<Wait> Torment()
    {
        for (var preset = Number("-preset", 0); ; preset++)
        {
            var worn = Presets[preset % Presets.Count].Name;
            var actor = Bruiser(new Vector3(0, 0.05f, 0), worn, KZZombiPrueba.Piel, KZZombiPrueba.Ropa, computer: true);
            var zombie = actor.GameObject.Add<KZZombiPrueba>();
            // Damage starts only when the zombie reports itself ready.
            yield return Wait.Until(() => zombie.Listo);
            while (!zombie.Muerto)
            {
                yield return 0.5f;
                // Takes 34 every half second, which makes 102 after 1.5 s.
                actor.statusHandeler.health -= 34;
            }
            yield return 4;
        }
    }
}
