namespace KZ.Data.Localisation;

/// <summary>Metadata of a language's table: the language menu shows the text of "LANGUAGE_" and this name in upper case.</summary>
public sealed record LanguageKey(string name);
