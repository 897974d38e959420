namespace KZ.Game;

/// <summary>The menu's wish for waves without end.</summary>
public static class KZOleadasInfinitas
{
    public static bool Activo { get; set; }

    internal static void Reiniciar() => Activo = false;
}
