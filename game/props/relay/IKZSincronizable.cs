namespace KZ.Online;

/// <summary>An object without a networked component, whose state <see cref="KZRedEscena"/> sends to remote clients.</summary>
public interface IKZSincronizable
{
    /// <summary>On the server: writes the current state. Writing nothing skips this tick.</summary>
    void EscribirEstado(BinaryWriter escritor);

    /// <summary>
    /// On a remote client: applies a record. Read it completely before changing anything: a record that is cut short or not finite throws.
    /// </summary>
    void LeerEstado(BinaryReader lector);

    /// <summary>On a remote client: applies a one-off event, whose values only this object interprets.</summary>
    void RecibirEvento(int codigo, int a, float b);
}
