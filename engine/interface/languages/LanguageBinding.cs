namespace Toybox;

/// <summary>The base of components that show the entry of a key in the selected language.</summary>
public abstract class LanguageBinding : Component
{
    /// <summary>The table in which the key is looked up.</summary>
    public string Table { get; set; } = Languages.Texts;

    /// <summary>The key of the entry.</summary>
    public string Key
    {
        get;
        set
        {
            field = value ?? "";
            Refresh();
        }
    } = "";

    /// <summary>Shows the present entry of the key. A disabled binding does so when it is enabled.</summary>
    public void Refresh()
    {
        if (GameObject is not null && ActiveAndEnabled && Key != "") Show(Languages.GetTable(Table).Find(Key));
    }

    /// <summary>Shows an entry; null for an unknown key.</summary>
    private protected abstract void Show(string? entry);

    protected override void OnEnabled()
    {
        Languages.Changed += Follow;
        Languages.EntryAdded += FollowEntry;
        Refresh();
    }

    protected override void OnDisabled()
    {
        Languages.Changed -= Follow;
        Languages.EntryAdded -= FollowEntry;
    }

    void Follow(Locale locale) => Refresh();

    void FollowEntry(LocaleTable table)
    {
        if (table.Name == Table) Refresh();
    }
}
