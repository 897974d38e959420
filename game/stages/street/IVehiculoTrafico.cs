namespace KZ.Stages.Street;

/// <summary>A vehicle that <see cref="KZStreetTrafico"/> can send down its route.</summary>
public interface IVehiculoTrafico
{
    bool EnRuta { get; }

    /// <summary>Starts driving from the first point of the route, at a cruise speed.</summary>
    void Arrancar(Vector3[]? ruta, float velocidad);

    /// <summary>Stops the vehicle for at least this many seconds.</summary>
    void Frenar(float duracion);

    /// <summary>Ends a stop early.</summary>
    void Reanudar();
}
