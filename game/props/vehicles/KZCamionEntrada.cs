using Voriz;

namespace KZ.Vehiculos;

/// <summary>Trigger at a lorry's cab: a bruiser who touches it becomes the driver.</summary>
public sealed class KZCamionEntrada : Component
{
    public KZCamionManejable? camion;

    public void Intentar(Collider otro)
    {
        if (camion == null || otro.Body == null || camion.conductor != null) return;
        if (otro.Transform.Root.Get<Actor>() is { } bruiser && camion.PuedeSubir(bruiser)) camion.Subir(bruiser);
    }

    protected override void OnTriggerEntered(Collider other) => Intentar(other);
    protected override void OnTriggerStay(Collider other) => Intentar(other);
}
