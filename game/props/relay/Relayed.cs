namespace KZ.Online;

/// <summary>
/// Base of components that the scene relay synchronises. Registered while enabled, under a key that is fixed when the scene loads.
/// </summary>
/// <remarks>Keys contain sibling indexes, so create the object before any scenery, which a headless host does not build.</remarks>
public abstract class Relayed : Component, IKZSincronizable
{
    int? clave;

    /// <summary>Network key, computed before anything could be removed from the scene.</summary>
    public int Clave => clave ??= KZRedEscena.Clave(this, "");

    public abstract void EscribirEstado(BinaryWriter escritor);
    public abstract void LeerEstado(BinaryReader lector);
    public virtual void RecibirEvento(int codigo, int a, float b) { }

    protected override void OnAttached() => _ = Clave;
    protected override void OnEnabled() => KZRedEscena.Registrar(Clave, this, this);
    protected override void OnDisabled() => KZRedEscena.Quitar(Clave, this);

    /// <summary>Gives disabled components their keys too, as soon as their scene has loaded.</summary>
    internal static void FixKeys(Scene scene, LoadMode mode)
    {
        var all = new List<Relayed>();
        Find.All(scene, all, inactive: true);
        foreach (var relayed in all) _ = relayed.Clave;
    }
}
