namespace KZ.Objetos;

/// <summary>The shield. The game has none: <see cref="Crear"/> makes nothing.</summary>
public sealed class KZEscudoCapitan : Component
{
    public static KZEscudoCapitan? Crear(Vector3 position, Quaternion rotation) => null;
}
