namespace KZ.Movil;

/// <summary>Loads the Chinese, Japanese and Korean fonts as fallbacks when a text first needs a character of them.</summary>
public static class KZFuentesCJK
{
    [KeptOnReset("never changes")]
    public static readonly IReadOnlyList<string> Idiomas = ["jp", "kr", "sc", "tc"];

    static bool _negraPedida, _boldPedida;

    /// <summary>The asset key of the font for one of the <see cref="Idiomas"/>.</summary>
    public static string Direccion(string language, bool bold) => bold
        ? $"Assets/Fonts/NotoSans/NotoSansCJK{language}-Bold SDF.asset"
        : $"Assets/Fonts/Noto Font/NotoSansCJK{language}-Black SDF.asset";

    public static void Reiniciar() => _negraPedida = _boldPedida = false;

    public static void Iniciar()
    {
        Fonts.Missing -= OnMissing;
        Fonts.Missing += OnMissing;
    }

    /// <summary>Called for a character that none of a text's fonts has.</summary>
    public static void Falta(int unicode, int indice, string? texto, Font? fuente, Label? componente)
    {
        if (EsCJK(unicode)) Cargar(fuente != null && fuente.Name.Contains("Bold", StringComparison.OrdinalIgnoreCase));
    }

    public static bool EsCJK(int u) => u is >= 0x1100 and <= 0x11FF or >= 0x2E80 and <= 0x9FFF or >= 0xA960 and <= 0xA97F
        or >= 0xAC00 and <= 0xD7FF or >= 0xF900 and <= 0xFAFF or >= 0xFE30 and <= 0xFE4F or >= 0xFF00 and <= 0xFFEF
        or >= 0x20000 and <= 0x2FA1F;

    /// <summary>Loads the four fonts of a weight. They are loaded once, and stay loaded.</summary>
    public static void Cargar(bool bold)
    {
        ref var requested = ref bold ? ref _boldPedida : ref _negraPedida;
        if (requested) return;
        requested = true;

        var cjk = new Font?[Idiomas.Count];
        var pending = cjk.Length;
        foreach (var (index, language) in Idiomas.Index())
        {
            var address = Direccion(language, bold);
            var request = Assets.Request<Font>(address);
            request.Completed += _ =>
            {
                cjk[index] = request.Result;
                if (request.Result == null) Log.Warning("[Fuentes] No se pudo cargar la fuente CJK " + address);
                if (--pending == 0) Enganchar(bold, cjk);
            };
        }
    }

    /// <summary>Adds the loaded fonts to the fallbacks of the game's font, which serves both weights, and redraws all texts.</summary>
    public static void Enganchar(bool bold, Font?[] cjk)
    {
        var own = Fonts.Default;
        if (own == null) return;
        foreach (var font in cjk)
            if (font != null && !own.Fallbacks.Contains(font)) own.Fallbacks.Add(font);
        Fonts.Rebuild();
    }

    static void OnMissing(MissingCharacter missing) => Falta(missing.Character, missing.Index, missing.Text, missing.Font, missing.Label);
}
