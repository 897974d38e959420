namespace KZ.Online;

/// <summary>A component that the scene relay carries: registered while it is enabled, under a key that is fixed with its scene.</summary>
/// <remarks>Keys hold sibling indexes. Make the object before any scenery, which a headless host does not build.</remarks>
public abstract class Relayed : Component, IKZSincronizable
{
    int? clave;

    /// <summary>The key, from before anything could be removed from the scene.</summary>
    public int Clave => clave ??= KZRedEscena.Clave(this, "");

    public abstract void EscribirEstado(BinaryWriter escritor);
    public abstract void LeerEstado(BinaryReader lector);
    public virtual void RecibirEvento(int codigo, int a, float b) { }

    protected override void OnAttached() => _ = Clave;
    protected override void OnEnabled() => KZRedEscena.Registrar(Clave, this, this);
    protected override void OnDisabled() => KZRedEscena.Quitar(Clave, this);

    /// <summary>Also those that are switched off get their keys with their scene.</summary>
    internal static void FixKeys(Scene scene, LoadMode mode)
    {
        var all = new List<Relayed>();
        Find.All(scene, all, inactive: true);
        foreach (var relayed in all) _ = relayed.Clave;
    }
}
