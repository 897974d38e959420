namespace KZ.Game;

/// <summary>Marks a place at which enemies enter the stage Vents.</summary>
public sealed class KZMarcadorAparicion : Component
{
    /// <summary>The name of the object whose active children are the markers.</summary>
    public const string NombreGrupo = "KZ Aparicion Enemigos";
}
