namespace KZ.Stages.Street;

/// <summary>What <see cref="KZStreetTrafico"/> sends down its route.</summary>
public interface IVehiculoTrafico
{
    bool EnRuta { get; }

    /// <summary>Drives off from the first point, at a cruise speed.</summary>
    void Arrancar(Vector3[]? ruta, float velocidad);

    /// <summary>Stands still for at least so many seconds.</summary>
    void Frenar(float duracion);

    /// <summary>Cancels any standing still.</summary>
    void Reanudar();
}
