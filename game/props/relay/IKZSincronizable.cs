namespace KZ.Online;

/// <summary>A scene object without a networked component, whose state <see cref="KZRedEscena"/> carries to remote clients.</summary>
public interface IKZSincronizable
{
    /// <summary>On the server: writes the present state; nothing for no record in this tick.</summary>
    void EscribirEstado(BinaryWriter escritor);

    /// <summary>On a remote client: applies a record. Read it whole first: one that is cut short or not finite throws.</summary>
    void LeerEstado(BinaryReader lector);

    /// <summary>On a remote client: applies a one-off event. What the values mean is the object's own affair.</summary>
    void RecibirEvento(int codigo, int a, float b);
}
