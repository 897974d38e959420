namespace KZ.Data.Localisation;

/// <summary>Metadata of a language's table. The language menu shows the text "LANGUAGE_" plus this name in upper case.</summary>
public sealed record LanguageKey(string name);
