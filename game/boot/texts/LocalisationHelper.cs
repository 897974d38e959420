namespace KZ.Localisation;

public static class LocalisationHelper
{
    /// <summary>Binds a label to a text of the default table.</summary>
    public static void SetStringReference(this TextBinding? binding, string key)
    {
        if (binding == null) return;
        binding.Table = Languages.Texts;
        binding.Key = key;
    }
}
