namespace KZ.Core;

/// <summary>Adds a piece of navigation mesh at its own pose while it is enabled.</summary>
public sealed class KZNavMeshAdicional : Component
{
    /// <summary>The piece, which is built when it is first needed.</summary>
    public Lazy<NavMeshData>? datos;

    NavInstance? _instancia;

    protected override void OnEnabled()
    {
        if (datos is not null && _instancia is not { Valid: true }) _instancia = NavMesh.Add(datos.Value, Transform.Position, Transform.Rotation);
    }

    protected override void OnDisabled() => _instancia?.Remove();
}
